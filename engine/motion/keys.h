// The values that a clip gives to one property over time, such as a part's rotation. A clip writes
// them as a text:
//
//   "0: 0, 0.09: -30 cubic_in, 0.3: 0 back_out"
//
// Each key has a time in seconds, the value at that time, and the Ease of the change from the key before it (by
// default sine_in_out). Numbers, positions and colours change gradually. Sprites and switches ("on", "off")
// change at their key.
#pragma once
#include "engine/motion/key_text.h"

template <class T>
class Keys {
 public:
  struct Key {
    float time;
    T value;
    Ease ease;  // of the change from the previous key to this one
  };

  bool empty() const { return keys_.empty(); }
  const List<Key>& all() const { return keys_; }  // in the order of time

  // Returns the value at this time. Call it only if there are keys.
  T at(float time) const {
    auto isBefore = [](float time, const Key& key) { return time < key.time; };
    auto next = std::upper_bound(keys_.begin(), keys_.end(), time, isBefore);
    if (next == keys_.begin()) return next->value;

    const Key& last = *std::prev(next);

    // Types with a mix() function change gradually. A bool doesn't, although mix() would accept it as a number.
    constexpr bool canBeMixed = requires(T value) { mix(value, value, 0.f); };
    constexpr bool changesGradually = canBeMixed && !std::same_as<T, bool>;
    if constexpr (changesGradually) {
      if (next != keys_.end()) {
        float share = (time - last.time) / (next->time - last.time);
        return mix(last.value, next->value, eased(next->ease, share));
      }
    }
    return last.value;
  }

  friend bool parseValue(std::string_view text, Keys& value) {
    List<Key> keys;
    while (!text.empty()) {
      auto part = keys::take(text);
      if (!part) return false;
      bool isInOrder = keys.empty() || part->time > keys.back().time;
      if (!isInOrder) return false;

      Key key{part->time, {}, part->ease};
      if (!keys::parse(part->value, key.value)) return false;
      keys.push_back(std::move(key));
    }
    if (keys.empty()) return false;

    value.keys_ = std::move(keys);
    return true;
  }

  friend Text printValue(const Keys& value) {
    Text text;
    for (const auto& key : value.keys_) {
      if (!text.empty()) text += ", ";
      text += keys::print(key.time) + ": " + keys::print(key.value) + " " + nameOf(key.ease);
    }
    return text;
  }

 private:
  List<Key> keys_;
};
