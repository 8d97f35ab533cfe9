// One kind of booster: how many of them the player owns, and whether they are cheaper today.
//
//   int32_t hammers = main.GetBooster("hammer")->count;
#pragma once
#include "engine/core/action.h"
#include "engine/core/type.h"
#include "game/core/enums.h"

struct Booster {
  RECORD(Booster);
  FIELD(keyword, Text);  // the name of a BoosterType
  FIELD(count, int32_t) = 0;

  bool IsDiscount = false;      // the shop sells this booster at a discount today
  int32_t CountDiscount = 0;    // how many the player has bought at the discount today
  Action<int32_t> ChangeCount;  // runs after AddCount, with the new count

  Booster() = default;
  Booster(Text keyword, int32_t count) : keyword(std::move(keyword)), count(count) {}

  ::BoosterType BoosterType() const { return enumOfNameOrNumber(keyword, ::BoosterType::none); }
  void Use();  // takes one away; doesn't run ChangeCount
  void AddCount(int32_t add);
  void SetDiscount(bool state) { IsDiscount = state; }
  void SetUseDiscount(int32_t used) { CountDiscount = used; }
};
