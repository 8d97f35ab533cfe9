#include "engine/core/decimal.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <fmt/format.h>

namespace {
__extension__ using Digits = __int128;
constexpr int mostDigits = 38;            // any number with so many digits fits into 128 bits
constexpr int quotientDigits = 28;        // a division stops after so many digits

const std::array<Digits, mostDigits + 1> powersOfTen = [] {
  std::array<Digits, mostDigits + 1> powers{1};
  for (size_t i = 1; i < powers.size(); ++i) powers[i] = powers[i - 1] * 10;
  return powers;
}();
const Digits largest = powersOfTen[mostDigits] - 1;

Digits absolute(Digits digits) { return digits < 0 ? -digits : digits; }
Digits withSign(Digits digits, bool isNegative) { return isNegative ? -digits : digits; }

// Returns whether the number stays within 38 digits if `count` further digits are appended.
bool hasRoomForDigits(int count, Digits digits) {
  return absolute(digits) < powersOfTen[static_cast<size_t>(mostDigits - count)];
}

// Removes the last `count` digits, and rounds: 1249 without the last digit is 125. A half is rounded away from zero.
Digits withoutLastDigits(Digits digits, int count) {
  if (count > mostDigits) return 0;

  Digits unit = powersOfTen[static_cast<size_t>(count)];
  Digits result = digits / unit;
  Digits remainder = absolute(digits % unit);

  bool isHalfOrMore = remainder >= unit - remainder;      // not `2 * remainder >= unit`, which could overflow
  if (!isHalfOrMore) return result;
  return digits < 0 ? result - 1 : result + 1;
}

// Removes the zeros at the end: 1500 with 3 decimal places (1.500) becomes 15 with 1 decimal place (1.5).
void removeLastZeros(Digits& digits, int& places) {
  if (digits == 0) return;

  while (digits % 10 == 0) {
    digits /= 10;
    --places;
  }
}

// Appends zeros until the decimal places are no longer negative: 12 with -3 places becomes 12000 with 0 places. If
// there is no room for all zeros, the number becomes the largest possible one.
void appendMissingZeros(Digits& digits, int& places) {
  while (places < 0) {
    if (!hasRoomForDigits(1, digits)) {
      digits = largest;
      places = 0;
      return;
    }
    digits *= 10;
    ++places;
  }
}

// Returns whether the quotient of a division must be rounded up, because the remainder is more than half of the
// divisor. A half is rounded to the even neighbour. No argument may be negative.
bool roundsUp(Digits quotient, Digits remainder, Digits divisor) {
  bool isMoreThanHalf = remainder > divisor - remainder;
  bool isHalf = remainder == divisor - remainder;
  bool isOdd = quotient % 2 != 0;
  return isMoreThanHalf || (isHalf && isOdd);
}
}  // namespace

// Both constructors round the value on purpose: 0.1f isn't exactly 0.1, but its first 7 digits are right. The
// format ".6e" writes 7 significant digits, and ".14e" writes 15. Infinity and "not a number" become 0.
Decimal::Decimal(float value)
    : Decimal(std::isfinite(value) ? ofScientific(fmt::format("{:.6e}", value)) : Decimal()) {}
Decimal::Decimal(double value)
    : Decimal(std::isfinite(value) ? ofScientific(fmt::format("{:.14e}", value)) : Decimal()) {}

// Reads a number such as "-1.234500e+02".
Decimal Decimal::ofScientific(std::string_view text) {
  auto exponentAt = text.find('e');
  int exponent = std::stoi(Text(text.substr(exponentAt + 1)));

  Digits digits = 0;
  int digitCount = 0;
  for (char letter : text.substr(0, exponentAt)) {
    bool isDigit = letter >= '0' && letter <= '9';
    if (!isDigit) continue;      // the sign or the point
    digits = digits * 10 + (letter - '0');
    ++digitCount;
  }

  // In 1.234500e+02, there are 6 digits behind the point. The exponent moves the point by 2 digits, which gives
  // 123.4500 with 4 decimal places.
  int digitsBehindPoint = digitCount - 1;
  int places = digitsBehindPoint - exponent;
  removeLastZeros(digits, places);

  // In 1.000000e+02, zeros before the point were removed, too: 100 became 1 with -2 places. Append them again.
  appendMissingZeros(digits, places);

  bool isNegative = text.starts_with('-');
  return {withSign(digits, isNegative), places};
}

// Gives both numbers the same number of decimal places, so that their digits can be added or compared: 2.5
// and 0.25 become 2.50 and 0.25.
void Decimal::align(Decimal& a, Decimal& b) {
  auto& coarse = a.places_ < b.places_ ? a : b;
  auto& fine = a.places_ < b.places_ ? b : a;

  // Append zeros to the number with fewer places. Each zero needs one digit. Keep another one free, because a sum
  // can be one digit longer: 9.9 + 0.1 is 10.0.
  constexpr int digitsNeeded = 2;
  while (coarse.places_ < fine.places_ && hasRoomForDigits(digitsNeeded, coarse.digits_))
    coarse = {coarse.digits_ * 10, coarse.places_ + 1};

  // If there was no room for all zeros, round the other number to the same number of places.
  int surplus = fine.places_ - coarse.places_;
  if (surplus > 0) fine = {withoutLastDigits(fine.digits_, surplus), coarse.places_};
}

// If the sum doesn't fit into 128 bits, returns a number of 38 nines instead, which has the same sign and as many
// decimal places.
Decimal Decimal::operator+(const Decimal& other) const {
  auto a = *this;
  auto b = other;
  align(a, b);

  Digits sum;
  bool isTooLarge = __builtin_add_overflow(a.digits_, b.digits_, &sum);
  if (isTooLarge) return {withSign(largest, a.digits_ < 0), a.places_};
  return {sum, a.places_};
}

