// One entry of the short list of goods that an offer shows in the shop. It begins with an AwardType name. Some have
// an amount or a keyword after it: "coins", "ruby:100", "booster:hammer:2", "skin:diver".
#pragma once
#include "game/core/enums.h"

struct GoodsMiniData {
  GoodsMiniData() = default;
  explicit GoodsMiniData(const Text& entry);

  ::ResourceType ResourceType = ::ResourceType::none;
  ::AwardType AwardType = ::AwardType::none;
  uint64_t Count = 1;
  ::BoosterType BoosterType = ::BoosterType::none;  // only for a booster
  Text SkinName;                                    // only for a skin
};
