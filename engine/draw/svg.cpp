#include "engine/draw/svg.h"

#include <charconv>
#include <pugixml.hpp>

namespace {
constexpr int deepestGroup = 32;
constexpr float mostPieces = 256;            // of one curve
constexpr std::string_view outlineColor = "#10222D";
constexpr Vec2 iconSize{128, 128};

// Reads the numbers of a path, a transformation or a list, one after the other.
class Numbers {
 public:
  explicit Numbers(std::string_view text) : text_(text) {}

  std::optional<float> next() {
    skipGaps();
    float number = 0;
    auto [end, error] = std::from_chars(text_.data(), text_.data() + text_.size(), number);
    if (error != std::errc() || !std::isfinite(number)) return {};
    text_.remove_prefix(static_cast<size_t>(end - text_.data()));
    return number;
  }
  float number() { return next().value_or(0); }
  Vec2 point() { return {number(), number()}; }

  // A path's command or a transformation's name; empty when a number follows, or nothing.
  std::string_view word(size_t longest) {
    skipGaps();
    size_t length = 0;
    while (length < std::min(longest, text_.size()) && (text_[length] | ' ') >= 'a' && (text_[length] | ' ') <= 'z')
      ++length;
    return std::exchange(text_, text_.substr(length)).substr(0, length);
  }

  size_t left() {
    skipGaps();
    return text_.size();
  }

 private:
  void skipGaps() {
    auto isGap = [](char letter) {
      return letter <= ' ' || letter == ',' || letter == '(' || letter == ')' || letter == '+';
    };
    while (!text_.empty() && isGap(text_[0])) text_.remove_prefix(1);
  }

  std::string_view text_;
};

// "40" or "40%", which is 0.4.
float numberIn(pugi::xml_node element, const char* name, float otherwise = 0) {
  std::string_view text = element.attribute(name).value();
  auto number = Numbers(text).next();
  return !number ? otherwise : text.ends_with('%') ? *number / 100 : *number;
}

std::string_view textIn(std::string_view tag, std::string_view name) {
  auto start = tag.find(name);
  if (start == tag.npos) return {};
  start += name.size();
  return tag.substr(start, tag.find('"', start) - start);
}

Box viewOf(std::string_view svg) {
  auto start = svg.find("<svg");
  if (start == svg.npos) return {};
  auto tag = svg.substr(start, svg.find('>', start) - start);
  Numbers box(textIn(tag, "viewBox=\""));
  if (!box.left())
    return {{}, {Numbers(textIn(tag, " width=\"")).number(), Numbers(textIn(tag, " height=\"")).number()}};
  Vec2 corner = box.point();
  return {corner, corner + box.point()};
}

Box boxAround(const Outline& shape) {
  Box box{{INFINITY, INFINITY}, {-INFINITY, -INFINITY}};
  for (const auto& line : shape)
    for (auto [x, y] : line.points)
      box = {{std::min(box.min.x, x), std::min(box.min.y, y)}, {std::max(box.max.x, x), std::max(box.max.y, y)}};
  return box;
}

// So many straight pieces look like a curve that bends by so many pixels.
float piecesFor(float bend) {
  return bend < mostPieces * mostPieces ? std::min(std::ceil(2 * std::sqrt(bend)) + 1, mostPieces) : 1;
}

void addCurve(std::vector<Vec2>& points, Vec2 first, Vec2 second, Vec2 to, float scale) {
  Vec2 from = points.back();
  float pieces =
      piecesFor(std::max((from - first * 2 + second).length(), (first - second * 2 + to).length()) * 2 * scale);
  for (float piece = 1; piece <= pieces; ++piece) {
    float share = piece / pieces;
    Vec2 middle = mix(first, second, share);
    points.push_back(
        mix(mix(mix(from, first, share), middle, share), mix(middle, mix(second, to, share), share), share));
  }
}

Outline ellipse(Vec2 centre, Vec2 radius, float scale) {
  Polyline line{.isClosed = true};
  float pieces = 4 * piecesFor(std::max(std::abs(radius.x), std::abs(radius.y)) * scale);
  for (float piece = 0; piece < pieces; ++piece)
    line.points.push_back(centre + direction(360 * piece / pieces) * radius);
  return {line};
}

// What an element hands down to those in it.
struct Style {
  Matrix toPixels;
  std::string_view fill = "#000000", stroke = "none";
  float opacity = 1;
  Stroke pen;

