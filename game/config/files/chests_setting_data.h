// The configuration file "chests": what the player reads about a chest's contents.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct ItemData;

// One line of a chest's contents: "equipment:rare:helmet:sailcloth::(health=5)".
struct ChestInfoAward {
  explicit ChestInfoAward(const Text& line);

  AwardType awardType = AwardType::none;
  bool isDinamic = false;                  // the server decides the amount for each chest
  uint64_t Value = 0;
  ::RarityType RarityType = ::RarityType::none;
  ::EquipmentType EquipmentType = ::EquipmentType::none;
  FigureType GadgetType = FigureType::none;
  Ptr<::ItemData> ItemData;                // equipment described with its bonuses
  int GlovesId = 0;
  Text ItemKeyword;
  bool IsShow = true;
};

struct InfoChest {
  using InfoAward = ChestInfoAward;
  RECORD(InfoChest);
  FIELD(chest_key, Text);
  FIELD(chest_preview, Text);              // its lines, separated by ";"

  ::ChestType ChestType = ::ChestType::none;
  List<Ptr<ChestInfoAward>> infoAwards;

  void Init();
  // The described item among the chest's lines, the last one that fits; none when there is none.
  Ptr<ItemData> FindEquipmentData(EquipmentType type, RarityType rarity, std::string_view keyword) const;
};

struct ChestsSettingData : SettingData<ChestsSettingData> {
  RECORD(ChestsSettingData);
  FIELD(items, List<Ptr<InfoChest>>);

  Text FileName() const override { return "chests"; }
  void OnLoaded() override;
  Ptr<InfoChest> GetByType(ChestType type) const;
};
