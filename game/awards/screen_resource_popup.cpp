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
constexpr double secondsBeforeFlight = 0.6;      // the picture needs this time to appear

Text NameOf(const AwardItem& item) {
  if (item.AwardType == AwardType::booster) return upperCase(LocalizeKey::GetBoosterName(item.keyword));
  if (item.ResourceType != ResourceType::none) return LocalizeKey::GetResourceName(item.ResourceType);
  return LocalizeKey::GetResourceName(item.AwardType);
}

// Returns the large picture of the resource, or the icon of its counter if there is no large picture. Awards that
// aren't resources have icons of their own.
Sprite PictureOf(const AwardItem& item) {
  const auto& icons = IconSetting::Icons();
  auto largePicture = icons.resourceScreen.Get(item.ResourceType);
  if (largePicture) return largePicture;

  auto counterIcon = icons.resourcePad.Get(item.ResourceType);
  if (counterIcon) return counterIcon;

  return icons.awardIcons.GetScreen(item.AwardType);
}

// Shows the background, and plays the sound. `background` may be null.
void Present(const Ref<SceneObject>& background, const char* sound) {
  show(background, true);
  SoundManager::PlaySound(sound);
}
}  // namespace

// Shows the name, the picture and the amount of the award.
void ScreenResourcePopup::Fill(const Ptr<AwardItem>& item) {
  _item = item;
  setText(_resourceName, NameOf(*item));
  ShowPicture();
  ShowParticles();
  ShowAwardedAmount();
  if (ResourceBar::HasPad(item->ResourceType)) ShowOwnedAmount();
}

// Shows the picture of the award. A booster has an image of its own, with a background.
void ScreenResourcePopup::ShowPicture() {
  bool isBooster = _item->AwardType == AwardType::booster;
  show(_resourceImage, !isBooster);
  show(_boosterSwitch, isBooster);
  show(_boosterBg, isBooster);

  if (isBooster) showSprite(_boosterImage, IconSetting::Icons().boosters.Get(_item->BoosterType()));
  else showSprite(_resourceImage, PictureOf(*_item));
}

// Lets the resource bar show how much of the resource the player has. At first, this number doesn't include the
// award. FlyToCounter() adds it.
void ScreenResourcePopup::ShowOwnedAmount() {
  resources = {_item->ResourceType};
  auto amount = static_cast<int64_t>(_item->Value());
  _hiddenFromCounter.emplace(_item->ResourceType, -amount);
}

// Makes the particles around the picture look like the resource.
void ScreenResourcePopup::ShowParticles() {
  auto icon = IconSetting::Icons().resourcePad.Get(_item->ResourceType);
  if (icon && _particularSystem) _particularSystem->setSprite(icon);
}

// Shows the amount of the award. A single item, such as one booster, needs no number.
void ScreenResourcePopup::ShowAwardedAmount() {
  if (!_resourcePad) return;
  uint64_t count = _item->Value();
  bool isSingleItem = _item->ResourceType == ResourceType::none && count <= 1;
  _resourcePad->Init(_item->ResourceType);
  show(_resourcePad, !isSingleItem);
  _resourcePad->CountUp(count);
}

void ScreenResourcePopup::started() {
  if (!_item) return;
  ShowKind();
  start(FlyToCounter());
}

// Shows the background and plays the sound for this kind of award.
void ScreenResourcePopup::ShowKind() {
  switch (_item->AwardType) {
    case AwardType::coins:
    case AwardType::booster: Present(_bg_coins, "Coins_prize"); break;
    case AwardType::tickets:
    case AwardType::rating_booster: Present(/*background=*/nullptr, "Coins_prize"); break;
    case AwardType::ruby: Present(_bg_ruby, "Rubies_prize"); break;
    case AwardType::gadget_tokens:
    case AwardType::equipment_tokens: Present(_bg_common, "Tokens_prize"); break;
    case AwardType::gadget_tokens_gold:
    case AwardType::equipment_tokens_gold: Present(_bg_legendary, "Tokens_prize"); break;
    case AwardType::clan_tokens:
    case AwardType::hunt_tokens: Present(/*background=*/nullptr, "Tokens_prize"); break;
    case AwardType::stars: Present(/*background=*/nullptr, "Stars_prize"); break;
    default:
      // Items have a background and a sound. The remaining resources have neither.
      bool isItem = _item->ResourceType == ResourceType::none;
      if (isItem) PresentItem();
  }
}

// Shows the background for the rarity of an item, such as a gadget, and plays the sound.
void ScreenResourcePopup::PresentItem() {
  const auto& background = _item->data ? BackgroundOf(_item->data->RarityType()) : _bg_rare;
  Present(background, "Items_prize");
}

const Ref<SceneObject>& ScreenResourcePopup::BackgroundOf(RarityType rarity) const {
  switch (rarity) {
    case RarityType::legendary: return _bg_legendary;
    case RarityType::rare: return _bg_rare;
    default: return _bg_common;
  }
}

// Lets icons fly from the picture of the award to the counter of its resource, if there is one.
Task<> ScreenResourcePopup::FlyToCounter() {
  bool hasCounter = _hiddenFromCounter.has_value();
  if (!hasCounter) co_return;
  co_await seconds(secondsBeforeFlight);

  // Until now, `_hiddenFromCounter` has kept the award out of the counter. FlyToResource() does the same until the
  // icons have arrived.
  _hiddenFromCounter.reset();
  ResourceBar::FlyToResource(_item->ResourceType, _resourceImage->object(), _item->Value());
}
