#include "game/awards/screen_resource_popup.h"

#include "engine/core/language.h"
#include "engine/motion/particles.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/core/sound_manager.h"
#include "game/ui/resources/resource_bar.h"

DESCRIBE_COMPONENT(ScreenResourcePopup);

namespace {
constexpr double secondsBeforeFlight = 0.6;    // the picture has come up

Sprite PictureOf(const AwardItem& item) {
  const auto& icons = IconSetting::Icons();
  if (auto large = icons.resourceScreen.Get(item.ResourceType)) return large;
  if (auto small = icons.resourcePad.Get(item.ResourceType)) return small;
  return icons.awardIcons.GetScreen(item.AwardType);
}
}  // namespace

void ScreenResourcePopup::Fill(const Ptr<AwardItem>& item) {
  _item = item;
  setText(_resourceName, item->ResourceType == ResourceType::none ? LocalizeKey::GetResourceName(item->AwardType)
                                                                  : LocalizeKey::GetResourceName(item->ResourceType));
  showSprite(_resourceImage, PictureOf(*item));
  bool isBooster = item->AwardType == AwardType::booster;
  show(_resourceImage, !isBooster);
  show(_boosterSwitch, isBooster);
  show(_boosterBg, isBooster);
  if (isBooster) {
    setText(_resourceName, upperCase(LocalizeKey::GetBoosterName(item->keyword)));
    showSprite(_boosterImage, IconSetting::Icons().boosters.Get(item->BoosterType()));
  }
  ShowCount();
  if (!ResourceBar::HasPad(item->ResourceType)) return;
  resources = {item->ResourceType};
  _unseen.emplace(item->ResourceType, -static_cast<int64_t>(item->Value()));
}

void ScreenResourcePopup::ShowCount() {
  if (_resourcePad) _resourcePad->Init(_item->ResourceType);
  if (auto icon = IconSetting::Icons().resourcePad.Get(_item->ResourceType); icon && _particularSystem)
    _particularSystem->setSprite(icon);
  uint64_t count = _item->Value();
  bool isAmount = _item->ResourceType != ResourceType::none || count > 1;
  show(_resourcePad, isAmount);
  if (_resourcePad) _resourcePad->CountUp(count);
}

void ScreenResourcePopup::started() {
  if (!_item) return;
  ShowKind();
  start(FlyToCounter());
}

void ScreenResourcePopup::ShowKind() {
  auto set = [](const Ref<SceneObject>& background, const char* sound) {
    show(background, true);
    SoundManager::PlaySound(sound);
  };
  switch (_item->AwardType) {
    case AwardType::coins:
    case AwardType::booster: return set(_bg_coins, "Coins_prize");
    case AwardType::tickets:
    case AwardType::rating_booster: return set({}, "Coins_prize");
    case AwardType::ruby: return set(_bg_ruby, "Rubies_prize");
    case AwardType::gadget_tokens:
    case AwardType::equipment_tokens: return set(_bg_common, "Tokens_prize");
    case AwardType::gadget_tokens_gold:
    case AwardType::equipment_tokens_gold: return set(_bg_legendary, "Tokens_prize");
    case AwardType::clan_tokens:
    case AwardType::hunt_tokens: return set({}, "Tokens_prize");
    case AwardType::stars: return set({}, "Stars_prize");
    default:
      if (_item->ResourceType == ResourceType::none)
        set(_item->data ? BackgroundOf(_item->data->RarityType()) : _bg_rare, "Items_prize");
  }
}

const Ref<SceneObject>& ScreenResourcePopup::BackgroundOf(RarityType rarity) const {
  return rarity == RarityType::legendary ? _bg_legendary : rarity == RarityType::rare ? _bg_rare : _bg_common;
}

// The counter is there from the beginning, without the gain, which then flies into it.
Task<> ScreenResourcePopup::FlyToCounter() {
  if (!_unseen) co_return;
  co_await seconds(secondsBeforeFlight);
  _unseen.reset();                               // from here on the flight itself is what the counter lacks
  ResourceBar::FlyToResource(_item->ResourceType, _resourceImage->object(), _item->Value());
}
