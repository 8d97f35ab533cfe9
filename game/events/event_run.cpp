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

void EventRunPack::SetFromOpenChest(int index, ChestOpenType type) {
  AppendTo(box_opened, ',', std::to_string(index));
  if (type == ChestOpenType::free) ++box_free_cnt;
  if (type != ChestOpenType::ads) return;
  ++box_ads_cnt;
  ++box_ads_day_cnt;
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
  if (talent_points_add > 0)
    prize_ret.emplace_back(make<AwardItem>(AwardType::talent_pts, talent_points_add))->IsHowSubResource = true;
}

void EventBoxOpenPack::AddArtifact() {
  const auto& main = MainServerData::Own();
  auto owned = main && main->current_event && artifact.size() >= 2 ? main->EventArtifact() : nullptr;
  if (!owned || artifact[0] <= std::max(owned->lvl, 0)) return;      // 0 and below: he has none yet
  prize_ret.emplace_back(make<AwardItem>(AwardType::artifact, owned->id))->level = artifact[0];
}
