#include "game/core/extensions.h"

#include <cmath>

#include <fmt/format.h>

#include "engine/core/log.h"
#include "engine/draw/screen.h"

namespace {
constexpr const char* suffixes[] = {"", "K", "M", "B", "T", "qd", "Qn", "sx", "Sp", "o", "n", "d"};
constexpr const char* sizes[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};
constexpr int shortenedFrom = 10000;

// To so many decimals, halves to the even neighbour, in single precision.
float Rounded(float value, int decimals) {
  auto unit = static_cast<float>(std::pow(10, decimals));
  return std::nearbyint(value * unit) / unit;
}
// How wide the picture for a screen of so many pixels is.
double PictureWidth(int width, int height) {
  if (width <= 1000) return 720;
  bool divides = width % 3 == 0 && height % 3 == 0;        // both are whole multiples of 1.5
  return divides ? width / 1.5 : width <= 1100 ? 720 : std::nearbyint(width * 0.5);
}
}  // namespace

Text BigDigitFormat::Get(const Decimal& amount, bool isRound) {
  if (amount < 0) return "-" + Get(-amount, isRound);
  auto value = amount;
  size_t suffix = 0;
  bool isBig = value >= shortenedFrom;
  while (isBig && suffix + 1 < std::size(suffixes) && value >= 1000) {
    value = value.overThousand();
    ++suffix;
  }
  int decimals = value > 100 ? 1 : value > 10 ? 2 : 3;
  if (isBig && !isRound) return value.text(decimals) + suffixes[suffix];
  return fmt::format("{}{}", Rounded(static_cast<float>(value), decimals), suffixes[suffix]);
}

Text BigDigitFormat::GetPercent(const Decimal& value) { return value < 0 ? "-" + Get((-value).truncated()) : Get(value.truncated()); }

Text Misc::SizeSuffix(int64_t value, int decimalPlaces) {
  if (decimalPlaces < 0) throw std::invalid_argument("decimalPlaces");
  auto left = value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
  size_t size = 0;
  uint64_t unit = 1;
  for (; left / unit >= 1024; unit *= 1024) ++size;
  auto amount = Decimal(static_cast<double>(left) / static_cast<double>(unit));
  if (amount.rounded(decimalPlaces) >= 1000) {
    ++size;
    amount = Decimal(static_cast<double>(amount) / 1024);
  }
  return (value < 0 ? "-" : "") + amount.text(decimalPlaces) + " " + sizes[size];
}

void Misc::SetScreenResolution() {
  auto& screen = Screen::current();
  if (!screen.isFull) return;
  int width = static_cast<int>(screen.devicePixels().x), height = static_cast<int>(screen.devicePixels().y);
  screen.setSharpness(static_cast<float>(PictureWidth(width, height) / width));
  logInfo(fmt::format("Resolution set to: {0} x {1} (native: {2} x {3}). Current {0} x {1}", screen.pixels().x, screen.pixels().y, width,
                      height));
}
