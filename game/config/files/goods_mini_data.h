// One entry in the short list of goods that the shop shows for an offer. It is read from a text with the name of
// an AwardType, and for some types an amount or a keyword: "coins", "ruby:100", "booster:hammer:2", "skin:diver".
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
