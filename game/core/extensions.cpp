#include "game/core/extensions.h"

#include <cmath>

#include <fmt/format.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include "engine/content/content.h"
#include "engine/core/language.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/hardware_address.h"
#include "engine/draw/screen.h"

namespace {
constexpr const char* suffixes[] = {"", "K", "M", "B", "T", "qd", "Qn", "sx", "Sp", "o", "n", "d"};
constexpr const char* sizes[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};
constexpr int shortenedFrom = 10000;     // for BigDigitFormat::Get

struct ShortNumber {
  Decimal value;
  const char* suffix;
};

// Divides the number by 1,000 until it is below 1,000, or until there is no further suffix.
ShortNumber Shorten(Decimal value) {
  size_t divisions = 0;
  while (value >= 1000 && divisions + 1 < std::size(suffixes)) {
    value = value.dividedByThousand();
    ++divisions;
  }
  return {value, suffixes[divisions]};
}

// Larger numbers get fewer decimals, so that all of them take about the same room: "1.234", "12.34", "123.4".
int DecimalsFor(const Decimal& value) {
  if (value > 100) return 1;
  if (value > 10) return 2;
  return 3;
}

// Writes 12.50 as "12.5".
Text WithoutZeros(const Decimal& value, int decimals) {
  float rounded = BigDigitFormat::Round(static_cast<float>(value), decimals);
  return fmt::format("{}", rounded);
}

// Returns the width in pixels at which the game is drawn on a phone. The picture has fewer pixels than a large
// screen, so that the game stays fast. The phone enlarges it.
double PictureWidth(int width, int height) {
  constexpr double smallWidth = 720;
  if (width <= 1000) return smallWidth;

  // Dividing by 1.5 gives the best picture, but only if the results are whole numbers: 1080 x 2400
  // becomes 720 x 1600.
  bool isDivisible = width % 3 == 0 && height % 3 == 0;
  if (isDivisible) return width / 1.5;

  // Other screens get half of their width. For the many phones with 1080 pixels, this would be too coarse.
  bool isHalfTooCoarse = width <= 1100;
  return isHalfTooCoarse ? smallWidth : std::nearbyint(width * 0.5);
}
}  // namespace

float BigDigitFormat::Round(float value, int decimals) {
  auto factor = static_cast<float>(std::pow(10, decimals));
  return std::nearbyint(value * factor) / factor;
}

// 50.5 becomes "50.5", 9999 "9999" and 12,345 "12.35K". `zeros` is only for numbers with a suffix: 12,000 becomes
// "12K" or "12.00K".
Text BigDigitFormat::Get(const Decimal& amount, Zeros zeros) {
  if (amount < 0) return "-" + Get(-amount, zeros);

  bool isShortened = amount >= shortenedFrom;
  if (!isShortened) return WithoutZeros(amount, DecimalsFor(amount));

  auto [value, suffix] = Shorten(amount);
  int decimals = DecimalsFor(value);
  Text number = zeros == Zeros::kept ? value.text(decimals) : WithoutZeros(value, decimals);
  return number + suffix;
}

Text BigDigitFormat::GetRound(const Decimal& amount) {
  auto [value, suffix] = Shorten(amount);
  return WithoutZeros(value, /*decimals=*/0) + suffix;
}

Text BigDigitFormat::GetFloat(const Decimal& value) {
  bool hasFraction = value != value.truncated();
  bool isSmall = value > -1000 && value < 1000;
  if (hasFraction && isSmall) return value.text(1);
  return Get(value);
}

Text BigDigitFormat::GetPercent(const Decimal& value) {
  if (value < 0) return "-" + Get((-value).truncated());
  return Get(value.truncated());
}

// Returns a number of bytes as text: 1536 is "1.5 KB".
Text Misc::SizeSuffix(int64_t value, int decimalPlaces) {
  if (decimalPlaces < 0) throw std::invalid_argument("decimalPlaces");

  // Removes the sign. This works on unsigned numbers, because the lowest int64_t has no positive counterpart.
  bool isNegative = value < 0;
  auto bytes = static_cast<uint64_t>(value);
  if (isNegative) bytes = 0 - bytes;

  size_t size = 0;
  uint64_t bytesPerUnit = 1;
  while (bytes / bytesPerUnit >= 1024) {
    bytesPerUnit *= 1024;
    ++size;
  }
  auto amount = Decimal(static_cast<double>(bytes) / static_cast<double>(bytesPerUnit));

  // "1000 KB" and more are written in the next unit: "1.0 MB".
  if (amount.rounded(decimalPlaces) >= 1000) {
    amount = Decimal(static_cast<double>(amount) / 1024);
    ++size;
  }

  Text sign = isNegative ? "-" : "";
  return sign + amount.text(decimalPlaces) + " " + sizes[size];
}

// Draws the game with fewer pixels on large phone screens, so that it stays fast.
void Misc::SetScreenResolution() {
  auto& screen = Screen::current();
  if (!screen.isFull) return;

  int width = static_cast<int>(screen.devicePixels().x);
  int height = static_cast<int>(screen.devicePixels().y);
  screen.setSharpness(static_cast<float>(PictureWidth(width, height) / width));

  logInfo(fmt::format("Resolution set to: {0} x {1} (native: {2} x {3}). Current {0} x {1}", screen.pixels().x,
                      screen.pixels().y, width, height));
}

float Misc::GetPercent(float value, float percent) { return std::nearbyint(value / 100 * percent); }

Text Misc::UppercaseFirst(std::string_view text) {
  if (text.empty()) return "";

  size_t letterSize = 1 + U8_COUNT_TRAIL_BYTES(text[0]);         // a letter may take several bytes
  letterSize = std::min(letterSize, text.size());
  return upperCase(text.substr(0, letterSize)) + Text(text.substr(letterSize));
}

Color Misc::HexToColor(std::string_view value, float alpha) {
  constexpr Color black{0, 0, 0, 1};
  auto color = colorOf(value).value_or(black);
  color.a = alpha;
  return color;
}

char32_t Misc::OnValidateInput(char32_t addedChar) {
  constexpr uint32_t refusedCategories = U_GC_MN_MASK | U_GC_CS_MASK | U_GC_SK_MASK | U_GC_SO_MASK;
  uint32_t category = U_GET_GC_MASK(static_cast<UChar32>(addedChar));
  bool isRefused = category & refusedCategories;
  return isRefused ? 0 : addedChar;
}

void Misc::СopyIdToClipboard(const Text& id) { Device::current().copy("#" + id); }

bool Misc::isNarrowScreen() {
  constexpr float leastWideRatio = 1.8f;
  auto pixels = Screen::current().pixels();
  return pixels.x / pixels.y < leastWideRatio;
}

Text Misc::getMacAddress() { return hardwareAddress(); }

void Misc::FreeMemory() { Content::current().forgetUnused(); }
