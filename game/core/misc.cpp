#include "game/core/misc.h"

#include <cmath>

#include <fmt/format.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include "engine/content/content.h"
#include "engine/core/decimal.h"
#include "engine/core/language.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/hardware_address.h"
#include "engine/draw/screen.h"

namespace {
constexpr const char* sizeUnits[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};

// Returns the number without its sign. The result is unsigned, because the lowest int64_t has no positive
// counterpart.
uint64_t WithoutSign(int64_t value) {
  auto number = static_cast<uint64_t>(value);
  return value < 0 ? 0 - number : number;
}

// Returns the width in pixels at which the game is drawn on a phone whose screen has this width and height. The
// phone then scales the picture to the size of its screen.
double PictureWidth(int screenWidth, int screenHeight) {
  constexpr double usualWidth = 720;
  constexpr int smallScreen = 1000, mediumScreen = 1100;  // the largest widths that count as small and as medium
  if (screenWidth <= smallScreen) return usualWidth;

  // Use two thirds of the width and of the height, if both are whole numbers: 1080 x 2400 becomes 720 x 1600.
  bool hasWholeThirds = screenWidth % 3 == 0 && screenHeight % 3 == 0;
  if (hasWholeThirds) return screenWidth / 1.5;

  // Otherwise, a medium screen gets the usual width, and a large screen half of its own width.
  if (screenWidth <= mediumScreen) return usualWidth;
  return std::nearbyint(screenWidth * 0.5);
}
}  // namespace

Text Misc::SizeSuffix(int64_t value, int decimalPlaces) {
  if (decimalPlaces < 0) throw std::invalid_argument("decimalPlaces");

  // Find the largest unit that fits into the number: KB for 1536 bytes.
  uint64_t bytes = WithoutSign(value);
  size_t unit = 0;
  uint64_t bytesPerUnit = 1;
  while (bytes / bytesPerUnit >= 1024) {
    bytesPerUnit *= 1024;
    ++unit;
  }
  auto amount = Decimal(static_cast<double>(bytes) / static_cast<double>(bytesPerUnit));

  // "1000 KB" and more are written in the next unit, "1.0 MB", so that there are at most three digits before the
  // point.
  if (amount.rounded(decimalPlaces) >= 1000) {
    amount = Decimal(static_cast<double>(amount) / 1024);
    ++unit;
  }

  Text sign = value < 0 ? "-" : "";
  return sign + amount.text(decimalPlaces) + " " + sizeUnits[unit];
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
  Color color = colorOf(value).value_or(black);
  color.a = alpha;
  return color;
}

// Returns a character that the player has typed, or 0 if a text field must refuse it.
char32_t Misc::OnValidateInput(char32_t addedChar) {
  // The Unicode categories that text fields refuse: combining marks such as accents (MN), surrogates (CS), and the
  // symbols of which emoji consist (SK, SO).
  constexpr uint32_t refusedCategories = U_GC_MN_MASK | U_GC_CS_MASK | U_GC_SK_MASK | U_GC_SO_MASK;
  uint32_t category = U_GET_GC_MASK(static_cast<UChar32>(addedChar));
  bool isRefused = (category & refusedCategories) != 0;
  return isRefused ? 0 : addedChar;
}

bool Misc::isNarrowScreen() {
  constexpr float leastWideRatio = 1.8f;
  auto pixels = Screen::current().pixels();
  return pixels.x / pixels.y < leastWideRatio;
}

// Draws the game at a lower resolution on phones with a large screen, so that it stays fast.
void Misc::SetScreenResolution() {
  auto& screen = Screen::current();
  bool isInWindow = !screen.isFull;
  if (isInWindow) return;

  int width = static_cast<int>(screen.devicePixels().x);
  int height = static_cast<int>(screen.devicePixels().y);
  double share = PictureWidth(width, height) / width;
  screen.setSharpness(static_cast<float>(share));

  logInfo(fmt::format("Resolution set to: {0} x {1} (native: {2} x {3}). Current {0} x {1}", screen.pixels().x,
                      screen.pixels().y, width, height));
}

void Misc::СopyIdToClipboard(const Text& id) { Device::current().copy("#" + id); }

Text Misc::getMacAddress() { return hardwareAddress(); }

void Misc::FreeMemory() { Content::current().forgetUnused(); }
