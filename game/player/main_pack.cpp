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
constexpr double mostEnergy = 1e18;       // that a whole number can hold

template <class T>
void Complete(Ptr<T>& record) {
  if (!record) record = make<T>();
}
}  // namespace

MainPack::MainPack() { CompleteRecords(); }
MainPack::MainPack(MainPack&&) = default;
MainPack& MainPack::operator=(MainPack&&) = default;
MainPack::~MainPack() = default;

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
  GetGloves(0)->lvl = 0;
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

// Every kind of booster has its entry, also those that the player has none of.
void MainPack::CompleteBoosters() {
  EnumExtensions::ForeachName<BoosterType>([this](const Text& name) {
    auto booster = GetBooster(name);
    if (!booster) boosters.push_back(booster = make<Booster>(name, 0));
    if (name != booster_discount_keyword) return;
    booster->SetDiscount(true);
    booster->SetUseDiscount(bd_day_count);
  });
}

// The clan's places in the weekly tops are rewarded like the player's own.
void MainPack::AddClanTopWins() {
  auto add = [this](TopType top, int32_t place) {
    if (place <= 0) return;
    auto win = make<TopWin>();
    win->keyword = nameOf(top);
    win->place = place;
    top_wins.push_back(win);
  };
  add(TopType::arenawins_week, clan->top_arenawins_week_place);
  add(TopType::tokens_week, clan->top_tokens_week_place);
  add(TopType::clan_stones_week, clan->top_tower_stones_week_place);
}

void MainPack::GatherTopAwards() {
  for (const auto& win : top_wins)
    for (const auto& award : win->GetAwards()) {
      auto same = FindFirst(TopAwards, &AwardItem::AwardType, award->AwardType);
      if (same) same->SetValue(same->Value() + award->Value());
      else TopAwards.push_back(award);
    }
}

// What the upgrade of a slot adds to the damage of the jewel worn in it.
void MainPack::CalculateJwelrySlot() {
  float percentByLevel = GlobalSettingData::Instance()->jewelry_slot_upgrade_damage_prcnt_from_level;
  for (auto slot : HeroSlots::jewelry) {
    auto item = GetEquipJewelry(slot);
    if (!item) continue;
    profile->SetDamageUpgradeJewelry(slot,
                                     JewelrySlotDamage(*item, profile->GetLevelUpgradeJewelry(slot), percentByLevel));
  }
}

// The configured values are sums: a higher level takes the place of the one below it.
void MainPack::SetTowerPerk(BonusesType type, int32_t level) {
  const auto& values = GlobalSettingData::Instance()->tower_perk_upgrade_vals;
  auto found = TowerPerks.find(type);
  if (found == TowerPerks.end()) {
    TowerPerks[type] = ListExtensions::GetByIndex(values, level);
    return;
  }
  found->second += ListExtensions::GetByIndex(values, level);
  if (level > 0) found->second -= ListExtensions::GetByIndex(values, level - 1);
}

// --- Resources ---

// Where a resource is kept; null for what has no amount or is kept in a way of its own.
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
    default: {
      const auto* field = const_cast<MainPack*>(this)->ResourceField(type);
      return field ? *field : 0;
    }
  }
}

void MainPack::AddResource(ResourceType type, uint64_t amount, CategoryType category, ReasonType reason) {
  if (amount == 0) return;
  if (type == ResourceType::energy) {
    if (energy) energy->count += static_cast<float>(amount);
  } else if (type == ResourceType::clan_tokens) {
    if (clan) clan->SetTokens(clan->clan_tokens + amount);
  } else if (type != ResourceType::talents_used) {
    if (auto* field = ResourceField(type)) *field += amount;
  }
  if (type == ResourceType::ruby) IsUpdateShopData = true;
  if (type == ResourceType::talents) IndicatorController::AddSave(IndicatorMainType::talents);
  EventController::ResourceChangeAction.report(type, category, reason, static_cast<int64_t>(amount));
  ChangeResourceAction(type, GetResource(type));
}

void MainPack::SetResource(ResourceType type, uint64_t total, CategoryType category, ReasonType reason) {
  uint64_t old = total;
  if (type == ResourceType::energy) {
    if (energy)
      old = static_cast<uint64_t>(std::clamp<double>(energy->count, 0, mostEnergy)),
      energy->count = static_cast<float>(total);
  } else if (type == ResourceType::clan_tokens) {
    if (clan) old = clan->clan_tokens, clan->SetTokens(total);
  } else if (auto* field = ResourceField(type)) {
    old = std::exchange(*field, total);
  }
  if (type == ResourceType::ruby) IsUpdateShopData = true;
  if (total != old)
    EventController::ResourceChangeAction.report(type, category, reason, static_cast<int64_t>(total - old));
  ChangeResourceAction(type, GetResource(type));
}

void MainPack::UpdateEnergy() { ChangeResourceAction(ResourceType::energy, GetResource(ResourceType::energy)); }
