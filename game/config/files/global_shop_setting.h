// The settings for the shop, the global map and the tower. GlobalSettingData inherits them.
#pragma once
#include "game/config/files/global_battle_setting.h"

struct GlobalShopSetting : GlobalBattleSetting {
  RECORD(GlobalShopSetting, GlobalBattleSetting);
  // Shop
  FIELD(shop_open_level, int) = 0;
  FIELD(shop_chests_v180, List<Ptr<ShopChest>>);  // the chests on sale
  FIELD(shop_ruby_spent_limit, uint64_t) = 0;     // spending this many rubies earns a reward
  FIELD(shop_ruby_spent_stars, int) = 0;          // this reward, in stars
  FIELD(offers_show_repeat_time, int64_t) = 0;    // after how many seconds an offer may open by itself again

  // Workshop
  FIELD(workshop_resources_limit, int) = 0;  // pieces (`common_resource`) for a star of the gloves
  FIELD(workshop_box_lut, WorkshopBoxLut);
  FIELD(workshop_box_ruby_price, int) = 0;
  FIELD(workshop_box_coins_koef, int) = 0;   // coins in a box for each level of the player

  // Global map
  FIELD(globalmap_open_level, int) = 0;
  FIELD(globalmap_show_coins_prcnt, int) = 0;  // a base shows its coins when it is filled by this many per cent
  FIELD(globalmap_timeactivities_from_level, GlobalmapTimeactivitiesFromLevel);
  FIELD(premium_instant_ruby, uint64_t) = 0;   // rubies in the ruby mine when premium begins
  FIELD(premium_ruby_mine_capacity, int) = 0;  // the most rubies that the ruby mine holds

  // Tower. Its amps add damage to some chains. Each level of an amp costs stones. Special levels, for example each
  // fifth one, cost more stones than common ones, and add more damage.
  FIELD(tower_open_level, int) = 0;
  FIELD(tower_amps_list, List<Ptr<TowerAmpsInfo>>);
  FIELD(tower_special_level, int) = 0;  // 5 if each fifth level is special; 0 if there are no such levels
  FIELD(tower_resources_limit, int) = 0;             // stones that a common level needs
  FIELD(tower_resources_special_limit, int) = 0;     // stones that a special level needs
  FIELD(tower_amp_value, float) = 0;                 // the damage that a common level adds, in per cent
  FIELD(tower_amp_special_value, float) = 0;         // the same for a special level
  FIELD(tower_battle_keys, int) = 0;                 // keys for one battle
  FIELD(tower_keys_day_cnt, uint64_t) = 0;           // free keys each day
  FIELD(tower_keys_buy_cnt, uint64_t) = 0;           // how many keys the player buys at once
  FIELD(tower_keys_buy_price, uint64_t) = 0;         // the price of these keys in rubies
  FIELD(tower_boxes_loot, List<Text>);               // "amp_resource:2"; see TowerBoxesLoot()
  FIELD(tower_box_ads_day_cnt, int) = 0;             // boxes that can be opened for an advertisement each day
  FIELD(tower_box_open_ruby_price, int) = 0;
  FIELD(tower_perk_upgrade_vals, List<float>);       // a perk's value at each level, in per cent
  FIELD(tower_perk_upgrade_prices, List<uint64_t>);  // the price of each level in rubies
  FIELD(tower_path_list, List<Ptr<TowerPathData>>);
  FIELD(tower_path_battle_limit, int) = 0;           // battles for one step of the tower path
  FIELD(tower_top_place_limit, int) = 0;             // places that the leaderboard shows
  FIELD(tower_week_top_awards, List<Ptr<ArenaWeekTopAward>>);
  FIELD(clans_week_top_tower_stones_awards, List<Ptr<ClanTopAward>>);  // by the stones that a clan has won

  // Settings that only the server uses
  FIELD(premium_ruby_mine_seconds, int) = 0;  // the time in which the ruby mine produces one ruby
  FIELD(tower_opp_offset_level, int) = 0;     // added to the level of the opponents in the tower

  // The file can also contain these settings, but neither the client nor the server uses them
  FIELD(shop_chests_v106, List<Ptr<ShopChest>>);
  FIELD(shop_chests_v107, List<Ptr<ShopChest>>);
  FIELD(shop_chests_v150, List<Ptr<ShopChest>>);
  FIELD(shop_coins_list, List<Ptr<ShopCoinsList>>);
  FIELD(workshop_resources_day_limit, int) = 0;
  FIELD(tower_timezone, Text);

  const List<Ptr<ShopChest>>& ShopChests() const { return shop_chests_v180; }
  Ptr<ShopChest> GetChestByType(ChestType type) const;  // null if the chest isn't on sale
  // The possible contents of a tower box.
  const List<Ptr<AwardItem>>& TowerBoxesLoot() const { return _towerBoxesLoot; }

 protected:
  List<Ptr<AwardItem>> _towerBoxesLoot;   // set by GlobalSettingData::OnLoaded
};
