// Exact decimal numbers for prices and what is computed from them. Unlike a double, a Decimal holds 0.1 exactly.
#pragma once
#include <compare>
#include <concepts>

#include "engine/core/base.h"

class Decimal {
 public:
  Decimal() = default;
  template <std::integral T>
  Decimal(T whole) : digits_(whole) {}
  Decimal(float value);                    // rounded to 7 significant digits
  Decimal(double value);                   // rounded to 15 significant digits

  Decimal operator-() const { return {-digits_, places_}; }
  Decimal operator+(const Decimal& other) const;
  Decimal operator-(const Decimal& other) const { return *this + -other; }
  Decimal operator*(const Decimal& other) const;
  // The quotient has up to 28 significant digits. Throws std::domain_error if `other` is 0.
  Decimal operator/(const Decimal& other) const;
  Decimal dividedByThousand() const { return {digits_, places_ + 3}; }  // keeps all digits, and is faster than `/`

  std::strong_ordering operator<=>(const Decimal& other) const;
  bool operator==(const Decimal& other) const { return *this <=> other == 0; }

  Decimal truncated() const;                          // -2.7 gives -2
  Decimal floor() const;                              // -2.7 gives -3
  Decimal ceiling() const { return -(-*this).floor(); }
  Decimal rounded(int places) const;                  // 2.5 gives 3, -2.5 gives -3
  Decimal roundedToEven(int places = 0) const;        // 2.5 gives 2, 3.5 gives 4

  explicit operator double() const;
  explicit operator float() const { return static_cast<float>(static_cast<double>(*this)); }
  // Returns the truncated number. A negative number gives 0, and one that is too large gives the largest uint64_t.
  uint64_t whole() const;

  Text text() const;                       // without trailing zeros: "12.5"
  Text text(int places) const;             // with this number of decimal places: "12.50"

 private:
  __extension__ using Digits = __int128;
  Decimal(Digits digits, int places) : digits_(digits), places_(places) {}
  static Decimal ofScientific(std::string_view text);
  static void align(Decimal& a, Decimal& b);
  Decimal withRoomForDigit() const;

  // The value is digits_ / 10^places_: 12.5 has the digits 125 and one place.
  Digits digits_ = 0;      // has room for every number of 38 digits
  int places_ = 0;
};
