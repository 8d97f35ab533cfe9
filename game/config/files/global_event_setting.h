// The settings for leaderboards, the arena, clans and their duels, events and the battle pass. GlobalSettingData
// inherits them. Fields that end in `open_level` hold the campaign level at which the player can use the feature
// for the first time.
#pragma once
#include "game/config/files/global_shop_setting.h"

struct GlobalEventSetting : GlobalShopSetting {
  RECORD(GlobalEventSetting, GlobalShopSetting);
  // Leaderboards
  FIELD(tops_open_level, int) = 0;
  FIELD(tops_place_limit, int) = 0;       // the number in the title: "Top 100"
  FIELD(tops_awards, List<Ptr<TopsAward>>);

  // Arena
  FIELD(arena_season_top_place_limit, int) = 0;    // places that the leaderboard of a season shows
  FIELD(arena_open_level, int) = 0;
  FIELD(arena_play_tickets, int) = 0;              // tickets for one battle
  FIELD(arena_init_tickets, int) = 0;              // tickets that a new player has
  FIELD(arena_limit_free_ticket, int) = 10;        // players who have this many get no free tickets
  FIELD(arena_tickets_day_cnt, int) = 0;           // free tickets each day
  FIELD(arena_tickets_ruby_buy_cnt, int) = 0;      // how many tickets the player buys at once
  FIELD(arena_tickets_ruby_buy_price, int) = 0;    // the price of these tickets in rubies
  FIELD(arena_change_rivals_price, int) = 0;       // in rubies
  FIELD(arena_rating_booster_value, int) = 0;      // rating that a rating booster adds to a win
  FIELD(arena_rating_booster_buy_cnt, int) = 0;    // how many rating boosters the player buys at once
  FIELD(arena_rating_booster_buy_price, int) = 0;  // the price of these boosters in rubies
  FIELD(arena_add_hd_prcnt, int) = 0;              // health and damage on sale for one battle, in per cent
  FIELD(arena_add_hd_price, List<Text>);           // ["ruby", "15"]
  FIELD(arena_master_id_dev, Text);
  FIELD(arena_master_id_real, Text);
  FIELD(arena_week_top_awards, List<Ptr<ArenaWeekTopAward>>);
  FIELD(arena_change_rivals_free_time, int) = 0;   // in seconds; only the server reads it
  FIELD(arena_shop, List<Ptr<ArenaShop>>);         // nothing reads it

  // Duels between clans
  FIELD(duels_enabled, bool) = false;
  FIELD(duels_clan_min_players, int) = 0;        // members that a clan needs
  FIELD(duels_attacks_count, int) = 0;           // attacks of each member
  FIELD(duels_rival_change_prices, List<int>);   // rubies for the first, second, … change; then the last
  FIELD(duels_weaking_hd_price, List<Text>);     // the price to weaken the rival: ["ruby", "15"]
  FIELD(duels_weaking_hd_prcnt, int) = 0;        // how much weaker the rival is, in per cent
  FIELD(duels_battle_win_trophy_cnt, int) = 0;   // trophies for a won battle
  FIELD(duels_end_activity_win, DuelsEndAward);  // for the clan that wins the duel
  FIELD(duels_season_top_places, int) = 0;       // places that the leaderboard of a season shows
  FIELD(duels_season_top_awards, List<Ptr<DuelsTopsAward>>);
  FIELD(duels_shop, List<Ptr<DuelsShopData>>);
  FIELD(duels_refresh_interval_sec, int) = 0;    // how often the game asks for the duel's state
  FIELD(duels_pool_interval_sec, int) = 0;       // how long the duel screen shows each battle of the other players

  // Settings for duels that the client doesn't use
  FIELD(duels_end_activity_max, DuelsEndAward);  // the most that a clan can win in a duel
  FIELD(duels_clan_min_level, int) = 0;
  FIELD(duels_hour_till_end, int) = 0;           // how many hours a duel lasts
  FIELD(duels_calendar_weekdays, List<int>);     // the days on which duels begin, from 1 for Monday: [2, 5]
  FIELD(duels_start_time, Text);                 // "12:00"; the server doesn't use it either

