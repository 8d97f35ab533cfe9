#include "engine/draw/svg.h"

#include <charconv>
#include <pugixml.hpp>

namespace {
constexpr int mostNestedGroups = 32;
constexpr float mostPieces = 256;      // straight lines that stand for one curve
constexpr float largestBend = 65536;  // pixels; only a broken file has a larger curve, which becomes a straight line
constexpr std::string_view outlineColor = "#10222D";
constexpr Vec2 iconSize{128, 128};
constexpr Vec2 buildingSize{320, 320};  // of the places in the bay and on event maps, such as a windmill

// Reads the numbers and words of an attribute one after the other: "M10 20.5 L-3,4" or "translate(5 6)".
class Tokens {
 public:
  explicit Tokens(std::string_view text) : text_(text) {}

  // Returns the next number, or nothing if something else follows.
  std::optional<float> next() {
    skipSeparators();
    float number = 0;
    auto [end, error] = std::from_chars(text_.data(), text_.data() + text_.size(), number);
    if (error != std::errc() || !std::isfinite(number)) return {};

    text_.remove_prefix(static_cast<size_t>(end - text_.data()));
    return number;
  }
  float number() { return next().value_or(0); }
  Vec2 point() { return {number(), number()}; }

  // Returns the letters that come next, but at most `longest` of them. If no letter comes next, returns an empty
  // text.
  std::string_view word(size_t longest) {
    auto isLetter = [](char character) { return (character | ' ') >= 'a' && (character | ' ') <= 'z'; };
    skipSeparators();
    size_t length = 0;
    while (length < std::min(longest, text_.size()) && isLetter(text_[length])) ++length;

    auto word = text_.substr(0, length);
    text_.remove_prefix(length);
    return word;
  }

  bool hasMore() { return charactersLeft() > 0; }

  size_t charactersLeft() {
    skipSeparators();
    return text_.size();
  }

 private:
  void skipSeparators() {
    static constexpr std::string_view separators = ",()+";
    auto isSeparator = [](char character) { return character <= ' ' || separators.contains(character); };
    while (!text_.empty() && isSeparator(text_[0])) text_.remove_prefix(1);
  }

