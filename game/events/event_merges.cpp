#include "game/events/event_merges.h"

#include "game/core/analytics/stat_data.h"
#include "game/player/main_pack.h"

namespace {
void SetFromInitHunt(CurrentEvent& event, const HuntPack& answer) {
  event.InitEventPass(answer.event_pass, answer.event_pass_prem_gadget);
}

// Sets the level and the progress of the event's artifact. `levelAndProgress` is empty if nothing has changed.
void SetDataArtifact(MainPack& main, const List<int32_t>& levelAndProgress) {
  if (levelAndProgress.size() < 2) return;

  auto artifact = main.EventArtifact();
  if (!artifact) return;
  artifact->lvl = levelAndProgress[0];
  artifact->val = levelAndProgress[1];
}

// Subtracts the price of a box from the player's rubies, and adds the prizes.
void SetFromEventBox(MainPack& main, const EventBoxOpenPack& answer, CategoryType category, ReasonType reason) {
  // `ruby` is the number of rubies after the payment, but without the prizes. So it must be set before the
  // prizes are added.
  main.SetResource(ResourceType::ruby, answer.ruby, category, reason);
  main.AddResource(ResourceType::talents, answer.talent_points_add, category, reason);
  main.SetAwards(answer.prize_ret, category, reason);
  SetDataArtifact(main, answer.artifact);

  // `tal_pcs` is the number of talent pieces including the prizes. So it must be set after the prizes have been
  // added. Otherwise these would count twice.
  main.SetResource(ResourceType::tal_pcs, answer.tal_pcs, category, reason);
}

// If the player has got the event's banner and wears no banner yet, equips this one.
void EquipFirstBanner(MainPack& main) {
  auto banner = main.EventBanner();
  bool hasBanner = banner && banner->lvl > 0;
  bool wearsBanner = main.EqipedBanner() != nullptr;
  if (hasBanner && !wearsBanner) main.profile->banner_id = banner->id;
}
}  // namespace

void SetFromInitHuntEvent(MainPack& main, const HuntPack& answer) {
  main.profile->gold_parts = answer.gold_parts;
  main.profile->hunt_tokens = answer.hunt_tokens;
  main.profile->event_tickets = answer.oxygen;
  SetFromInitHunt(*main.current_event, answer);
}

void SetFromJoinHuntEvent(MainPack& main, const HuntJoinPack& answer) {
  main.hunt_event_data->not_joined = false;
  main.profile->gold_parts = answer.gold_parts;
}

void SetFromBuyBattle(MainPack& main, const HuntBuyBattlePack& answer) {
  main.SetResource(ResourceType::hunt_tokens, answer.hunt_tokens, CategoryType::buy, ReasonType::event_hunt_battle);
}

void SetFromBuyHuntTokens(MainPack& main, const HuntBuyTokensPack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::hunt_tokens);
  main.AddResource(ResourceType::hunt_tokens, answer.add_hunt_tokens, CategoryType::buy, ReasonType::ruby);
}

void SetFromClaimHuntToken(MainPack& main, const HuntClaimTokenPack& answer) {
  main.AddResource(ResourceType::hunt_tokens, answer.add_hunt_tokens, CategoryType::collect, ReasonType::event_hunt);
}

void SetFromBuyTrophy(MainPack& main, const HuntBuyTrophyPack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::hunt_trophy);
  main.AddResource(ResourceType::hunt_trophy, answer.add_hunt_trophy, CategoryType::buy, ReasonType::ruby);
}

void SetFromEventOpenChest(MainPack& main, const HuntBoxOpenPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);
  main.SetResource(ResourceType::gold_parts, answer.hunt_gold_parts, category, ReasonType::event_hunt_chest);
  SetFromEventBox(main, answer, category, ReasonType::event_hunt_chest);
}

void FromResetHunt(MainPack& main, const HuntResetPack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::reset, ReasonType::event_hunt);
  main.SetResource(ResourceType::gold_parts, answer.gold_parts, CategoryType::collect, ReasonType::event_hunt);
}

void SetFromInitMapEvent(MainPack& main, const MoonPack& answer) {
  main.profile->gloves_resource = answer.gloves_resource;
  main.profile->event_tickets = answer.event_tickets;
  main.current_event->InitEventPass(answer.event_pass, answer.event_pass_prem_gadget);
}

void SetFromJoinMapEvent(MainPack& main, const MoonJoinPack& answer) {
  main.moon_event_data->not_joined = false;
  main.profile->gloves_resource = answer.gloves_resource;
  main.profile->event_tickets = answer.event_tickets;
}

void SetFromBuyMapResEvent(MainPack& main, const MoonBuyResourcePack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::event_tickets);
  main.AddResource(ResourceType::event_tickets, answer.add_event_tickets, CategoryType::buy, ReasonType::ruby);
}

void SetFromEventOpenChest(MainPack& main, const MoonBoxOpenPack& answer, ChestOpenType type) {
  SetFromEventBox(main, answer, ResourceStatData::GetCategoryByOpenType(type), ReasonType::eventmap_chest);
}

void SetFromResetEvent(MainPack& main, const MoonResetPack& answer) {
  main.AddResource(ResourceType::event_tickets, answer.event_tickets_add, CategoryType::collect, ReasonType::eventmap);
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::reset, ReasonType::eventmap);
}

void SetFromSpinData(MainPack& main, const SpinPack& answer) { main.profile->free_spins = answer.free_spins; }

void SetFromEventSpin(MainPack& main, const SpinDoSpinPack& answer, ChestOpenType type) {
  auto category = ResourceStatData::GetCategoryByOpenType(type);

  // The player's state contains the number of free spins twice: in the data of the event, and as a resource, which
  // the screens and red dots read. Update both numbers.
  auto spin = main.SpinData();
  if (spin) spin->free_spins = static_cast<int32_t>(answer.free_spins);
  main.SetResource(ResourceType::free_spins, answer.free_spins, category, ReasonType::event_spin);
  SetFromEventBox(main, answer, category, ReasonType::event_spin);
  EquipFirstBanner(main);  // because the player may have won the event's banner by this spin
}

void SetFromEventSpinClaim(MainPack& main, const SpinClaimPack& answer) {
  auto spin = main.SpinData();
  if (!spin) return;

  --spin->day_spins;
  spin->free_spins += answer.add_free_spins;  // TakeAwards() adds them to the resource `free_spins`, too
}

void SetFromCalendarCollect(MainPack& main, int32_t day, const CalendarAdventCollectPack& /*answer*/) {
  main.advent->SetFromCollect(day);
}
