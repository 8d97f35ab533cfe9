// Draws pictures of all fighters, all sets of equipment, and all clips, for people to look at. They go to the folder
// that KESTROW_PICTURES names. If it isn't set, nothing is drawn.
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/draw/renderer.h"
#include "engine/motion/animator.h"
#include "game/board/fighters/body_parts.h"
#include "tests/board/wardrobe.h"

namespace {
constexpr int gloveCount = 14;  // the ids of the gloves are 0 to 13

struct FighterPictures : Wardrobe {
  void SetUp() override {
    if (!folder) GTEST_SKIP();
  }

  // Begins a new picture with this many cells. `cell` is the size of a cell in world units.
  void Begin(int columns, int rows, Vec2 cell) {
    constexpr float longerSide = 1900;  // pixels
    fighters.clear();
    Vec2 units = cell * Vec2{static_cast<float>(columns), static_cast<float>(rows)};
    float pixelsPerUnit = longerSide / std::max(units.x, units.y);
    renderer.emplace(Renderer::Options{.pixels = units * pixelsPerUnit, .offscreen = true});

    if (sheet) sheet->destroy();
    sheet = Screen::current().canvas().addChild();
    sheet->setScale(Screen::current().size().x / units.x);
    sheet->setSize(units * 2);
    sheet->add<ColorBox>()->setColor(*colorOf("7FB0A8"));

    cell_ = cell;
    corner_ = {-units.x / 2, units.y / 2};
  }
  // Returns an object at the bottom of a cell, `x` units from its left edge. A fighter can stand there.
  Ref<SceneObject> Cell(int column, int row, float x) {
    auto cell = sheet->addChild();
    cell->setPosition(corner_ +
                      Vec2{cell_.x * static_cast<float>(column) + x, 0.5f - cell_.y * static_cast<float>(row + 1)});
    return cell;
  }
  // Adds a fighter who stands still.
  void Add(const Keep<Character>& fighter) {
    fighter->Show(true);
    fighter->SetSpeed(0);
    fighters.push_back(fighter);
  }
  // Adds a fighter in the pose that he has `time` seconds after the beginning of a clip.
  void Pose(const Keep<Character>& fighter, const Text& state, float time) {
    Add(fighter);
    fighter->animator->setWhole("walk", state == "walk");
    fighter->animator->setFlag("idle_glove", state == "glove");
    fighter->animator->setFlag("hold", state == "hold");
    fighter->animator->setFlag("present", state == "present");
    fighter->animator->setFlag("lift", state == "lift");
    fighter->animator->play(state);
    fighter->SetSpeed(1);
    frames.run(1, time);
    fighter->SetSpeed(0);
  }
  // Draws one row of fighters for each clip. The row shows several moments of the clip, including the last hit,
  // and the opponent who is hit.
  void Strips(const Text& name, const List<Text>& states, bool areBosses = false) {
    constexpr int moments = 6;
    bool areAttacks = states.front().starts_with("attack_");
    Begin(moments, static_cast<int>(states.size()), {areAttacks ? 19.f : 12.f, areBosses ? 13.f : 11.f});
    for (int row = 0; const auto& state : states) {
      auto clip = AnimationClip::find("Clips/Fighter/" + state);
      float hit = TimeOfHit(*clip);
      float rest = clip->length - hit;
      Text skin = areBosses ? state.substr(state.find('_') + 1) : "male";  // "attack_walrus" belongs to the walrus
      for (int column = 0;
           float time : {hit * 0.3f, hit * 0.58f, hit * 0.82f, hit, hit + rest * 0.45f, hit + rest * 0.8f}) {
        if (areAttacks) AddTarget(column, row, areBosses);
        Pose(Opponent(skin, Cell(column, row, 5.5f)), state, time);
        ++column;
      }
      ++row;
    }
    Save(name);
  }
  // Returns the moment just after the last hit. For a clip without a hit, returns a moment in its second half.
  static float TimeOfHit(const AnimationClip& clip) {
    float time = clip.length * 0.6f;
    for (const auto& event : clip.events)
      if (event.text == "attack") time = event.at + 0.0005f;
    return time;
  }
  // Adds the fighter who is hit. He stands farther away from a boss than from another attacker, because bosses
  // are larger.
  void AddTarget(int column, int row, bool isOfBoss) {
    const char* skin = isOfBoss ? "male" : "deckhand";
    float x = isOfBoss ? 16.6f : 14.7f;
    Add(Opponent(skin, Cell(column, row, x)));
    fighters.back()->Body()->setScale({-1, 1});
  }
  void Save(const Text& name) {
    frames.run(2);
    EXPECT_TRUE(renderer->savePicture(Text(folder) + "/" + name + ".png"));
  }

