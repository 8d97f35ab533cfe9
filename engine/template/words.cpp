#include "engine/template/words.h"

#include <fmt/format.h>

#include "engine/core/text.h"

namespace {
struct Word {
  std::string_view name;
  float Vec2::* axis;
  float share;
};
constexpr Word words[] = {{"left", &Vec2::x, 0},
                          {"right", &Vec2::x, 1},
                          {"top", &Vec2::y, 1},
                          {"bottom", &Vec2::y, 0},
                          {"middle", &Vec2::y, 0.5f}};

std::string_view takeWord(std::string_view& text) {
  text = trimmed(text);
  return takePart(text, ' ');
}

// Up to four numbers; 0 when something else stands there, too.
size_t numbersOf(std::string_view text, float (&numbers)[4]) {
  size_t count = 0;
  for (auto word = takeWord(text); !word.empty(); word = takeWord(text)) {
    auto number = numberOf<float>(word);
    if (!number || count == 4) return 0;
    numbers[count++] = *number;
  }
  return count;
}
}  // namespace

bool parseValue(std::string_view text, Edges& value) {
  float n[4];
  switch (numbersOf(text, n)) {
    case 1: value = {n[0], n[0], n[0], n[0]}; return true;
    case 2: value = {n[0], n[1], n[0], n[1]}; return true;
    case 4: value = {n[0], n[1], n[2], n[3]}; return true;
    default: return false;
  }
}
Text printValue(const Edges& value) {
  return fmt::format("{} {} {} {}", value.top, value.right, value.bottom, value.left);
}

Placement withMargin(Placement placement, const Edges& margin) {
  if (placement.anchorMin.x != placement.anchorMax.x) {
    placement.size.x = -margin.left - margin.right;
    placement.position.x = margin.left + placement.size.x * placement.pivot.x;
  }
  if (placement.anchorMin.y != placement.anchorMax.y) {
    placement.size.y = -margin.top - margin.bottom;
    placement.position.y = margin.bottom + placement.size.y * placement.pivot.y;
  }
  return placement;
}

bool parseValue(std::string_view text, Anchors& value) {
  float n[4];
  if (auto count = numbersOf(text, n)) {
    if (count == 2) value = {{n[0], n[1]}, {n[0], n[1]}};
    if (count == 4) value = {{n[0], n[1]}, {n[2], n[3]}};
    return count == 2 || count == 4;
  }
  Anchors read;
  bool stretch = false, named[2] = {};
  size_t count = 0;
  for (auto name = takeWord(text); !name.empty(); name = takeWord(text), ++count) {
    if (name == "stretch") stretch = true;
    if (name == "stretch" || name == "center" || name == "centre") continue;
    const auto* word =
        std::find_if(std::begin(words), std::end(words), [&](const Word& word) { return word.name == name; });
    if (word == std::end(words)) return false;
    read.min.*word->axis = read.max.*word->axis = word->share;
    named[word->axis == &Vec2::y] = true;
  }
  if (count == 0) return false;
  if (stretch && !named[0]) read.min.x = 0, read.max.x = 1;
  if (stretch && !named[1]) read.min.y = 0, read.max.y = 1;
  value = read;
  return true;
}
Text printValue(const Anchors& value) {
  return fmt::format("{} {} {} {}", value.min.x, value.min.y, value.max.x, value.max.y);
}

bool parseValue(std::string_view text, Align& value) {
  Anchors anchors;
  if (!parseValue(text, anchors) || anchors.min != anchors.max) return false;
  value.share = anchors.min;
  return true;
}
Text printValue(const Align& value) { return printValue(value.share); }
