#include "game/events/event_run.h"

#include "engine/core/clock.h"
#include "game/core/append_to.h"
#include "game/core/string_extensions.h"
#include "game/events/game_event_controller.h"
#include "game/player/main_server_data.h"

DESCRIBE(LootData);
DESCRIBE(EventRunPack);
DESCRIBE(EventBoxOpenPack);

void EventRunPack::StampTime() { _initTime = gameClock.real; }
int32_t EventRunPack::GetExpTime() const { return SecondsLeft(exp_time, _initTime); }
bool EventRunPack::HasFreeReset() const { return reset_day_cnt < GameEventController::FreeResetsADay(); }
List<int> EventRunPack::GetOpenedIndexes() const { return StringExtensions::ToInts(box_opened, ','); }

// Counts a box that the player has just opened. `type` says how he has paid for it.
void EventRunPack::SetFromOpenChest(int index, ChestOpenType type) {
  AppendTo(box_opened, ',', std::to_string(index));
  if (type == ChestOpenType::free) ++box_free_cnt;
  if (type == ChestOpenType::ads) {
    ++box_ads_cnt;
    ++box_ads_day_cnt;
  }
}

void EventBoxOpenPack::Init() {
  InitPrizes();
  AddTalentPoints();
  AddArtifact();
}

void EventBoxOpenPack::InitPrizes() {
  std::erase(prize_ret, nullptr);
  for (const auto& award : prize_ret) award->Init();
}

void EventBoxOpenPack::AddTalentPoints() {
  if (talent_points_add <= 0) return;

  auto award = make<AwardItem>(AwardType::talent_pts, talent_points_add);
  award->IsHowSubResource = true;  // SetFromEventBox adds the points to the player's state
  prize_ret.push_back(award);
}

// If the event's artifact has reached a new level, adds the artifact to the prizes. Finds this out by the player's
// state, which still contains the old level.
void EventBoxOpenPack::AddArtifact() {
  bool hasChanged = artifact.size() >= 2;  // `artifact` is {level, progress}, or empty
  if (!hasChanged) return;

  const auto& main = MainServerData::Own();
  if (!main || !main->current_event) return;
  auto owned = main->EventArtifact();
  if (!owned) return;

  int newLevel = artifact[0];
  int oldLevel = std::max(owned->lvl, 0);  // `lvl` can be negative if the player doesn't have the artifact yet
  if (newLevel <= oldLevel) return;

  auto award = make<AwardItem>(AwardType::artifact, owned->id);
  award->level = newLevel;
  prize_ret.push_back(award);
}
