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
// Reads an award such as "coins:40".
std::pair<AwardType, uint64_t> PrizeOf(const Text& entry) {
  auto nameAndAmount = StringExtensions::ToStrings(entry, ':');
  auto type = Enums::FixAwardType(ListExtensions::GetEnumByInidex<AwardType>(nameAndAmount, 0));
  uint64_t amount = ListExtensions::GetUlongByInidex(nameAndAmount, 1);
  return {type, amount};
}

// Returns whether boxes can contain pieces of the event's artifact. They can until it has its highest level.
bool NeedsArtifactPieces(MainPack& main) {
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
  if (!slot) return nullptr;

  slot->SetScale(_scaleSlot);
  _reward.push_back(slot);
  return slot;
}

void HuntRewardBlock::Init(const Text& awards, uint64_t coins, MainPack& main) {
  Clear();
  bool areGlovesComplete = main.HasEventGlovesMaxLevel();

  for (const auto& entry : StringExtensions::ToStrings(awards, ';')) {
    auto [type, amount] = PrizeOf(entry);

    // The gloves of the event need the material. When they have all their stars, battles pay `common_resource`
    // instead.
    bool isMaterial = type == AwardType::gold_parts || type == AwardType::gloves_resource;
    bool isReplacement = type == AwardType::common_resource;
    if (isMaterial && areGlovesComplete) continue;
    if (isReplacement && !areGlovesComplete) continue;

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

  if (!NeedsArtifactPieces(main)) return;
  auto artifactSlot = Add(AwardType::artifact_part, 1);
  if (artifactSlot) ShowEventArtifactShard(*artifactSlot, main);
}

void ShowEventArtifactShard(ResourceSlot& slot, MainPack& main) {
  auto shard = slot.object().first<ArtifactShardItem>(/*alsoHidden=*/true);
  auto info = AppSettings::Artifacts()->GetById(main.current_event->artifact_id);
  if (!shard || !info) return;

  auto artifact = main.EventArtifact();
  shard->Init(info, artifact ? artifact->NextLevel() : 1);
}

void HuntRewardBlock::RemoveAwardSlot(AwardType type) {
  auto last = _reward.end();
  for (auto slot = _reward.begin(); slot != _reward.end(); ++slot) {
    if ((*slot)->AwardType == type) last = slot;
  }
  if (last == _reward.end()) return;

  (*last)->Deinit();
  _reward.erase(last);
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

// Shows the event's artifact as it looks at the next level that the player can reach.
void EventChestPage::InitArtifact() {
  auto artifact = _main->EventArtifact();
  if (!artifact) return;
  auto info = AppSettings::Artifacts()->GetById(artifact->id);
  if (!info) return;

  _artifactItem->InitLevel(info, artifact->NextLevel());
  _progressItem->SetClickArtifact([main = _main](int id) { ArtifactController::OnClickArtifactInfo(main, id); });
  _progressItem->Init(artifact);
}

void EventChestPage::UpdateChest() {
  using Placement = AdsManager::PlacementType;
  bool isHunt = GameEventController::EventType() == GameEventType::hunt;
  auto placement = isHunt ? Placement::hunt_chest : Placement::eventmap_chest;
  bool hasVideo = _pack->box_ads_day_cnt < GameEventController::BoxAdsDayCount();

  auto type = _pack->HasFreeBox() ? ChestOpenType::free : ChestOpenType::ruby;
  auto open = WhileAlive(this, &EventChestPage::OnClickOpen);
  _chest->InitPackChest(type, AppSettings::Global()->hunt_box_pack_count, GameEventController::BoxRubyPrice(), hasVideo,
                        placement, open);
}

void EventChestPage::OnClickOpen(ChestOpenType type) {
  constexpr int index = 0;  // the page has only one box
  if (_clickChestAction) _clickChestAction(type, index, WhileAlive(this, &EventChestPage::OnChestOpened));
}

void EventChestPage::OpenLid() { _chest->OpenChest(); }

void EventChestPage::OnChestOpened() {
  // The box may have completed the artifact.
  if (!NeedsArtifactPieces(*_main)) _rewardBlock->RemoveAwardSlot(AwardType::artifact_part);
  UpdateChest();
  InitArtifact();
}

void EventChestPopup::Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main) {
  useCloseButton = !pack->HasFreeBox();
  PopupManager::ShowBackButton();
  _chestPage->Init(pack, main);
  _chestPage->Show(true);
}
