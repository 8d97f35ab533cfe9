// The enumerations that the whole game shares, in groups: the board and battles, the hero, awards, the map,
// clans, events, offers, the guide, analytics. The conversions between them are at the end.
//
// Don't rename or renumber the values: answers of the server, saved files, text keys and analytics events contain
// them.
#pragma once
#include "engine/core/enum.h"

// ---- The board ----

// The things that can lie on a cell of the board: elements, bonus figures (X3, X5, X9), blocks and other objects.
ENUM(FigureType,
     fire, poison, ice, electro, beast, X3, X5, X9, none, aid_kit, rad_tablet, keyboard, stone, hard_block,
     empty_block, crater, crater_drone, soft_block_1, soft_block_2, soft_block_3, soft_block_4, soft_block_5,
     soft_block_6, flash_light_0, flash_light_1, mut_tablet, volcano, flask_rage, dynamit_1, dynamit_2,
     dynamit_3);

// Special blocks on the board. Most of them appear only in the battles of events.
ENUM(ExtBlockType,
     none, poison, boss, mine, freeze, radiation, gold, virus, zombie_hand, zombie_crystal, lava_crater, ashes,
     lava_block, fire, repair, ammo);

// Anomalies: special rules of the battles in an event.
ENUM(AnomalyType,
     none, meteorite, freeze, radiation, security_system, force_field, antigravity, rockfall, flashlight,
     blockage, zombie_hand, virus, super_mutant, volcano, lava, ashes, repair_block, turret, dynamite);

// ---- Battles ----

ENUM(BattleType, none, campaign, globalmap, pvp, hunt, eventmap, tower, duel);
ENUM(BattleResult, none, win, lose, leave, game_closed);

// The causes of a hit.
ENUM(HitAttackType, none, common, bonus, crit, supermutant);

// The special effects that a hit can have.
ENUM(HitSpecialType, none, block, dodge, vampiric, reflection, rage_health, shield_reflect);

// The body parts of a fighter.
ENUM(CharacterPartType,
     none, hand_r, arm_r_2, arm_r_1, leg_r_1, foot_r_2, foot_r_1, leg_r_2, head, neck, body, hip, leg_l_1,
     hand_l, foot_l_2, foot_l_1, leg_l_2, arm_l_2, arm_l_1);

// Boosters: things that the player can use once in a battle.
ENUM(BoosterType, none, hammer, paint, battery, aidkit, vortex, clock, shield, rage, hunt_shield);

// How the player got the booster that he uses: he has bought it just now, had it already (`use`), or has watched
// an advertisement for it.
ENUM(BoosterUseType, none, buy, use, ads);

// Where a gadget appears in a battle, and the clips of its animation.
ENUM(GadgetSlotType, hand_right = 1, hand_left, ground, sky, beast, poison);
ENUM(GadgetAnimationType, gadget_idle, gadget_activate, gadget_action, gadget_walk, gadget_deactivate);

// How much damage a boss takes from an element: less than usual (resist), or twice as much (double_damage).
ENUM(BossFeaturesType, resist = 1, double_damage);

// Buffs that make a boss stronger.
ENUM(BossBuffType,
     none, additional_boss_resist, boss_damage, boss_health, boss_vortex, line_x_soft_blocks, boss_hit_counts,
     boss_double_dam_off, boss_take_health, boss_fixed_hits, soft_block_double_durability, gadget_slow_recovery,
     boss_increase_damage, boss_damage_low_health, boss_rage_at_start, boss_mine_field,
     boss_turn_health_recovery, boss_rage_health_recovery, boss_create_soft_blocks, boss_crushing_hit,
     boss_hits_to_serial, boss_poison_blocks, boss_player_heal_weak);

// Debuffs with which the player weakens a boss.
ENUM(DebuffBossType, none, boss_health_reduction, boss_damage_reduction, null_buff);

// Buffs that the player can choose during a hunt.
ENUM(PlayerBuffType,
     none, health, damage, crit_chance, crit_damage, add_attack, dodge, vampiric_hit, reflection,
     boss_reduction, gadget_add_attack, gadget_reload_all, gadget_damage_all, gadget_damage_fire,
     gadget_damage_ice, gadget_damage_poison, gadget_damage_electro, gadget_damage_beast, boss_miss_first_turn,
     health_before_turn, damage_from_health, resurect_once, damage_grows_before_turn, boss_resist_off,
     rage_health_recovery = 25, booster_heal, soft_blocks_start_destroy, soft_blocks_turn_destroy,
     start_with_shield, rage_damage_start, start_with_aidkit, start_with_x5_bonus, boss_health_sub, block);

