#include "game/player/main_pack.h"

#include "engine/core/clock.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/field_named.h"
#include "game/core/find.h"
#include "game/core/hero_slots.h"
#include "game/player/bonus_player.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_controller.h"

DESCRIBE(MainPack);

namespace {
constexpr double mostEnergy = 1e18;  // a larger number might not fit into uint64_t

template <class T>
void Complete(Ptr<T>& record) {
  if (!record) record = make<T>();
}

// Adds a leaderboard place. A place of 0 means that there is none.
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

// Makes an empty record for each one that the answer has left out, so that readers don't have to check for null.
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

void MainPack::Init() {
  CompleteRecords();

  for (const auto& item : gadgets) item->InitGadget();
  for (const auto& item : equipment) item->InitEquipment();
  for (const auto& item : jewelry) item->InitJewelry();
  clan->Init(IsMy);
  TalentData = ::TalentData(tal_data);
  GetGloves(0)->lvl = 0;  // everybody has the first pair of gloves, which has no stars
  _initEngineTime = gameClock.now();

  for (const auto& perk : tower_perks) TowerPerks[perk->BonusesType()] += perk->value;
  CalculateJwelrySlot();
}

void MainPack::InitMy() {
  IsMy = true;
  Init();

  CompleteBoosters();
  InitMapRecords(gm_data, time_activities_new);
  profile->InitTimer();
  if (premium) premium->Init();
  if (energy) energy->InitTimer();
  AddClanTopWins();
  current_event->Init();
  advent->Init();
  GatherTopAwards();
  if (last_arena_season) last_arena_season->Init();
  tower_data->Init();
  duel->Init();
  battlepass->Init();
  current_battlepass->Init();
}

// Adds an entry for each type of booster that the player has none of, and marks the one that is cheaper today.
void MainPack::CompleteBoosters() {
  EnumExtensions::ForeachName<BoosterType>([this](const Text& name) {
    auto booster = GetBooster(name);
    if (!booster) {
      booster = make<Booster>(name, 0);
      boosters.push_back(booster);
    }

    if (name == booster_discount_keyword) {
      booster->SetDiscount(true);
      booster->SetUseDiscount(bd_day_count);
    }
  });
}

// The player is also rewarded for the places of the clan in the weekly leaderboards.
void MainPack::AddClanTopWins() {
  AddTopWin(top_wins, TopType::arenawins_week, clan->top_arenawins_week_place);
  AddTopWin(top_wins, TopType::tokens_week, clan->top_tokens_week_place);
  AddTopWin(top_wins, TopType::clan_stones_week, clan->top_tower_stones_week_place);
}

// Adds up the awards of all leaderboard places, so that the player gets one award of each type.
void MainPack::GatherTopAwards() {
  for (const auto& win : top_wins) {
    for (const auto& award : win->GetAwards()) {
      auto sum = FindFirst(TopAwards, &AwardItem::AwardType, award->AwardType);
      if (sum) sum->SetValue(sum->Value() + award->Value());
      else TopAwards.push_back(award);
    }
  }
}

void MainPack::CalculateJwelrySlot() {
  float percentByLevel = GlobalSettingData::Instance()->jewelry_slot_upgrade_damage_prcnt_from_level;

  for (auto slot : HeroSlots::jewelry) {
    auto jewel = GetEquipJewelry(slot);
    if (!jewel) continue;

    int32_t slotLevel = profile->GetLevelUpgradeJewelry(slot);
    profile->SetDamageUpgradeJewelry(slot, JewelrySlotDamage(*jewel, slotLevel, percentByLevel));
  }
}

// Each configured value is the whole bonus of a level. So the value of the level before is taken away again.
void MainPack::SetTowerPerk(BonusesType type, int32_t level) {
  const auto& values = GlobalSettingData::Instance()->tower_perk_upgrade_vals;
  float value = ListExtensions::GetByIndex(values, level);

  auto perk = TowerPerks.find(type);
  if (perk == TowerPerks.end()) {
    TowerPerks[type] = value;
    return;
  }

  perk->second += value;
  if (level > 0) perk->second -= ListExtensions::GetByIndex(values, level - 1);
}

// --- Resources ---

// Most resources are fields of the profile that are called like their type.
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

uint64_t MainPack::GetResource(ResourceType type) const {
  switch (type) {
    case ResourceType::talents: return profile->TalentsFree();
    case ResourceType::booster: return GetCountBooster();
    case ResourceType::energy: return energy ? energy->GetEnergy() : 0;
    case ResourceType::clan_tokens: return clan ? clan->clan_tokens : 0;
    default: break;
  }

  const uint64_t* field = const_cast<MainPack*>(this)->ResourceField(type);
  return field ? *field : 0;
}

void MainPack::AddResource(ResourceType type, uint64_t amount, CategoryType category, ReasonType reason) {
  if (amount == 0) return;

  AddToStock(type, amount);
  if (type == ResourceType::ruby) IsUpdateShopData = true;
  if (type == ResourceType::talents) IndicatorController::AddSave(IndicatorMainType::talents);

  EventController::ResourceChangeAction.report(type, category, reason, static_cast<int64_t>(amount));
  ChangeResourceAction(type, GetResource(type));
}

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
  if (type == ResourceType::ruby) IsUpdateShopData = true;

  if (total != oldTotal) {
    auto change = static_cast<int64_t>(total - oldTotal);
    EventController::ResourceChangeAction.report(type, category, reason, change);
  }
  ChangeResourceAction(type, GetResource(type));
}

// Stores a new total and returns the old one. If the total can't be stored, returns `total`, since nothing changes.
uint64_t MainPack::ReplaceStock(ResourceType type, uint64_t total) {
  if (type == ResourceType::energy) {
    if (!energy) return total;
    auto oldTotal = static_cast<uint64_t>(std::clamp<double>(energy->count, 0, mostEnergy));
    energy->count = static_cast<float>(total);
    return oldTotal;
  }

  if (type == ResourceType::clan_tokens) {
    if (!clan) return total;
    uint64_t oldTotal = clan->clan_tokens;
    clan->SetTokens(total);
    return oldTotal;
  }

  uint64_t* field = ResourceField(type);
  if (!field) return total;
  return std::exchange(*field, total);
}

void MainPack::UpdateEnergy() { ChangeResourceAction(ResourceType::energy, GetResource(ResourceType::energy)); }
