#include "engine/device/hardware_address.h"

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/core/language.h"

namespace fs = std::filesystem;

namespace {
constexpr std::string_view ethernet = "1";

Text wordIn(const fs::path& file) {
  Text word;
  std::ifstream(file) >> word;
  return word;
}
}  // namespace

Text hardwareAddress(const Text& networks) {
  std::error_code error;
  for (const auto& card : std::set<fs::path>(fs::directory_iterator(networks, error), {})) {
    if (wordIn(card / "type") != ethernet || wordIn(card / "operstate") != "up" || fs::exists(card / "wireless", error))
      continue;
    auto address = upperCase(wordIn(card / "address"));
    std::erase(address, ':');
    return address;
  }
  return "";
}