  const char* folder = std::getenv("KESTROW_PICTURES");
  std::optional<Renderer> renderer;
  Ref<SceneObject> sheet;
  List<Keep<Character>> fighters;
  Vec2 cell_, corner_;
};

TEST_F(FighterPictures, bodies) {
  constexpr int columns = 7;
  Begin(columns, 5, {12.5f, 11.5f});
  for (int i = 0; const auto& skin : NamesIn("Prefabs/Characters")) {
    Add(Opponent(skin, Cell(i % columns, i / columns, 6)));
    ++i;
  }
  Save("fighters");
}

TEST_F(FighterPictures, wornSets) {
  auto skins = NamesIn("Settings/Players");
  Begin(9, static_cast<int>(skins.size()), {10, 10});
  for (int row = 0; const auto& skin : skins) {
    bool hasBanners = row % 2 == 1;
    Add(Hero({.skin = skin}, Cell(0, row, 5.5f)));
    for (int column = 1; const auto& key : NamesIn("Settings/Skins")) {
      if (!key.ends_with("_legendary")) continue;

      // Neighbours wear different gloves, so that the picture shows all of them. Every second row also has banners:
      // each outfit another one.
      Outfit outfit{.skin = skin,
                    .items = Set(key.substr(0, key.find('_'))),
                    .glovesId = (column + 3 * row) % gloveCount,
                    .bannerId = hasBanners ? column : 0};
      Add(Hero(outfit, Cell(column, row, 5.5f)));
      ++column;
    }
    ++row;
  }
  Save("worn");
}

// Shows how high each helmet reaches between the gloves that lift a prize.
TEST_F(FighterPictures, lifting) {
  constexpr int columns = 5;
  auto skins = NamesIn("Settings/Players");
  List<Outfit> outfits;
  for (const auto& skin : skins) outfits.push_back({.skin = skin});
  for (const auto& key : NamesIn("Settings/Skins"))
    if (key.ends_with("_legendary")) outfits.push_back({.skin = "male", .items = Set(key.substr(0, key.find('_')))});

  Begin(columns, 3, {10, 11});
  for (int i = 0; auto& outfit : outfits) {
    outfit.glovesId = i % gloveCount;
    Pose(Hero(outfit, Cell(i % columns, i / columns, 5)), "lift", 0.1f);
    ++i;
  }
  Save("lifting");
}

TEST_F(FighterPictures, plainAttacks) {
  Strips("attacks", {"attack_jab", "attack_cross", "attack_hook", "attack_kick", "attack_one_two", "attack_uppercut",
                     "attack_smash", "attack_headbutt", "attack_combo", "attack_flurry", "attack_windmill"});
}

// On the screen, bosses are called champions.
TEST_F(FighterPictures, championsAttacks) {
  List<Text> states;
  for (const auto& skin : NamesIn("Prefabs/Characters"))
    if (NamesIn("Clips/Fighter").has("attack_" + skin)) states.push_back("attack_" + skin);
  Strips("champions", states, /*areBosses=*/true);
}

TEST_F(FighterPictures, poses) {
  Strips("poses",
         {"walk", "charge", "hit", "block", "dodge", "defeat", "resurrect", "victory", "glove", "hold", "present"});
}

TEST_F(FighterPictures, fallen) {
  constexpr int columns = 7;
  Begin(columns, 5, {12.5f, 11.5f});
  for (int i = 0; const auto& skin : NamesIn("Prefabs/Characters")) {
    Pose(Opponent(skin, Cell(i % columns, i / columns, 7)), "defeat", 0.75f);
    ++i;
  }

  // The picture also shows what boosters and a charged glove look like, on a hero who stands.
  auto hero = Opponent("male", Cell(6, 4, 6));
  Pose(hero, "charge", 0.9f);
  hero->Body()->get<CharacterChargedEffect>()->Show(true, FigureType::ice);
  for (auto booster : {CharacterSlotType::booster_rage, CharacterSlotType::booster_shield})
    hero->Slots()->Get(booster)->setActive(true);
  Save("fallen");
}
}  // namespace
