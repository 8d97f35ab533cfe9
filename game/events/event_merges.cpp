// The answers of limited-time events and of the calendar in the player's state.
#include "game/core/analytics/stat_data.h"
#include "game/events/calendar/calendar_request.h"
#include "game/events/hunt/hunt_answers.h"
#include "game/events/moon/moon_answers.h"
#include "game/events/spin/spin_answers.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

void CurrentEvent::SetFromInitHunt(const HuntPack& answer) { InitEventPass(answer.event_pass, answer.event_pass_prem_gadget); }
void CurrentEvent::SetFromInitMapEvent(const MoonPack& answer) { InitEventPass(answer.event_pass, answer.event_pass_prem_gadget); }

void MainPack::FromResetHunt(const HuntResetPack& answer) {
  SetResource(Res::ruby, answer.ruby, reset, R::event_hunt);
  SetResource(Res::gold_parts, answer.gold_parts, collect, R::event_hunt);
}

void MainPack::SetFromResetEvent(const MoonResetPack& answer) {
  AddResource(Res::event_tickets, answer.event_tickets_add, collect, R::eventmap);
  SetResource(Res::ruby, answer.ruby, reset, R::eventmap);
}

void MainPack::SetFromBuyBattle(const HuntBuyBattlePack& answer) {
  SetResource(Res::hunt_tokens, answer.hunt_tokens, buy, R::event_hunt_battle);
}

void MainPack::SetFromBuyHuntTokens(const HuntBuyTokensPack& answer) {
  SetResource(Res::ruby, answer.ruby, buy, R::hunt_tokens);
  AddResource(Res::hunt_tokens, answer.add_hunt_tokens, buy, R::ruby);
}

// The totals of what pays don't hold the prizes yet; those of the pieces do.
void MainPack::SetFromEventBox(const EventBoxOpenPack& answer, CategoryType category, ReasonType reason) {
  SetResource(Res::ruby, answer.ruby, category, reason);
  AddResource(Res::talents, answer.talent_points_add, category, reason);
  SetAwards(answer.prize_ret, category, reason);
  SetDataArtifact(answer.artifact);
  SetResource(Res::tal_pcs, answer.tal_pcs, category, reason);
}

void MainPack::SetFromEventOpenChest(const HuntBoxOpenPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  SetResource(Res::gold_parts, answer.hunt_gold_parts, category, R::event_hunt_chest);
  SetFromEventBox(answer, category, R::event_hunt_chest);
}

void MainPack::SetFromEventOpenChest(const MoonBoxOpenPack& answer, ChestOpenType type) {
  SetFromEventBox(answer, ResourceStatData::GetCategoryByOpenType(type), R::eventmap_chest);
}

void MainPack::SetFromBuyTrophy(const HuntBuyTrophyPack& answer) {
  SetResource(Res::ruby, answer.ruby, buy, R::hunt_trophy);
  AddResource(Res::hunt_trophy, answer.add_hunt_trophy, buy, R::ruby);
}

void MainPack::SetFromInitMapEvent(const Ptr<MoonPack>& answer) {
  if (!answer) return;
  profile->gloves_resource = answer->gloves_resource;
  profile->event_tickets = answer->event_tickets;
  current_event->SetFromInitMapEvent(*answer);
}

void MainPack::SetFromInitHuntEvent(const Ptr<HuntPack>& answer) {
  if (!answer) return;
  profile->gold_parts = answer->gold_parts;
  profile->hunt_tokens = answer->hunt_tokens;
  profile->event_tickets = answer->oxygen;
  current_event->SetFromInitHunt(*answer);
}

void MainPack::SetFromBuyMapResEvent(const MoonBuyResourcePack& answer) {
  SetResource(Res::ruby, answer.ruby, buy, R::event_tickets);
  AddResource(Res::event_tickets, answer.add_event_tickets, buy, R::ruby);
}

void MainPack::SetFromJoinHuntEvent(const HuntJoinPack& answer) {
  hunt_event_data->not_joined = false;
  profile->gold_parts = answer.gold_parts;
}

void MainPack::SetFromJoinMapEvent(const MoonJoinPack& answer) {
  moon_event_data->not_joined = false;
  profile->gloves_resource = answer.gloves_resource;
  profile->event_tickets = answer.event_tickets;
}

// Its presents, the booster too, enter the player's state as they are shown.
void MainPack::SetFromCalendarCollect(int32_t day, const CalendarAdventCollectPack& /*answer*/) { advent->SetFromCollect(day); }

void MainPack::SetFromEventSpin(const SpinDoSpinPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  if (auto spin = SpinData()) spin->free_spins = static_cast<int32_t>(answer.free_spins);
  SetResource(Res::free_spins, answer.free_spins, category, R::event_spin);
  SetFromEventBox(answer, category, R::event_spin);
  if (auto banner = EventBanner(); banner && banner->lvl > 0 && !EqipedBanner()) profile->banner_id = banner->id;
}

void MainPack::SetFromEventSpinClaim(const SpinClaimPack& answer) {
  auto spin = SpinData();
  if (!spin) return;
  --spin->day_spins;
  spin->free_spins += answer.add_free_spins;
}

void MainPack::SetFromSpinData(const SpinPack& answer) { profile->free_spins = answer.free_spins; }
void MainPack::SetFromClaimHuntToken(const HuntClaimTokenPack& answer) {
  AddResource(Res::hunt_tokens, answer.add_hunt_tokens, collect, R::event_hunt);
}

void MainPack::SetDataArtifact(const List<int32_t>& levelAndValue) {
  if (levelAndValue.size() < 2) return;
  auto artifact = EventArtifact();
  if (!artifact) return;
  artifact->lvl = levelAndValue[0];
  artifact->val = levelAndValue[1];
}
