#include "engine/template/words.h"

#include <fmt/format.h>

#include "engine/core/text.h"

namespace {
struct Side {
  std::string_view name;
  char axis;
  float share;  // of the parent's width or height
};
constexpr Side sides[] = {
    {"left", 'x', 0}, {"right", 'x', 1}, {"top", 'y', 1}, {"bottom", 'y', 0}, {"middle", 'y', 0.5f}};

const Side* findSide(std::string_view name) {
  for (const auto& side : sides)
    if (side.name == name) return &side;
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

bool hasWord(std::string_view text, std::string_view wanted) {
  for (auto word = takeWord(text); !word.empty(); word = takeWord(text))
    if (word == wanted) return true;
  return false;
}

// Moves both anchors to this side of the parent: for "top", only their y changes.
void moveAnchors(Anchors& anchors, const Side& side) {
  if (side.axis == 'x') {
    anchors.min.x = side.share;
    anchors.max.x = side.share;
  } else {
    anchors.min.y = side.share;
    anchors.max.y = side.share;
  }
}

// Reads words such as "top left" or "top stretch". Returns none if one of them is unknown, or if there are none.
std::optional<Anchors> readAnchorWords(std::string_view text) {
  const Anchors centre{.min = {0.5f, 0.5f}, .max = {0.5f, 0.5f}};
  const Anchors wholeParent{.min = {0, 0}, .max = {1, 1}};
  Anchors anchors = hasWord(text, "stretch") ? wholeParent : centre;

  // A side such as "top" only sets the vertical anchors, and "left" only the horizontal ones. So "top stretch" is a
  // strip at the top that is as wide as the parent.
  auto name = takeWord(text);
  if (name.empty()) return {};
  for (; !name.empty(); name = takeWord(text)) {
    bool isSide = name != "stretch" && name != "center" && name != "centre";
    if (!isSide) continue;

    const auto* side = findSide(name);
    if (!side) return {};
    moveAnchors(anchors, *side);
  }
  return anchors;
}
}  // namespace

bool parseValue(std::string_view text, Edges& value) {
  float n[4];
  switch (readNumbers(text, n)) {
    case 1: value = {.top = n[0], .right = n[0], .bottom = n[0], .left = n[0]}; return true;
    case 2: value = {.top = n[0], .right = n[1], .bottom = n[0], .left = n[1]}; return true;
    case 4: value = {.top = n[0], .right = n[1], .bottom = n[2], .left = n[3]}; return true;
    default: return false;
  }
}
Text printValue(const Edges& value) {
  return fmt::format("{} {} {} {}", value.top, value.right, value.bottom, value.left);
}

// Reads words, such as "top left", or numbers: "0.3 1" is one point, and "0 0 0.5 1" gives the two points `min`
// and `max`. Returns false for any other text.
bool parseValue(std::string_view text, Anchors& value) {
  float n[4];
  switch (readNumbers(text, n)) {
    case 0: break;  // no numbers, so perhaps words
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
