// Pictures that a person should look at; the tests only make sure that they can be drawn.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/draw/fighter_figure.h"
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/draw/sprite_view.h"
#include "engine/draw/view.h"
#include "engine/scene/scene.h"

namespace {
// Screen and scene are shared by all tests of the program, so each picture is built on the same
// canvas. The destructor clears the scene, or the next picture would also show the objects of this
// one.
struct DrawPicture : testing::Test {
  // The fixture never deletes this folder, so the pictures can still be opened after the run. A
  // new run replaces files of the same name.
  std::filesystem::path folder = std::filesystem::temp_directory_path() / "kestrow-pictures";
  Renderer renderer{{.pixels = {1080, 1920}, .offscreen = true}};
  SceneObject& canvas = Screen::current().canvas();

  DrawPicture() { std::filesystem::create_directories(folder); }
  ~DrawPicture() override { Scene::current().clear(); }

  // Places count from the upper left corner, as in the design.
  template <class T>
  T& add(Vec2 corner, Vec2 size) {
    auto object = canvas.addChild();
    // The canvas counts upwards, so y changes its sign. With anchor and pivot both in the upper
    // left corner, the corner {64, 352} becomes the position {64, -352}, and the object extends to
    // the right and down from there.
    object->place({.anchorMin = {0, 1}, .anchorMax = {0, 1}, .pivot = {0, 1}, .position = {corner.x, -corner.y}, .size = size});
    return *object->add<T>();
  }
  // Call this last, as only objects that have been added by then can be in the picture.
  void save(const char* name) { EXPECT_TRUE(renderer.savePicture((folder / name).string())); }
};

TEST_F(DrawPicture, Frames) {
  add<ColorBox>({0, 0}, {1080, 1920}).setColor(*colorOf("184654"));
  const char* frames[] = {"frames/panel", "frames/panel_dark", "frames/panel_inset", "frames/panel_header", "frames/card_ember", "frames/board_frame",
                          "frames/button_primary", "frames/button_positive", "frames/resource_pill", "frames/progress_frame", "frames/badge", "slots/slot_epic"};
  float y = 20;
  for (const char* frame : frames) {
    float x = 20;
    // With gaps of 20, the five sizes end at 20 + 920.5 + 80 = 1020.5, inside the width of 1080.
    // The fourth size has fractions, so its edges don't fall on whole pixels by themselves.
    for (Vec2 size : {Vec2{420, 120}, Vec2{240, 88}, Vec2{120, 120}, Vec2{100.5f, 44.3f}, Vec2{40, 140}}) {
      add<Image>({x, y}, size).setSprite(Sprite(frame));
      x += size.x + 20;
    }
    // The highest image has 140, which leaves 15 between rows. The twelfth row starts at 20 + 11 *
    // 155 = 1725 and ends at 1865, just above the lower edge.
    y += 155;
  }
  save("frames.png");
}

constexpr const char* ink = "10222D";

TEST_F(DrawPicture, Screen) {
  // The return type must be written out. Without it, the lambda would return a copy instead of the
  // image on the canvas.
  auto image = [&](const char* sprite, Vec2 corner, Vec2 size) -> Image& {
    auto& image = add<Image>(corner, size);
    image.setSprite(Sprite(sprite));
    return image;
  };
  auto label = [&](const char* text, float size, Vec2 corner, Vec2 room, const char* color, bool outlined) -> Label& {
    auto& label = add<Label>(corner, room);
    label.setText(text);
    label.setFontSize(size);
    label.setColor(*colorOf(color));
    if (outlined) label.setOutline(*colorOf(ink));
    return label;
  };
  image("frames/panel", {64, 352}, {952, 1206 - 352 + 352}).object();
  image("frames/panel_header", {170, 300}, {740, 122});
  label("Storm Mitts", 56, {170, 300}, {740, 112}, "FFFFFF", true);
  image("frames/button_secondary", {104, 1358}, {396, 140});
  // Siblings are drawn in the order in which they were added, so a label must come after the
  // button that it lies on.
  label("Equip", 52, {104, 1358}, {396, 130}, "FFFFFF", true);
  image("frames/button_positive", {524, 1358}, {452, 140});
  // This label takes only the upper 70 of the button's 140.
  label("Upgrade", 40, {524, 1358}, {452, 70}, "FFFFFF", true);
  label("Damage", 36, {230, 880}, {300, 44}, ink, false).setAlign(TextAlign::left);
  auto& text = label("Every chain of five or more electro figures also stuns the enemy for one turn.", 31, {460, 564}, {440, 130}, "5A2C1C", false);
  text.setBold(false);
  text.setFit(TextFit::wrap);
  text.setAlign(TextAlign::left);
  save("screen.png");
}

TEST_F(DrawPicture, Fighters) {
  auto& back = add<Image>({0, 0}, Sprite("backgrounds/home").size());
  back.setSprite(Sprite("backgrounds/home"));
  auto& floor = add<Image>({280, 960}, {520, 168});
  floor.setSprite(Sprite("backgrounds/plinth"));
  auto stand = [&](const char* fighter, Vec2 place, Vec2 scale) -> FighterFigure& {
    // The figure has no size, so its place is a single point, and only the scale decides how large
    // it looks.
    auto& figure = add<FighterFigure>(place, {0, 0});
    figure.setFighter(fighter);
    figure.object().setScale(scale * 64);
    return figure;
  };
  stand("fighters/hero", {540, 1030}, {1.2f, 1.2f});
  // The negative x mirrors the figure: its scale becomes {-55.04, 55.04}.
  stand("fighters/brute", {820, 1700}, {-0.86f, 0.86f});
  auto& mixed = stand("fighters/hero", {280, 1700}, {0.86f, 0.86f});
  mixed.wear("head", "fighters/crab");
  mixed.wear("glove", "fighters/brute");
  mixed.joint("torso")->setRotation(12);
  save("fighters.png");
}

TEST_F(DrawPicture, Languages) {
  add<ColorBox>({0, 0}, {1080, 1920}).setColor(*colorOf("184654"));
  // The texts mix writing directions, joined letters, digits of two scripts and colour tags with
  // and without #. The last one ends in a "<" that opens no tag.
  const char* texts[] = {"Just a long jump", "Съешь ещё этих мягких булок", "تم رفع المستوى إلى 12!", "שלום Pip, רמה 7", "नमस्ते दुनिया, स्तर १२", "สวัสดีชาวโลก ระดับ 12",
                         "勝利! 获得金币 你好世界", "こんにちは世界", "안녕하세요 세계", "Xin chào thế giới Ấ", "<color=FFDE3C>Gold</color> and <color=#FF4775>ruby</color> <3"};
  float y = 20;
  for (const char* text : texts)
    for (bool outlined : {false, true}) {
      auto& label = add<Label>({outlined ? 550.f : 20.f, y}, {510, 90});
      label.setText(text);
      label.setFontSize(44);
      if (outlined) label.setOutline(*colorOf(ink));
      // The plain and the outlined label share a row, so y moves on only after the second. Eleven
      // rows of 95 bring it from 20 to 1065, where the paragraphs begin.
      if (outlined) y += 95;
    }
  const char* paragraph = "سوف تهب الرياح الليلة على الميناء، والطائرات الورقية جاهزة يا Pip! 12 قطعة نقدية.";
  // The Chinese text has no spaces and the Thai one has a single space, so wrapping can't rely on
  // spaces to find its line breaks.
  for (const char* text : {paragraph, "风筝在港口上空飞翔，晚风从不停歇，一切都挂在风上。", "ลมยามเย็นไม่เคยหยุดพัดที่นี่ ดังนั้นทุกอย่างจึงแขวนอยู่บนสายลม"}) {
    auto& label = add<Label>({20, y}, {420, 200});
    label.setText(text);
    label.setFontSize(31);
    label.setFit(TextFit::wrap);
    // The same text and font size without a call of setFit, in a smaller room, to compare with the
    // wrapped label on the left.
    auto& two = add<Label>({500, y}, {300, 100});
    two.setText(text);
    two.setFontSize(31);
    y += 230;
  }
  save("languages.png");
}
}  // namespace
