#include "game/config/files/goods_mini_data.h"

#include "game/core/string_extensions.h"

namespace {
// Returns the award type for a name in the short list of an offer. Gadgets and equipment share a type there: both
// "gadget_rare" and "equipment_rare" become `gadget_quipment_rare`.
::AwardType AwardTypeOf(const Text& name) {
  switch (enumOf<ExtAwardType>(name)) {
    case ExtAwardType::gadget_common:
    case ExtAwardType::equipment_common: return AwardType::gadget_quipment_common;
    case ExtAwardType::gadget_rare:
    case ExtAwardType::equipment_rare: return AwardType::gadget_quipment_rare;
    default: return enumOf<AwardType>(name);
  }
}
}  // namespace

// Reads an entry such as "coins", "coins:0:5000", "ruby:100", "booster:hammer:2" or "skin:diver". For coins and
// tokens, the amount is the third field; their second field isn't used.
GoodsMiniData::GoodsMiniData(const Text& entry) {
  auto fields = StringExtensions::ToStrings(entry, ':');
  if (fields.empty()) return;

  AwardType = AwardTypeOf(fields[0]);
  ResourceType = enumOf<::ResourceType>(fields[0]);
  if (fields.size() < 2) return;

  // Reads the amount from a field of the text. If the text doesn't have the field, the amount stays 1.
  auto readCount = [&](size_t index) {
    if (index < fields.size()) Count = StringExtensions::ToUlong(fields[index]);
  };

  switch (AwardType) {
    case ::AwardType::coins:
    case ::AwardType::gadget_tokens:
    case ::AwardType::equipment_tokens:
    case ::AwardType::gadget_tokens_gold:
    case ::AwardType::equipment_tokens_gold: readCount(2); break;
    case ::AwardType::ruby:
    case ::AwardType::hunt_tokens: readCount(1); break;
    case ::AwardType::star:
    case ::AwardType::stars:
      AwardType = ::AwardType::star;
      readCount(1);
      break;
    case ::AwardType::booster:
      BoosterType = enumOf<::BoosterType>(fields[1]);
      readCount(2);
      break;
    case ::AwardType::skin: SkinName = fields[1]; break;
    default: break;
  }
}