  std::string_view text_;
};

// Reads an attribute that is a number, "40", or a percentage: "40%" gives 0.4.
float numberAttribute(pugi::xml_node element, const char* name, float otherwise = 0) {
  std::string_view text = element.attribute(name).value();
  auto number = Tokens(text).next();
  if (!number) return otherwise;
  return text.ends_with('%') ? *number / 100 : *number;
}

// Reads a point from two attributes.
Vec2 pointAttribute(pugi::xml_node element, const char* x, const char* y) {
  return {numberAttribute(element, x), numberAttribute(element, y)};
}

// ---- The size of the drawing
//
// Often only the size is needed, so it is read without parsing the whole file.

// Returns the value of an attribute. `start` is the text before the value, such as `viewBox="`.
std::string_view textAfter(std::string_view tag, std::string_view start) {
  auto place = tag.find(start);
  if (place == tag.npos) return {};

  place += start.size();
  return tag.substr(place, tag.find('"', place) - place);
}

// Returns the rectangle that the drawing covers in its own coordinates: its viewBox, or else a rectangle from {0, 0}
// with its width and height.
Box viewBoxOf(std::string_view svg) {
  auto start = svg.find("<svg");
  if (start == svg.npos) return {};
  auto tag = svg.substr(start, svg.find('>', start) - start);

  Tokens viewBox(textAfter(tag, "viewBox=\""));
  if (viewBox.hasMore()) {
    Vec2 corner = viewBox.point();
    Vec2 size = viewBox.point();
    return {corner, corner + size};
  }
  float width = Tokens(textAfter(tag, " width=\"")).number();
  float height = Tokens(textAfter(tag, " height=\"")).number();
  return {{0, 0}, {width, height}};
}

// ---- Shapes

Box boxAround(const Outline& shape) {
  Box box{{INFINITY, INFINITY}, {-INFINITY, -INFINITY}};
  for (const auto& line : shape)
    for (Vec2 point : line.points) {
      box.min = {std::min(box.min.x, point.x), std::min(box.min.y, point.y)};
      box.max = {std::max(box.max.x, point.x), std::max(box.max.y, point.y)};
    }
  return box;
}

// Returns how many straight lines are needed to draw a curve. `bend` is how far the curve is from a single straight
// line, in pixels.
float piecesFor(float bend) {
  bool isSensible = bend < largestBend;  // false also if `bend` isn't a number
  if (!isSensible) return 1;

  // The distance from the curve shrinks with the square of the number of lines: 4 lines are 16 times nearer than
  // one. So with 2 * sqrt(bend) lines, the distance is at most a quarter of a pixel.
  return std::min(std::ceil(2 * std::sqrt(bend)) + 1, mostPieces);
}

// Adds a cubic Bézier curve from the last point to `end`, as straight lines. `scale` is the number of pixels per
// unit.
void addCurve(std::vector<Vec2>& points, Vec2 firstControl, Vec2 secondControl, Vec2 end, float scale) {
  Vec2 start = points.back();

  // How strongly the curve bends at each control point. Twice the larger value is a generous estimate of how far
  // the curve is from a single straight line.
  float firstBend = (start - firstControl * 2 + secondControl).length();
  float secondBend = (firstControl - secondControl * 2 + end).length();
  float pieces = piecesFor(std::max(firstBend, secondBend) * 2 * scale);

  // De Casteljau's algorithm: mix neighbouring points until only one is left, which lies on the curve.
  for (float piece = 1; piece <= pieces; ++piece) {
    float share = piece / pieces;
    Vec2 middle = mix(firstControl, secondControl, share);
    Vec2 from = mix(mix(start, firstControl, share), middle, share);
    Vec2 to = mix(middle, mix(secondControl, end, share), share);
    points.push_back(mix(from, to, share));
  }
}

Outline ellipse(Vec2 centre, Vec2 radius, float scale) {
  // Each quarter of the ellipse bends away from a straight line by less than its radius.
  float largerRadius = std::max(std::abs(radius.x), std::abs(radius.y));
  float pieces = 4 * piecesFor(/*bend=*/largerRadius * scale);

  Polyline line{.isClosed = true};
  for (float piece = 0; piece < pieces; ++piece)
    line.points.push_back(centre + direction(360 * piece / pieces) * radius);
  return {line};
}

Outline rectangle(Vec2 corner, Vec2 size) {
  Vec2 opposite = corner + size;
  return {{.points = {corner, {opposite.x, corner.y}, opposite, {corner.x, opposite.y}}, .isClosed = true}};
}

// Reads a path such as "M10 10 L20 10 v5 z": a line from 10 10 to 20 10, then 5 down, and back to the start.
class PathReader {
 public:
  PathReader(std::string_view path, float scale) : tokens_(path), scale_(scale) {}

  Outline read() {
    while (tokens_.hasMore()) {
      size_t leftBefore = tokens_.charactersLeft();
      bool isKnown = readCommand();
      if (!isKnown) {
        problem = "a path with other commands than M, L, H, V, Q, C and Z";
        return {};
      }

      bool isStuck = tokens_.charactersLeft() == leftBefore;
      if (isStuck) {
        problem = "a path with something else than numbers";
        break;
      }
    }
    return std::move(lines_);
  }

  std::optional<std::string_view> problem;  // what couldn't be read

 private:
  // Reads a command with its points. Returns false if the command is unknown.
  bool readCommand() {
    auto word = tokens_.word(1);
    if (!word.empty()) command_ = word[0];  // it may be left out if it is the same as the one before
    char kind = static_cast<char>(command_ & ~' ');  // as a capital letter
    bool isRelative = command_ >= 'a';
    origin_ = isRelative ? place_ : Vec2{};

    // After a Z, the next line starts where the last one was closed, unless an M moves it.
    if (kind == 'M') lines_.emplace_back();
    else if (lines_.empty() || lines_.back().isClosed) lines_.push_back({{place_}});

    auto& line = lines_.back();
    if (!addTo(line, kind)) return false;

    place_ = kind == 'Z' ? line.points.front() : line.points.back();
    if (kind == 'M') command_ = isRelative ? 'l' : 'L';  // further points after the first one are lines
    return true;
  }

