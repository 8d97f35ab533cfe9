// The part of the global settings about leaderboards, arena, duels, clans, limited-time events and the battle pass.
#pragma once
#include "game/config/files/global_shop_setting.h"

struct GlobalEventSetting : GlobalShopSetting {
  RECORD(GlobalEventSetting, GlobalShopSetting);
  // Leaderboards and arena
  FIELD(tops_open_level, int) = 0;
  FIELD(tops_place_limit, int) = 0;
  FIELD(tops_awards, List<Ptr<TopsAward>>);
  FIELD(arena_season_top_place_limit, int) = 0;
  FIELD(arena_open_level, int) = 0;
  FIELD(arena_play_tickets, int) = 0;
  FIELD(arena_init_tickets, int) = 0;
  FIELD(arena_limit_free_ticket, int) = 10;
  FIELD(arena_tickets_day_cnt, int) = 0;
  FIELD(arena_tickets_ruby_buy_cnt, int) = 0;
  FIELD(arena_tickets_ruby_buy_price, int) = 0;
  FIELD(arena_change_rivals_price, int) = 0;
  FIELD(arena_rating_booster_value, int) = 0;
  FIELD(arena_rating_booster_buy_cnt, int) = 0;
  FIELD(arena_rating_booster_buy_price, int) = 0;
  FIELD(arena_add_hd_prcnt, int) = 0;
  FIELD(arena_add_hd_price, List<Text>);
  FIELD(arena_master_id_dev, Text);
  FIELD(arena_master_id_real, Text);
  FIELD(arena_week_top_awards, List<Ptr<ArenaWeekTopAward>>);
  // Carried in the file, not used by the game:
  FIELD(arena_change_rivals_free_time, int) = 0;
  FIELD(arena_shop, List<Ptr<ArenaShop>>);

  // Duels
  FIELD(duels_enabled, bool) = false;
  FIELD(duels_clan_min_players, int) = 0;
  FIELD(duels_attacks_count, int) = 0;
  FIELD(duels_rival_change_prices, List<int>);
  FIELD(duels_weaking_hd_price, List<Text>);
  FIELD(duels_weaking_hd_prcnt, int) = 0;
  FIELD(duels_battle_win_trophy_cnt, int) = 0;
  FIELD(duels_end_activity_win, DuelsEndAward);
  FIELD(duels_season_top_places, int) = 0;
  FIELD(duels_season_top_awards, List<Ptr<DuelsTopsAward>>);
  FIELD(duels_shop, List<Ptr<DuelsShopData>>);
  FIELD(duels_refresh_interval_sec, int) = 0;
  FIELD(duels_pool_interval_sec, int) = 0;
  // Carried in the file, not used by the game:
  FIELD(duels_end_activity_max, DuelsEndAward);
  FIELD(duels_clan_min_level, int) = 0;
  FIELD(duels_hour_till_end, int) = 0;
  FIELD(duels_calendar_weekdays, List<int>);
  FIELD(duels_start_time, Text);

  // Clans
  FIELD(clans_open_level, int) = 0;
  FIELD(clans_create_min_level, int) = 0;
  FIELD(clans_create_price, int) = 0;
  FIELD(clans_requests_max_cnt, int) = 0;
  FIELD(clans_users_max_limit, int) = 0;
  FIELD(clans_superusers_limit, int) = 0;
  FIELD(clans_prestige_marks_limit, int) = 0;
  FIELD(clans_emblem_parts, List<int>);
  FIELD(clans_emblem_colors, List<Text>);
  FIELD(clans_name_change_days_interval, int) = 0;
  FIELD(clans_tokens_buy_cnt, int) = 0;
  FIELD(clans_tokens_buy_list, List<Ptr<TokenPrice>>);
  FIELD(clans_build_speedup_time, int) = 0;
  FIELD(clans_build_speedup_price, int) = 0;
  FIELD(clans_all_top_limit, int) = 0;
  FIELD(clans_week_top_limit, int) = 0;
  FIELD(clans_quests_change_price, int) = 0;
  FIELD(clans_quests_week_limit, int) = 0;
  FIELD(clans_quests_collect_tokens, int) = 0;
  FIELD(clans_quests_keys_for_chest, int) = 0;
  FIELD(clans_quests_buy_price, int) = 0;
  FIELD(chat_update_global_delay, int) = 15;
  FIELD(chat_update_local_delay, int) = 10;
  // Carried in the file, not used by the game:
  FIELD(clans_users_max_default, int) = 0;
  FIELD(clans_emblem_exp_days, int) = 0;
  FIELD(clans_tokens_buy_price, int) = 0;
  FIELD(clans_week_top_tokens_awards, List<Ptr<ClanTopAward>>);
  FIELD(clans_week_top_arenawins_awards, List<Ptr<ClanTopAward>>);

