// Pictures that a person should look at; the tests only make sure that they can be drawn.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite_view.h"
#include "engine/draw/view.h"
#include "engine/scene/scene.h"

namespace {
struct DrawPicture : testing::Test {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / "kestrow-pictures";
  Renderer renderer{{.pixels = {1080, 1920}, .offscreen = true}};
  SceneObject& canvas = Screen::current().canvas();

  DrawPicture() { std::filesystem::create_directories(folder); }
  ~DrawPicture() override { Scene::current().clear(); }

  // Places count from the upper left corner, as in the design.
  template <class T>
  T& add(Vec2 corner, Vec2 size) {
    auto object = canvas.addChild();
    object->place({.anchorMin = {0, 1}, .anchorMax = {0, 1}, .pivot = {0, 1}, .position = {corner.x, -corner.y}, .size = size});
    return *object->add<T>();
  }
  void save(const char* name) { EXPECT_TRUE(renderer.savePicture((folder / name).string())); }
};

TEST_F(DrawPicture, Frames) {
  add<ColorBox>({0, 0}, {1080, 1920}).setColor(*colorOf("184654"));
  const char* frames[] = {"frames/panel", "frames/panel_dark", "frames/panel_inset", "frames/panel_header", "frames/card_ember", "frames/board_frame",
                          "frames/button_primary", "frames/button_positive", "frames/resource_pill", "frames/progress_frame", "frames/badge", "slots/slot_epic"};
  float y = 20;
  for (const char* frame : frames) {
    float x = 20;
    for (Vec2 size : {Vec2{420, 120}, Vec2{240, 88}, Vec2{120, 120}, Vec2{100.5f, 44.3f}, Vec2{40, 140}}) {
      add<Image>({x, y}, size).setSprite(Sprite(frame));
      x += size.x + 20;
    }
    y += 155;
  }
  save("frames.png");
}
}  // namespace