  // Reads the points of a command and adds them to the line. Returns false if the command is unknown.
  bool addTo(Polyline& line, char kind) {
    switch (kind) {
      case 'M':
      case 'L': line.points.push_back(point()); return true;
      case 'H': line.points.push_back({origin_.x + tokens_.number(), place_.y}); return true;
      case 'V': line.points.push_back({place_.x, origin_.y + tokens_.number()}); return true;
      case 'Q': {  // a quadratic curve, which is also a cubic one with these control points
        Vec2 control = point();
        Vec2 end = point();
        addCurve(line.points, mix(place_, control, 2 / 3.f), mix(end, control, 2 / 3.f), end, scale_);
        return true;
      }
      case 'C': {
        Vec2 firstControl = point();
        Vec2 secondControl = point();
        Vec2 end = point();
        addCurve(line.points, firstControl, secondControl, end, scale_);
        return true;
      }
      case 'Z': line.isClosed = true; return true;
      default: return false;
    }
  }

  Vec2 point() { return origin_ + tokens_.point(); }

  Tokens tokens_;
  float scale_;
  Outline lines_;
  char command_ = 0;
  Vec2 place_;   // where the last command has ended
  Vec2 origin_;  // the point from which this command measures: `place_` for a small letter, or else {0, 0}
};

// The attributes that the elements of a group inherit from it.
struct Style {
  Matrix toPixels;
  std::string_view fill = "#000000", stroke = "none";
  float opacity = 1;
  Stroke pen;

  // Returns how many pixels a unit of the drawing has.
  float scale() const { return (Vec2{toPixels.a, toPixels.b}.length() + Vec2{toPixels.c, toPixels.d}.length()) / 2; }
};

// Turns the elements of a file into the areas of a drawing.
class Reader {
 public:
  Reader(SvgDrawing& drawing, int height, float outlineWidth)
      : drawing_(drawing), height_(height), outlineWidth_(outlineWidth) {}

  void readGroup(pugi::xml_node group, const Style& style, int depth) {
    if (depth > mostNestedGroups) {
      refuse("so many groups in each other");
      return;
    }

    for (auto element : group.children()) {
      std::string_view kind = element.name();
      if (kind.ends_with("Gradient")) gradients_[Text("url(#") + element.attribute("id").value() + ")"] = element;
      else if (kind == "g") readGroup(element, styleOf(element, style), depth + 1);
      else if (!kind.empty()) readShape(element, styleOf(element, style));
    }
  }

 private:
  // Called if something in the file can't be painted. The first call sets the drawing's `problem`.
  void refuse(std::string_view what) {
    if (!drawing_.problem) drawing_.problem = what;
  }

  // ---- Attributes

  // Returns the style of an element: the style of its group, which is passed as `style`, changed by the element's
  // own attributes.
  Style styleOf(pugi::xml_node element, Style style) {
    // Other functions read these attributes.
    constexpr std::string_view otherAttributes[] = {"d",  "x", "y",  "width", "height", "cx",
                                                    "cy", "r", "rx", "ry",    "id"};
    for (auto attribute : element.attributes()) {
      std::string_view name = attribute.name();
      std::string_view value = attribute.value();

      if (name == "fill") {
        style.fill = value;
      } else if (name == "stroke") {
        style.stroke = value;
      } else if (name == "opacity") {
        style.opacity *= Tokens(value).number();
      } else if (name == "transform") {
        style.toPixels = style.toPixels * transformation(Tokens(value));
      } else if (name.starts_with("stroke-")) {
        readPen(style.pen, name, value);
      } else {
        bool isReadElsewhere = std::ranges::count(otherAttributes, name) > 0;
        if (!isReadElsewhere) refuse(name);
      }
    }
    return style;
  }

  // Reads an attribute that says how a line is drawn, such as "stroke-width".
  void readPen(Stroke& pen, std::string_view name, std::string_view value) {
    Tokens tokens(value);
    if (name == "stroke-width") {
      pen.width = tokens.number();
    } else if (name == "stroke-linejoin") {
      pen.hasRoundCorners = value == "round";
    } else if (name == "stroke-linecap") {
      pen.hasRoundEnds = value == "round";
    } else if (name == "stroke-dasharray") {
      pen.dash = tokens.number();
      pen.gap = tokens.next().value_or(pen.dash);
    } else {
      refuse(name);
    }
  }

