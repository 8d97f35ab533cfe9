// What every leaderboard is asked, and what the server answers.
#pragma once
#include "game/core/item_data.h"
#include "game/net/receive_data.h"
#include "game/player/clan.h"

struct TopPost {
  RECORD(TopPost);
  FIELD(key, Text) = "wins_day";           // a TopType name
};

struct TopEquipmentData {
  Text keyword;
  RarityType rarity = RarityType::none;

  Text EquipmentKey() const { return keyword.empty() ? "" : keyword + "_" + nameOf(rarity); }
};

// A player, or a clan: that has `name` and an emblem.
struct TopData {
  RECORD(TopData);
  FIELD(id, Text);
  FIELD(nick, Text);
  FIELD(level, int32_t) = 0;
  FIELD(value, uint64_t) = 0;
  FIELD(skin, Text);
  FIELD(equipment, Text);                  // "helmet:gale:rare,boots:tide:common"
  FIELD(name, Text);
  FIELD(emblem, Text);
  FIELD(emblem_exp, int64_t) = 0;
  FIELD(cln_name, Text);
  FIELD(banner_vis, int32_t) = 0;
  FIELD(gloves_id, int32_t) = 0;
  FIELD(banner_id, int32_t) = 0;

  Ptr<::Emblem> Emblem = make<::Emblem>();
  Map<EquipmentType, TopEquipmentData> Equipment;
  int32_t Place = 0;                       // from 1

  void Init(int32_t place);
  List<Ptr<ItemData>> GetWearingEquipment() const;
  const TopEquipmentData* GetByType(EquipmentType type) const;
  int32_t BannerId() const { return banner_vis == 1 ? banner_id : 0; }
  bool HasEmblem() const { return emblem_exp >= 1 && Emblem; }
};

struct TopPack : ReceiveData {
  RECORD(TopPack, ReceiveData);
  FIELD(current_top, Text);
  FIELD(list, List<Ptr<TopData>>);         // the best first
  FIELD(my_value, uint64_t) = 0;
  FIELD(exp_time, int32_t) = 0;            // seconds until the day or week ends
  FIELD(season_exp, int32_t) = 0;
  FIELD(season_id, int32_t) = 0;

  // Numbers the entries as they have come: equal scores don't share a place.
  void Init();
  ::TopType TopType() const { return enumOf(current_top, ::TopType::none); }
  int32_t GetExpTime() const;
  int32_t GetSeasonExpTime() const;
  bool IsOver() const;                     // its day, week or season has ended since
  Ptr<TopData> GetById(std::string_view id) const;

 private:
  double _initTime = 0;
};
