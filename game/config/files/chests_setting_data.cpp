#include "game/config/files/chests_setting_data.h"

#include <ranges>

#include "game/core/find.h"
#include "game/core/item_data.h"
#include "game/core/string_extensions.h"

DESCRIBE(InfoChest);
DESCRIBE(ChestsSettingData);

namespace {
constexpr int bonusesPart = 5;      // where the bonuses stand in "equipment:rare:helmet:sailcloth::(health=5)"

// Returns "health=5" for "(health=5)".
Text WithoutBrackets(const Text& text) {
  size_t first = text.find_first_not_of("()");
  if (first == Text::npos) return "";

  size_t last = text.find_last_not_of("()");
  return text.substr(first, last - first + 1);
}

// Creates the piece of equipment that `award` describes. `bonuses` is a text such as "(health=5,block=2)".
Ptr<ItemData> EquipmentWithBonuses(const ChestInfoAward& award, const Text& bonuses) {
  auto item = make<ItemData>();
  item->keyword = award.ItemKeyword;
  item->rarity = nameOf(award.RarityType);
  item->type_ = nameOf(award.EquipmentType);

  for (const auto& bonus : StringExtensions::ToStrings(WithoutBrackets(bonuses), ',')) {
    auto parts = StringExtensions::ToStrings(bonus, '=');
    if (parts.size() >= 2) item->bonuses.AddBonus(parts[0], StringExtensions::ToDouble(parts[1]));
  }
  return item;
}
}  // namespace

// Reads a line of a chest's contents, for example "ruby:5". For "coins:dynamic", the server decides the amount.
ChestInfoAward::ChestInfoAward(const Text& line) {
  auto parts = StringExtensions::ToStrings(line, ':');
  awardType = ListExtensions::GetEnumByInidex<AwardType>(parts, 0);
  isDinamic = ListExtensions::GetByIndex(parts, 1) == "dynamic";

  switch (awardType) {
    case AwardType::ruby:
    case AwardType::tickets:
    case AwardType::hunt_tokens: Value = ListExtensions::GetUlongByInidex(parts, 1); break;
    case AwardType::gadget: ReadGadget(parts); break;
    case AwardType::equipment: ReadEquipment(parts); break;
    case AwardType::gloves: GlovesId = ListExtensions::GetIntByInidex(parts, 1); break;
    default: break;  // the server decides the amount of all others
  }
}

// Reads "gadget:rarity:element:keyword", for example "gadget:rare:fire:lantern". "gadget:rare" stands for a random
// gadget of this rarity.
void ChestInfoAward::ReadGadget(const List<Text>& parts) {
  RarityType = ListExtensions::GetEnumByInidex<::RarityType>(parts, 1);
  GadgetType = ListExtensions::GetEnumByInidex(parts, 2, FigureType::none);
  ItemKeyword = ListExtensions::GetByIndex(parts, 3);

  bool isRandom = GadgetType == FigureType::none;
  if (isRandom) awardType = Enums::GetExtRandomType(AwardType::gadget, RarityType);
}

// Reads "equipment:rarity:type:keyword:unused:bonuses", for example "equipment:rare:helmet:sailcloth::(health=5)".
// "equipment:rare" stands for a random piece.
void ChestInfoAward::ReadEquipment(const List<Text>& parts) {
  RarityType = ListExtensions::GetEnumByInidex<::RarityType>(parts, 1);
  EquipmentType = ListExtensions::GetEnumByInidex<::EquipmentType>(parts, 2);
  ItemKeyword = ListExtensions::GetByIndex(parts, 3);
  if (std::ssize(parts) > bonusesPart) ItemData = EquipmentWithBonuses(*this, parts[bonusesPart]);

  bool isRandom = EquipmentType == ::EquipmentType::none;
  if (isRandom) awardType = Enums::GetExtRandomType(AwardType::equipment, RarityType);
}

void InfoChest::Init() {
  infoAwards.clear();
  for (const auto& line : StringExtensions::ToStrings(chest_preview, ';'))
    infoAwards.push_back(make<ChestInfoAward>(line));
  ChestType = enumOf<::ChestType>(chest_key);
}

Ptr<ItemData> InfoChest::FindEquipmentData(EquipmentType type, RarityType rarity, std::string_view keyword) const {
  // A later line of the settings replaces an earlier one for the same piece. So search from the end.
  for (const auto& award : infoAwards | std::views::reverse) {
    const auto& item = award->ItemData;
    if (!item) continue;

    bool isWanted = item->EquipmentType() == type && item->RarityType() == rarity && item->keyword == keyword;
    if (isWanted) return item;
  }
  return nullptr;
}

void ChestsSettingData::OnLoaded() {
  for (const auto& chest : items)
    if (chest) chest->Init();
}

Ptr<InfoChest> ChestsSettingData::GetByType(ChestType type) const {
  if (type == ChestType::none) return nullptr;
  return FindFirst(items, [&](const InfoChest& chest) { return chest.ChestType == type; });
}

uint64_t ChestsSettingData::RubiesIn(ChestType type) const {
  auto chest = GetByType(type);
  if (!chest) return 0;

  auto rubies = FindFirst(chest->infoAwards, &ChestInfoAward::awardType, AwardType::ruby);
  return rubies ? rubies->Value : 0;
}
