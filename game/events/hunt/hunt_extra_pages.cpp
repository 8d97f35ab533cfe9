#include "game/events/hunt/hunt_extra_pages.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localized_text.h"
#include "game/progress/quests/quest_popup.h"
#include "game/shop/chests/chest_banners.h"
#include "game/shop/shop_answers.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/gloves_slot.h"

// Sells one of the shop's special chests, and shows the gloves that the chest can contain.
class HuntChestBanner : public ChestBanner {
 public:
  COMPONENT(HuntChestBanner, ChestBanner);
  void Init(const Ptr<ShopSpecialChest>& entry);

 private:
  ResourceType Currency(const ShopChest&) const override { return ResourceType::hunt_trophy; }
  bool SellsPacks(const ShopChest&) const override { return false; }
  void OfferTrophies(bool isChestTooExpensive);

  REQUIRED_FIELD(_glovesSlot, Ref<GlovesSlot>);

  // ---- The smallest bundle of trophies, for a player who can't pay for the chest ----

  REQUIRED_FIELD(_offerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_offerText, Ref<LocalizedText>);  // how many trophies the bundle contains
  REQUIRED_FIELD(_offerPricePad, Ref<ResourcePad>);
};

// The page for the hunt's trophies. No hunt shows trophies at present, so the page is empty.
class HuntTrophyPage : public PopupPage {
 public:
  COMPONENT(HuntTrophyPage, PopupPage);
};

DESCRIBE_COMPONENT(HuntChestBanner);
DESCRIBE_COMPONENT(HuntShopPage);
DESCRIBE_COMPONENT(HuntQuestPage);
DESCRIBE_COMPONENT(HuntTrophyPage);

void HuntChestBanner::Init(const Ptr<ShopSpecialChest>& entry) {
  _priceResPad->LowResourceAction.add(this, &HuntChestBanner::OfferTrophies);
  SetChest(entry);

  // The gloves in a chest have the same keyword as the chest. If there are no such gloves, the chest
  // contains none.
  auto gloves = AppSettings::Gloves()->GetByKeyword(entry->chest_key);
  show(_glovesSlot, gloves != nullptr);
  if (gloves) _glovesSlot->Init(gloves);

  run(ShowLoot());
}

// Tells what trophies cost if the player has too few for the chest. He can't win any at present. The button for the
// chest then opens the popup that sells them.
void HuntChestBanner::OfferTrophies(bool isChestTooExpensive) {
  const auto& bundles = AppSettings::Global()->hunt_trophy_list;
  bool isOffered = isChestTooExpensive && !bundles.empty();
  show(_offerSwitch, isOffered);
  if (!isOffered) return;

  const auto& smallest = *bundles.front();
  _offerText->SetValue(smallest.Amount());
  _offerPricePad->Init(ResourceType::ruby, smallest.Price());
}

void HuntShopPage::Init(const Ptr<ShopSpecialChest>& entry) { _chestBanner->Init(entry); }

void HuntShopPage::SetClickBuyChest(std::function<void(ChestType type)> action) {
  _chestBanner->SetClickBuyButton([action](ChestType type, bool /*isPack*/) { action(type); });
}

void HuntShopPage::SetClickChestInfo(ShopAction::ChestInfo action) {
  _chestBanner->SetClickChestInfo(std::move(action));
}

void HuntQuestPage::Init() { _popup->HideContent(); }
