#include "game/player/main_pack.h"

#include "engine/core/clock.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/enum_extensions.h"
#include "game/core/field_named.h"
#include "game/core/find.h"
#include "game/core/hero_slots.h"
#include "game/player/bonus_player.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/jewelry_slot.h"

DESCRIBE(MainPack);

namespace {
constexpr double mostEnergy = 1e18;  // a larger number might not fit into uint64_t

template <class T>
void Complete(Ptr<T>& record) {
  if (!record) record = make<T>();
}

// Stores the new energy, and returns the old one.
uint64_t ReplaceEnergy(EnergyData& energy, uint64_t total) {
  auto oldTotal = static_cast<uint64_t>(std::clamp<double>(energy.count, 0, mostEnergy));
  energy.count = static_cast<float>(total);
  return oldTotal;
}

// Stores the clan's new number of tokens, and returns the old one.
uint64_t ReplaceTokens(Clan& clan, uint64_t total) {
  uint64_t oldTotal = clan.clan_tokens;
  clan.SetTokens(total);
  return oldTotal;
}

// Adds a place in a leaderboard, so that the player gets a reward for it. Place 0 means that there is none.
void AddTopWin(List<Ptr<TopWin>>& wins, TopType leaderboard, int32_t place) {
  if (place <= 0) return;

  auto win = make<TopWin>();
  win->keyword = nameOf(leaderboard);
  win->place = place;
  wins.push_back(win);
}
}  // namespace

MainPack::MainPack() { CompleteRecords(); }
MainPack::MainPack(MainPack&&) = default;
MainPack& MainPack::operator=(MainPack&&) = default;
MainPack::~MainPack() = default;

// Creates the records that the server's answer doesn't contain, so that other code needn't check them for null.
void MainPack::CompleteRecords() {
  Complete(profile);
  Complete(ach_info);
  Complete(current_event);
  Complete(advent);
  Complete(hunt_event_data);
  Complete(moon_event_data);
  Complete(spin_hunt_2_event_data);
  Complete(spin_hunt_3_event_data);
  Complete(spin_mothership_event_data);
  Complete(spin_deep_mine_event_data);
  Complete(spin_zombie_event_data);
  Complete(spin_moon_event_data);
  Complete(spin_hunt_event_data);
  Complete(spin_volcano_event_data);
  Complete(spin_bandits_event_data);
  Complete(tower_data);
  Complete(clan);
  clan->IsMy = IsMy;
  Complete(duel);
  Complete(duel_finished);
  Complete(current_battlepass);
  Complete(battlepass);
  Complete(JewelryBox);
  Complete(BonusPlayer);
}

// Prepares the state of any player: the items, the clan, the talents and the tower perks.
void MainPack::Init() {
  _initEngineTime = gameClock.now();  // ServerTime() counts from here
  CompleteRecords();

  for (const auto& item : gadgets) item->InitGadget();
  for (const auto& item : equipment) item->InitEquipment();
  for (const auto& item : jewelry) item->InitJewelry();
  clan->Init(IsMy);
  TalentData = ::TalentData(tal_data);  // the member has the same name as its type

  AddFirstGloves();

  TowerPerks = {};
  for (const auto& perk : tower_perks) TowerPerks[perk->BonusesType()] += perk->value;
  CalculateJwelrySlot();
}

// Everybody has the first pair of gloves, even if the server hasn't sent it. This pair has no stars, and so no
// bonuses.
void MainPack::AddFirstGloves() {
  auto firstPair = GetGloves(0);  // adds the pair if it is missing
  firstPair->lvl = 0;
}

// Prepares the state of the player on this device. It contains more than the state of other players, for example
// countdowns and leaderboard rewards.
void MainPack::InitMy() {
  IsMy = true;
  Init();

  CompleteBoosters();
  InitMapRecords(gm_data, time_activities_new);
  profile->InitTimer();
  current_event->Init();
  advent->Init();
  tower_data->Init();
  duel->Init();
  battlepass->Init();
  current_battlepass->Init();

  // These records are null if the server hasn't sent them. Init() has created all others.
  if (premium) premium->Init();
  if (energy) energy->InitTimer();
  if (last_arena_season) last_arena_season->Init();

  AddClanTopWins();
  GatherTopAwards();  // comes last, because it also adds up the awards for the clan's places
}

// Adds the types of boosters that the player doesn't own, with a count of 0, because the server leaves them out.
// Also marks the type that is cheaper today.
void MainPack::CompleteBoosters() {
  EnumExtensions::ForeachName<BoosterType>([this](const Text& name) {
    if (!GetBooster(name)) boosters.push_back(make<Booster>(name, 0));
  });

  auto cheaperToday = GetBooster(booster_discount_keyword);
  if (!cheaperToday) return;

  cheaperToday->SetDiscount(true);
  cheaperToday->SetUseDiscount(bd_day_count);  // how many the player has bought at the lower price today
}

// Adds the places of the player's clan in the weekly leaderboards to `top_wins`, because every member gets a
// reward for them.
void MainPack::AddClanTopWins() {
  AddTopWin(top_wins, TopType::arenawins_week, clan->top_arenawins_week_place);
  AddTopWin(top_wins, TopType::tokens_week, clan->top_tokens_week_place);
  AddTopWin(top_wins, TopType::clan_stones_week, clan->top_tower_stones_week_place);
}

