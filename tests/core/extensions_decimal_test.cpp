/*
 * Compares the texts that players read for amounts, percentages and sizes with fixed samples, and
 * checks the Decimal arithmetic beneath them and the circular order of enum members. The samples
 * sit at the limits where a unit, a rounding or a type's range changes. The tests share no state,
 * so they can run in any order.
 */
#include <gtest/gtest.h>

#include "engine/core/decimal.h"
#include "game/core/big_digit_format.h"
#include "game/core/enum_extensions.h"
#include "game/core/enums.h"
#include "game/core/misc.h"

TEST(BigDigitFormat, ShortensAmountsAndCutsOffTheDecimalsOfPercentages) {
  struct Case {
    Decimal value;
    const char* text;
  };
  // From 10000 on, the value is divided by a power of 1000 and rounded to four digits: 123456 is
  // 123.456K and becomes "123.5K". The unit is chosen before the rounding, so 999999 gives "1000K"
  // and not "1M".
  for (const auto& [value, text] : {Case{0, "0"},
                                    {9999, "9999"},
                                    {10000, "10K"},
                                    {12346, "12.35K"},
                                    {123456, "123.5K"},
                                    {999999, "1000K"},
                                    {1000000, "1M"},
                                    {1234567, "1.235M"},
                                    {50.5, "50.5"},
                                    {7.1239, "7.124"},
                                    {UINT64_MAX, "18.45Qn"},
                                    {-12346, "-12.35K"}})
    EXPECT_EQ(BigDigitFormat::Get(value), text);
  EXPECT_EQ(BigDigitFormat::Get(12000, BigDigitFormat::Zeros::kept), "12.00K");
  EXPECT_EQ(BigDigitFormat::Get(12345, BigDigitFormat::Zeros::kept), "12.35K");  // halves are rounded up
  EXPECT_EQ(BigDigitFormat::Get(1234, BigDigitFormat::Zeros::kept), "1234");
  EXPECT_EQ(BigDigitFormat::GetPercent(-123.9), "-123");
  EXPECT_EQ(BigDigitFormat::GetPercent(0.5), "0");
  EXPECT_EQ(BigDigitFormat::GetPercent(-0.5), "-0");  // the sign always stays
}

// A KB has 1024 bytes. But 1000 bytes are written in KB already, so that no number becomes longer than "999.9".
TEST(BigDigitFormat, ShowsSizes) {
  struct Case {
    int64_t size;
    const char* text;
  };
  // 1000 / 1024 is 0.98, which one decimal rounds to "1.0 KB". INT64_MIN is -8 * 2^60, and its
  // absolute value doesn't fit into an int64_t.
  for (const auto& [size, text] : {Case{0, "0.0 bytes"},
                                   {999, "999.0 bytes"},
                                   {1000, "1.0 KB"},
                                   {1536, "1.5 KB"},
                                   {1048576, "1.0 MB"},
                                   {-2048, "-2.0 KB"},
                                   {INT64_MIN, "-8.0 EB"}})
    EXPECT_EQ(Misc::SizeSuffix(size), text);
}

// Sums and products are exact up to 38 digits, and never wrap around.
TEST(Decimal, IsExact) {
  EXPECT_EQ((Decimal(0.1) + Decimal(0.2)).text(), "0.3");
  EXPECT_EQ((Decimal(UINT64_MAX) * 1000).text(), "18446744073709551615000");
  EXPECT_EQ((Decimal(UINT64_MAX) + Decimal(1e-12)).text(), "18446744073709551615.000000000001");
  // The product is exactly 7.5, and halves are rounded away from zero, to 8 here and to -3 below.
  EXPECT_EQ((Decimal(100) * Decimal(7.5f) * Decimal(0.01)).rounded(0).text(), "8");
  EXPECT_EQ(Decimal(-2.5).rounded(0).text(), "-3");
  // A number too large for 64 bits gives the largest value instead of wrapping around.
  EXPECT_EQ(Decimal(1e300).whole(), UINT64_MAX);
  EXPECT_EQ((Decimal(1e300) * Decimal(1e300)).whole(), UINT64_MAX);
  // 10^37 * 55 has 39 digits, one too many, although the result has only 37.
  EXPECT_EQ((Decimal(1e37) * Decimal(0.55)).text(), "55" + Text(35, '0'));
  EXPECT_LT(Decimal(0.0999), Decimal(0.1));
}

// Values() sorts the members of an enum by their values, but members with the value -1 come last.
TEST(EnumExtensions, WalksInAscendingOrder) {
  EXPECT_EQ(EnumExtensions::Values<ClanRankType>(),
            (List<ClanRankType>{ClanRankType::USER, ClanRankType::OFFICER, ClanRankType::SUPERVISOR,
                                ClanRankType::OWNER, ClanRankType::NONE}));
  // The order is a circle: NONE is the last member, so USER follows it.
  EXPECT_EQ(EnumExtensions::Next(ClanRankType::NONE), ClanRankType::USER);
  EXPECT_EQ(EnumExtensions::Previous(ClanRankType::USER), ClanRankType::NONE);

  auto unknownRank = static_cast<ClanRankType>(9);
  EXPECT_EQ(EnumExtensions::Next(unknownRank), ClanRankType::USER) << "the first rank must follow an unknown one";
}