// If the product doesn't fit into 128 bits, the longer factor is rounded by one digit after another until it fits:
// 12.346 becomes 12.35, and the product has one decimal place less. If the product has no decimal places left, the
// result is the largest possible number.
Decimal Decimal::operator*(const Decimal& other) const {
  Digits a = digits_;
  Digits b = other.digits_;
  int places = places_ + other.places_;

  Digits product;
  while (__builtin_mul_overflow(a, b, &product)) {
    bool isTooLarge = places == 0;
    if (isTooLarge) {
      bool isNegative = (a < 0) != (b < 0);
      return {withSign(largest, isNegative), 0};
    }

    Digits& longer = absolute(a) > absolute(b) ? a : b;
    longer = withoutLastDigits(longer, 1);
    --places;
  }
  return {product, places};
}

// Rounds the number until it has room for one more digit. Only a number of 38 or more digits has none.
Decimal Decimal::withRoomForDigit() const {
  Decimal shorter = *this;
  while (!hasRoomForDigits(1, shorter.digits_)) shorter = {withoutLastDigits(shorter.digits_, 1), shorter.places_ - 1};
  return shorter;
}

// Long division, as on paper: each step appends one digit to the quotient. The decimal points are ignored at first:
// 70 / 0.4 begins as 70 / 4 = 17.
Decimal Decimal::operator/(const Decimal& other) const {
  if (!other.digits_) throw std::domain_error("division by zero");

  // Round a divisor of 38 or more digits, so that `remainder * 10` can't overflow below. The quotient hardly
  // changes, because it only gets 28 digits.
  Decimal shortOther = other.withRoomForDigit();
  Digits divisor = absolute(shortOther.digits_);
  Digits quotient = absolute(digits_) / divisor;
  Digits remainder = absolute(digits_) % divisor;
  bool isNegative = (digits_ < 0) != (other.digits_ < 0);

  // Calculate how many digits of the quotient are behind the decimal point. A negative number tells how many digits
  // before the point are still missing: it is -1 for 70 / 0.4 = 175, whose quotient is 17 so far.
  int places = places_ - shortOther.places_;
  auto appendDigit = [&] {
    quotient = quotient * 10 + remainder * 10 / divisor;
    remainder = remainder * 10 % divisor;
    ++places;
  };

  // Append the digits that are missing before the point. For 70 / 0.4 = 175, this is the 5.
  while (places < 0) {
    bool isTooLarge = !hasRoomForDigits(1, quotient);
    if (isTooLarge) return {withSign(largest, isNegative), 0};
    appendDigit();
  }

  // Append the digits behind the point until the quotient is exact or long enough.
  while (remainder != 0 && quotient < powersOfTen[quotientDigits - 1]) appendDigit();
  if (roundsUp(quotient, remainder, divisor)) ++quotient;
  return {withSign(quotient, isNegative), places};
}

std::strong_ordering Decimal::operator<=>(const Decimal& other) const {
  auto a = *this;
  auto b = other;
  align(a, b);
  return a.digits_ <=> b.digits_;
}

Decimal Decimal::truncated() const {
  if (places_ > mostDigits) return {0, 0};  // all digits are behind the point
  return {digits_ / powersOfTen[static_cast<size_t>(places_)], 0};
}

Decimal Decimal::rounded(int places) const {
  if (places >= places_) return *this;
  return {withoutLastDigits(digits_, places_ - places), places};
}

// Rounds to this number of decimal places. A half is rounded to the even neighbour: 2.5 gives 2, and 3.5 gives 4.
Decimal Decimal::roundedToEven(int places) const {
  if (places >= places_) return *this;
  if (places_ - places > mostDigits) return {};  // the number is so small that no digit is left

  Digits unit = powersOfTen[static_cast<size_t>(places_ - places)];
  Digits kept = absolute(digits_) / unit;
  Digits remainder = absolute(digits_) % unit;
  if (roundsUp(kept, remainder, unit)) ++kept;
  return {withSign(kept, digits_ < 0), places};
}

Decimal Decimal::floor() const {
  auto whole = truncated();
  return whole > *this ? whole - 1 : whole;
}

Decimal::operator double() const { return static_cast<double>(digits_) / std::pow(10.0, places_); }

uint64_t Decimal::whole() const {
  Digits value = truncated().digits_;
  if (value < 0) return 0;
  if (value > static_cast<Digits>(UINT64_MAX)) return UINT64_MAX;
  return static_cast<uint64_t>(value);
}

Text Decimal::text() const {
  auto shortest = *this;
  while (shortest.places_ > 0 && shortest.digits_ % 10 == 0) shortest = {shortest.digits_ / 10, shortest.places_ - 1};
  return shortest.text(shortest.places_);
}

// Writes the number with this many decimal places: 12.5 with two places is "12.50".
Text Decimal::text(int places) const {
  auto value = rounded(places);
  Text digits = fmt::format("{}", absolute(value.digits_));

  int missingZeros = std::max(0, places - value.places_);
  digits.append(static_cast<size_t>(missingZeros), '0');

  // At least one digit is in front of the point: "0.05".
  auto digitsAfterPoint = static_cast<size_t>(places);
  if (digits.size() <= digitsAfterPoint) digits.insert(0, digitsAfterPoint + 1 - digits.size(), '0');
  if (digitsAfterPoint > 0) digits.insert(digits.size() - digitsAfterPoint, ".");

  return value.digits_ < 0 ? "-" + digits : digits;
}
