#include "game/events/event_chest.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/part_chest_item.h"
#include "game/config/app_settings.h"
#include "game/core/string_extensions.h"
#include "game/core/while_alive.h"
#include "game/events/event_run.h"
#include "game/events/game_event_controller.h"
#include "game/hero/artifacts/artifact_controller.h"
#include "game/hero/artifacts/artifact_items.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/resource_slot.h"

DESCRIBE_COMPONENT(HuntRewardBlock);
DESCRIBE_COMPONENT(EventChestPage);
DESCRIBE_COMPONENT(EventChestPopup);

namespace {
// "coins:40"
std::pair<AwardType, uint64_t> PrizeOf(const Text& entry) {
  auto parts = StringExtensions::ToStrings(entry, ':');
  return {Enums::FixAwardType(ListExtensions::GetEnumByInidex<AwardType>(parts, 0)),
          ListExtensions::GetUlongByInidex(parts, 1)};
}

bool TakesPieces(MainPack& main) {
  auto artifact = main.EventArtifact();
  return !artifact || artifact->lvl < artifact->NextLevel();
}
}  // namespace

void HuntRewardBlock::Clear() {
  _rewardContainer->destroyChildren();
  _reward.clear();
}

Ref<ResourceSlot> HuntRewardBlock::Add(AwardType type, uint64_t amount) {
  auto slot = ResourceSlot::Create(_rewardContainer, type, amount);
  if (!slot) return slot;
  slot->SetScale(_scaleSlot);
  _reward.push_back(slot);
  return slot;
}

void HuntRewardBlock::Init(const Text& awards, uint64_t coins, MainPack& main) {
  Clear();
  bool areGlovesFinished = main.HasEventGlovesMaxLevel();
  for (const auto& entry : StringExtensions::ToStrings(awards, ';')) {
    auto [type, amount] = PrizeOf(entry);
    bool isMaterial = type == AwardType::gold_parts || type == AwardType::gloves_resource;
    if (areGlovesFinished ? isMaterial : type == AwardType::common_resource) continue;
    Add(type, type == AwardType::coins ? coins : amount);
  }
}

void HuntRewardBlock::InitHuntChest(MainPack& main, const LootData& box_loot_dynamic, const List<Text>& boxLoot) {
  Clear();
  for (const auto& entry : boxLoot) {
    auto [type, amount] = PrizeOf(entry);
    if (type == AwardType::coins) amount = box_loot_dynamic.coins_dollar;
    if (type == AwardType::gadget_tokens_gold) amount = box_loot_dynamic.gadget_tokens_gold_dollar;
    if (type == AwardType::equipment_tokens_gold) amount = box_loot_dynamic.equipment_tokens_gold_dollar;
    Add(type, amount);
  }
  if (!TakesPieces(main)) return;
  if (auto slot = Add(AwardType::artifact_part, 1)) ShowEventArtifactShard(*slot, main);
}

void ShowEventArtifactShard(ResourceSlot& slot, MainPack& main) {
  auto shard = slot.object().first<ArtifactShardItem>(true);
  auto info = AppSettings::Artifacts()->GetById(main.current_event->artifact_id);
  auto artifact = main.EventArtifact();
  if (shard && info) shard->Init(info, artifact ? artifact->NextLevel() : 1);
}

void HuntRewardBlock::RemoveAwardSlot(AwardType type) {
  auto found =
      std::find_if(_reward.rbegin(), _reward.rend(), [type](const auto& slot) { return slot->AwardType == type; });
  if (found == _reward.rend()) return;
  (*found)->Deinit();
  _reward.erase(std::next(found).base());
}

void EventChestPage::Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main) {
  _pack = pack;
  _main = main;
  _chestName->setText(GameEventController::GetResourceName(nameOf(AwardType::free_open)));
  _rewardBlock->InitHuntChest(*main, pack->box_loot_dynamic, GameEventController::BoxesLoot());
  InitArtifact();
}

void EventChestPage::SetClickArtifactInfo(std::function<void()> action) {
  setClick(_artifactInfoButton, this, std::move(action));
}

// At the next level to reach.
void EventChestPage::InitArtifact() {
  auto artifact = _main->EventArtifact();
  auto info = artifact ? AppSettings::Artifacts()->GetById(artifact->id) : nullptr;
  if (!info) return;
  _artifactItem->InitLevel(info, artifact->NextLevel());
  _progressItem->SetClickArtifact([main = _main](int id) { ArtifactController::OnClickArtifactInfo(main, id); });
  _progressItem->Init(artifact);
}

void EventChestPage::UpdateChest() {
  using Placement = AdsManager::PlacementType;
  auto placement =
      GameEventController::EventType() == GameEventType::hunt ? Placement::hunt_chest : Placement::eventmap_chest;
  bool hasVideo = _pack->box_ads_day_cnt < GameEventController::BoxAdsDayCount();
  auto open = [page = Ref(this)](ChestOpenType way) {
    if (page && page->_clickChestAction)
      page->_clickChestAction(way, 0, WhileAlive(page.get(), &EventChestPage::OpenChest));
  };
  _chest->InitPackChest(_pack->HasFreeBox() ? ChestOpenType::free : ChestOpenType::ruby,
                        AppSettings::Global()->hunt_box_pack_count, GameEventController::BoxRubyPrice(), hasVideo,
                        placement, open);
}

void EventChestPage::OpenLid() { _chest->OpenChest(); }

void EventChestPage::OpenChest() {
  if (!TakesPieces(*_main)) _rewardBlock->RemoveAwardSlot(AwardType::artifact_part);
  UpdateChest();
  InitArtifact();
}

void EventChestPopup::Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main) {
  useCloseButton = !pack->HasFreeBox();
  PopupManager::ShowBackButton();
  _chestPage->Init(pack, main);
  _chestPage->Show(true);
}
