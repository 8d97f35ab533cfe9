// Writes lists as text, in the form that the server uses: "3,7,12".
#pragma once
#include <string>
#include <string_view>

// Adds an entry to the end of `list`, with a separator before it unless it is the first.
inline void AppendTo(std::string& list, char separator, std::string_view entry) {
  if (!list.empty()) list += separator;
  list += entry;
}
