// The library headers that most source files need. They are compiled only once, see headers.cmake, and source files
// can use them without including them. Don't include headers of this project here: if one of them changed, this file
// wouldn't be compiled again.
#pragma once
#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <coroutine>
#include <cstring>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include <fmt/format.h>

// Nobody calls this function. It makes the compiler instantiate the templates that nearly every source file uses, so
// that this happens only once.
inline void instantiateCommonTemplates(std::vector<std::string>& texts, std::map<std::string, std::string, std::less<>>& table,
                                       std::vector<int>& numbers, std::function<void()>& action, std::optional<std::string>& maybe) {
  texts = {texts.at(0) + "", "" + texts.at(0), texts.at(0) + texts.at(0) + ' ', std::to_string(0) + std::to_string(0UL)};
  texts.push_back(fmt::format("{}{}", 0, texts.at(0)));
  texts = std::vector(texts);
  table[""] = maybe.value_or("");
  numbers.push_back(numbers.at(0));
  numbers = std::vector(numbers);
  action = std::function(action);
  action();
}
