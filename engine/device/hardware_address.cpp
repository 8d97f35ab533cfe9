#include "engine/device/hardware_address.h"

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/core/language.h"

namespace fs = std::filesystem;

namespace {
constexpr std::string_view ethernetType = "1";      // wired cards and Wi-Fi cards have this type

Text firstWordIn(const fs::path& file) {
  Text word;
  std::ifstream(file) >> word;
  return word;
}

// Returns whether a network card is connected by a cable. `card` is the folder in which the system describes the
// card.
bool isConnectedByCable(const fs::path& card) {
  if (firstWordIn(card / "type") != ethernetType) return false;
  if (firstWordIn(card / "operstate") != "up") return false;

  std::error_code error;
  bool isWireless = fs::exists(card / "wireless", error);
  return !isWireless;
}
}  // namespace

// Returns the address of the first network card that is connected by a cable. Wi-Fi cards often use a random
// address, by which the machine can't be recognised.
Text hardwareAddress(const Text& cardsFolder) {
  std::error_code error;
  fs::directory_iterator begin(cardsFolder, error), end;
  std::set<fs::path> cards(begin, end);  // a set is sorted, so that the first card is always the same one
  for (const auto& card : cards) {
    if (!isConnectedByCable(card)) continue;

    auto address = upperCase(firstWordIn(card / "address"));
    std::erase(address, ':');
    return address;
  }
  return "";
}
