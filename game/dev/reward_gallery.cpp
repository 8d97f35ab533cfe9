/*
 * Sets up the chests with click handlers that lead to Open(), and a button that passes a fixed
 * list to ShowAwards(). ShowAwards() is static, so a journey can call it without this popup.
 */
#include "game/dev/reward_gallery.h"

#include "engine/ui/parts.h"
#include "game/awards/award_controler.h"
#include "game/awards/part_chest_item.h"
#include "game/core/string_extensions.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_bar.h"

DESCRIBE_COMPONENT(RewardGallery);

namespace {
constexpr uint64_t coinsInChest = 250;
constexpr const char* tenKinds =
    "coins:1500,ruby:20,gadget_tokens:60,equipment_tokens_gold:5,tickets:3,stars:12,gloves:1,artifact:1,skin,premium:7";
}  // namespace

void RewardGallery::started() {
  auto open = [](Ref<PartChestItem> chest) { Open(chest); };
  ChestOpenType types[] = {ChestOpenType::free, ChestOpenType::ads, ChestOpenType::ruby, ChestOpenType::opened};
  // The types repeat when there are more chests than types: the chest with index 4 gets 4 % 4 = 0,
  // so it is free again.
  for (size_t i = 0; i < _chests.size(); ++i) _chests[i]->Init(types[i % std::size(types)], open, AdsManager::PlacementType::none, 40);
  _packChest->InitPackChest(ChestOpenType::ruby, 10, 40, true, AdsManager::PlacementType::none,
                            [this](ChestOpenType) { Open(_packChest); });
  setClick(_awardsButton, this, [] { ShowAwards(tenKinds); });
}

void RewardGallery::ShowAwards(const Text& list) {
  List<Ptr<AwardItem>> awards;
  for (const auto& text : StringExtensions::ToStrings(list, ','))
    if (auto award = AwardItem::GetFromConfigString(text)) awards.push_back(award);
  AwardControler::Show(awards, CategoryType::reward, ReasonType::none, {}, true);
}

void RewardGallery::Open(const Ref<PartChestItem>& chest) {
  chest->OpenChest();
  // The coins are added to the player's data first. The flight then uses the same number, so both
  // must keep using coinsInChest.
  MainServerData::Own()->AddResource(ResourceType::coins, coinsInChest, CategoryType::reward, ReasonType::none);
  ResourceBar::FlyToResource(ResourceType::coins, chest->FlyPoint(), coinsInChest, coinsInChest);
}