  // Reads a list such as "translate(4 5) rotate(30)". The last transformation is applied first: this example
  // rotates a shape, and then moves it.
  Matrix transformation(Tokens tokens) {
    Matrix all;
    while (tokens.hasMore()) {
      auto kind = tokens.word(std::string_view::npos);
      if (kind == "matrix") {
        all = all * Matrix{tokens.number(), tokens.number(), tokens.number(), tokens.number(), tokens.point()};
      } else if (kind == "translate") {
        all = all * Matrix{.move = tokens.point()};
      } else if (kind == "scale") {
        float x = tokens.number();
        float y = tokens.next().value_or(x);
        all = all * Matrix{.a = x, .d = y};
      } else if (kind == "rotate") {
        float degrees = tokens.number();
        Vec2 centre = tokens.point();
        all = all * Matrix::of(centre, degrees, {1, 1}) * Matrix{.move = centre * -1};
      } else {
        refuse("the transformation " + Text(kind));
        break;
      }
    }
    return all;
  }

  // ---- Shapes

  // Returns the lines of a shape, in the units of the file. `scale` is the number of pixels per unit.
  Outline outlineOf(pugi::xml_node element, float scale) {
    std::string_view kind = element.name();
    if (kind == "path") return path(element.attribute("d").value(), scale);
    if (kind == "circle") return ellipse(pointAttribute(element, "cx", "cy"), pointAttribute(element, "r", "r"), scale);
    if (kind == "ellipse")
      return ellipse(pointAttribute(element, "cx", "cy"), pointAttribute(element, "rx", "ry"), scale);

    bool isPlainRectangle = kind == "rect" && pointAttribute(element, "rx", "ry") == Vec2{};
    if (isPlainRectangle)
      return rectangle(pointAttribute(element, "x", "y"), pointAttribute(element, "width", "height"));

    refuse("this <" + Text(kind) + ">");
    return {};
  }

  Outline path(std::string_view text, float scale) {
    PathReader reader(text, scale);
    Outline lines = reader.read();
    if (reader.problem) refuse(*reader.problem);
    return lines;
  }

  // ---- Colours

  Color plainColor(std::string_view text, float opacity) {
    auto color = text.starts_with('#') ? colorOf(text) : std::nullopt;
    if (!color) {
      refuse("the colour " + Text(text));
      return {.a = 0};
    }
    return color->withAlpha(color->a * opacity);
  }

  // Returns the paint that a fill or a stroke names: "none", "#RRGGBB", or a gradient such as "url(#shine)".
  Paint paintOf(std::string_view name, const Style& style, const Outline& shape) {
    if (name == "none") return {};

    auto gradient = gradients_.find(name);
    if (gradient != gradients_.end()) return gradientPaint(gradient->second, style, shape);
    return {.stops = {{0, plainColor(name, style.opacity)}}};
  }

  Paint gradientPaint(pugi::xml_node gradient, const Style& style, const Outline& shape) {
    Paint paint{.isRadial = std::string_view(gradient.name()) == "radialGradient"};
    for (auto stop : gradient.children("stop")) {
      float opacity = numberAttribute(stop, "stop-opacity", 1) * style.opacity;
      paint.stops.push_back(
          {numberAttribute(stop, "offset"), plainColor(stop.attribute("stop-color").value(), opacity)});
    }

    // Usually the gradient's coordinates go from 0 to 1 within the box around the shape.
    Matrix toPixels = style.toPixels;
    bool isInBox = std::string_view(gradient.attribute("gradientUnits").value()) != "userSpaceOnUse";
    if (isInBox) {
      Box box = boxAround(shape);
      toPixels = toPixels * Matrix::of(box.min, 0, box.size());
    }
    paint.toGradient = (toPixels * fromGradient(gradient, paint.isRadial)).inverse();
    return paint;
  }