// Fills TopAwards with the sum of all leaderboard rewards: 5 rubies for one place and 10 for another become one
// award of 15 rubies.
void MainPack::GatherTopAwards() {
  for (const auto& win : top_wins) {
    for (const auto& award : win->GetAwards()) {
      auto sum = FindFirst(TopAwards, &AwardItem::AwardType, award->AwardType);
      if (sum) sum->SetValue(sum->Value() + award->Value());
      else TopAwards.push_back(award);
    }
  }
}

// Updates the damage that the upgraded jewelry slots add to the jewels in them. The profile stores these numbers.
void MainPack::CalculateJwelrySlot() {
  float percentByLevel = GlobalSettingData::Instance()->jewelry_slot_upgrade_damage_prcnt_from_level;

  for (auto slot : HeroSlots::jewelry) {
    auto jewel = GetEquipJewelry(slot);
    if (!jewel) continue;  // nothing reads the damage of an empty slot

    int32_t slotLevel = profile->GetLevelUpgradeJewelry(slot);
    profile->SetDamageUpgradeJewelry(slot, JewelrySlotDamage(*jewel, slotLevel, percentByLevel));
  }
}

// Raises a tower perk by one level, to `level`. TowerPerks contains the sum of all perks of the same type. So if
// this perk rises from 5 % to 8 %, its new value is added to the sum, and its old value is subtracted.
void MainPack::SetTowerPerk(BonusesType type, int32_t level) {
  const auto& values = GlobalSettingData::Instance()->tower_perk_upgrade_vals;
  bool hadPerk = TowerPerks.contains(type) && level > 0;
  float oldValue = hadPerk ? ListExtensions::GetByIndex(values, level - 1) : 0;
  float newValue = ListExtensions::GetByIndex(values, level);
  TowerPerks[type] += newValue - oldValue;
}

// --- Resources ---

// Returns the field that stores the amount of a resource. For most resources, the profile has a field with the same
// name, for example `coins`. The cases are the exceptions.
uint64_t* MainPack::ResourceField(ResourceType type) {
  switch (type) {
    case ResourceType::talents: return &profile->tal_pts;
    case ResourceType::talents_used: return &profile->tal_used_pts;
    case ResourceType::star: return &ach_info->stars;
    case ResourceType::common_resource: return &profile->resources_cnt;
    case ResourceType::legendary_part: return &profile->legendary_parts;
    case ResourceType::tickets: return &arena_tickets;
    case ResourceType::valor_marks: return &ValorMarks;
    case ResourceType::rating_booster: return &RatingBooster;
    case ResourceType::tower_keys: return &tower_data->tower_keys;
    case ResourceType::box_free_open: return &tower_data->box_free_open;
    default: return FieldNamed<uint64_t>(*profile, nameOf(type));
  }
}

// Returns how much of a resource the player has. Some amounts have to be computed, for example the energy, which
// grows with the time. All others are stored in a field.
uint64_t MainPack::GetResource(ResourceType type) const {
  switch (type) {
    case ResourceType::talents: return profile->TalentsFree();
    case ResourceType::booster: return GetCountBooster();
    case ResourceType::energy: return energy ? energy->GetEnergy() : 0;
    case ResourceType::clan_tokens: return clan ? clan->clan_tokens : 0;
    default: break;
  }

  const uint64_t* field = ResourceField(type);
  return field ? *field : 0;
}

void MainPack::AddResource(ResourceType type, uint64_t amount, CategoryType category, ReasonType reason) {
  if (amount == 0) return;

  AddToStock(type, amount);
  if (type == ResourceType::ruby) IsUpdateShopData = true;  // the shop's data depends on the player's rubies
  if (type == ResourceType::talents) IndicatorController::AddSave(IndicatorMainType::talents);  // shows a red dot

  // Tell analytics about the change.
  EventController::ResourceChangeAction.report(type, category, reason, static_cast<int64_t>(amount));
  ChangeResourceAction(type, GetResource(type));  // updates the screens that show the amount
}

// Adds an amount to the place where the resource is stored.
void MainPack::AddToStock(ResourceType type, uint64_t amount) {
  switch (type) {
    case ResourceType::energy:
      if (energy) energy->count += static_cast<float>(amount);
      return;
    case ResourceType::clan_tokens:
      if (clan) clan->SetTokens(clan->clan_tokens + amount);
      return;
    case ResourceType::talents_used: return;  // the server always sends the total, which SetResource stores
    default: break;
  }

  uint64_t* field = ResourceField(type);
  if (field) *field += amount;
}

void MainPack::SetResource(ResourceType type, uint64_t total, CategoryType category, ReasonType reason) {
  uint64_t oldTotal = ReplaceStock(type, total);
  if (type == ResourceType::ruby) IsUpdateShopData = true;  // the shop's data depends on the player's rubies

  if (total != oldTotal) {  // analytics only gets real changes
    auto change = static_cast<int64_t>(total - oldTotal);  // negative if the total has become lower
    EventController::ResourceChangeAction.report(type, category, reason, change);
  }
  ChangeResourceAction(type, GetResource(type));
}

// Stores the new total of a resource and returns the old total. If the player has no such resource, returns
// `total`, so that the caller sees no change.
uint64_t MainPack::ReplaceStock(ResourceType type, uint64_t total) {
  if (type == ResourceType::energy) return energy ? ReplaceEnergy(*energy, total) : total;
  if (type == ResourceType::clan_tokens) return clan ? ReplaceTokens(*clan, total) : total;

  uint64_t* field = ResourceField(type);
  return field ? std::exchange(*field, total) : total;
}

void MainPack::UpdateEnergy() { ChangeResourceAction(ResourceType::energy, GetResource(ResourceType::energy)); }
