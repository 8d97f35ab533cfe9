// One kind of booster: how many of them the player owns, how strong they are, and whether they are cheaper today.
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

// Returns how much a talent of the player adds to the strength of this booster, or 0 if he has no such talent. The
// strength is the first number in the booster's description: 30 in "Your next chain hits 30% harder".
int BoosterTalentBonus(const Text& keyword);

// Returns a reduced price. `percent` is the part of the full price that the player still pays: for a price of 200
// and 30 per cent, the result is 60. Halves are rounded to the even number: 2.5 to 2, and 3.5 to 4.
uint64_t CalcPriceDiscount(uint64_t price, int percent);
