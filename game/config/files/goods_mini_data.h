// One entry of an offer's short list of goods: "coins", "ruby:100", "booster:hammer:2".
#pragma once
#include "game/core/enums.h"

struct GoodsMiniData {
  GoodsMiniData() = default;
  explicit GoodsMiniData(const Text& entry);

  ::ResourceType ResourceType = ::ResourceType::none;
  ::AwardType AwardType = ::AwardType::none;
  uint64_t Count = 1;
  ::BoosterType BoosterType = ::BoosterType::none;
  Text SkinName;
};
