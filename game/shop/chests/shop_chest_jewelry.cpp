/*
 * Fills the page from the player's data and the global settings. Init() must come first, since it
 * stores the `_main` that UpdateChest() reads. The rewards are built once per Init(), while
 * UpdateChest() runs again through the callback that each opening hands to the owner.
 */
#include "game/shop/chests/shop_chest_jewelry.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/part_chest_item.h"
#include "game/config/app_settings.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/hero/jewelry/jewelry_progress_block.h"
#include "game/player/main_pack.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(ShopChestJewelry);

void ShopChestJewelry::Init(const Ptr<MainPack>& main) {
  _main = main;
  UpdateChest();
  SetRewards();
  _infoText->SetValue(AppSettings::Global()->jewelry_collection_parts_cnt);
  setClick(_collectionButton, this, [this] { CallIfSet(_clickInfoCollectionAction); });
}

void ShopChestJewelry::UpdateChest() {
  _progressBlock->Init(*_main);

  const auto& global = *AppSettings::Global();
  const auto& box = *_main->JewelryBox;
  bool hasFreeBox = box.free_open > 0;
  // Free boxes go first: with `free_open` at 2 the payment is `free`, at 0 it is `ruby`.
  auto payment = hasFreeBox ? ChestOpenType::free : ChestOpenType::ruby;
  // With a limit of 3, counts 0 to 2 still offer a video.
  bool hasVideo = box.ads_day_cnt < global.jewelry_box_ads_day_cnt;
  auto open = [this](ChestOpenType chosenPayment) {
    // The owner may finish after this page is destroyed, hence WhileAlive.
    CallIfSet(_clickChestAction, nameOf(chosenPayment), WhileAlive(this, &ShopChestJewelry::UpdateChest));
  };
  _chest->InitPackChest(payment, global.jewelry_box_pack_count, global.jewelry_box_ruby_price, hasVideo,
                        AdsManager::PlacementType::jewelry_chest, open);
}

void ShopChestJewelry::SetRewards() {
  // Without this, a second Init() would list the rewards twice.
  _rewardContainer->destroyChildren();
  AppSettings::Global()->jewelry_box_values.ForeachAwards([this](AwardType type, uint64_t amount) {
    auto slot = ResourceSlot::Create(_rewardContainer, type, amount);
    if (!slot) return;
    slot->SetScale(_scaleSlotReward);
    slot->ShowName(_namePrefab);
  });
}

void ShopChestJewelry::ShowButtonCollection(bool state) { show(_buttonCollectionSwitch, state); }
