// The part of the global settings about the shop, the map and the tower.
#pragma once
#include "game/config/files/global_battle_setting.h"

struct GlobalShopSetting : GlobalBattleSetting {
  RECORD(GlobalShopSetting, GlobalBattleSetting);
  // Shop, workshop and map
  FIELD(shop_open_level, int) = 0;
  FIELD(shop_chests_v180, List<Ptr<ShopChest>>);
  FIELD(shop_ruby_spent_limit, uint64_t) = 0;
  FIELD(shop_ruby_spent_stars, int) = 0;
  FIELD(offers_show_repeat_time, int64_t) = 0;
  FIELD(workshop_resources_limit, int) = 0;
  FIELD(workshop_box_lut, WorkshopBoxLut);
  FIELD(workshop_box_ruby_price, int) = 0;
  FIELD(workshop_box_coins_koef, int) = 0;
  FIELD(globalmap_open_level, int) = 0;
  FIELD(globalmap_show_coins_prcnt, int) = 0;
  FIELD(globalmap_timeactivities_from_level, GlobalmapTimeactivitiesFromLevel);
  FIELD(premium_instant_ruby, uint64_t) = 0;
  FIELD(premium_ruby_mine_capacity, int) = 0;
  // Carried in the file, not used by the game:
  FIELD(shop_chests_v106, List<Ptr<ShopChest>>);
  FIELD(shop_chests_v107, List<Ptr<ShopChest>>);
  FIELD(shop_chests_v150, List<Ptr<ShopChest>>);
  FIELD(shop_coins_list, List<Ptr<ShopCoinsList>>);
  FIELD(workshop_resources_day_limit, int) = 0;
  FIELD(premium_ruby_mine_seconds, int) = 0;

  // Tower
  FIELD(tower_open_level, int) = 0;
  FIELD(tower_amps_list, List<Ptr<TowerAmpsInfo>>);
  FIELD(tower_special_level, int) = 0;
  FIELD(tower_resources_limit, int) = 0;
  FIELD(tower_resources_special_limit, int) = 0;
  FIELD(tower_battle_keys, int) = 0;
  FIELD(tower_keys_day_cnt, uint64_t) = 0;
  FIELD(tower_keys_buy_cnt, uint64_t) = 0;
  FIELD(tower_keys_buy_price, uint64_t) = 0;
  FIELD(tower_boxes_loot, List<Text>);
  FIELD(tower_box_ads_day_cnt, int) = 0;
  FIELD(tower_box_open_ruby_price, int) = 0;
  FIELD(tower_perk_upgrade_vals, List<float>);
  FIELD(tower_perk_upgrade_prices, List<uint64_t>);
  FIELD(tower_path_list, List<Ptr<TowerPathData>>);
  FIELD(tower_path_battle_limit, int) = 0;
  FIELD(tower_top_place_limit, int) = 0;
  FIELD(tower_week_top_awards, List<Ptr<ArenaWeekTopAward>>);
  FIELD(clans_week_top_tower_stones_awards, List<Ptr<ClanTopAward>>);
  // Carried in the file, not used by the game:
  FIELD(tower_opp_offset_level, int) = 0;
  FIELD(tower_amp_value, float) = 0;
  FIELD(tower_amp_special_value, float) = 0;
  FIELD(tower_timezone, Text);

  const List<Ptr<ShopChest>>& ShopChests() const { return shop_chests_v180; }
  Ptr<ShopChest> GetChestByType(ChestType type) const;
  // What a tower box may hold; built after every load.
  const List<Ptr<AwardItem>>& TowerBoxesLoot() const { return _towerBoxesLoot; }

 protected:
  List<Ptr<AwardItem>> _towerBoxesLoot;
};
