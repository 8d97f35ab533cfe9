#include "game/shop/chests/chest_banners.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/camera_image.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/core/find.h"
#include "game/hero/gloves/glove_controller.h"
#include "game/player/main_server_data.h"
#include "game/shop/offers/offer_data.h"
#include "game/shop/offers/offer_pads.h"
#include "game/shop/offers/offer_set.h"
#include "game/shop/shop_answers.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(ChestBanner);
DESCRIBE_COMPONENT(ChestGlovesBanner);
DESCRIBE_COMPONENT(ChestGadgetsBanner);
DESCRIBE_COMPONENT(ShopChestSpecial);

namespace {
// Dims gloves that have all stars, and gives them a tick.
void MarkAsFinished(GlovesSlot& slot, bool isFinished) {
  slot.ShowComplete(isFinished);
  slot.SetOpacity(/*isUnavailable=*/isFinished);
}
}  // namespace

void ChestBanner::SetChest(const Ptr<ShopSpecialChest>& entry) {
  _data = entry;
  object().name = entry->chest_key;
  _profitPad->SetProfit(entry->bestval_val);
  _profitPad->Show(entry->BonusType());

  _chestInfo = FindFirst(AppSettings::Global()->ShopChests(), &ShopChest::keyword, entry->chest_key);
  if (_chestInfo) InitChest(*_chestInfo);
}

// A derived banner can override these two functions, to sell the chest in another way than its configuration says.
ResourceType ChestBanner::Currency(const ShopChest& chest) const { return chest.BuyType(); }
bool ChestBanner::SellsPacks(const ShopChest& chest) const { return chest.HasPack(); }

// Shows the chest with its price, and a second button if it is also sold in packs.
void ChestBanner::InitChest(const ShopChest& chest) {
  auto type = chest.ChestType();
  showSprite(_chestImage, IconSetting::Icons().chestIcon.Get(type));
  _chestName->setText(LocalizeKey::GetChestName(chest.keyword));
  setClick(_infoButton, this, [this, type] { CallIfSet(_infoAction, type); });

  show(_buyButton, true);
  _priceResPad->Init(Currency(chest), chest.Price());
  ResourceButton::Create(_buyButton, _priceResPad, [this, type] { CallIfSet(_buyAction, type, /*isPack=*/false); });

  bool sellsPacks = SellsPacks(chest);
  show(_buyPackButton, sellsPacks);
  if (sellsPacks) ShowPackPrice(chest);
}

void ChestBanner::ShowPackPrice(const ShopChest& chest) {
  _pricePackResPad->Init(Currency(chest), chest.Price() * static_cast<uint64_t>(chest.pack));
  _countPackText->setText("X" + std::to_string(chest.pack));
  ResourceButton::Create(_buyPackButton, _pricePackResPad,
                         [this, type = chest.ChestType()] { CallIfSet(_buyAction, type, /*isPack=*/true); });
}

// Shows the items that the chest can contain.
Task<> ChestBanner::ShowLoot() {
  // `_offerSet` also shows fighters that wear the items. A CameraImage draws them, and must be initialised before.
  for (const auto& image : object().all<CameraImage>(/*alsoHidden=*/true)) image->Init();

  const auto& possibleItems = _data->lut_buffer;  // "lut" stands for "loot"
  auto itemsAsOffer = make<OfferData>(possibleItems);  // because an OfferSet can only show offers
  co_await _offerSet->InitTask(itemsAsOffer, /*isUpgraded=*/false);
  if (!isAlive()) co_return;

  _offerSet->ShowComparison();  // compares the items with the player's own
  _offerSet->InitCharacters();
}

// Shows a chest with a set of equipment. Some chests also give stars to a pair of gloves, which is shown, too.
void ChestGlovesBanner::Init(const Ptr<MainPack>& main, const Ptr<ShopSpecialChest>& entry) {
  _main = main;
  SetChest(entry);
  if (ChestInfo()) _equipmentText->setText(upperCase(JsonLocalization::Localize("Equipment." + entry->chest_key)));

  // The chest, its set of equipment and its gloves all have the same keyword.
  _glovesInfo = AppSettings::Gloves()->GetByKeyword(entry->chest_key);
  bool hasGloves = _glovesInfo != nullptr;
  show(_glovesSlot, hasGloves);
  show(_glovesProgress, hasGloves);
  if (hasGloves) InitGloves();

  run(ShowLoot());
}

void ChestGlovesBanner::InitGloves() {
  _glovesText->setText(upperCase(JsonLocalization::Localize("Gloves.Elite." + _glovesInfo->keyword)));
  _glovesSlot->Init(_glovesInfo);
  _glovesSlot->SelectAction.set(this, [this](Ref<ISlot>) { GloveController::OpenGlovesInfo(_glovesInfo); });
  SetCheckGlove();
}

