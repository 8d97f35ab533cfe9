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
constexpr int shortenedFrom = 10000;

// Divides by a thousand as often as there are suffixes for it, and gives the one that it has come to.
const char* Shorten(Decimal& value) {
  size_t suffix = 0;
  for (; suffix + 1 < std::size(suffixes) && value >= 1000; ++suffix) value = value.overThousand();
  return suffixes[suffix];
}

// How wide the picture for a screen of so many pixels is.
double PictureWidth(int width, int height) {
  if (width <= 1000) return 720;
  bool divides = width % 3 == 0 && height % 3 == 0;        // both are whole multiples of 1.5
  return divides ? width / 1.5 : width <= 1100 ? 720 : std::nearbyint(width * 0.5);
}
}  // namespace

float BigDigitFormat::Round(float value, int decimals) {
  auto unit = static_cast<float>(std::pow(10, decimals));
  return std::nearbyint(value * unit) / unit;
}

Text BigDigitFormat::Get(const Decimal& amount, Zeros zeros) {
  if (amount < 0) return "-" + Get(-amount, zeros);
  auto value = amount;
  bool isBig = value >= shortenedFrom;
  const char* suffix = isBig ? Shorten(value) : "";
  int decimals = value > 100 ? 1 : value > 10 ? 2 : 3;
  if (isBig && zeros == Zeros::kept) return value.text(decimals) + suffix;
  return fmt::format("{}{}", Round(static_cast<float>(value), decimals), suffix);
}

Text BigDigitFormat::GetRound(const Decimal& amount) {
  auto value = amount;
  const char* suffix = Shorten(value);
  return fmt::format("{}{}", Round(static_cast<float>(value), 0), suffix);
}

Text BigDigitFormat::GetFloat(const Decimal& value) {
  return value != value.truncated() && value > -1000 && value < 1000 ? value.text(1) : Get(value);
}

Text BigDigitFormat::GetPercent(const Decimal& value) {
  return value < 0 ? "-" + Get((-value).truncated()) : Get(value.truncated());
}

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
  logInfo(fmt::format("Resolution set to: {0} x {1} (native: {2} x {3}). Current {0} x {1}", screen.pixels().x,
                      screen.pixels().y, width, height));
}

float Misc::GetPercent(float value, float percent) { return std::nearbyint(value / 100 * percent); }

Text Misc::UppercaseFirst(std::string_view text) {
  size_t first = text.empty() ? 0 : std::min<size_t>(1 + U8_COUNT_TRAIL_BYTES(text[0]), text.size());
  return upperCase(text.substr(0, first)) + Text(text.substr(first));
}

Color Misc::HexToColor(std::string_view value, float alpha) {
  auto color = colorOf(value).value_or(Color{0, 0, 0, 1});
  color.a = alpha;
  return color;
}

char32_t Misc::OnValidateInput(char32_t addedChar) {
  constexpr uint32_t refused = U_GC_MN_MASK | U_GC_CS_MASK | U_GC_SK_MASK | U_GC_SO_MASK;
  return U_GET_GC_MASK(static_cast<UChar32>(addedChar)) & refused ? 0 : addedChar;
}

void Misc::СopyIdToClipboard(const Text& id) { Device::current().copy("#" + id); }

bool Misc::isNarrowScreen() {
  constexpr float wideFrom = 1.8f;
  return Screen::current().pixels().x / Screen::current().pixels().y < wideFrom;
}

Text Misc::getMacAddress() { return hardwareAddress(); }

void Misc::FreeMemory() { Content::current().forgetUnused(); }
