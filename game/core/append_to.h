// For texts that are lists, as the server writes them: "3,7,12".
#pragma once
#include <string>
#include <string_view>

inline void AppendTo(std::string& list, char separator, std::string_view entry) {
  if (!list.empty()) list += separator;
  list += entry;
}
