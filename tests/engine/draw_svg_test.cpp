// Tests how the shapes of a sprite are painted.
#include <gtest/gtest.h>

#include "engine/draw/svg.h"

namespace {
// Paints short pieces of SVG and compares the covered area or single pixels with values worked out
// by hand. svgOf() adds a frame of 100 by 100 units, which is painted into 100 by 100 pixels, so a
// unit is a pixel. painted() also requires that the drawing reports no problem; tests that expect
// a problem or need another outline width use SvgDrawing directly.
Text svgOf(const Text& body) { return R"(<svg viewBox="0 0 100 100">)" + body + "</svg>"; }

Pixels painted(const Text& body) {
  Pixels pixels(100, 100);
  SvgDrawing drawing(svgOf(body), 100, 100);
  EXPECT_EQ(drawing.problem, std::nullopt) << body;
  drawing.paint(pixels);
  return pixels;
}

// Adds up the opacity, which is the highest byte of a colour. A pixel that is half covered counts
// as 0.5, so shapes with edges between pixels can be measured too.
double areaOf(const Pixels& pixels) {
  double area = 0;
  for (uint32_t color : pixels.colors) area += (color >> 24) / 255.0;
  return area;
}
}  // namespace

TEST(Svg, ShapesCoverTheirArea) {
  const Text pen = R"( fill="none" stroke="#000000" stroke-width="10" )";
  // The pen of 10 reaches 5 to both sides of a path. Around the square from 20 to 80 it covers 70
  // * 70 less 50 * 50, which is 4900 - 2500. Round corners replace four squares of 5 * 5 by a
  // circle of radius 5. The dashes cover 0 to 15, 40 to 55 and 80 to 95, each 15 * 10 = 150; the
  // second one runs on across the point at 50.
  const std::pair<Text, double> cases[] = {
      {R"(<rect x="10.5" y="10" width="20.25" height="30"/>)", 20.25 * 30},
      {R"(<rect x="-500" y="-500" width="2000" height="2000"/>)", 100 * 100},
      {R"(<ellipse cx="50" cy="50" rx="40" ry="20"/>)", M_PI * 40 * 20},
      {R"(<path d="m10 10 80 0v60z"/>)", 80 * 60 / 2},
      {R"(<path d="M0 0Q50 100 100 0"/>)", 100 * 50 * 2 / 3.0},
      {R"(<path d="M0 0H60V60H0ZM20 20V40H40V20Z"/>)", 3600 - 400},  // a hole has the opposite direction
      {R"(<path d="M0 0H60V60H0ZM40 0H80V60H40Z" opacity=".5"/>)", 80 * 60 / 2},  // an overlap is painted once
      {R"(<path d="M0 0H60L0 60ZM60 0L0 60H60Z"/>)", 3600},  // no seam between two areas
      {R"x(<g transform="rotate(45 50 50) translate(30 30) scale(2)"><rect width="20" height="20"/></g>)x", 1600},
      {R"(<path d="M20 20H80V80H20Z")" + pen + "/>", 4900 - 2500},
      {R"(<path d="M20 20V80H80V20Z" stroke-linejoin="round")" + pen + "/>", 4900 - 2500 - (100 - 25 * M_PI)},
      {R"(<path d="M48 48H52V52H48Z")" + pen + "/>", 14 * 14},  // the pen is wider than the shape
      {R"(<path d="M20 50H80" stroke-linecap="round")" + pen + "/>", 600 + 25 * M_PI},
      {R"(<path d="M0 50H50H100" stroke-dasharray="15 25")" + pen + "/>", 3 * 150}};
  for (const auto& [body, area] : cases) EXPECT_NEAR(areaOf(painted(body)), area, 3 + area * 0.003) << body;
}

