// Writes lists as text, in the form that the server uses: "3,7,12".
#pragma once
#include <string>
#include <string_view>

// Adds an entry to the end of `list`. Puts a separator between two entries: "3,7" and "12" become "3,7,12".
inline void AppendTo(std::string& list, char separator, std::string_view entry) {
  if (!list.empty()) list += separator;
  list += entry;
}