  // Events
  FIELD(hunt_open_level, int) = 0;
  FIELD(moon_open_level, int) = 0;
  FIELD(spin_open_level, int) = 0;
  FIELD(hunt_reset_price, int) = 0;
  FIELD(moon_reset_price, int) = 0;
  FIELD(hunt_tokens_buy_count, int) = 0;
  FIELD(moon_event_tickets_buy_count, int) = 0;
  FIELD(hunt_tokens_buy_price, int) = 0;
  FIELD(moon_event_tickets_buy_price, int) = 0;
  FIELD(hunt_box_open_ruby_price, int) = 0;
  FIELD(moon_box_open_ruby_price, int) = 0;
  FIELD(hunt_box_open_ads_count, int) = 0;
  FIELD(moon_box_open_ads_count, int) = 0;
  FIELD(hunt_box_ads_day_cnt, int) = 0;
  FIELD(moon_box_ads_day_cnt, int) = 0;
  FIELD(hunt_box_refresh_ruby_price, int) = 0;
  FIELD(moon_box_refresh_ruby_price, int) = 0;
  FIELD(hunt_boxes_loot, List<Text>);
  FIELD(moon_boxes_loot, List<Text>);
  FIELD(hunt_gold_parts_limits, List<int>);
  FIELD(moon_gloves_resource_limits, List<int>);
  FIELD(hunt_tops_limit, int) = 0;
  FIELD(moon_tops_limit, int) = 0;
  FIELD(hunt_day_tops_awards, List<Ptr<EventTopsAwards>>);
  FIELD(moon_day_tops_awards, List<Ptr<EventTopsAwards>>);
  FIELD(spin_day_tops_awards, List<Ptr<EventTopsAwards>>);
  FIELD(hunt_event_pass_free_tokens, int) = 0;
  FIELD(hunt_event_pass_reset_day_count, int) = 0;
  FIELD(moon_event_pass_reset_day_count, int) = 0;
  FIELD(moon_event_pass_free_event_tickets, int) = 0;
  FIELD(hunt_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(hunt_2_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(hunt_3_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(moon_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(mothership_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(deep_mine_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(zombie_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(volcano_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(bandits_event_passes, List<Ptr<EventPassesInfo>>);
  FIELD(spin_event_offers, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_hunt_3, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_mothership, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_deep_mine, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_zombie, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_moon, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_hunt, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_volcano, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_bandits, List<Ptr<SpinEventOfferInfo>>);
  FIELD(hunt_buffs_buy_price, int) = 0;
  FIELD(hunt_buffs_change_price, int) = 0;
  FIELD(hunt_play_attempt_tokens, int) = 0;
  FIELD(hunt_gold_parts_limit, int) = 0;
  FIELD(hunt_boss_weakings, List<Ptr<HuntBossWeaking>>);
  FIELD(hunt_trophy_list, List<Ptr<ShopResource>>);
  FIELD(hunt_box_pack_count, int) = 0;
  FIELD(moon_event_tickets_to_battle, int) = 0;
  FIELD(spin_draw_awards, List<Ptr<SpinDrawAwards>>);
  FIELD(spin_do_ruby_price, int) = 0;
  FIELD(spin_in_pack_count, int) = 0;
  FIELD(spin_ads_day_cnt, int) = 0;
  FIELD(spin_win_cnt_limit, int) = 0;
  FIELD(spin_day_win_spins, int) = 0;
  FIELD(advent_open_level, int) = 0;
  // Carried in the file, not used by the game:
  FIELD(hunt_expire_time_hours, int) = 0;
  FIELD(hunt_box_open_free_count, int) = 0;
  FIELD(hunt_trophy_while_gp_limit, int) = 0;
  FIELD(moon_start_event_tickets, int) = 0;
  FIELD(spin_day_free_spins, int) = 0;

  // Battle pass and quests
  FIELD(battlepass_open_level, int) = 0;
  FIELD(battlepass_levelup_wins, int) = 0;
  FIELD(battlepass_levelup_buy_ruby, int) = 0;
  FIELD(battlepass_base_levels, int) = 0;
  // Carried in the file, not used by the game:
  FIELD(quests_expire_hours, int) = 0;

  // The rival of the first arena battle.
  const Text& ArenaMasterId() const;
  ResourceType ArenaHealtType() const;
  int ArenaHealtPrice() const { return ListExtensions::GetIntByInidex(arena_add_hd_price, 1); }
  ResourceType DuelsHealtType() const {
    return ListExtensions::GetEnumByInidex<ResourceType>(duels_weaking_hd_price, 0);
  }
  int DuelsHealtPrice() const { return ListExtensions::GetIntByInidex(duels_weaking_hd_price, 1); }

  // Awards of the duel season by place; of overlapping ranges the first counts.
  bool HasAwardsByPlace(int place) const { return static_cast<bool>(AwardByPlace(place)); }
  DuelEmblemType GetDuelEmblemByPlace(int place) const;
  uint64_t GetDuelTokensByPlace(int place) const;

  Ptr<HuntBossWeaking> GetBossWeakingByKey(std::string_view key) const;

  int GetClanEmblemFormMax() const { return ListExtensions::GetByIndex(clans_emblem_parts, 0); }
  int GetClanEmblemSymbolMax() const { return ListExtensions::GetByIndex(clans_emblem_parts, 1); }
  int GetClanEmblemPatternMax() const { return ListExtensions::GetByIndex(clans_emblem_parts, 2); }
  // By colour index; built after every load.
  const List<EmblemColor>& EmblemColors() const { return _emblemColors; }

 protected:
  Ptr<DuelsTopsAward> AwardByPlace(int place) const;

  List<EmblemColor> _emblemColors;
};