  // Clans
  FIELD(clans_open_level, int) = 0;
  FIELD(clans_create_min_level, int) = 0;           // the level that a new clan first requires
  FIELD(clans_create_price, int) = 0;               // in rubies
  FIELD(clans_requests_max_cnt, int) = 0;           // open requests to join that a player can have
  FIELD(clans_users_max_limit, int) = 0;            // the most members that a clan can ever have
  FIELD(clans_superusers_limit, int) = 0;           // how many members can have the rank SUPERVISOR
  FIELD(clans_prestige_marks_limit, int) = 0;       // prestige marks that light up the clan's emblem
  FIELD(clans_emblem_parts, List<int>);             // how many forms, symbols and patterns there are: [8, 26, 23]
  FIELD(clans_emblem_colors, List<Text>);           // "FF5A36/961C25"; see EmblemColors()
  FIELD(clans_name_change_days_interval, int) = 0;  // days between two changes of a clan's name
  FIELD(clans_tokens_buy_list, List<Ptr<TokenPrice>>);
  FIELD(clans_build_speedup_time, int) = 0;         // minutes that a purchase saves
  FIELD(clans_build_speedup_price, int) = 0;        // the price of such a purchase in rubies
  FIELD(clans_all_top_limit, int) = 0;              // places that the leaderboard of all clans shows
  FIELD(clans_week_top_limit, int) = 0;             // places that the weekly leaderboards show
  FIELD(clans_week_top_tokens_awards, List<Ptr<ClanTopAward>>);
  FIELD(clans_week_top_arenawins_awards, List<Ptr<ClanTopAward>>);
  FIELD(clans_quests_change_price, int) = 0;        // in rubies
  FIELD(clans_quests_week_limit, int) = 0;          // quests that a member can finish each week
  FIELD(clans_quests_collect_tokens, int) = 0;      // clan tokens for a finished quest
  FIELD(clans_quests_keys_for_chest, int) = 0;      // finished quests that fill a clan chest
  FIELD(clans_quests_buy_price, int) = 0;           // the price of one quest more than the week allows, in rubies
  FIELD(chat_update_global_delay, int) = 15;        // seconds between two requests while the chat is closed
  FIELD(chat_update_local_delay, int) = 10;         // the same while it is open

  // Settings for clans that the client doesn't use
  FIELD(clans_users_max_default, int) = 0;  // members that a new clan can have
  FIELD(clans_emblem_exp_days, int) = 0;    // for how many days the emblem is lit up
  FIELD(clans_tokens_buy_cnt, int) = 0;
  FIELD(clans_tokens_buy_price, int) = 0;   // the server doesn't use it either

  // Events. Most settings exist twice: fields with `hunt_` are for the event "hunt", and fields with `moon_` are
  // for all events with a map.
  FIELD(hunt_open_level, int) = 0;
  FIELD(moon_open_level, int) = 0;
  FIELD(spin_open_level, int) = 0;
  FIELD(hunt_reset_price, int) = 0;                 // the price of starting the event anew, in rubies
  FIELD(moon_reset_price, int) = 0;
  FIELD(hunt_tokens_buy_count, int) = 0;            // how many tokens or tickets the player buys at once
  FIELD(moon_event_tickets_buy_count, int) = 0;
  FIELD(hunt_tokens_buy_price, int) = 0;            // the price of these tokens or tickets in rubies
  FIELD(moon_event_tickets_buy_price, int) = 0;
  FIELD(hunt_box_open_ruby_price, int) = 0;
  FIELD(moon_box_open_ruby_price, int) = 0;
  FIELD(hunt_box_open_ads_count, int) = 0;          // advertisements for one box
  FIELD(moon_box_open_ads_count, int) = 0;
  FIELD(hunt_box_ads_day_cnt, int) = 0;             // boxes that can be opened for advertisements each day
  FIELD(moon_box_ads_day_cnt, int) = 0;
  FIELD(hunt_box_refresh_ruby_price, int) = 0;
  FIELD(moon_box_refresh_ruby_price, int) = 0;
  FIELD(hunt_boxes_loot, List<Text>);               // what a box can hold: "gold_parts:2"
  FIELD(moon_boxes_loot, List<Text>);
  FIELD(hunt_gold_parts_limits, List<int>);         // gold parts for each star of the event's gloves: [20, 60, 120]
  FIELD(moon_gloves_resource_limits, List<int>);
  FIELD(hunt_tops_limit, int) = 0;                  // places that the leaderboard shows
  FIELD(moon_tops_limit, int) = 0;
  FIELD(hunt_day_tops_awards, List<Ptr<EventTopsAwards>>);
  FIELD(moon_day_tops_awards, List<Ptr<EventTopsAwards>>);
  FIELD(spin_day_tops_awards, List<Ptr<EventTopsAwards>>);
  FIELD(hunt_event_pass_reset_day_count, int) = 0;  // free resets for owners of the event pass
  FIELD(moon_event_pass_reset_day_count, int) = 0;

