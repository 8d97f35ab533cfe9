// Headers of libraries that most files need; ours never stand here.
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
#include <string>
#include <string_view>
#include <tuple>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#include <fmt/format.h>
