// Exact decimal numbers: amounts of money and what is computed from them.
#pragma once
#include <compare>
#include <concepts>

#include "engine/core/base.h"

// A whole number of up to 38 digits and the place of its decimal point.
class Decimal {
 public:
  Decimal() = default;
  template <std::integral T>
  Decimal(T whole) : digits_(whole) {}
  Decimal(float value);                    // its first 7 significant digits
  Decimal(double value);                   // its first 15

  Decimal operator-() const { return {-digits_, places_}; }
  Decimal operator+(const Decimal& other) const;
  Decimal operator-(const Decimal& other) const { return *this + -other; }
  Decimal operator*(const Decimal& other) const;
  Decimal operator/(const Decimal& other) const;      // to 28 significant digits; by 0 it throws std::domain_error
  Decimal overThousand() const { return {digits_, places_ + 3}; }
  std::strong_ordering operator<=>(const Decimal& other) const;
  bool operator==(const Decimal& other) const { return *this <=> other == 0; }

  Decimal truncated() const;               // toward zero
  Decimal rounded(int places) const;       // halves away from zero
  Decimal roundedToEven(int places = 0) const;        // halves to the even neighbour: 2.5 gives 2, 3.5 gives 4
  Decimal floor() const;
  Decimal ceiling() const { return -(-*this).floor(); }
  explicit operator double() const;
  explicit operator float() const { return static_cast<float>(static_cast<double>(*this)); }
  uint64_t whole() const;                  // truncated; what doesn't fit gives the nearest that does

  Text text() const;                       // no trailing zeros: "12.5"
  Text text(int places) const;             // exactly so many decimals: "12.50"

 private:
  __extension__ using Digits = __int128;
  Decimal(Digits digits, int places) : digits_(digits), places_(places) {}
  static Decimal ofText(std::string_view text);
  static void align(Decimal& a, Decimal& b);

  Digits digits_ = 0;
  int places_ = 0;
};