// ---- The hero ----

ENUM(PlayerType, male, female);

// Bonuses of the hero, from items, talents and buildings of the clan.
ENUM(BonusesType,
     none, damage, crit_chance, crit_damage, add_attack, vampiric_hit, overkill_coins, bonushit_coins,
     megaline_damage, health, dodge, block, reflection, healing_between, fight_coins, win_coins,
     line_damage_fire, line_damage_ice, line_damage_poison, line_damage_electro, line_damage_beast,
     vampiric_heal, gadget_add_attack, gadget_damage_all, boss_damage, boss_reduction, health_helmet,
     health_armor, health_boots, random, gadget_damage_fire, gadget_damage_ice, gadget_damage_poison,
     gadget_damage_electro, gadget_damage_beast, pvp_opp_health_reduction, pvp_opp_damage_reduction,
     pvp_opp_crit_chance_reduction, pvp_opp_crit_damage_reduction, pvp_opp_block_reduction,
     pvp_opp_dodge_reduction, pvp_damage, base_coins, main_base_coins, time_coins, damage_alien, damage_bandit,
     damage_engineer, damage_security, damage_miner, boss_resistance_reduction, boss_crit_chance,
     boss_bonus_hit, pvp_opp_vampiric_chance_reduction, pvp_opp_reflect_chance_reduction, clan_place,
     booster_battery_reload_gadget, booster_vortex_x3_bonus, booster_paint_random, booster_aidkit_reduce_opp,
     booster_rage_crit_chance, booster_shield_reflect, booster_hammer_health_take, booster_clock_add_damage,
     booster_battery_gadget_damage, booster_rage_health, gadget_reload_fire, gadget_reload_ice,
     gadget_reload_poison, gadget_reload_electro, gadget_reload_beast, block_reduce, reflection_power,
     timeactivity_reduce_workshop, timeactivity_reduce_takeover, timeactivity_reduce_rare, gm_capacity_base,
     gm_capacity_mainbase, health_equipment, boss_miss_first_turn, health_before_turn, damage_from_health,
     resurect_once, damage_grows_before_turn, boss_resist_off, rage_health_recovery, booster_heal,
     soft_blocks_start_destroy, soft_blocks_turn_destroy, start_with_shield, rage_damage_start,
     start_with_aidkit, start_with_x5_bonus, boss_health_sub, gadget_reload_all);

ENUM(RarityType, none, common, rare, legendary);

// The slots for equipment.
ENUM(EquipmentType, none, helmet, armor = 3, boots);

// The kinds of jewelry, and the slots for them. Rings and bracelets have two slots each.
ENUM(JewelryType, none, ring, bracelet, necklace);
ENUM(JewelrySlotType, none, ring_1, ring_2, bracelet_1, bracelet_2, necklace);

ENUM(GlovesType, none, common, elite, friend_, event, jewelry);
ENUM(ArtifactType,
     none, invisibility_cloak, hammer, shackles, ankh, cornucopia, ritual_knife, healing_potion,
     charging_station, amulet);

// ---- Resources, awards and chests ----

// A resource of the player, such as coins or keys. Some entries are other ways to get something: `ads`, `free`,
// `daily` and `premium`.
ENUM(ResourceType,
     none, coins, ruby, ads, gadget_tokens, gadget_tokens_gold, equipment_tokens, equipment_tokens_gold,
     talents, star, key, booster, common_resource, premium, daily, energy, tickets, free, valor_marks,
     rating_booster, key_arena, prestige_marks, clan_tokens, quests_clan, hunt_tokens, key_hunt, gold_parts,
     tal_pcs, hunt_trophy, talents_used, event_tickets, artifact_part, gloves_resource, free_spins, airstrikes,
     tower_keys, box_free_open, trophies, jewelry_tokens, legendary_part);