  float scale() const { return (Vec2{toPixels.a, toPixels.b}.length() + Vec2{toPixels.c, toPixels.d}.length()) / 2; }
};

class Reader {
 public:
  Reader(SvgDrawing& drawing, int height, float outlineShare)
      : drawing_(drawing), height_(height), outlineShare_(outlineShare) {}

  void readInside(pugi::xml_node group, const Style& around, int depth) {
    if (depth > deepestGroup) return refuse("so many groups in each other");
    for (auto element : group.children()) {
      std::string_view kind = element.name();
      if (kind.ends_with("Gradient")) gradients_[Text("url(#") + element.attribute("id").value() + ")"] = element;
      else if (kind == "g") readInside(element, styleOf(element, around), depth + 1);
      else if (!kind.empty()) readShape(element, styleOf(element, around));
    }
  }

 private:
  void refuse(std::string_view what) {
    if (!drawing_.problem) drawing_.problem = what;
  }

  Style styleOf(pugi::xml_node element, Style style) {
    constexpr std::string_view measures[] = {"d", "x", "y", "width", "height", "cx", "cy", "r", "rx", "ry", "id"};
    for (auto attribute : element.attributes()) {
      std::string_view name = attribute.name(), value = attribute.value();
      Numbers numbers(value);
      if (name == "fill") style.fill = value;
      else if (name == "stroke") style.stroke = value;
      else if (name == "opacity") style.opacity *= numbers.number();
      else if (name == "transform") style.toPixels = style.toPixels * transformation(numbers);
      else if (name == "stroke-width") style.pen.width = numbers.number();
      else if (name == "stroke-linejoin") style.pen.hasRoundCorners = value == "round";
      else if (name == "stroke-linecap") style.pen.hasRoundEnds = value == "round";
      else if (name == "stroke-dasharray")
        style.pen.dash = numbers.number(), style.pen.gap = numbers.next().value_or(style.pen.dash);
      else if (std::ranges::find(measures, name) == std::end(measures)) refuse(name);
    }
    return style;
  }

  Matrix transformation(Numbers numbers) {
    Matrix all;
    while (numbers.left()) {
      auto kind = numbers.word(std::string_view::npos);
      if (kind == "matrix") {
        all = all * Matrix{numbers.number(), numbers.number(), numbers.number(), numbers.number(), numbers.point()};
      } else if (kind == "translate") {
        all = all * Matrix{.move = numbers.point()};
      } else if (kind == "scale") {
        float across = numbers.number();
        all = all * Matrix{.a = across, .d = numbers.next().value_or(across)};
      } else if (kind == "rotate") {
        float degrees = numbers.number();
        Vec2 centre = numbers.point();
        all = all * Matrix::of(centre, degrees, {1, 1}) * Matrix{.move = centre * -1};
      } else {
        refuse("the transformation " + Text(kind));
        break;
      }
    }
    return all;
  }

  Outline path(Numbers numbers, float scale) {
    Outline lines;
    Vec2 place;
    char command = 0;
    for (size_t before = 0; numbers.left() && std::exchange(before, numbers.left()) != numbers.left();) {
      if (auto word = numbers.word(1); !word.empty()) command = word[0];
      Vec2 origin = command >= 'a' ? place : Vec2{};
      char kind = static_cast<char>(command & ~' ');
      if (kind == 'M') lines.emplace_back();
      else if (lines.empty() || lines.back().isClosed) lines.push_back({{place}});
      auto& points = lines.back().points;
      if (kind == 'M' || kind == 'L') {
        points.push_back(origin + numbers.point());
        if (kind == 'M') command = command == 'M' ? 'L' : 'l';
      } else if (kind == 'H') {
        points.push_back({origin.x + numbers.number(), place.y});
      } else if (kind == 'V') {
        points.push_back({place.x, origin.y + numbers.number()});
      } else if (kind == 'Q') {
        Vec2 pull = origin + numbers.point(), to = origin + numbers.point();
        addCurve(points, mix(place, pull, 2 / 3.f), mix(to, pull, 2 / 3.f), to, scale);
      } else if (kind == 'C') {
        Vec2 first = origin + numbers.point(), second = origin + numbers.point();
        addCurve(points, first, second, origin + numbers.point(), scale);
      } else if (kind == 'Z') {
        lines.back().isClosed = true;
      } else {
        refuse("a path with other commands than M, L, H, V, Q, C and Z");
        return {};
      }
      place = kind == 'Z' ? points.front() : points.back();
    }
    if (numbers.left()) refuse("a path with something else than numbers");
    return lines;
  }

