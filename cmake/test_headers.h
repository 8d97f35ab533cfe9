// Headers of libraries that the tests need: those of library_headers.h and the test library.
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
#include <gtest/gtest.h>