// The kinds of awards. An award is an amount of a resource, an item, a chest or a skin.
ENUM(AwardType,
     none, chest, coins, ruby, gadget, gadget_tokens, equipment, equipment_tokens, gadget_tokens_gold,
     equipment_tokens_gold, star, booster, equipment_upgrade, gadget_upgrade, common_resource, gloves, premium,
     stars, talent_pts, damage_level, health_level, empower_gadget, empower_equipment, mainbase_mine_upg,
     mainbase_capacity_upg, tokens_gold, tokens, tickets, valor_marks, rating_booster, booster_random,
     gadget_random_legendary, equipment_random_legendary, clan_tokens, hunt_tokens, coins_dollar, skin,
     hunt_pass_common, hunt_pass_premium, gadget_quipment_common, tal_pcs, gold_parts, hunt_trophy,
     gadget_quipment_rare, gadget_quipment, event_tickets, artifact_part, gadget_tokens_gold_dollar,
     gloves_resource, free_open, artifact, equipment_tokens_dollar, gadget_tokens_dollar,
     equipment_tokens_gold_dollar, arena_tickets, gadget_random_rare, equipment_random_rare, rating_boosters,
     banner, gadget_random_common, equipment_random_common, gadget_random, equipment_random, free_spins,
     airstrikes, resource, gloves_done, tower_keys, amp_resource, tower_perk, box_free_open, keys, path_master,
     tower_new_path, tower_line_damage, trophies, legendary_part, collection_banner, collection_gloves,
     jewelry_tokens, jewelry, common_jewelry, rare_jewelry, legendary_jewelry, legendary_parts, jewelry_item);

// Names that the server uses instead of an AwardType: `gadget_rare` is an award of the type `gadget`.
// Enums::FixExtAwardTType() converts them.
ENUM(ExtAwardType, none, gadget_common, equipment_common, gadget_rare, equipment_rare, collection);

ENUM(ChestType,
     none, quests_small, campaign, globalmap, ruby_gadget, ruby_equipment, quests, advert, gm_boss, invasion,
     invasion_boss, gold_mine, gold_mine_rare, equipment, equipment_rare, gadget, gadget_rare, predator,
     premium, alien, daily, takeover, takeover_main, warrior, arena, quests_arena_small = 26, quests_arena,
     quests_clan, quests_hunt_small, quests_hunt, chief, moon, jewelry);

// The price for opening a chest: nothing (`free`), rubies, or watching an advertisement (`ads`). `pack` and
// `free_pack` open several chests at once. `opened` means that the chest is open already.
ENUM(ChestOpenType, free, ruby, ads, opened, pack, free_pack);

// ---- The map ----

// The objects on the map, and their icons. `main_baza` is the player's home, and `baza` a windmill.
ENUM(MapType, none, main_baza, baza, boss, ruby_mine, arena, clan, eventmap, tower);
ENUM(MapIconType,
     none, main_baza, boss, boss_completed, baza, baza_completed, invasion, invasion_boss, gold_mine,
     gold_mine_rare, gadget, gadget_rare, equipment, equipment_rare, enemy_workshop, takeover, takeover_main,
     campaign, jewelry);

// The stones that the player finds in the tower. Each kind upgrades an amplifier of its own, which adds damage.
ENUM(TowerType, none, red_stone, ice_stone, poison_stone, electro_stone, beast_stone, onix_stone, select_stone);

// ---- Clans ----

// How a player gets into a clan: at once, by invitation, or by request.
ENUM(ClanType, none, public_, private_, request);

// The rank of a member. A higher number means more rights. `NONE` stands for players outside the clan.
ENUM(ClanRankType, NONE = -1, OWNER = 3, SUPERVISOR = 2, OFFICER = 1, USER = 0);

// The kinds of messages in the clan's chat. Players only write `msg`. The others report events, such as a new
// member.
ENUM(ChatMessageType,
     none, join, leave, msg, req, req_r, req_a, inv_a, priv_d, priv_u, kick, inv_r, tokens_buy, build_start,
     build_speedup, build_fin, top_win, prestige_marks, server_announce, duel_start, duel_lose, duel_win,
     duel_full, duel_season);

// The buildings of a clan.
ENUM(ClanBuildType, none, fort, barracks, lab, gym, research, ring, vault, intel, engineering, factory);

ENUM(DuelEmblemType, none, bronze, silver, gold, platinum, diamond);

// ---- Events, quests and leaderboards ----

// The kinds of limited-time events.
ENUM(GameEventType, none, hunt, eventmap, spin);

// Which pass of an event the player owns.
ENUM(EventPassType, no_data = -1, none, event_pass, event_pass_prem);

// The tiers of the battle pass, and the lists of rewards that it can have.
ENUM(BattlePassType, none, free, advanced, luxury);
ENUM(TemplateType, none, default_, template1, template2, template13);

// The lists of quests: daily quests, those of the arena, and those of the clan.
ENUM(QuestType, none, common, arena, clans);