// Shows the gloves with the star that the player gets next, and how many chests he must open for it.
void ChestGlovesBanner::SetCheckGlove() {
  if (!_glovesInfo) return;

  auto gloves = _main->GetGloves(_glovesInfo->id);
  int stars = gloves->lvl;
  auto maxStars = std::ssize(_glovesInfo->Prices());  // the list has a price for each star
  bool hasAllStars = stars == maxStars;

  if (hasAllStars) _glovesSlot->SetLevel(stars);
  else _glovesSlot->SetNextLevel(gloves->NextLevel());
  MarkAsFinished(*_glovesSlot, hasAllStars);

  show(_glovesProgress, !hasAllStars);
  show(_progressText, !hasAllStars);
  if (!hasAllStars) ShowChestsForNextStar(stars);
}

void ChestGlovesBanner::ShowChestsForNextStar(int stars) {
  auto chestsNeeded = static_cast<uint64_t>(std::max(_data->GetLimitByLevel(stars), 0));
  _glovesProgress->Init(chestsNeeded);
  _glovesProgress->SetValue(_data->gloves_done);
  _progressText->SetValue(chestsNeeded);
}

void ChestGadgetsBanner::Init(const Ptr<ShopSpecialChest>& entry) {
  SetChest(entry);
  int secondsToNextDay = MainServerData::Own()->profile->GetExpTime();
  _timerItem->Init(secondsToNextDay);
  ShowGadgetOfTheDay();
  run(ShowLoot());
}

// Shows the picture of the gadget that the chest contains today. The pictures are named after their gadgets.
void ChestGadgetsBanner::ShowGadgetOfTheDay() {
  const auto& items = _data->lut_buffer;  // contains only the gadget of the day
  Text gadgetOfTheDay = items.empty() ? "" : items.back()->keyword;
  for (const auto& picture : _gadgetSwitcher) show(picture, picture->name == gadgetOfTheDay);

  ListOnlyGadget(gadgetOfTheDay);
}

// This chest contains another gadget each day. Its configuration lists the gadgets of all days, and so does the
// popup about the chest (ChestInfoPopup). Hides all gadgets there except for that of the present day.
void ChestGadgetsBanner::ListOnlyGadget(const Text& gadgetOfTheDay) {
  auto chest = AppSettings::Chests()->GetByType(_data->ChestType());
  if (!chest) return;

  for (const auto& award : chest->infoAwards) {
    bool isGadget = award->GadgetType != FigureType::none;
    award->IsShow = !isGadget || award->ItemKeyword == gadgetOfTheDay;
  }
}

List<Ref<ChestBanner>> ShopChestSpecial::Banners() const {
  return _glovesBannerContainer->all<ChestBanner>(/*alsoHidden=*/true);
}

// Creates a banner for each special chest.
void ShopChestSpecial::Init(const List<Ptr<ShopSpecialChest>>& entries, const Ptr<MainPack>& main) {
  for (const auto& banner : Banners()) banner->DeInit();

  for (const auto& entry : entries) {
    auto chest = AppSettings::Global()->GetChestByType(entry->ChestType());
    if (chest) AddBanner(entry, *chest, main);
  }
}

// Creates the banner for a special chest. Chests of the types `predator` and `warrior` contain equipment, and
// also give stars to a pair of gloves. Chests of the type `alien` contain a gadget. Other types have no banner.
void ShopChestSpecial::AddBanner(const Ptr<ShopSpecialChest>& entry, const ShopChest& chest,
                                 const Ptr<MainPack>& main) {
  const auto& allBanners = _glovesBannerContainer;
  auto type = entry->ChestType();
  if (type == ChestType::predator) {
    _glovesBannerPredatorPrefab.instantiate(allBanners)->Init(main, entry);
  } else if (type == ChestType::warrior) {
    // This chest needs a higher level than the others.
    bool isLevelReached = main->profile->level >= chest.min_level;
    if (isLevelReached) _glovesBannerWarriorPrefab.instantiate(allBanners)->Init(main, entry);
  } else if (type == ChestType::alien) {
    auto gadgetOfTheDay = _gadgetBannerPrefab.instantiate(allBanners);
    gadgetOfTheDay->Init(entry);
    gadgetOfTheDay->object().moveFirst();
  }
}

void ShopChestSpecial::SetClickBuy(const ShopAction::Chest& action) {
  for (const auto& banner : Banners()) banner->SetClickBuyButton(action);
}

void ShopChestSpecial::SetClickInfo(const ShopAction::ChestInfo& action) {
  for (const auto& banner : Banners()) banner->SetClickChestInfo(action);
}

void ShopChestSpecial::ForceUpdateChest() {
  for (const auto& banner : _glovesBannerContainer->all<ChestGlovesBanner>(/*alsoHidden=*/true))
    banner->UpdateAfterBuy();
}