TEST(Svg, OnlyTheOutlinesOfShapesBecomeFiner) {
  // Each line is 10 wide in the file. SvgDrawing halves only outlines, which are dark lines around closed shapes.
  // So the red line keeps its width, and so does the last one, which is dark but open.
  const std::pair<Text, double> expectedWidths[] = {{R"(<path d="M20 20H80V80H20Z" stroke="#10222D")", 5},
                                                    {R"(<path d="M20 20H80V80H20Z" stroke="#FF0000")", 10},
                                                    {R"(<path d="M20 20H80V80H20V20" stroke="#10222D")", 10}};
  for (const auto& [path, width] : expectedWidths) {
    // The paths above are left open so that the attributes they share, and the end of the tag, can
    // be added here.
    SvgDrawing drawing(svgOf(path + R"( fill="none" stroke-width="10"/>)"), 100, 100, /*outlineWidth=*/0.5f);
    Pixels pixels(100, 100);
    drawing.paint(pixels);
    double covered = 0;
    // The left half of row 50 crosses just the line at x = 20, so the sum of the opacity is the
    // width of that line.
    for (int x = 0; x < 50; ++x) covered += (pixels.row(50)[x] >> 24) / 255.0;
    EXPECT_NEAR(covered, width, 0.1) << path;
  }
}

TEST(Svg, ColoursMixAndGradientsRunTheirWay) {
  const Text stops = R"(<stop offset="0" stop-color="#000000"/><stop offset="100%" stop-color="#FF0000"/>)";
  auto linear = [&](const Text& way) { return R"(<linearGradient id="g" )" + way + ">" + stops + "</linearGradient>"; };
  const Text shape = R"x(<rect x="20" y="20" width="80" height="80" fill="url(#g)"/>)x";
  // All values belong to the pixel at x 40, y 80. The shape begins at 20 and is 80 wide, so the
  // gradient has run (40 - 20) / 80 = 0.25 across, or (80 - 20) / 80 = 0.75 down. In user space
  // the diagonal gives (40 + 80) / 200 = 0.6. The radial one is a quarter of the shape away from
  // its centre in both directions, with a radius of one half: sqrt(0.125) / 0.5 = sqrt(0.5).
  const std::pair<Text, double> redAt40And80[] = {
      {R"(<g fill="#FF0000"><rect width="100" height="100"/><rect width="100" height="100" fill="#0000FF" opacity=".25"/></g>)",
       0.75},
      {linear("") + shape, 0.25},
      {linear(R"(x2="0%" y2="100%")") + shape, 0.75},
      {linear(R"(gradientUnits="userSpaceOnUse" x2="100" y2="100")") + shape, 0.6},
      {R"(<radialGradient id="g">)" + stops + "</radialGradient>" + shape, std::sqrt(0.5)}};
  for (const auto& [body, red] : redAt40And80) {
    uint32_t color = painted(body).row(80)[40];
    EXPECT_NEAR(color & 255, red * 255, 3) << body;
    EXPECT_EQ(color >> 24, 255u) << body;
  }
}

TEST(Svg, WhatCannotBePaintedIsToldAndTheRestIsPainted) {
  Text deep;
  // Each round wraps the text in one more group, so the groups are nested 5000 deep.
  for (int i = 0; i < 5000; ++i) deep = "<g>" + deep + "</g>";
  for (const Text& body : {Text("<text/>"), Text(R"(<path d="M0 0A5 5 0 0 0 9 9"/>)"), Text(R"(<path d="M0 0L#"/>)"),
                           Text(R"x(<path d="" fill="url(#none)"/>)x"), Text(R"x(<g transform="skewX(4)"/>)x"),
                           Text(R"(<g mask=""/>)"), deep}) {
    Pixels pixels(100, 100);
    SvgDrawing drawing(svgOf(body + R"(<rect width="10" height="10"/>)"), 100, 100);
    EXPECT_TRUE(drawing.problem) << body.substr(0, 40);
    drawing.paint(pixels);
    // The square after the faulty part must be complete. Its edges lie between pixels, so its area
    // is exactly 10 * 10.
    EXPECT_EQ(areaOf(pixels), 100) << body.substr(0, 40);
  }
}

// painted() also checks that no problem is reported: such numbers are accepted, but leave the
// picture empty.
TEST(Svg, AbsurdNumbersPaintNothing) {
  for (const char* body :
       {R"(<circle r="1e38"/>)", R"x(<path d="M0 0L1e30 5L5 1e30" transform="scale(1e30)" stroke="#000000"/>)x",
        R"(<path d="M0 0H90" stroke="#000000" stroke-dasharray="1e-20"/>)",
        R"(<path d="M0 0H90" stroke="#000000" stroke-width="1e30"/>)"})
    EXPECT_EQ(areaOf(painted(body)), 0) << body;
}