// The leaderboards. Most names say what counts, and in which period: `stars_day` ranks the players by the stars that
// they have won today. Names without a period, such as `wins`, count all time.
ENUM(TopType,
     none, wins, wins_day, stars, stars_day, season, season_prev, week, arena_week, all, tokens_week,
     arenawins_week, tokens_all, tokens_day, trophy_all, trophy_day, hunt_trophy_day, hunt_tokens_day,
     boxop_all, boxop_day, moon_boxop_day, hunt_boxop_day, spins_all, spins_day, spin_spins_day,
     mothership_boxop_day, deep_mine_boxop_day, zombie_boxop_day, volcano_boxop_day, bandits_boxop_day, lvl_all,
     lvl_week, stones_all, stones_week, tower_stones_week, tower_lvl_week, clan_stones_week);

ENUM(DayType, none, monday, tuesday, wednesday, thursday, friday, saturday, sunday);

// ---- The shop and offers ----

// The tabs of the shop.
ENUM(ShopMenuType, none, offers, chests, resoureces, jewelry);

// The reason why an offer appears: the player has done something (`trigger`), or an event runs.
ENUM(OfferType, none, trigger, events);

// The layouts for an offer's contents.
ENUM(OfferTemplateType, any, resource, gadget, equipment);

// The badges on an offer. They promise more for the same money (`profit`), a lower price (`discount`), or an upgrade
// of the hero's health or damage.
ENUM(OfferBonusType, none, profit, discount, health, damage);

// ---- The guide for new players ----

// The kinds of steps in the guide.
ENUM(GuideType, none, popup, battle_arrow, start_battle, arrow, start);

// Events that start a step of the guide.
ENUM(GuideTrigger,
     none, start_main, start_fight, home_page, map_page, map_object_popup, boosters_popup, use_battery_popup,
     use_paint_popup, event_banner);

// The popups that the guide can open.
ENUM(GuidePopupType, none, privacy_policy, intro, select_character);

// ---- Analytics ----

// Why the player's resources have changed: what he did (CategoryType), and what it was for (ReasonType).
ENUM(CategoryType, none, upgrade, buy, ad_watch, collect, sell, buy_battle, reset, reward, use_battle);
ENUM(ReasonType,
     none, coins, ruby, gadget_tokens, gadget_tokens_gold, equipment_tokens, equipment_tokens_gold, talents,
     star, key, booster, gloves, energy, arena_tickets, valor_marks, rating_booster, key_arena, prestige_marks,
     clan_tokens, quests_clan, hunt_tokens, key_hunt, gold_parts, talents_part, hunt_trophy, event_tickets,
     artifact_part, gloves_resource, inapp, mine_map, base_map, premium_collect_map, event_hunt_chest,
     eventmap_chest, offer, gadget, equipment, achievement, calendar_event, event_spin, event_hunt, eventmap,
     premium, airstrike, arena_shop, clan_cteate, revive, booster_hammer, booster_paint, booster_battery,
     booster_aidkit, booster_vortex, booster_clock, booster_shield, booster_rage, arena_add_health,
     workshop_chest, clan_build_speedup, change_nick, change_rival, hero_health, hero_damage, gadget_slot,
     equipment_slot, shop_chest, premium_chest, daily_chest, event_pass, event_hunt_battle, map_storage,
     map_mining, clan_quest, battle_win, event_hunt_pass, eventmap_pass, league_end, top_win, quests_common,
     quests_arena, quests_clans, tower_chest, tower_perk, tower_path, tower_keys, duels_rival, duels_trophies,
     duels_shop, duels_sub_health, sell_button, upgrade_button, jewelry_tokens, jewelry_chest, jewelry,
     jewelry_slot, battlepass);

// ---- Conversions ----

namespace Enums {
// Returns the main name of an award that has several names: `arena_tickets` becomes `tickets`.
AwardType FixAwardType(AwardType type);
// Returns the AwardType that an ExtAwardType stands for: `gadget_common` becomes `gadget`.
AwardType FixExtAwardTType(ExtAwardType type);

// If `award` is `gadget` or `equipment`, returns the award for a random one of this rarity, such as
// `gadget_random_rare`. Returns any other award unchanged.
AwardType GetExtRandomType(AwardType award, RarityType rarity);

// Return the value of the same name in the other enumeration: AwardType::coins becomes ResourceType::coins. If
// the other enumeration has no value of this name, they return `none`.
ResourceType AwardToResource(AwardType type);
AwardType ResourceToAward(ResourceType type);

// Returns the kind of jewelry that fits into this slot: `ring` for `ring_1`.
JewelryType JewelrySlotToType(JewelrySlotType type);

// Reads the badge of an offer. "value" becomes `profit`; "discount", "health" and "damage" become the values of
// the same names. Other texts give `none`.
OfferBonusType StringToOfferBonusType(std::string_view key);
}  // namespace Enums
