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
// Returns whether the part and all its parents inside the body are active. The body itself may be hidden.
bool IsActiveInBody(const SceneObject& part, const SceneObject& body) {
  bool isBody = &part == &body;
  if (isBody) return true;
  return part.isActiveSelf() && IsActiveInBody(*part.parent(), body);
}
}  // namespace

// Finds the slots: objects of the body at which effects are shown. Ignores slots that the body's template hides.
void CharacterSlots::Init() {
  const Map<Text, Ref<SceneObject>*> fields = {{"shielbuff_slot", &shielbuff_slot},
                                               {"helmet_slot", &helmet_slot},
                                               {"weapon_effect_slot", &weapon_effect_slot},
                                               {"damage_slot", &damage_slot},
                                               {"debuff_slot", &debuff_slot}};

  for (const auto& holder : object().all<SlotHolder>(/*alsoHidden=*/true)) {  // the body may still be hidden
    auto& slot = holder->object();
    if (!IsActiveInBody(slot, object())) continue;

    auto field = fields.find(lowered(slot.name));
    if (field != fields.end()) *field->second = slot;
  }
}

// Returns the object of the body at which this kind of effect is shown, or null if there is none.
Ref<SceneObject> CharacterSlots::Get(SlotType type) const {
  switch (type) {
    case SlotType::helmet: return helmet_slot;
    case SlotType::attack_effect: return weapon_effect_slot;
    case SlotType::damage_effect: return damage_slot;
    case SlotType::heal_effect: return debuff_slot;  // healing is shown at the same place as debuffs
    case SlotType::booster_shield: return _boosterShield;
    case SlotType::booster_rage: return _boosterRage.empty() ? nullptr : _boosterRage.front();  // has at most one
    case SlotType::shield_buff: return shielbuff_slot;
    default: return nullptr;
  }
}

Ref<SceneObject> CharacterGadgetSlot::GetSlot(GadgetSlotType type) const {
  auto found = std::ranges::find(slots, type, &Slot::slotType);
  return found == slots.end() ? nullptr : found->slot;
}

// Puts on a pair of gloves, or takes the gloves off if `visual` is null.
void CharacterGlove::Set(const Ptr<GloveInfo>& visual) {
  show(_leftSwitch, visual != nullptr);
  show(_rightSwitch, visual != nullptr);
  if (!visual) return;  // the old gloves stay, but are hidden now

  for (const auto& part : _partGloves)
    if (part) part->destroy();
  _partGloves.clear();

  // Gloves with moving parts are objects. All others are pictures.
  if (visual->IsObjectGloves()) {
    HidePictures();
    CreateObjects(*visual);
  } else {
    SetPictures(*visual);
  }
}

void CharacterGlove::SetPictures(const GloveInfo& visual) {
  SetPicture(glove_r, visual.Glove_r);
  SetPicture(braclet_r, visual.Braclet_r);
  SetPicture(wire, visual.Wire);
  SetPicture(glove_l, visual.Glove_l);
  SetPicture(braclet_l, visual.Braclet_l);
}

void CharacterGlove::SetPicture(const Ref<Image>& picture, const Sprite& sprite) {
  if (!picture) return;

  picture->setEnabled(true);
  picture->setSprite(sprite);
}

void CharacterGlove::HidePictures() {
  for (const auto& picture : {glove_r, braclet_r, wire, glove_l, braclet_l})
    if (picture) picture->setEnabled(false);
}

void CharacterGlove::CreateObjects(const GloveInfo& visual) {
  CreateObject(visual.gloves_r_prefab, _glove_r_container);
  CreateObject(visual.gloves_l_prefab, _glove_l_container);
  CreateObject(visual.bracelet_r_prefab, _braclet_r_container);
  CreateObject(visual.bracelet_l_prefab, _braclet_l_container);
}

void CharacterGlove::CreateObject(const Template& prefab, const Ref<SceneObject>& container) {
  if (prefab && container) _partGloves.push_back(prefab.instantiate(container));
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

  Vec2 position = container->position();
  container->setPosition({-std::abs(position.x), position.y});
  container->setScale({-1, 1});
}

// Adds objects that the body's own template doesn't contain, such as the shine behind the hero.
void PlayerPartAnimation::Init(const Template& parts) {
  if (_isInit || !parts) return;

  Ref<SceneObject> holder = parts.instantiate(_container);
  if (!holder) return;

  // The outermost object of the template only holds the parts together. Take the parts out of it, so that they
  // become direct children of `_container`, where the body's animation clips look for them.
  List<Keep<SceneObject>> children(holder->children());  // a copy, because setParent changes the holder's list
  for (const auto& part : children) part->setParent(*_container);
  _isInit = true;
}
