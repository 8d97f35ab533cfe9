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

const Word* findWord(std::string_view name) {
  for (const auto& word : words)
    if (word.name == name) return &word;
  return nullptr;
}

// Removes the first word from the text and returns it. Returns an empty text if there is none.
std::string_view takeWord(std::string_view& text) {
  text = trimmed(text);
  return takePart(text, ' ');
}

// Reads up to four numbers and returns how many there are. Returns 0 if the text contains anything else.
size_t readNumbers(std::string_view text, float (&numbers)[4]) {
  size_t count = 0;
  for (auto word = takeWord(text); !word.empty(); word = takeWord(text)) {
    auto number = numberOf<float>(word);
    if (!number || count == 4) return 0;
    numbers[count] = *number;
    ++count;
  }
  return count;
}

// Reads words such as "top left" or "top stretch". Returns none if one of them is unknown, or if there are none.
//
// "stretch" affects the directions for which the text names no side. So "top stretch" is a strip at the top that
// is as wide as the parent.
std::optional<Anchors> readAnchorWords(std::string_view text) {
  Anchors anchors;  // the centre
  bool stretches = false;
  bool hasHorizontalSide = false;
  bool hasVerticalSide = false;

  auto name = takeWord(text);
  if (name.empty()) return {};
  for (; !name.empty(); name = takeWord(text)) {
    if (name == "stretch") {
      stretches = true;
      continue;
    }
    bool isCentre = name == "center" || name == "centre";
    if (isCentre) continue;  // the default

    const auto* word = findWord(name);
    if (!word) return {};
    anchors.min.*word->axis = word->share;
    anchors.max.*word->axis = word->share;
    if (word->axis == &Vec2::x) hasHorizontalSide = true;
    else hasVerticalSide = true;
  }

  if (stretches && !hasHorizontalSide) {
    anchors.min.x = 0;
    anchors.max.x = 1;
  }
  if (stretches && !hasVerticalSide) {
    anchors.min.y = 0;
    anchors.max.y = 1;
  }
  return anchors;
}
}  // namespace

bool parseValue(std::string_view text, Edges& value) {
  float n[4];
  switch (readNumbers(text, n)) {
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
  bool stretchesInWidth = placement.anchorMin.x != placement.anchorMax.x;
  bool stretchesInHeight = placement.anchorMin.y != placement.anchorMax.y;

  // If an object stretches, Placement::size is the difference from its parent's size. It is negative for a
  // smaller object. Placement::position is the distance of the object's pivot from the same point of the parent.
  // For a pivot at the left edge, that is margin.left, and for one at the right edge, -margin.right.
  if (stretchesInWidth) {
    placement.size.x = -margin.left - margin.right;
    placement.position.x = margin.left + placement.size.x * placement.pivot.x;
  }
  if (stretchesInHeight) {
    placement.size.y = -margin.top - margin.bottom;
    placement.position.y = margin.bottom + placement.size.y * placement.pivot.y;
  }
  return placement;
}

// Reads words, such as "top left", or numbers: "0.3 1" is one point, and "0 0 0.5 1" gives the two points `min`
// and `max`. Returns false for any other text.
bool parseValue(std::string_view text, Anchors& value) {
  float n[4];
  switch (readNumbers(text, n)) {
    case 0: break;  // the text has words
    case 2: value = {.min = {n[0], n[1]}, .max = {n[0], n[1]}}; return true;
    case 4: value = {.min = {n[0], n[1]}, .max = {n[2], n[3]}}; return true;
    default: return false;
  }

  auto anchors = readAnchorWords(text);
  if (anchors) value = *anchors;
  return anchors.has_value();
}
Text printValue(const Anchors& value) {
  return fmt::format("{} {} {} {}", value.min.x, value.min.y, value.max.x, value.max.y);
}

bool parseValue(std::string_view text, Align& value) {
  Anchors anchors;
  if (!parseValue(text, anchors)) return false;

  bool isOnePoint = anchors.min == anchors.max;
  if (isOnePoint) value.share = anchors.min;
  return isOnePoint;
}
Text printValue(const Align& value) { return printValue(value.share); }
