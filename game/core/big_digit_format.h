// Writes numbers in the short form that the player sees: "12.35K", "1.5M".
#pragma once
#include "engine/core/decimal.h"

namespace BigDigitFormat {
enum class Zeros { dropped, kept };      // 12,000 becomes "12K" or "12.00K"

// Returns an amount in its short form: 12,346 becomes "12.35K". Amounts below 10,000 aren't shortened: 9999
// becomes "9999". `zeros` only changes shortened amounts.
Text Get(const Decimal& value, Zeros zeros = Zeros::dropped);

// Returns an amount without decimals. From 1,000 on it has a suffix: 1,990 becomes "2K".
Text GetRound(const Decimal& value);

// Returns a number with one decimal: "2.5". Whole numbers, and numbers from 1,000 on, are written as by Get():
// "2" or "12.35K".
Text GetFloat(const Decimal& value);

// Returns a number without its decimals: 12.7 becomes "12". From 10,000 on, the number is shortened: "12.35K". In
// spite of the name, this also writes numbers that are no percentages, and adds no "%".
Text GetPercent(const Decimal& value);

// Rounds a number: Round(2.346, 2) gives 2.35. A half is rounded to the even neighbour: Round(2.5, 0) gives 2.
float Round(float value, int decimals);
}  // namespace BigDigitFormat
