// Which red dots the player's main state lights: one rule for each signal. A dot promises something that he can see or
// do now.
#include <algorithm>

#include "game/config/app_settings.h"
#include "game/config/files/achievements_setting_data.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/files/quests_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/saves/save_map_setting_data.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"

namespace {
using Rule = IndicatorController::Rule;
using Item = Ptr<ItemData>;
constexpr auto isLit = &IndicatorController::IsExists;

bool IsOpen(const std::function<bool()>& feature) { return feature && feature(); }
bool HasLevel(const MainPack& main, int level) { return main.profile->level >= level; }
bool Owns(const MainPack& main, ResourceType type, int64_t amount) {
  return std::cmp_greater_equal(main.GetResource(type), amount);
}

// What the server has lit, until the player has looked.
Rule Group(IndicatorMainType group) {
  return [group](const MainPack&) { return isLit(group); };
}

// --- The hero ---

// The hero never gets ahead of the player.
bool CanTrain(const MainPack& main, const Text& level, uint64_t price) {
  return StringExtensions::ToInt(level) < main.profile->level && main.GetResource(ResourceType::coins) >= price;
}

// A new thing counts once he may wear it.
bool HasWearable(const MainPack& main, const List<Item>& news) {
  return std::ranges::any_of(news, [&](const auto& item) { return item->level <= main.profile->level; });
}

Rule NewGadget(FigureType type) {
  return [type](const MainPack& main) {
    const auto& openLevels = AppSettings::Global()->gadget_slot_from_camp_level;
    bool isOpen = main.GetEquipGadget(type) || !openLevels.IsLock(type, main.profile->level);
    return isOpen && HasWearable(main, main.GetNewGadgets(type));
  };
}

Rule NewEquipment(EquipmentType type) {
  return [type](const MainPack& main) {
    bool isOpen = !AppSettings::Global()->equipment_type_from_camp_level.IsLock(type, main.profile->level);
    return isOpen && HasWearable(main, main.GetNewEquipment(type));
  };
}

// The first jewel of a kind is put on by itself, and its place opens the box.
Rule NewJewel(JewelryType type) {
  return [type](const MainPack& main) {
    return main.GetEquipJewelry(type) && HasWearable(main, main.GetNewJewelries(type));
  };
}

// A price in tokens; when there is none, the price in golden tokens counts.
bool IsAffordable(const MainPack& main, uint64_t price, ResourceType tokens, uint64_t goldPrice,
                  ResourceType goldTokens) {
  return price != 0 ? main.GetResource(tokens) >= price : main.GetResource(goldTokens) >= goldPrice;
}

// What is worn is made better by the place where it is worn.
Rule BetterSlot(FigureType type) {
  return [type](const MainPack& main) {
    const auto& profile = *main.profile;
    return HasLevel(main, AppSettings::Global()->gadget_slot_upgrade_open_level) && main.GetEquipGadget(type) &&
           IsAffordable(main, profile.GetTokenUpgradeGadget(type), ResourceType::gadget_tokens,
                        profile.GetGoldTokenUpgradeGadget(type), ResourceType::gadget_tokens_gold);
  };
}

Rule BetterSlot(EquipmentType type) {
  return [type](const MainPack& main) {
    const auto& profile = *main.profile;
    return HasLevel(main, AppSettings::Global()->equipment_type_upgrade_open_level) && main.GetEquipEquipment(type) &&
           IsAffordable(main, profile.GetTokenUpgradeArmor(type), ResourceType::equipment_tokens,
                        profile.GetGoldTokenUpgradeArmor(type), ResourceType::equipment_tokens_gold);
  };
}

Rule BetterSlot(JewelrySlotType slot) {
  return [slot](const MainPack& main) {
    return main.GetEquipJewelry(slot) &&
           Owns(main, ResourceType::jewelry_tokens, AppSettings::Global()->jewelry_slot_upgrade_price);
  };
}

void AddHeroRules(IndicatorController& dots) {
  dots.SetRule<HeroIndicatorSignal>(Group(IndicatorMainType::hero));
  dots.SetRule<HomeDamageUpgrade>(
      [](const MainPack& main) { return CanTrain(main, main.profile->damage_level, main.profile->damage_up_coins); });
  dots.SetRule<HomeHealthUpgrade>(
      [](const MainPack& main) { return CanTrain(main, main.profile->health_level, main.profile->health_up_coins); });
  dots.SetRule<TalentsIndicatorSignal>(Group(IndicatorMainType::talents));
  dots.SetRule<HeroNewSkinSignal>([](const MainPack&) { return SaveIndicatorSettingData::HasSkins(); });
  dots.SetRule<BannerNewSignal>([](const MainPack&) { return SaveIndicatorSettingData::HasBanners(); });
  dots.SetRule<GlovesNewSignal>([](const MainPack& main) {
    return HasLevel(main, AppSettings::Global()->gloves_open_level) && SaveIndicatorSettingData::HasGloves();
  });
  dots.SetRule<GlovesIndicatorSignal>([](const MainPack& main) {
    const auto& global = *AppSettings::Global();
    return HasLevel(main, global.gloves_open_level) && !global.OpenedGloves();
  });
}

void AddItemRules(IndicatorController& dots) {
  dots.SetRule<HeroGadgetFireSignal>(NewGadget(FigureType::fire));
  dots.SetRule<HeroGadgetIceSignal>(NewGadget(FigureType::ice));
  dots.SetRule<HeroGadgetElectroSignal>(NewGadget(FigureType::electro));
  dots.SetRule<HeroGadgetPoisonSignal>(NewGadget(FigureType::poison));
  dots.SetRule<HeroGadgetBeastSignal>(NewGadget(FigureType::beast));
  dots.SetRule<HeroGadgetUpFireSignal>(BetterSlot(FigureType::fire));
  dots.SetRule<HeroGadgetUpIceSignal>(BetterSlot(FigureType::ice));
  dots.SetRule<HeroGadgetUpElectroSignal>(BetterSlot(FigureType::electro));
  dots.SetRule<HeroGadgetUpPoisonSignal>(BetterSlot(FigureType::poison));
  dots.SetRule<HeroGadgetUpBeastSignal>(BetterSlot(FigureType::beast));

  dots.SetRule<HeroEquipHelmetSignal>(NewEquipment(EquipmentType::helmet));
  dots.SetRule<HeroEquipArmorSignal>(NewEquipment(EquipmentType::armor));
  dots.SetRule<HeroEquipBootsSignal>(NewEquipment(EquipmentType::boots));
  dots.SetRule<HeroEquipUpHelmetSignal>(BetterSlot(EquipmentType::helmet));
  dots.SetRule<HeroEquipUpArmorSignal>(BetterSlot(EquipmentType::armor));
  dots.SetRule<HeroEquipUpBootsSignal>(BetterSlot(EquipmentType::boots));

  dots.SetRule<HeroJewelryRingSignal>(NewJewel(JewelryType::ring));
  dots.SetRule<HeroJewelryBraceletSignal>(NewJewel(JewelryType::bracelet));
  dots.SetRule<HeroJewelryNecklaceSignal>(NewJewel(JewelryType::necklace));
  dots.SetRule<HeroJewelryUpRing1Signal>(BetterSlot(JewelrySlotType::ring_1));
  dots.SetRule<HeroJewelryUpRing2Signal>(BetterSlot(JewelrySlotType::ring_2));
  dots.SetRule<HeroJewelryUpNecklaceSignal>(BetterSlot(JewelrySlotType::necklace));
  dots.SetRule<HeroJewelryUpBracelet1Signal>(BetterSlot(JewelrySlotType::bracelet_1));
  dots.SetRule<HeroJewelryUpBracelet2Signal>(BetterSlot(JewelrySlotType::bracelet_2));
}

// --- The map ---

bool IsBayOpen(const MainPack& main) { return HasLevel(main, AppSettings::Global()->globalmap_open_level); }
bool IsArenaOpen(const MainPack& main) {
  return IsBayOpen(main) && HasLevel(main, AppSettings::Global()->arena_open_level);
}

// An activity on a place that is the player's own isn't to be seen.
template <class Test>
bool HasActivity(const MainPack& main, const Test& test) {
  return IsBayOpen(main) && std::ranges::any_of(main.time_activities_new, [&](const auto& activity) {
           return activity->GetExpTime() > 0 && !main.GetGmDatumById(activity->glo_id) && test(*activity);
         });
}

bool IsPierFull(const MainPack& main) {
  auto pier = FindFirst(AppSettings::Map()->globalmap,
                        [](const Globalmap& place) { return place.MapType() == MapType::main_baza; });
  auto mine = pier ? main.GetGmDatumById(pier->id) : nullptr;
  return IsBayOpen(main) && mine && mine->IsFull();
}

bool HasPlaceToWin(const MainPack& main) {
  return IsBayOpen(main) && std::ranges::any_of(AppSettings::Map()->globalmap, [&](const auto& place) {
           bool isTarget = place->MapType() == MapType::baza || place->MapType() == MapType::boss;
           return isTarget && HasLevel(main, place->level) && !main.GetGmDatumById(place->id);
         });
}

void AddMapRules(IndicatorController& dots) {
  dots.SetRule<MapMainBaseSignal>(IsPierFull);
  dots.SetRule<MapBaseAttackSignal>(HasPlaceToWin);
  dots.SetRule<MapNewTimeActivitySignal>([](const MainPack& main) {
    return HasActivity(main,
                       [](const TimeActivity& activity) { return !AppSettings::MapSave()->Get(activity.uniq_id); });
  });
  dots.SetRule<MapTimeAttackSignal>([](const MainPack& main) {
    return HasActivity(main, [&](const TimeActivity& activity) { return HasLevel(main, activity.level); });
  });
  dots.SetRule<MapRubyMineSignal>([](const MainPack& main) {
    return IsBayOpen(main) && main.premium &&
           main.premium->ruby_amount >= AppSettings::Global()->premium_ruby_mine_capacity;
  });
  dots.SetRule<MapArenaFreeTicketsSignal>([](const MainPack& main) {
    return IsArenaOpen(main) && main.profile->league > 0 && main.HasFreeTickets() &&
           !Owns(main, ResourceType::tickets, AppSettings::Global()->arena_limit_free_ticket);
  });
  dots.SetRule<MapArenaStartSignal>(
      [](const MainPack& main) { return IsArenaOpen(main) && !isLit(IndicatorMainType::arena); });

  auto tower = [](bool (*rule)(const TowerData& tower)) {
    return [rule](const MainPack& main) {
      return IsOpen(IndicatorController::IsAvailable.Tower) && rule(*main.tower_data);
    };
  };
  dots.SetRule<TowerFreeKeySignal>(tower([](const TowerData& tower) { return tower.HasFreeKey(); }));
  dots.SetRule<TowerAwardPathSignal>(
      tower([](const TowerData& tower) { return tower.HasAdeptCollect() || tower.HasMasterCollect(); }));
  // Only a master of the tower path may begin them again before their time is up.
  dots.SetRule<TowerNewPathSignal>(tower([](const TowerData& tower) {
    auto steps = std::ssize(AppSettings::Global()->tower_path_list);
    return steps > 0 && steps == tower.path_level && tower.HasMaster();
  }));
}

// --- Quests, the shop, the leaderboards and the clan ---

bool IsShopOpen(const MainPack& main) { return HasLevel(main, AppSettings::Global()->shop_open_level); }
bool IsInClan(const MainPack& main) { return main.clan && StringExtensions::ToInt(main.clan->id, -1) >= 0; }

void AddGroupRules(IndicatorController& dots) {
  dots.SetRule<HomeTopSignal>([](const MainPack& main) {
    return HasLevel(main, AppSettings::Global()->tops_open_level) && isLit(IndicatorMainType::tops);
  });
  dots.SetRule<AchIndicatorSignal>(Group(IndicatorMainType::achievements));
  dots.SetRule<AchStarSignal>([](const MainPack&) { return AppSettings::AchievementSave()->HasStars(); });
  dots.SetRule<AchAwardSignal>(
      [](const MainPack& main) { return main.ach_info->claim_coins != 0 || main.ach_info->claim_tal_pts != 0; });

  dots.SetRule<QuestsIndicatorSignal>(Group(IndicatorMainType::quests));
  dots.SetRule<QuestsArenaIndicatorSignal>(Group(IndicatorMainType::quests_arena));
  dots.SetRule<QuestsClanIndicatorSignal>(
      [](const MainPack& main) { return IsInClan(main) && isLit(IndicatorMainType::quests_clans); });
  dots.SetRule<QuestsNewQuestSignal>([](const MainPack&) { return !AppSettings::QuestSave()->IsOldQuest(); });
  dots.SetRule<QuestsArenaNewQuestSignal>(
      [](const MainPack& main) { return main.profile->league > 0 && !AppSettings::QuestSave()->IsOldQuestArena(); });
  dots.SetRule<QuestsClanNewQuestSignal>(
      [](const MainPack& main) { return IsInClan(main) && !AppSettings::QuestSave()->IsOldQuestClan(); });

  dots.SetRule<ShopIndicatorSignal>(
      [](const MainPack& main) { return IsShopOpen(main) && isLit(IndicatorMainType::shop); });
  dots.SetRule<ShopPremiumChestIndicatorSignal>([](const MainPack& main) {
    auto chest = AppSettings::Global()->GetChestByType(ChestType::premium);  // its price is how many there are a day
    return IsShopOpen(main) && chest && main.premium && main.premium->HasPremium() &&
           std::cmp_less(main.premium->chest_day_cnt, chest->Price());
  });

  dots.SetRule<ClanIndicatorSignal>([](const MainPack& main) {
    return HasLevel(main, AppSettings::Global()->clans_open_level) && isLit(IndicatorMainType::clans);
  });
  dots.SetRule<ClanMessageSignal>(Group(IndicatorMainType::clans_msg));
  dots.SetRule<ClanBuildSignal>([](const MainPack& main) { return IsInClan(main) && main.clan->CanBuild(); });
}

// --- What is on for a while ---

bool IsEvent(const MainPack& main, std::initializer_list<GameEventType> types,
             std::initializer_list<EventState> states) {
  const auto& event = *main.current_event;
  return IsOpen(IndicatorController::IsAvailable.Events) && std::ranges::count(types, event.EventType()) &&
         std::ranges::count(states, event.State());
}

void AddEventRules(IndicatorController& dots) {
  using Kind = GameEventType;
  using State = EventState;
  dots.SetRule<EventFreeJoinSignal>([](const MainPack& main) {
    return (IsEvent(main, {Kind::hunt}, {State::inprogress}) && main.hunt_event_data->not_joined) ||
           (IsEvent(main, {Kind::eventmap}, {State::inprogress}) && main.moon_event_data->not_joined);
  });
  dots.SetRule<EventNewChestSignal>([](const MainPack& main) {
    return IsEvent(main, {Kind::hunt, Kind::eventmap}, {State::inprogress, State::ending}) &&
           !AppSettings::IndicatorSave()->HasTimeSignal(IndicatorTimeType::eventmap_new_chest);
  });
  dots.SetRule<EventFreeSpinSignal>([](const MainPack& main) {
    return IsEvent(main, {Kind::spin}, {State::inprogress, State::ending}) && Owns(main, ResourceType::free_spins, 1);
  });
  dots.SetRule<EventClaimFreeSpinSignal>([](const MainPack& main) {
    return IsEvent(main, {Kind::spin}, {State::inprogress}) && main.SpinData() && main.SpinData()->day_spins >= 1;
  });
  dots.SetRule<EventCalendarSignal>([](const MainPack& main) {
    return main.advent->State() == State::inprogress && IsOpen(IndicatorController::IsAvailable.Calendar) &&
           !main.advent->IsOpened();
  });
  dots.SetRule<DuelsBattleSignal>([](const MainPack& main) {
    return IsOpen(IndicatorController::IsAvailable.Duels) && main.duel->Status() == DuelStatus::run &&
           !AppSettings::IndicatorSave()->HasTimeSignal(IndicatorTimeType::duel_has_rival);
  });
  dots.SetRule<BattlepassAwardSignal>([](const MainPack& main) {
    return HasLevel(main, AppSettings::Global()->battlepass_open_level) &&
           !AppSettings::Battlepass()->BattlepassTemplates.empty() && main.current_battlepass->ExpTime() > 0 &&
           main.battlepass->HasAwards();
  });
}
}  // namespace

IndicatorController::IndicatorController() {
  AddHeroRules(*this);
  AddItemRules(*this);
  AddMapRules(*this);
  AddGroupRules(*this);
  AddEventRules(*this);
}
