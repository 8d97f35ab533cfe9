// The configuration file "chests": what the game shows about the contents of a chest before the player opens it. The
// server decides what a chest really holds.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct ItemData;

// One line of a chest's contents. It begins with an AwardType name, and the rest depends on the type:
//
//   "ruby:5"                                          an amount
//   "coins:dynamic"                                   the server decides the amount
//   "gadget:rare:fire:lantern"                        rarity, element and keyword
//   "equipment:rare:helmet:sailcloth::(health=5)"     rarity, slot, keyword and bonuses
//   "gloves:7"                                        an id
struct ChestInfoAward {
  explicit ChestInfoAward(const Text& line);

  AwardType awardType = AwardType::none;
  bool isDinamic = false;                 // the server decides the amount
  uint64_t Value = 0;                     // the amount
  ::RarityType RarityType = ::RarityType::none;
  ::EquipmentType EquipmentType = ::EquipmentType::none;
  FigureType GadgetType = FigureType::none;
  Ptr<::ItemData> ItemData;               // only for equipment with its bonuses
  int GlovesId = 0;
  Text ItemKeyword;
  bool IsShow = true;
};

struct InfoChest {
  using InfoAward = ChestInfoAward;
  RECORD(InfoChest);
  FIELD(chest_key, Text);                 // a ChestType name
  FIELD(chest_preview, Text);             // the lines, separated by ";"

  // Set by Init.
  ::ChestType ChestType = ::ChestType::none;
  List<Ptr<ChestInfoAward>> infoAwards;

  void Init();
  // Returns the equipment that the chest lists with its bonuses, or null. If several lines match, the last one
  // counts.
  Ptr<ItemData> FindEquipmentData(EquipmentType type, RarityType rarity, std::string_view keyword) const;
};

struct ChestsSettingData : SettingData<ChestsSettingData> {
  RECORD(ChestsSettingData);
  FIELD(items, List<Ptr<InfoChest>>);

  Text FileName() const override { return "chests"; }
  void OnLoaded() override;
  Ptr<InfoChest> GetByType(ChestType type) const;  // null if the file doesn't have the chest
};
