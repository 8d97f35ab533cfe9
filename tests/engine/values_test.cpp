// Tests exact numbers, and the map that keeps its order.
#include <gtest/gtest.h>

#include "engine/core/decimal.h"
#include "engine/core/ordered_map.h"

TEST(Decimals, Divide) {
  struct Case {
    Decimal dividend, divisor;
    const char* quotient;
  };
  // Only the first element names its type, from which the compiler deduces the list. The periodic
  // quotient is rounded in its last place and thus ends in 7. The last case has more digits than a
  // double can hold.
  for (const auto& [dividend, divisor, quotient] : {Case{1, 8, "0.125"},
                                                    {-2, 3, "-0.6666666666666666666666666667"},
                                                    {100, 0.04, "2500"},
                                                    {0.5, -200, "-0.0025"},
                                                    {0, 0.001, "0"},
                                                    {UINT64_MAX, 5, "3689348814741910323"}})
    EXPECT_EQ((dividend / divisor).text(), quotient);
  EXPECT_THROW(Decimal(1) / 0, std::domain_error);
}

TEST(Decimals, ANumberWithMoreThan38DigitsBecomesTheLargestPossibleOne) {
  // 1e37 has 38 digits and just fits. The values below have 42, and are capped with their sign
  // kept.
  EXPECT_EQ(Decimal(1e37).text(), "1" + Text(37, '0'));
  EXPECT_EQ(Decimal(12e40).text(), Text(38, '9'));
  EXPECT_EQ(Decimal(-12e40).text(), "-" + Text(38, '9'));
}

TEST(Decimals, Round) {
  struct Case {
    Decimal value, even, floor, ceiling;
  };
  // A tie goes to the even neighbour: 2.5 becomes 2, but 3.5 becomes 4. 2.501 is past the tie and
  // becomes 3.
  for (const auto& [value, even, floor, ceiling] :
       {Case{2.5, 2, 2, 3}, {3.5, 4, 3, 4}, {-2.5, -2, -3, -2}, {2.501, 3, 2, 3}, {7, 7, 7, 7}}) {
    EXPECT_EQ(value.roundedToEven(), even) << value.text();
    EXPECT_EQ(value.floor(), floor) << value.text();
    EXPECT_EQ(value.ceiling(), ceiling) << value.text();
  }
  EXPECT_EQ(Decimal(0.125).roundedToEven(2).text(), "0.12");
}

TEST(OrderedMaps, KeepTheOrderInWhichKeysCame) {
  OrderedMap<char, int> map{{'z', 1}, {'a', 2}, {'m', 3}};
  // Changing a value keeps the key's place, but a key that is erased and added again goes to the
  // end.
  map['z'] += 4;
  map.erase('a');
  map['a'] = 7;
  Text walked;
  for (const auto& [key, value] : map) walked += key + std::to_string(value);
  EXPECT_EQ(walked, "z5m3a7");
  EXPECT_THROW(std::as_const(map).at('q'), std::out_of_range);
}