  // Only in the event "hunt"
  FIELD(hunt_buffs_buy_price, int) = 0;              // in hunt tokens
  FIELD(hunt_buffs_change_price, int) = 0;           // the price of other buffs to choose from, in hunt tokens
  FIELD(hunt_play_attempt_tokens, int) = 0;          // hunt tokens for a second attempt against the same boss
  FIELD(hunt_gold_parts_limit, int) = 0;             // gold parts that fill the bar on the award screen
  FIELD(hunt_boss_weakings, List<Ptr<HuntBossWeaking>>);
  FIELD(hunt_trophy_list, List<Ptr<ShopResource>>);  // trophies on sale
  FIELD(hunt_box_pack_count, int) = 0;               // boxes in a pack

  // Only in the events with a map, for example "moon" and "zombie"
  FIELD(moon_event_tickets_to_battle, int) = 0;  // tickets for one battle

  // The event "spin", a wheel of fortune
  FIELD(spin_draw_awards, List<Ptr<SpinDrawAwards>>);  // the sectors of the wheel
  FIELD(spin_do_ruby_price, int) = 0;                  // the price of one spin
  FIELD(spin_in_pack_count, int) = 0;                  // spins in a pack
  FIELD(spin_ads_day_cnt, int) = 0;                    // spins for advertisements each day
  FIELD(spin_win_cnt_limit, int) = 0;                  // won battles that earn a free spin
  FIELD(spin_day_win_spins, int) = 0;                  // spins that can be earned like this each day
  FIELD(advent_open_level, int) = 0;                   // of the advent calendar

  // Event settings for the server only
  FIELD(hunt_expire_time_hours, int) = 0;       // how long the event lasts
  FIELD(hunt_event_pass_free_tokens, int) = 0;  // hunt tokens that an owner of the event pass has at the start
  FIELD(moon_event_pass_free_event_tickets, int) = 0;
  FIELD(moon_start_event_tickets, int) = 0;     // tickets at the start of the event
  FIELD(spin_day_free_spins, int) = 0;
  FIELD(spin_event_offers_hunt, List<Ptr<SpinEventOfferInfo>>);

  // The file can also contain these settings, but neither the client nor the server uses them
  FIELD(hunt_box_open_free_count, int) = 0;
  FIELD(hunt_trophy_while_gp_limit, int) = 0;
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
  FIELD(spin_event_offers_volcano, List<Ptr<SpinEventOfferInfo>>);
  FIELD(spin_event_offers_bandits, List<Ptr<SpinEventOfferInfo>>);

  // Battle pass
  FIELD(battlepass_open_level, int) = 0;
  FIELD(battlepass_levelup_wins, int) = 0;      // won battles for one level
  FIELD(battlepass_levelup_buy_ruby, int) = 0;  // the price of one level
  FIELD(battlepass_base_levels, int) = 0;       // the levels after these have only free prizes

  // Quests
  FIELD(quests_expire_hours, int) = 0;    // nothing reads it

  // Returns the id of the player who is the opponent in every new player's first arena battle.
  const Text& ArenaMasterId() const;

  // Return the price of more health and damage for an arena battle: the currency and the amount.
  ResourceType ArenaHealtType() const;
  int ArenaHealtPrice() const { return ListExtensions::GetIntByInidex(arena_add_hd_price, 1); }
  // Return the price of weakening the opponent in a duel between clans: the currency and the amount.
  ResourceType DuelsHealtType() const {
    return ListExtensions::GetEnumByInidex<ResourceType>(duels_weaking_hd_price, 0);
  }
  int DuelsHealtPrice() const { return ListExtensions::GetIntByInidex(duels_weaking_hd_price, 1); }

  // The awards of a clan for its place at the end of a duel season.
  bool HasAwardsByPlace(int place) const { return static_cast<bool>(AwardByPlace(place)); }
  DuelEmblemType GetDuelEmblemByPlace(int place) const;
  uint64_t GetDuelTokensByPlace(int place) const;

  Ptr<HuntBossWeaking> GetBossWeakingByKey(std::string_view key) const;  // null if there is no such key

  // Return how many forms, symbols and patterns there are for clan emblems.
  int GetClanEmblemFormMax() const { return ListExtensions::GetByIndex(clans_emblem_parts, 0); }
  int GetClanEmblemSymbolMax() const { return ListExtensions::GetByIndex(clans_emblem_parts, 1); }
  int GetClanEmblemPatternMax() const { return ListExtensions::GetByIndex(clans_emblem_parts, 2); }
  // The pairs of colours that are available for clan emblems.
  const List<EmblemColor>& EmblemColors() const { return _emblemColors; }

 protected:
  Ptr<DuelsTopsAward> AwardByPlace(int place) const;  // null if the place has no award

  List<EmblemColor> _emblemColors;        // set by GlobalSettingData::OnLoaded
};
