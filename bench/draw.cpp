// Measures how long it takes to build the DrawList of a scene, and to paint the sprites and letters that are new in it.
#include <benchmark/benchmark.h>

#include "engine/device/processor.h"
#include "engine/draw/atlas.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/draw/text_layout.h"
#include "engine/draw/view.h"
#include "engine/files/files.h"
#include "engine/scene/scene.h"
#include "engine/template/template.h"

namespace {
// A page of rows. Each row has a frame, an icon, a name, and a button with an outlined price.
struct Page {
  List<Ref<SceneObject>> rows;
  DrawList list;

  explicit Page(int rowCount) {
    Scene::current().clear();
    auto& canvas = Screen::current().canvas();
    auto add = [](SceneObject& parent, Vec2 place, Vec2 size) {
      auto object = parent.addChild();
      object->place({.position = place, .size = size});
      return object;
    };
    for (int i = 0; i < rowCount; ++i) {
      int y = i % 40 * 40 - 800;  // from -800 to 760; after 40 rows, the next ones cover the first
      auto row = add(canvas, {0, static_cast<float>(y)}, {1000, 100});
      row->add<Image>()->setSprite(Sprite("frames/panel"));
      add(*row, {-400, 0}, {80, 80})->add<Image>()->setSprite(Sprite("resources/coins"));
      add(*row, {-100, 0}, {300, 50})->add<Label>()->setText("Damage");
      auto button = add(*row, {300, 0}, {240, 80});
      button->add<Image>()->setSprite(Sprite("frames/button_positive"));
      auto price = add(*button, {}, {200, 50})->add<Label>();
      price->setText(std::to_string(i));
      price->setOutline({0, 0, 0, 1});
      rows.push_back(row);
    }
    list.build(Scene::current().root());
  }
  ~Page() { Scene::current().clear(); }
};

void buildMoving(benchmark::State& state) {
  constexpr int movingRows = 40;
  Page page(100);  // 500 widgets
  float move = 0;
  for (auto _ : state) {
    move = 1 - move;  // one pixel to and fro
    for (int i = 0; i < movingRows; ++i) page.rows[static_cast<size_t>(i)]->setPosition({move, 0});
    page.list.build(Scene::current().root());
  }
  state.counters["vertices"] = static_cast<double>(page.list.vertices().size());
  state.counters["batches"] = static_cast<double>(page.list.batches().size());
}
BENCHMARK(buildMoving)->Unit(benchmark::kMicrosecond);

// Measures how long it takes to skip objects that a Clip hides.
void buildClippedAway(benchmark::State& state) {
  Page page(/*rowCount=*/0);
  auto window = Screen::current().canvas().addChild();
  window->place({.size = {1000, 1000}});
  window->add<Clip>();

  // Add 5000 objects above the window, where the Clip hides them. The y axis points up.
  for (int i = 0; i < 1000; ++i) {
    auto row = window->addChild();
    auto y = static_cast<float>(2000 + i * 100);
    row->place({.position = {0, y}, .size = {1000, 100}});
    for (int part = 0; part < 4; ++part) row->addChild()->add<Image>()->setSprite(Sprite("resources/coins"));
  }
  for (auto _ : state) page.list.build(Scene::current().root());
}
BENCHMARK(buildClippedAway)->Unit(benchmark::kMicrosecond);

// Builds the list and paints the sprites and letters that are new in it, as the renderer does. Returns how many
// pieces it has painted.
int buildAndPaint(DrawList& list) {
  list.build(Scene::current().root());
  int painted = 0;
  Atlas::Upload count = [&](int, int, int, const Pixels&) { ++painted; };
  Atlas::current().paintPlaced(count);
  while (Atlas::current().paintPiece(count)) {
  }
  return painted;
}

// Measures a frame in which 20 numbers change. The goal is 0.5 ms. The first frame also paints the digits, so it has a
// counter of its own.
void changingNumbers(benchmark::State& state) {
  Page page(/*rowCount=*/0);
  Atlas::current().clear();
  List<Ref<Label>> numbers;
  for (int i = 0; i < 20; ++i) {
    auto object = Screen::current().canvas().addChild();
    object->place({.position = {0, static_cast<float>(i * 80 - 800)}, .size = {400, 80}});
    numbers.push_back(object->add<Label>());
    numbers.back()->setFontSize(static_cast<float>(36 + i % 4 * 12));
    numbers.back()->setOutline({0, 0, 0, 1});
  }
  int value = 100000;
  auto frame = [&] {
    for (const auto& number : numbers) {
      value = (value + 7919) % 1000000;  // another number of up to six digits
      number->setText(std::to_string(value));
    }
    Scene::current().frame();
    buildAndPaint(page.list);
  };
  double start = threadCpuMilliseconds();
  frame();
  state.counters["first_ms"] = threadCpuMilliseconds() - start;
  for (auto _ : state) frame();
}
BENCHMARK(changingNumbers)->Unit(benchmark::kMicrosecond);

// Measures frames in which the camera zooms into the location of a battle. Sprites that become larger on the
// screen are painted again.
void zoomingIntoTheRing(benchmark::State& state) {
  Page page(/*rowCount=*/0);
  Atlas::current().clear();
  addResourceFolder(contentFolder() + "/download");
  addTemplateFolder(contentFolder() + "/download");
  addSpriteFolder(contentFolder() + "/download/sprites");
  for (const char* path : {"Prefabs/Backgrounds/lighthouse_bg", "Prefabs/Characters/male", "Prefabs/Characters/female"})
    Template(path).instantiate(Scene::current().root());
  double start = threadCpuMilliseconds();
  buildAndPaint(page.list);
  state.counters["first_ms"] = threadCpuMilliseconds() - start;

  constexpr float sizeBeforeZoom = 15;  // how much of the scene the camera shows
  constexpr int zoomFrames = 80;  // then the camera jumps back and zooms in again
  int frame = 0;
  int painted = 0;
  for (auto _ : state) {
    ++frame;
    float zoomedIn = static_cast<float>(frame % zoomFrames) / 10;
    Screen::current().camera.setSize(sizeBeforeZoom - zoomedIn);
    painted += buildAndPaint(page.list);
  }
  state.counters["painted_anew"] = painted;
  Screen::current().camera = {};
}
BENCHMARK(zoomingIntoTheRing)->Unit(benchmark::kMicrosecond);

void layOutParagraph(benchmark::State& state) {
  Text text =
      "Every chain of five or more electro figures also stuns the enemy for one turn, and the wind never drops here.";
  for (auto _ : state) benchmark::DoNotOptimize(layOutText(text, {.size = 31, .bold = false, .width = 440}));
}
BENCHMARK(layOutParagraph)->Unit(benchmark::kMicrosecond);
}  // namespace
