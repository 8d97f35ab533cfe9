// Tests the order, the colours and the edges of what is drawn. None of this needs a display.
#include <gtest/gtest.h>

#include "engine/draw/image.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/scene/scene.h"

namespace {
constexpr Vec2 screenSize{1080, 1920};

class FailingPicture : public Component {
 public:
  COMPONENT(FailingPicture, Component);
  void draw(DrawList&) override { throw std::runtime_error("no picture"); }
};
DESCRIBE_COMPONENT(FailingPicture);

struct DrawListTest : testing::Test {
  DrawListTest() {
    Screen::current().camera = {};
    Screen::current().resize(screenSize);
  }
  ~DrawListTest() override {
    Scene::current().clear();
    Screen::current().camera = {};
    Screen::current().resize(Screen::design);
  }

  SceneObject& canvas = Screen::current().canvas();
  DrawList list;

  // Adds a box. Its colour stands for its number, so that shown() can find it.
  SceneObject& box(SceneObject& parent, int number, Vec2 place = {}, Vec2 size = {10, 10}) {
    auto object = parent.addChild(std::to_string(number));
    object->place({.position = place, .size = size});
    object->add<ColorBox>()->setColor({static_cast<float>(number) / 255, 0, 0, 1});
    return *object;
  }
  // Returns the numbers of the boxes in drawing order.
  List<int> shown() {
    list.build(Scene::current().root());
    List<int> numbers;
    for (const auto& batch : list.batches())
      for (int i = 0; i < batch.count; i += 6) {
        auto color =
            list.vertices()[static_cast<size_t>(list.indices()[static_cast<size_t>(batch.firstIndex + i)])].color;
        numbers.push_back(static_cast<int>(color & 255));
      }
    return numbers;
  }
  // Returns the smallest box that contains all triangles, in pixels.
  Box covered() {
    Box all{{1e9f, 1e9f}, {-1e9f, -1e9f}};
    for (const auto& vertex : list.vertices())
      all = {{std::min(all.min.x, vertex.place.x), std::min(all.min.y, vertex.place.y)},
             {std::max(all.max.x, vertex.place.x), std::max(all.max.y, vertex.place.y)}};
    return all;
  }
  float area() {
    float sum = 0;
    const auto& corners = list.indices();
    for (size_t i = 0; i < corners.size(); i += 3) {
      auto at = [&](size_t corner) { return list.vertices()[static_cast<size_t>(corners[i + corner])].place; };
      Vec2 a = at(1) - at(0), b = at(2) - at(0);
      sum += std::abs(a.x * b.y - a.y * b.x) / 2;
    }
    return sum;
  }
};

// Draws its object as a backdrop. Its colour stands for the number 2, so that shown() can find it.
class Backdrop : public Component {
 public:
  COMPONENT(Backdrop, Component);
  void draw(DrawList& list) override { list.backdrop(object().box(), {2 / 255.f, 0, 0, alpha}); }
  float alpha = 1;
};
DESCRIBE_COMPONENT(Backdrop);

// Counts how often its object is drawn.
class VisitCounter : public Component {
 public:
  COMPONENT(VisitCounter, Component);
  void draw(DrawList&) override { ++count; }
  int count = 0;
};
DESCRIBE_COMPONENT(VisitCounter);

TEST_F(DrawListTest, WhatLiesBehindABackdropIsSkippedWhileItIsHidden) {
  auto counter = box(canvas, 1).add<VisitCounter>();
  auto award = canvas.addChild("award");
  award->place({.size = screenSize});
  auto backdrop = award->add<Backdrop>();
  box(*award, 3);
  EXPECT_EQ(shown(), (List<int>{2, 3}));

  // The list now knows the backdrop from the last drawing, and skips the objects behind it.
  counter->count = 0;
  EXPECT_EQ(shown(), (List<int>{2, 3}));
  EXPECT_EQ(counter->count, 0);

  backdrop->alpha = 0.5f;
  EXPECT_EQ(shown(), (List<int>{1, 1, 3}));  // a half transparent 2 looks like a 1
  backdrop->alpha = 1;
  EXPECT_EQ(shown(), (List<int>{2, 3}));
  award->destroy();
  EXPECT_EQ(shown(), (List<int>{1}));
}

TEST_F(DrawListTest, ABackdropBelowASortingRootOnlyHidesWhatIsOutsideOfThisRoot) {
  auto counter = box(canvas, 1).add<VisitCounter>();
  auto award = canvas.addChild("award");
  award->place({.size = screenSize});
  award->add<SortingRoot>();  // draws all objects below it in the order of their sorting numbers
  box(*award, 3).setSorting(1);  // in front of the backdrop, although it comes first
  award->addChild("backdrop")->place({.size = screenSize});
  award->find("backdrop")->add<Backdrop>();
  EXPECT_EQ(shown(), (List<int>{2, 3}));

  counter->count = 0;
  EXPECT_EQ(shown(), (List<int>{2, 3}));
  EXPECT_EQ(counter->count, 0);
}

TEST_F(DrawListTest, ASecondBackdropOfTheSameObjectHidesTheFirst) {
  auto award = canvas.addChild("award");
  award->place({.size = screenSize});
  award->add<Backdrop>();
  award->add<Backdrop>();
  EXPECT_EQ(shown(), (List<int>{2}));
}

TEST_F(DrawListTest, SortingOrdersSiblingsAndKeepsEqualsInPlace) {
  auto& first = box(canvas, 1);
  box(first, 2).setSorting(-5);  // drawn before its siblings, but still after its parent
  box(first, 3);
  box(canvas, 4).setSorting(-1);
  box(canvas, 5);
  box(canvas, 6).setSorting(2);
  box(canvas, 7).setSorting(-1);
  box(canvas, 8);
  EXPECT_EQ(shown(), (List<int>{4, 7, 1, 2, 3, 5, 8, 6}));
}

TEST_F(DrawListTest, BelowASortingRootDepthDoesNotMatter) {
  box(canvas, 1);
  auto root = canvas.addChild();
  root->add<SortingRoot>();
  auto& left = *root->addChild();
  auto& right = *root->addChild();
  auto& front = box(left, 2);
  box(front, 3).setSorting(9);  // changes the order inside `front` only
  box(front, 4);
  front.setSorting(-8);
  box(left, 5);
  auto& behind = box(right, 6);
  behind.setSorting(-9);
  box(behind, 7);
  box(right, 8);
  box(canvas, 9);
  EXPECT_EQ(shown(), (List<int>{1, 6, 7, 2, 4, 3, 5, 8, 9}));
  front.setSorting(-9);
  behind.setSorting(-8);
  EXPECT_EQ(shown(), (List<int>{1, 2, 4, 3, 6, 7, 5, 8, 9}));
}

TEST_F(DrawListTest, HiddenAndFailingPartsDontCostTheOthers) {
  auto& hidden = box(canvas, 1);
  box(hidden, 2);
  hidden.setActive(false);
  box(canvas, 3).get<ColorBox>()->setEnabled(false);
  canvas.addChild()->add<FailingPicture>();
  box(canvas, 4);
  box(canvas, 5).get<ColorBox>()->setColor({1, 1, 1, 0});
  EXPECT_EQ(shown(), (List<int>{4}));
}

TEST_F(DrawListTest, ClipsHoldForTheirContentsAlone) {
  auto window = canvas.addChild();
  window->place({.size = {200, 200}});
  window->add<Clip>();
  auto inner = window->addChild();
  inner->place({.position = {150, 0}, .size = {200, 100}});
  inner->add<Clip>();
  box(*inner, 1, {-90, 0}, {50, 50});  // partly inside both clips
  box(*inner, 2, {50, 0});  // inside the inner clip only
  box(*window, 3, {0, 900});  // far above the window
  box(*window, 4, {0, 120}, {10, 100});  // across the window's edge
  // This object has no size, so its place can't tell whether its children are visible.
  auto content = window->addChild();
  content->place({.position = {0, 5000}});
  box(*content, 5, {0, -5000});
  box(canvas, 6, {0, 900});
  EXPECT_EQ(shown(), (List<int>{1, 4, 5, 6}));
  EXPECT_EQ(list.batches().front().clip, (DrawList::PixelBox{590, 910, 640, 1010}));
  EXPECT_EQ(list.batches().back().clip, (DrawList::PixelBox{0, 0, 1080, 1920}));
}

TEST_F(DrawListTest, ACameraViewIsAWindowThatShowsObjectsOfTheWorld) {
  auto window = canvas.addChild();
  window->place({.size = {400, 200}});
  auto& stage = window->add<CameraView>()->stage();
  box(stage, 1, {1, 1}, {0.5f, 0.5f});  // in world units
  EXPECT_EQ(shown(), (List<int>{1}));

  // The window is in the middle of the screen. The box lies 0.75 to 1.25 units to the right of it and above.
  Vec2 middle = screenSize / 2;
  constexpr float nearEdge = 48, farEdge = 80;  // in pixels; a unit has 64
  EXPECT_EQ(covered(), (Box{middle + Vec2{nearEdge, -farEdge}, middle + Vec2{farEdge, -nearEdge}}));

  box(stage, 2, {9, 0}, {0.5f, 0.5f});  // beyond the window's edge
  EXPECT_EQ(shown(), (List<int>{1}));
}

TEST_F(DrawListTest, TintsMultiplyDownTheTree) {
  auto dimmed = canvas.addChild();
  dimmed->add<Tint>()->setColor({0.5f, 1, 1, 0.5f});
  box(*dimmed, 200);
  box(canvas, 200);
  EXPECT_EQ(shown(), (List<int>{50, 200}));  // half of the red, also multiplied by half of the opacity
  dimmed->get<Tint>()->setAlpha(0);
  EXPECT_EQ(shown(), (List<int>{200}));
}

TEST_F(DrawListTest, FramesHaveWholeEdgesAndEqualBorders) {
  auto image = canvas.addChild()->add<Image>();
  image->setSprite(Sprite("frames/panel_dark"));
  float inset = image->sprite().inset();  // the width of its border
  ASSERT_GT(inset, 0);

  // A frame has four corners, four edges and a middle. They are drawn between 4 x 4 points.
  constexpr size_t pointsOfFrame = 4 * 4;

  // If the image is too small for two borders, each border takes half of the image.
  struct Case {
    Vec2 size;
    float border;
  } cases[] = {{{300.3f, 200.7f}, inset}, {{301, 60}, 30}, {{41, 300}, 20.5f}, {{3, 3}, 1.5f}};
  for (auto [size, border] : cases) {
    image->object().place({.position = {0.37f, -0.21f}, .size = size});
    list.build(Scene::current().root());
    const auto& points = list.vertices();
    ASSERT_EQ(points.size(), pointsOfFrame);

    // Edges must lie on whole pixels. There is one exception: in an image that is 41 pixels wide, the two borders
    // meet in the middle of a pixel.
    bool hasHalfPixels = border != std::round(border);
    float pointsPerPixel = hasHalfPixels ? 2 : 1;
    for (const auto& point : points) {
      Vec2 place = point.place * pointsPerPixel;
      EXPECT_EQ(place.x, std::round(place.x)) << size.x;
      EXPECT_EQ(place.y, std::round(place.y)) << size.x;
    }

    float left = points[1].place.x - points[0].place.x;
    float right = points[3].place.x - points[2].place.x;
    EXPECT_EQ(left, right);
    EXPECT_NEAR(left, border, 0.51f);
    EXPECT_GE(points[2].place.x, points[1].place.x);
  }
}

TEST_F(DrawListTest, FillsShowTheirShare) {
  auto image = canvas.addChild()->add<Image>();
  image->setSprite(Sprite("resources/coins"));
  image->object().place({.size = {100, 100}});
  constexpr float fullArea = 100 * 100;

  for (auto mode : {FillMode::horizontal, FillMode::vertical}) {
    for (float amount : {0.f, 0.25f, 0.6f, 1.f, 1.5f}) {
      image->setFill(mode);
      image->setFillAmount(amount);
      list.build(Scene::current().root());
      EXPECT_NEAR(area(), fullArea * std::min(amount, 1.f), 1) << amount;
    }
  }

  image->setFill(FillMode::radial);
  for (float amount : {0.f, 0.125f, 0.25f, 0.5f, 0.875f, 1.f}) {
    image->setFillAmount(amount);
    list.build(Scene::current().root());
    EXPECT_NEAR(area(), fullArea * amount, 1) << amount;
  }
  image->setFillAmount(0.25f);  // clockwise from the top: the upper right quarter
  list.build(Scene::current().root());
  EXPECT_NEAR(covered().min.x, 540, 0.01f);
  EXPECT_NEAR(covered().max.y, 960, 0.01f);
}

TEST_F(DrawListTest, TheCanvasStaysBeforeTheCamera) {
  auto& screen = Screen::current();

  // The canvas is always at least 1080 wide and 1920 high.
  struct Case {
    Vec2 pixels, canvasSize;
  } cases[] = {{{1080, 1920}, {1080, 1920}}, {{540, 1200}, {1080, 2400}}, {{1600, 1200}, {2560, 1920}}};
  constexpr float usualView = 0, largerView = 20;  // setSize(0) chooses the camera's usual view
  for (auto [pixels, canvasSize] : cases) {
    screen.resize(pixels);
    EXPECT_EQ(screen.size(), canvasSize);

    for (float cameraSize : {usualView, largerView}) {
      screen.camera.setSize(cameraSize);
      screen.camera.setPosition({7, -3});

      // Wherever the camera is, the canvas fills the screen, and its middle is the middle of the screen.
      Vec2 upperRightPixel{pixels.x, 0};
      EXPECT_NEAR((screen.canvasToPixels(canvasSize / 2) - upperRightPixel).length(), 0, 0.05f);
      EXPECT_NEAR(screen.pixelsToCanvas(pixels / 2).length(), 0, 0.05f);
      EXPECT_NEAR((screen.toWorld(screen.toPixels({2, 5})) - Vec2{2, 5}).length(), 0, 0.001f);

      // The shake moves the world only, not the canvas.
      constexpr float shake = 0.5f;  // world units
      float pixelsPerUnit = pixels.y / 2 / screen.camera.size();  // the camera's size is half the view's height
      Vec2 before = screen.toPixels({2, 5});
      screen.camera.setShake({shake, 0});
      EXPECT_NEAR(screen.pixelsToCanvas(pixels / 2).length(), 0, 0.05f);
      EXPECT_NEAR(std::abs(screen.toPixels({2, 5}).x - before.x), shake * pixelsPerUnit, 0.01f);
      screen.camera.setShake({});
    }
  }

  screen.resize({540, 960});
  screen.setSafeMargins(0, 50, 0, 10);
  EXPECT_EQ(screen.safeArea(), (Box{{-540, -940}, {540, 860}}));
  screen.setSafeMargins(0, 0, 0, 0);
}
}  // namespace
