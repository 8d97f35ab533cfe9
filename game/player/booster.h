// The player's stock of boosters.
#pragma once
#include "engine/core/action.h"
#include "engine/core/type.h"
#include "game/core/enums.h"

// One kind of booster: how many the player has, and whether it is on discount today.
struct Booster {
  RECORD(Booster);
  FIELD(keyword, Text);                    // a BoosterType name
  FIELD(count, int32_t) = 0;

  bool IsDiscount = false;
  int32_t CountDiscount = 0;               // bought at a discount today
  Action<int32_t> ChangeCount;             // (new count)

  Booster() = default;
  Booster(Text keyword, int32_t count) : keyword(std::move(keyword)), count(count) {}

  ::BoosterType BoosterType() const { return enumOfNameOrNumber(keyword, ::BoosterType::none); }
  void Use();
  void AddCount(int32_t add);
  void SetDiscount(bool state) { IsDiscount = state; }
  void SetUseDiscount(int32_t used) { CountDiscount = used; }
};
