#include "game/board/fighters/body_parts.h"

#include "engine/core/text.h"
#include "engine/ui/ref_helpers.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/gloves/glove_info.h"

DESCRIBE_COMPONENT(BodyBox);
DESCRIBE_COMPONENT(SlotHolder);
DESCRIBE_COMPONENT(CharacterSkin);
DESCRIBE_COMPONENT(CharacterSlots);
DESCRIBE(GadgetSlot);
DESCRIBE_COMPONENT(CharacterGadgetSlot);
DESCRIBE_COMPONENT(CharacterGlove);
DESCRIBE_COMPONENT(CharacterChargedEffect);
DESCRIBE_COMPONENT(CharacterBanner);
DESCRIBE_COMPONENT(PlayerPartAnimation);

namespace {
// The body itself may be hidden, or stand on a hidden page.
bool IsSwitchedOn(const SceneObject& part, const SceneObject& body) {
  return &part == &body || (part.isActiveSelf() && IsSwitchedOn(*part.parent(), body));
}
}  // namespace

void CharacterSlots::Init() {
  const Map<Text, Ref<SceneObject>*> fields = {{"shielbuff_slot", &shielbuff_slot},
                                               {"helmet_slot", &helmet_slot},
                                               {"weapon_effect_slot", &weapon_effect_slot},
                                               {"damage_slot", &damage_slot},
                                               {"debuff_slot", &debuff_slot}};
  for (const auto& holder : object().all<SlotHolder>(true)) {
    auto field = fields.find(lowered(holder->object().name));
    if (field != fields.end() && IsSwitchedOn(holder->object(), object())) *field->second = holder->object();
  }
}

Ref<SceneObject> CharacterSlots::Get(SlotType type) const {
  switch (type) {
    case SlotType::helmet: return helmet_slot;
    case SlotType::attack_effect: return weapon_effect_slot;
    case SlotType::damage_effect: return damage_slot;
    case SlotType::heal_effect: return debuff_slot;
    case SlotType::booster_shield: return _boosterShield;
    case SlotType::booster_rage: return _boosterRage.empty() ? nullptr : _boosterRage.front();
    case SlotType::shield_buff: return shielbuff_slot;
    default: return nullptr;
  }
}

Ref<SceneObject> CharacterGadgetSlot::GetSlot(GadgetSlotType type) const {
  auto found = std::ranges::find(slots, type, &Slot::slotType);
  return found == slots.end() ? nullptr : found->slot;
}

void CharacterGlove::Set(const Ptr<GloveInfo>& visual) {
  show(_leftSwitch, visual != nullptr);
  show(_rightSwitch, visual != nullptr);
  if (!visual) return;
  bool areObjects = visual->IsObjectGloves();
  auto paint = [&](const Ref<Image>& picture, const Sprite& sprite) {
    if (!picture) return;
    picture->setEnabled(!areObjects);
    if (!areObjects) picture->setSprite(sprite);
  };
  paint(glove_r, visual->Glove_r);
  paint(braclet_r, visual->Braclet_r);
  paint(wire, visual->Wire);
  paint(glove_l, visual->Glove_l);
  paint(braclet_l, visual->Braclet_l);

  for (const auto& part : std::exchange(_partGloves, {}))
    if (part) part->destroy();
  if (!areObjects) return;
  auto put = [&](const Template& prefab, const Ref<SceneObject>& container) {
    if (prefab && container) _partGloves.push_back(prefab.instantiate(container));
  };
  put(visual->gloves_r_prefab, _glove_r_container);
  put(visual->gloves_l_prefab, _glove_l_container);
  put(visual->bracelet_r_prefab, _braclet_r_container);
  put(visual->bracelet_l_prefab, _braclet_l_container);
}

void CharacterChargedEffect::Show(bool state, FigureType type) {
  OffCharged();
  _current = GlowOf(type);
  show(_current, state);
}

void CharacterChargedEffect::OffCharged() { show(_current, false); }

CharacterChargedEffect::Glow CharacterChargedEffect::GlowOf(FigureType type) const {
  switch (type) {
    case FigureType::fire: return _fire;
    case FigureType::poison: return _poison;
    case FigureType::ice: return _ice;
    case FigureType::electro: return _electro;
    case FigureType::beast: return _beast;
    default: return {};
  }
}

void CharacterBanner::Set(const Ptr<BannerInfo>& visual) {
  if (!container) return;
  container->destroyChildren();
  if (visual && visual->Prefab()) visual->Prefab().instantiate(container);
}

void CharacterBanner::StandBehind() {
  if (!container) return;
  container->setPosition({-std::abs(container->position().x), container->position().y});
  container->setScale({-1, 1});
}

void PlayerPartAnimation::Init(const Template& parts) {
  auto holder = _isInit || !parts ? nullptr : parts.instantiate(_container);
  if (!holder) return;
  holder->setLocalPosition({});
  for (const auto& part : List<Keep<SceneObject>>(holder->children())) part->setParent(*_container);
  _isInit = true;
}
