// The configuration file "chests" with the possible contents of each chest. The game shows them before the player
// opens a chest. The server decides what the player really gets.
//
//   auto chest = AppSettings::Chests()->GetByType(ChestType::premium);
//   for (const auto& award : chest->infoAwards) ShowAward(*award);
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct ItemData;

// One possible award in a chest. It is read from a text that begins with the name of an AwardType. What follows
// depends on the type:
//
//   "ruby:5"                                          an amount
//   "coins:dynamic"                                   the server decides the amount
//   "gadget:rare:fire:lantern"                        rarity, element and keyword
//   "equipment:rare:helmet:sailcloth::(health=5)"     rarity, slot, keyword, a part that isn't used, and bonuses
//   "gloves:7"                                        an id
struct ChestInfoAward {
  explicit ChestInfoAward(const Text& line);

  AwardType awardType = AwardType::none;
  bool isDinamic = false;                 // the server decides the amount
  uint64_t Value = 0;                     // only for resources: the amount
  int GlovesId = 0;                       // only for gloves

  // Only for gadgets and equipment.
  ::RarityType RarityType = ::RarityType::none;
  ::EquipmentType EquipmentType = ::EquipmentType::none;
  FigureType GadgetType = FigureType::none;
  Text ItemKeyword;
  Ptr<::ItemData> ItemData;               // only for equipment whose text has bonuses

  bool IsShow = true;                     // false hides the award in the list of the chest's contents

 private:
  void ReadGadget(const List<Text>& parts);
  void ReadEquipment(const List<Text>& parts);
};

struct InfoChest {
  using InfoAward = ChestInfoAward;
  RECORD(InfoChest);
  FIELD(chest_key, Text);                 // a ChestType name
  FIELD(chest_preview, Text);             // the lines, separated by ";"

  // Set by Init, when the file is loaded.
  ::ChestType ChestType = ::ChestType::none;
  List<Ptr<ChestInfoAward>> infoAwards;

  void Init();
  // Returns a piece of equipment from the chest's list, with its bonuses. Returns null if the list doesn't
  // contain it. If the list contains it several times, returns the last one.
  Ptr<ItemData> FindEquipmentData(EquipmentType type, RarityType rarity, std::string_view keyword) const;
};

struct ChestsSettingData : SettingData<ChestsSettingData> {
  RECORD(ChestsSettingData);
  FIELD(items, List<Ptr<InfoChest>>);

  Text FileName() const override { return "chests"; }
  void OnLoaded() override;
  Ptr<InfoChest> GetByType(ChestType type) const;  // null if the file doesn't have the chest
  uint64_t RubiesIn(ChestType type) const;         // how many rubies each chest of this type contains
};
