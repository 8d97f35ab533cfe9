#include "game/events/event_chest.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/part_chest_item.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/while_alive.h"
#include "game/events/event_awards.h"
#include "game/events/event_run.h"
#include "game/events/game_event_controller.h"
#include "game/events/hunt_reward_block.h"
#include "game/hero/artifacts/artifact_controller.h"
#include "game/hero/artifacts/artifact_items.h"
#include "game/player/main_pack.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(EventChestPage);
DESCRIBE_COMPONENT(EventChestPopup);

namespace {
// Returns the name under which analytics counts the adverts (videos) that open chests.
AdsManager::PlacementType AdPlacement() {
  bool isHunt = GameEventController::EventType() == GameEventType::hunt;
  return isHunt ? AdsManager::PlacementType::hunt_chest : AdsManager::PlacementType::eventmap_chest;
}
}  // namespace

void EventChestPage::Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main) {
  _pack = pack;
  _main = main;

  constexpr auto freeChest = AwardType::free_open;  // this award has the same name as the event's chests
  _chestName->setText(GameEventController::GetResourceName(nameOf(freeChest)));

  const auto& amountsForLevel = pack->box_loot_dynamic;
  auto possibleAwards = GameEventController::BoxesLoot();
  _rewardBlock->InitHuntChest(*main, amountsForLevel, possibleAwards);  // also for chests of map events
  ShowLoot();
  InitArtifact();
}

// Tells what a chest contains: one of the listed awards and, until the event's artifact is complete, also a piece
// of the artifact.
void EventChestPage::ShowLoot() {
  bool hasPiece = NeedsArtifactPieces(*_main);
  show(_pieceSwitch, hasPiece);
  Text key = hasPiece ? "Event.Box.loot_label" : "Event.Box.loot_only_label";
  _lootText->setText(JsonLocalization::Localize(key));
}

void EventChestPage::SetClickArtifactInfo(std::function<void()> action) {
  setClick(_artifactInfoButton, this, std::move(action));
}

// Shows the event's artifact as it looks at its next level.
void EventChestPage::InitArtifact() {
  auto artifact = _main->EventArtifact();
  if (!artifact) return;
  auto info = AppSettings::Artifacts()->GetById(artifact->id);
  if (!info) return;

  _artifactItem->InitLevel(info, artifact->NextLevel());
  bool isOwned = artifact->lvl > 0;
  _pieceText->setText(JsonLocalization::Localize(isOwned ? "Event.Box.level_label" : "Event.Box.first_label"));
  _progressItem->SetClickArtifact([main = _main](int id) { ArtifactController::OnClickArtifactInfo(main, id); });
  _progressItem->Init(artifact);
}

// Shows the buttons that open a chest. A chest that the player has won is free. Others cost rubies or a video.
void EventChestPage::UpdateChest() {
  auto openType = _pack->HasFreeBox() ? ChestOpenType::free : ChestOpenType::ruby;
  int packSize = AppSettings::Global()->hunt_box_pack_count;
  uint64_t rubyPrice = GameEventController::BoxRubyPrice();
  bool hasVideoLeft = _pack->box_ads_day_cnt < GameEventController::BoxAdsDayCount();

  auto open = WhileAlive(this, &EventChestPage::OnClickOpen);
  _chest->InitPackChest(openType, packSize, rubyPrice, hasVideoLeft, AdPlacement(), open);
}

void EventChestPage::OnClickOpen(ChestOpenType type) {
  if (_clickChestAction) _clickChestAction(type, WhileAlive(this, &EventChestPage::OnChestOpened));
}

void EventChestPage::OpenLid() { _chest->OpenChest(); }

void EventChestPage::OnChestOpened() {
  // The chest may have completed the artifact.
  if (!NeedsArtifactPieces(*_main)) _rewardBlock->RemoveAwardSlot(AwardType::artifact_part);
  ShowLoot();
  UpdateChest();
  InitArtifact();
}

void EventChestPopup::Init(const Ptr<EventRunPack>& pack, const Ptr<MainPack>& main) {
  bool mustOpenChest = pack->HasFreeBox();
  useCloseButton = !mustOpenChest;
  PopupManager::ShowBackButton();  // shows or hides the button, depending on useCloseButton
  _chestPage->Init(pack, main);
  _chestPage->Show(true);
}
