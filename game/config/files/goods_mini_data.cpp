#include "game/config/files/goods_mini_data.h"

#include "game/core/string_extensions.h"

namespace {
::AwardType kindOf(const Text& name) {
  switch (enumOf<ExtAwardType>(name)) {
    case ExtAwardType::gadget_common:
    case ExtAwardType::equipment_common: return AwardType::gadget_quipment_common;
    case ExtAwardType::gadget_rare:
    case ExtAwardType::equipment_rare: return AwardType::gadget_quipment_rare;
    default: return enumOf<AwardType>(name);
  }
}
}  // namespace

GoodsMiniData::GoodsMiniData(const Text& entry) {
  auto fields = StringExtensions::ToStrings(entry, ':');
  if (fields.empty()) return;
  AwardType = kindOf(fields[0]);
  ResourceType = enumOf<::ResourceType>(fields[0]);
  if (fields.size() < 2) return;

  auto countFrom = [&](int index) {
    if (static_cast<size_t>(index) < fields.size()) Count = StringExtensions::ToUlong(fields[index]);
  };
  switch (AwardType) {
    case ::AwardType::coins:
    case ::AwardType::gadget_tokens:
    case ::AwardType::equipment_tokens:
    case ::AwardType::gadget_tokens_gold:
    case ::AwardType::equipment_tokens_gold: countFrom(2); break;
    case ::AwardType::ruby:
    case ::AwardType::hunt_tokens: countFrom(1); break;
    case ::AwardType::star:
    case ::AwardType::stars:
      AwardType = ::AwardType::star;
      countFrom(1);
      break;
    case ::AwardType::booster:
      BoosterType = enumOf<::BoosterType>(fields[1]);
      countFrom(2);
      break;
    case ::AwardType::skin: SkinName = fields[1]; break;
    default: break;
  }
}