  Outline linesOf(pugi::xml_node element, float scale) {
    std::string_view kind = element.name();
    if (kind == "path") return path(Numbers(element.attribute("d").value()), scale);
    auto pair = [&](const char* x, const char* y) { return Vec2{numberIn(element, x), numberIn(element, y)}; };
    if (kind == "circle") return ellipse(pair("cx", "cy"), pair("r", "r"), scale);
    if (kind == "ellipse") return ellipse(pair("cx", "cy"), pair("rx", "ry"), scale);
    if (kind == "rect" && pair("rx", "ry") == Vec2{}) {
      Vec2 from = pair("x", "y"), to = from + pair("width", "height");
      return {{{from, {to.x, from.y}, to, {from.x, to.y}}, true}};
    }
    refuse("this <" + Text(kind) + ">");
    return {};
  }

  Color color(std::string_view text, float opacity) {
    auto color = text.starts_with('#') ? colorOf(text) : std::nullopt;
    if (!color) refuse("the colour " + Text(text));
    return color ? color->withAlpha(color->a * opacity) : Color{.a = 0};
  }

  Paint paintOf(std::string_view name, const Style& style, const Outline& shape) {
    if (name == "none") return {};
    auto found = gradients_.find(name);
    if (found == gradients_.end()) return {{{0, color(name, style.opacity)}}};
    auto gradient = found->second;
    Paint paint{.isRadial = gradient.name()[0] == 'r'};
    for (auto stop : gradient.children("stop"))
      paint.stops.push_back({numberIn(stop, "offset"), color(stop.attribute("stop-color").value(),
                                                             numberIn(stop, "stop-opacity", 1) * style.opacity)});
    Matrix space = style.toPixels;
    if (std::string_view(gradient.attribute("gradientUnits").value()) != "userSpaceOnUse") {
      Box box = boxAround(shape);
      space = space * Matrix::of(box.min, 0, box.size());
    }
    Vec2 from{numberIn(gradient, "x1"), numberIn(gradient, "y1")},
        way = Vec2{numberIn(gradient, "x2", 1), numberIn(gradient, "y2")} - from;
    if (paint.isRadial)
      from = {numberIn(gradient, "cx", 0.5f), numberIn(gradient, "cy", 0.5f)}, way = {numberIn(gradient, "r", 0.5f), 0};
    paint.toPlace = (space * Matrix{way.x, way.y, -way.y, way.x, from}).inverse();
    return paint;
  }

  void readShape(pugi::xml_node element, Style style) {
    float scale = style.scale();
    Outline shape = linesOf(element, scale);
    Paint inside = paintOf(style.fill, style, shape), edge = paintOf(style.stroke, style, shape);
    for (auto& line : shape)
      for (auto& point : line.points) point = style.toPixels * point;
    if (!inside.stops.empty()) drawing_.areas.emplace_back(shape, inside, height_);
    if (edge.stops.empty()) return;

    // An open dark line may lie below a coloured one, as its rim.
    bool isOutline = style.stroke == outlineColor && !shape.empty() && shape.front().isClosed;
    if (isOutline) style.pen.width *= outlineShare_;

    for (float* length : {&style.pen.width, &style.pen.dash, &style.pen.gap}) *length *= scale;
    drawing_.areas.emplace_back(stroked(shape, style.pen), edge, height_);
  }

  SvgDrawing& drawing_;
  int height_;
  float outlineShare_;
  Map<Text, pugi::xml_node> gradients_;      // as a fill names them
};
}  // namespace

Vec2 svgSize(std::string_view svg) { return viewOf(svg).size(); }

float outlineShare(Vec2 size, float scale) {
  if (size != iconSize || scale <= 1) return 1;
  return scale <= 2 ? 0.75f : 0.45f;
}

SvgDrawing::SvgDrawing(std::string_view svg, int width, int height, float outlineShare) {
  Box view = viewOf(svg);
  pugi::xml_document document;
  if (view.size().x <= 0 || view.size().y <= 0 || !document.load_buffer(svg.data(), svg.size(), pugi::parse_minimal)) {
    problem = "no SVG";
    return;
  }
  float scale = std::min(static_cast<float>(width) / view.size().x, static_cast<float>(height) / view.size().y);
  Reader(*this, height, outlineShare)
      .readInside(document.child("svg"), {.toPixels = Matrix::of(view.min * -scale, 0, {scale, scale})}, 0);
}

void SvgDrawing::paint(Pixels& rows, int top) const {
  for (const auto& area : areas) area.paint(rows, top);
}