  // Returns the matrix that converts positions from the gradient's own space to the coordinates in the file. In the
  // gradient's space, a linear gradient runs from x = 0 to x = 1, and a radial one from {0, 0} to a distance of 1.
  static Matrix fromGradient(pugi::xml_node gradient, bool isRadial) {
    // The start of the gradient, and the vector from there to its end.
    Vec2 start, way;
    if (isRadial) {
      start = {numberAttribute(gradient, "cx", 0.5f), numberAttribute(gradient, "cy", 0.5f)};
      way = {numberAttribute(gradient, "r", 0.5f), 0};
    } else {
      start = pointAttribute(gradient, "x1", "y1");
      way = Vec2{numberAttribute(gradient, "x2", 1), numberAttribute(gradient, "y2")} - start;
    }
    return {way.x, way.y, -way.y, way.x, start};
  }

  // Adds the areas that a shape's fill and its outline cover.
  void readShape(pugi::xml_node element, const Style& style) {
    Outline shape = outlineOf(element, style.scale());
    Paint fill = paintOf(style.fill, style, shape);
    Paint stroke = paintOf(style.stroke, style, shape);

    for (auto& line : shape)
      for (auto& point : line.points) point = style.toPixels * point;
    if (!fill.stops.empty()) drawing_.areas.emplace_back(shape, fill, height_);
    if (!stroke.stops.empty()) drawing_.areas.emplace_back(stroked(shape, penFor(shape, style)), stroke, height_);
  }

  // Returns how the lines of a shape are drawn, with all lengths in pixels.
  Stroke penFor(const Outline& shape, const Style& style) const {
    Stroke pen = style.pen;

    // Only a closed dark line is an outline. An open one often lies below a narrower coloured line, such as a rope,
    // and gives it dark edges. If the dark line became thinner, these edges would disappear.
    bool isOutline = style.stroke == outlineColor && !shape.empty() && shape.front().isClosed;
    if (isOutline) pen.width *= outlineWidth_;

    float scale = style.scale();
    pen.width *= scale;
    pen.dash *= scale;
    pen.gap *= scale;
    return pen;
  }

  SvgDrawing& drawing_;
  int height_;
  float outlineWidth_;  // 1: as wide as in the file
  Map<Text, pugi::xml_node> gradients_;  // the keys are the texts by which a fill names them: "url(#shine)"
};
}  // namespace

Vec2 svgSize(std::string_view svg) { return viewBoxOf(svg).size(); }

// Returns a factor that makes the dark outlines of an enlarged drawing thinner. If the drawing becomes twice as
// large (`scale`), so would its outlines. With the result 0.75, they only become 2 * 0.75 = 1.5 times as wide.
// `size` is the size in the file. It tells whether this is an icon or a building, which have fixed sizes.
float outlineShare(Vec2 size, float scale) {
  bool isEnlarged = scale > 1;
  if (!isEnlarged) return 1;

  // Large buildings and icons stand beside fighters, whose outlines are thin. So their own outlines keep nearly the
  // width that they have in the file, however large the drawing is shown. Dividing by `scale` has this effect.
  constexpr float widthOnBuilding = 1.1f;  // 1 is the width in the file
  constexpr float widthOnLargeIcon = 0.9f;

  bool isBuilding = size == buildingSize;
  if (isBuilding) return std::min(1.f, widthOnBuilding / scale);

  bool isIcon = size == iconSize;
  if (!isIcon) return 1;

  constexpr float factorOnSmallIcon = 0.75f;
  bool isLargeIcon = scale > 2;
  return isLargeIcon ? widthOnLargeIcon / scale : factorOnSmallIcon;
}

SvgDrawing::SvgDrawing(std::string_view svg, int width, int height, float outlineWidth) {
  Box viewBox = viewBoxOf(svg);
  Vec2 size = viewBox.size();
  pugi::xml_document document;
  bool isSvg = size.x > 0 && size.y > 0 && document.load_buffer(svg.data(), svg.size(), pugi::parse_minimal);
  if (!isSvg) {
    problem = "no SVG";
    return;
  }

  float scale = std::min(static_cast<float>(width) / size.x, static_cast<float>(height) / size.y);
  Matrix toPixels = Matrix::of(viewBox.min * -scale, 0, {scale, scale});
  Reader(*this, height, outlineWidth).readGroup(document.child("svg"), {.toPixels = toPixels}, /*depth=*/0);
}

void SvgDrawing::paint(Pixels& rows, int top) const {
  for (const auto& area : areas) area.paint(rows, top);
}
