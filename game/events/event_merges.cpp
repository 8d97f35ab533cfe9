#include "game/events/event_merges.h"

#include "game/core/analytics/stat_data.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

namespace {
void SetFromInitHunt(CurrentEvent& event, const HuntPack& answer) {
  event.InitEventPass(answer.event_pass, answer.event_pass_prem_gadget);
}
void SetFromInitMapEvent(CurrentEvent& event, const MoonPack& answer) {
  event.InitEventPass(answer.event_pass, answer.event_pass_prem_gadget);
}

void SetDataArtifact(MainPack& main, const List<int32_t>& levelAndValue) {
  if (levelAndValue.size() < 2) return;
  auto artifact = main.EventArtifact();
  if (!artifact) return;
  artifact->lvl = levelAndValue[0];
  artifact->val = levelAndValue[1];
}

// The totals of what pays don't hold the prizes yet; those of the pieces do.
void SetFromEventBox(MainPack& main, const EventBoxOpenPack& answer, CategoryType category, ReasonType reason) {
  main.SetResource(Res::ruby, answer.ruby, category, reason);
  main.AddResource(Res::talents, answer.talent_points_add, category, reason);
  main.SetAwards(answer.prize_ret, category, reason);
  SetDataArtifact(main, answer.artifact);
  main.SetResource(Res::tal_pcs, answer.tal_pcs, category, reason);
}
}  // namespace

void FromResetHunt(MainPack& main, const HuntResetPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, reset, R::event_hunt);
  main.SetResource(Res::gold_parts, answer.gold_parts, collect, R::event_hunt);
}

void SetFromResetEvent(MainPack& main, const MoonResetPack& answer) {
  main.AddResource(Res::event_tickets, answer.event_tickets_add, collect, R::eventmap);
  main.SetResource(Res::ruby, answer.ruby, reset, R::eventmap);
}

void SetFromBuyBattle(MainPack& main, const HuntBuyBattlePack& answer) {
  main.SetResource(Res::hunt_tokens, answer.hunt_tokens, buy, R::event_hunt_battle);
}

void SetFromBuyHuntTokens(MainPack& main, const HuntBuyTokensPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::hunt_tokens);
  main.AddResource(Res::hunt_tokens, answer.add_hunt_tokens, buy, R::ruby);
}

void SetFromEventOpenChest(MainPack& main, const HuntBoxOpenPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  main.SetResource(Res::gold_parts, answer.hunt_gold_parts, category, R::event_hunt_chest);
  SetFromEventBox(main, answer, category, R::event_hunt_chest);
}

void SetFromEventOpenChest(MainPack& main, const MoonBoxOpenPack& answer, ChestOpenType type) {
  SetFromEventBox(main, answer, ResourceStatData::GetCategoryByOpenType(type), R::eventmap_chest);
}

void SetFromBuyTrophy(MainPack& main, const HuntBuyTrophyPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::hunt_trophy);
  main.AddResource(Res::hunt_trophy, answer.add_hunt_trophy, buy, R::ruby);
}

void SetFromInitMapEvent(MainPack& main, const Ptr<MoonPack>& answer) {
  if (!answer) return;
  main.profile->gloves_resource = answer->gloves_resource;
  main.profile->event_tickets = answer->event_tickets;
  SetFromInitMapEvent(*main.current_event, *answer);
}

void SetFromInitHuntEvent(MainPack& main, const Ptr<HuntPack>& answer) {
  if (!answer) return;
  main.profile->gold_parts = answer->gold_parts;
  main.profile->hunt_tokens = answer->hunt_tokens;
  main.profile->event_tickets = answer->oxygen;
  SetFromInitHunt(*main.current_event, *answer);
}

void SetFromBuyMapResEvent(MainPack& main, const MoonBuyResourcePack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::event_tickets);
  main.AddResource(Res::event_tickets, answer.add_event_tickets, buy, R::ruby);
}

void SetFromJoinHuntEvent(MainPack& main, const HuntJoinPack& answer) {
  main.hunt_event_data->not_joined = false;
  main.profile->gold_parts = answer.gold_parts;
}

void SetFromJoinMapEvent(MainPack& main, const MoonJoinPack& answer) {
  main.moon_event_data->not_joined = false;
  main.profile->gloves_resource = answer.gloves_resource;
  main.profile->event_tickets = answer.event_tickets;
}

void SetFromCalendarCollect(MainPack& main, int32_t day, const CalendarAdventCollectPack& /*answer*/) {
  main.advent->SetFromCollect(day);
}

void SetFromEventSpin(MainPack& main, const SpinDoSpinPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  if (auto spin = main.SpinData()) spin->free_spins = static_cast<int32_t>(answer.free_spins);
  main.SetResource(Res::free_spins, answer.free_spins, category, R::event_spin);
  SetFromEventBox(main, answer, category, R::event_spin);
  if (auto banner = main.EventBanner(); banner && banner->lvl > 0 && !main.EqipedBanner())
    main.profile->banner_id = banner->id;
}

void SetFromEventSpinClaim(MainPack& main, const SpinClaimPack& answer) {
  auto spin = main.SpinData();
  if (!spin) return;
  --spin->day_spins;
  spin->free_spins += answer.add_free_spins;
}

void SetFromSpinData(MainPack& main, const SpinPack& answer) { main.profile->free_spins = answer.free_spins; }
void SetFromClaimHuntToken(MainPack& main, const HuntClaimTokenPack& answer) {
  main.AddResource(Res::hunt_tokens, answer.add_hunt_tokens, collect, R::event_hunt);
}
