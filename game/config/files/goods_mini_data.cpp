#include "game/config/files/goods_mini_data.h"

#include "game/core/string_extensions.h"

namespace {
// Returns the award type for the name of goods in an offer, such as "coins". Gadgets and equipment of the same
// rarity have only one award type: "gadget_rare" and "equipment_rare" both become `gadget_quipment_rare`.
::AwardType AwardTypeOf(const Text& name) {
  switch (enumOf<ExtAwardType>(name)) {
    case ExtAwardType::gadget_common:
    case ExtAwardType::equipment_common: return AwardType::gadget_quipment_common;
    case ExtAwardType::gadget_rare:
    case ExtAwardType::equipment_rare: return AwardType::gadget_quipment_rare;
    default: return enumOf<AwardType>(name);
  }
}

// Returns the amount in a field. An entry without this field stands for one piece.
uint64_t CountIn(const List<Text>& fields, int index) {
  bool hasCount = index < std::ssize(fields);
  return hasCount ? StringExtensions::ToUlong(fields[index]) : 1;
}
}  // namespace

// Reads an entry such as "coins", "coins:0:5000", "ruby:100", "booster:hammer:2" or "skin:diver". For coins and
// for the tokens of gadgets and equipment, the amount is the third field; their second field isn't used.
GoodsMiniData::GoodsMiniData(const Text& entry) {
  auto fields = StringExtensions::ToStrings(entry, ':');
  if (fields.empty()) return;

  AwardType = AwardTypeOf(fields[0]);
  ResourceType = enumOf<::ResourceType>(fields[0]);  // only used for coins and tokens
  if (fields.size() < 2) return;

  switch (AwardType) {
    case ::AwardType::coins:
    case ::AwardType::gadget_tokens:
    case ::AwardType::equipment_tokens:
    case ::AwardType::gadget_tokens_gold:
    case ::AwardType::equipment_tokens_gold: Count = CountIn(fields, 2); break;
    case ::AwardType::ruby:
    case ::AwardType::hunt_tokens: Count = CountIn(fields, 1); break;
    case ::AwardType::star:
    case ::AwardType::stars:
      AwardType = ::AwardType::star;  // both names mean the same
      Count = CountIn(fields, 1);
      break;
    case ::AwardType::booster:
      BoosterType = enumOf<::BoosterType>(fields[1]);
      Count = CountIn(fields, 2);
      break;
    case ::AwardType::skin: SkinName = fields[1]; break;
    default: break;
  }
}
