// The records of the requests for leaderboards. All leaderboards use the same records: TopPost is the request,
// TopPack is the answer, and TopData is one entry of the leaderboard.
#pragma once
#include "game/core/item_data.h"
#include "game/net/receive_data.h"
#include "game/player/clan.h"

struct TopPost {
  RECORD(TopPost);
  FIELD(key, Text) = "wins_day";  // the name of a TopType
};

// A piece of equipment that a listed player wears.
struct TopEquipmentData {
  Text keyword;
  RarityType rarity = RarityType::none;

  // Returns the key of the record with the item's pictures, for example "gale_rare".
  Text EquipmentKey() const { return keyword.empty() ? "" : keyword + "_" + nameOf(rarity); }
};

// An entry of a leaderboard: a player, or a clan. Only a clan has `name` and an emblem.
struct TopData {
  RECORD(TopData);
  FIELD(id, Text);
  FIELD(nick, Text);
  FIELD(level, int32_t) = 0;
  FIELD(value, uint64_t) = 0;  // the score
  FIELD(skin, Text);
  FIELD(equipment, Text);  // "helmet:gale:rare,boots:tide:common"
  FIELD(name, Text);
  FIELD(emblem, Text);  // "2,5,1,#ff8800,#ffffff"; Emblem::SetData explains it
  FIELD(emblem_exp, int64_t) = 0;  // seconds until the clan loses its emblem
  FIELD(cln_name, Text);           // the player's clan
  FIELD(banner_vis, int32_t) = 0;  // 1 if the player shows a banner
  FIELD(gloves_id, int32_t) = 0;
  FIELD(banner_id, int32_t) = 0;

  // --- Set by Init ---

  Ptr<::Emblem> Emblem = make<::Emblem>();         // the content of the text `emblem`
  Map<EquipmentType, TopEquipmentData> Equipment;  // the content of the text `equipment`
  int32_t Place = 0;                               // from 1

  // Sets the place, and parses the emblem and the equipment. Call this once for each entry.
  void Init(int32_t place);
  List<Ptr<ItemData>> GetWearingEquipment() const;
  const TopEquipmentData* GetByType(EquipmentType type) const;
  // Returns the id of the player's banner, or 0 if he shows none.
  int32_t BannerId() const { return banner_vis == 1 ? banner_id : 0; }
  bool HasEmblem() const { return emblem_exp >= 1 && Emblem; }

 private:
  void AddEquipment(const Text& piece);
};

struct TopPack : ReceiveData {
  RECORD(TopPack, ReceiveData);
  FIELD(current_top, Text);         // the name of a TopType
  FIELD(list, List<Ptr<TopData>>);  // the best first
  FIELD(my_value, uint64_t) = 0;    // the score of the player or of his clan, even if the list doesn't contain them
  FIELD(exp_time, int32_t) = 0;     // seconds until the day or week ends
  FIELD(season_exp, int32_t) = 0;   // seconds until the season ends
  FIELD(season_id, int32_t) = 0;

  // Sets the place of each entry. Call this once when the answer has arrived. Entries with equal scores get
  // different places.
  void Init();
  ::TopType TopType() const { return enumOf(current_top, ::TopType::none); }
  int32_t GetExpTime() const;
  int32_t GetSeasonExpTime() const;
  // Returns whether the day, the week or the season of this leaderboard has ended.
  bool IsOver() const;
  Ptr<TopData> GetById(std::string_view id) const;

 private:
  double _initTime = 0;
};
