// How one value runs over a clip: "0: 0, 0.09: -30 cubic_in, 0.3: 0 back_out". Each key tells a time in seconds, the
// value to reach then, and on which course; without one it goes softly (sine_in_out). Sprites and switches change at
// their key.
#pragma once
#include <fmt/format.h>

#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "engine/motion/curve.h"

namespace keys {
// Takes the next key off the front of the text.
struct Part {
  float time = 0;
  std::string_view value;
  Curve course = Ease::sine_in_out;
};
std::optional<Part> take(std::string_view& text);

bool parse(std::string_view text, float& value);
bool parse(std::string_view text, bool& value);      // "on" or "off"
template <class T>
bool parse(std::string_view text, T& value) {
  return parseValue(text, value);
}
inline Text print(float value) { return fmt::format("{}", value); }
inline Text print(bool value) { return value ? "on" : "off"; }
template <class T>
Text print(const T& value) {
  return printValue(value);
}
}  // namespace keys

template <class T>
class Keys {
 public:
  struct Key {
    float time;
    T value;
    Curve course;
  };

  bool empty() const { return keys_.empty(); }
  const List<Key>& all() const { return keys_; }

  T at(float time) const {
    auto next =
        std::upper_bound(keys_.begin(), keys_.end(), time, [](float time, const Key& key) { return time < key.time; });
    if (next == keys_.begin()) return next->value;
    const Key& last = *std::prev(next);
    if constexpr (requires(T value) { mix(value, value, 0.f); } && !std::same_as<T, bool>) {
      if (next != keys_.end())
        return mix(last.value, next->value, next->course.at((time - last.time) / (next->time - last.time)));
    }
    return last.value;
  }

  friend bool parseValue(std::string_view text, Keys& value) {
    List<Key> read;
    while (!text.empty()) {
      auto part = keys::take(text);
      if (!part || (!read.empty() && part->time <= read.back().time)) return false;
      read.push_back({part->time, {}, part->course});
      if (!keys::parse(part->value, read.back().value)) return false;
    }
    if (read.empty()) return false;
    value.keys_ = std::move(read);
    return true;
  }
  friend Text printValue(const Keys& value) {
    Text text;
    for (const auto& key : value.keys_)
      text += (text.empty() ? "" : ", ") + keys::print(key.time) + ": " + keys::print(key.value) + " " +
              printValue(key.course);
    return text;
  }

 private:
  List<Key> keys_;
};
