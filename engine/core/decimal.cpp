#include "engine/core/decimal.h"

#include <algorithm>
#include <cmath>

#include <fmt/format.h>

namespace {
__extension__ using Digits = __int128;
constexpr int mostDigits = 38, quotientDigits = 28;

const std::array<Digits, mostDigits + 1> powers = [] {
  std::array<Digits, mostDigits + 1> powers{1};
  for (size_t i = 1; i < powers.size(); ++i) powers[i] = powers[i - 1] * 10;
  return powers;
}();
const Digits largest = powers[mostDigits] - 1;

Digits size(Digits digits) { return digits < 0 ? -digits : digits; }

// Drops the last places; halves away from zero.
Digits shortened(Digits digits, int places) {
  if (places > mostDigits) return 0;
  auto unit = powers[static_cast<size_t>(places)];
  auto rest = size(digits % unit);
  return digits / unit + (rest >= unit - rest && rest ? (digits < 0 ? -1 : 1) : 0);
}

// Whether a quotient is rounded up, with halves going to the even neighbour. None of them is negative.
bool goesUp(Digits quotient, Digits rest, Digits divisor) {
  return rest > divisor - rest || (rest == divisor - rest && quotient % 2);
}
}  // namespace

Decimal::Decimal(float value) : Decimal(std::isfinite(value) ? ofText(fmt::format("{:.6e}", value)) : Decimal()) {}
Decimal::Decimal(double value) : Decimal(std::isfinite(value) ? ofText(fmt::format("{:.14e}", value)) : Decimal()) {}

// "-1.234500e+02"
Decimal Decimal::ofText(std::string_view text) {
  auto exponentAt = text.find('e');
  int exponent = std::stoi(Text(text.substr(exponentAt + 1)));
  Decimal result;
  for (char letter : text.substr(0, exponentAt))
    if (letter >= '0' && letter <= '9') result = {result.digits_ * 10 + (letter - '0'), result.places_ + 1};
  result.places_ -= 1 + exponent;
  while (result.digits_ && result.digits_ % 10 == 0) result = {result.digits_ / 10, result.places_ - 1};
  for (; result.places_ < 0 && size(result.digits_) <= largest / 10; ++result.places_) result.digits_ *= 10;
  result.places_ = std::max(result.places_, 0);          // beyond 38 digits: as large as it gets
  return text.starts_with('-') ? -result : result;
}

// Gives both the same number of places; when they don't fit, the finer one loses its last digits.
void Decimal::align(Decimal& a, Decimal& b) {
  auto& coarse = a.places_ < b.places_ ? a : b;
  auto& fine = a.places_ < b.places_ ? b : a;
  while (coarse.places_ < fine.places_ && size(coarse.digits_) <= largest / 100)
    coarse = {coarse.digits_ * 10, coarse.places_ + 1};
  if (coarse.places_ < fine.places_) fine = {shortened(fine.digits_, fine.places_ - coarse.places_), coarse.places_};
}

Decimal Decimal::operator+(const Decimal& other) const {
  auto a = *this, b = other;
  align(a, b);
  Digits sum;
  if (__builtin_add_overflow(a.digits_, b.digits_, &sum)) return {a.digits_ < 0 ? -largest : largest, a.places_};
  return {sum, a.places_};
}

Decimal Decimal::operator*(const Decimal& other) const {
  auto a = *this, b = other;
  Digits product;
  while (__builtin_mul_overflow(a.digits_, b.digits_, &product)) {
    auto& longer = size(a.digits_) > size(b.digits_) ? a : b;
    if (longer.places_ == 0) return {(a.digits_ < 0) == (b.digits_ < 0) ? largest : -largest, 0};
    longer = {shortened(longer.digits_, 1), longer.places_ - 1};
  }
  return {product, a.places_ + b.places_};
}

// Long division, one digit after the other.
Decimal Decimal::operator/(const Decimal& other) const {
  if (!other.digits_) throw std::domain_error("division by zero");
  Digits divisor = size(other.digits_);
  int places = places_ - other.places_;
  for (; divisor > largest / 10; ++places) divisor = shortened(divisor, 1);
  Digits quotient = size(digits_) / divisor, rest = size(digits_) % divisor;
  for (; quotient <= largest / 10 && (places < 0 || (rest && quotient < powers[quotientDigits - 1])); ++places) {
    quotient = quotient * 10 + rest * 10 / divisor;
    rest = rest * 10 % divisor;
  }
  if (places < 0) quotient = largest;
  else if (goesUp(quotient, rest, divisor)) ++quotient;
  return {(digits_ < 0) == (other.digits_ < 0) ? quotient : -quotient, std::max(places, 0)};
}

std::strong_ordering Decimal::operator<=>(const Decimal& other) const {
  auto a = *this, b = other;
  align(a, b);
  return a.digits_ <=> b.digits_;
}

Decimal Decimal::truncated() const {
  return {places_ > mostDigits ? 0 : digits_ / powers[static_cast<size_t>(places_)], 0};
}

Decimal Decimal::rounded(int places) const {
  return places >= places_ ? *this : Decimal(shortened(digits_, places_ - places), places);
}

Decimal Decimal::roundedToEven(int places) const {
  if (places >= places_) return *this;
  if (places_ - places > mostDigits) return {};
  Digits unit = powers[static_cast<size_t>(places_ - places)], kept = size(digits_) / unit;
  if (goesUp(kept, size(digits_) % unit, unit)) ++kept;
  return {digits_ < 0 ? -kept : kept, places};
}

Decimal Decimal::floor() const {
  auto whole = truncated();
  return whole > *this ? whole - 1 : whole;
}

Decimal::operator double() const { return static_cast<double>(digits_) / std::pow(10.0, places_); }

uint64_t Decimal::whole() const {
  auto value = truncated().digits_;
  return value < 0 ? 0 : value > static_cast<Digits>(UINT64_MAX) ? UINT64_MAX : static_cast<uint64_t>(value);
}

Text Decimal::text() const {
  auto shortest = *this;
  while (shortest.places_ > 0 && shortest.digits_ % 10 == 0) shortest = {shortest.digits_ / 10, shortest.places_ - 1};
  return shortest.text(shortest.places_);
}

Text Decimal::text(int places) const {
  auto value = rounded(places);
  Text digits = fmt::format("{}", size(value.digits_));
  digits.append(static_cast<size_t>(std::max(0, places - value.places_)), '0');
  auto after = static_cast<size_t>(places);
  if (digits.size() <= after) digits.insert(0, after + 1 - digits.size(), '0');
  if (after) digits.insert(digits.size() - after, ".");
  return value.digits_ < 0 ? "-" + digits : digits;
}
