#include "engine/draw/draw_list.h"
#include "engine/draw/view.h"
#include "engine/ui/scroll_view.h"
#include "game/config/app_settings.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/find.h"
#include "game/map/activities/map_activity_lists.h"
#include "game/map/main_map_page.h"
#include "game/map/map_server_data.h"
#include "game/map/places/map_labels.h"
#include "game/map/tiles/tile_map_controller.h"
#include "game/shell/menu/main_popup.h"
#include "tests/running_game.h"

namespace {
using Stage = TileMapController::Stage;

// A stage consists of a level and a chapter: {3, 7} is level 3, chapter 7. A player without any place sees the map
// up to level 0, chapter 2, because an empty Stage means {0, 1}. Level 1 ends when the player has four places.
// All other levels end with chapter 7.
TEST(BayClouds, LiftUpToTheChapterAfterTheFurthestPlace) {
  const std::pair<List<Stage>, Stage> cases[] = {
      {{}, {0, 2}},       {{{1, 1}, {1, 2}, {1, 3}}, {1, 4}}, {{{1, 1}, {1, 2}, {1, 3}, {1, 4}}, {2, 1}},
      {{{3, 7}}, {4, 1}}, {{{2, 1}, {1, 6}}, {2, 2}},
  };
  for (const auto& [held, revealed] : cases) EXPECT_EQ(TileMapController::LastOpenStage(held), revealed) << held.size();
}

TEST(BayCells, OddRowsStandHalfACellToTheRight) {
  EXPECT_EQ(TileLayer::Neighbours({2, -1}), (List<MapCell>{{2, -2}, {3, -2}, {1, -1}, {3, -1}, {2, 0}, {3, 0}}));
  EXPECT_EQ(TileLayer::Neighbours({2, 0}), (List<MapCell>{{1, -1}, {2, -1}, {1, 0}, {3, 0}, {1, 1}, {2, 1}}));
}

TEST(BayPlaces, OfTwoWithOneIdTheFirstStays) {
  MapSettingData map;
  readData(R"({"globalmap":[{"id":3,"type":"baza"},{"id":3,"type":"boss"},{"id":0,"type":"ruby_mine","level":8}]})",
           map);
  map.OnLoaded();
  EXPECT_EQ(map.globalmap.size(), 2u);
  EXPECT_EQ(map.GetById(3)->MapType(), MapType::baza);
}

struct Bay : RunningGame {
  void OpenMap(const Text& orders) {
    StartOnHeroPage(orders);
    Play("tap mapTab|wait MainMapPage|pass 0.5");
  }
  void ReopenMap() { Play("tap heroTab|wait HeroPage|tap mapTab|wait MainMapPage"); }
  void Wait(double seconds) {
    gameClock.advance(seconds);
    frames.pass(1.5);
  }
  static Ref<MainMapPage> Page() { return PopupManager::Get<MainPopup>()->GetPage<MainMapPage>(); }
  static Map<Text, Text> VisitorPlaces() {
    Map<Text, Text> places;
    for (const auto& view : Page()->Activities())
      places[view->object().name] = printValue(view->object().localPosition());
    return places;
  }
  static List<int> HiddenPlaces() {
    List<int> ids;
    for (const auto& place : AppSettings::Map()->globalmap)
      if (!Page()->GetById(place->id)->isActive()) ids.push_back(place->id);
    return ids;
  }
};

// A player wins the windmills (places 2 to 6) at once, but needs many levels to beat a champion (7 to 13). If
// clouds covered a place where he can fight, the button for the next fight would do nothing.
TEST_F(Bay, ThePlacesComeOutOfTheCloudsEvenIfThePlayerBeatsNoChampion) {
  OpenMap("level 8");
  auto tiles = Page()->object().first<TileMapController>();
  auto isHidden = [&](int id) { return tiles->isCloudClosed(Page()->GetById(id)->object()); };
  auto win = [](int id) {
    Mine().gm_data.push_back(make<GmDatum>(GmDatum{.glo_id = id}));
    Page()->Init(MainServerData::Own(), MapObjectInfo::mainBaseId);
  };
  EXPECT_FALSE(isHidden(3));

  // Each victory opens the next places. Only the last champion (13) waits until the one before him is beaten.
  const std::pair<int, List<int>> victories[] = {{3, {2, 7}},      {2, {4, 8}}, {4, {5, 9}},
                                                 {5, {6, 10, 11}}, {6, {12}},   {12, {13}}};
  for (const auto& [won, opened] : victories) {
    for (int id : opened) EXPECT_TRUE(isHidden(id)) << id;
    win(won);
    for (int id : opened) EXPECT_FALSE(isHidden(id)) << id;
  }
}

TEST_F(Bay, ASwipeTurnsToTheNextFight) {
  OpenMap("seasoned");
  auto list = Page()->object().find("_mapActivityPanel")->first<ScrollView>();
  float rowWidth = list->content().children().front()->size().x;

  Play("swipe _mapActivityPanel/ScrollView -150 0|pass 0.5");
  EXPECT_NEAR(list->contentPosition().x, -rowWidth, 1);
  Play("swipe _mapActivityPanel/ScrollView 150 0|pass 0.5");
  EXPECT_NEAR(list->contentPosition().x, 0, 1);
}

TEST_F(Bay, AShortSwipeKeepsTheLastFightInViewOnATablet) {
  OpenMap("seasoned");
  Screen::current().resize({1536, 2048});
  frames.pass(0.3);
  auto list = Page()->object().find("_mapActivityPanel")->first<ScrollView>();
  float end = list->viewSize().x - list->content().size().x;
  ASSERT_LT(end, 0);

  for (int i = 0; i < 9; ++i) Play("swipe _mapActivityPanel/ScrollView -150 0|pass 0.5");
  EXPECT_NEAR(list->contentPosition().x, end, 1);
  Play("swipe _mapActivityPanel/ScrollView 30 0|pass 0.5");
  EXPECT_NEAR(list->contentPosition().x, end, 1);
}

TEST_F(Bay, WhenTheFirstFightOfTheListEndsTheNextTakesItsPlace) {
  OpenMap("level 30|until visit jewelry");
  FindFirst(Mine().time_activities_new, &TimeActivity::type_, "jewelry")->exp_time = 60;
  Play("tap _mapActivityButton|wait MapActivityPopup");
  auto firstFight = [] { return Part("_leadPlace")->first<MapActivityItem>(); };
  ASSERT_EQ(firstFight()->MapType(), MapIconType::jewelry);

  Wait(60);
  ASSERT_TRUE(firstFight());
  EXPECT_NE(firstFight()->MapType(), MapIconType::jewelry);
}

// Visitors must stay in their places when the map opens again. A thief hides the windmill that he occupies, until his
// time is over.
TEST_F(Bay, VisitorsKeepTheirCellsAndAThiefHisWindmill) {
  OpenMap("level 30|until visit takeover");
  auto places = VisitorPlaces();
  auto hidden = HiddenPlaces();
  ASSERT_GE(places.size(), 3u);
  ASSERT_EQ(hidden.size(), 1u);
  ReopenMap();
  run(MainController::Instance().UpdateMapData());
  Play("pass 0.5");
  EXPECT_EQ(VisitorPlaces(), places);
  EXPECT_EQ(Page()->Activities().size(), places.size());
  EXPECT_EQ(HiddenPlaces(), hidden);

  Wait(2 * 3600);
  EXPECT_FALSE(HiddenPlaces().has(hidden[0]));
  EXPECT_FALSE(AppSettings::MapSave()->alienBase);
}

TEST_F(Bay, AVisitorAppearsWhenHeIsDueWithHisWholeTime) {
  OpenMap("level 9|until visit gadget -600");
  ASSERT_FALSE(VisitorPlaces().contains("gadget"));
  Wait(603);
  ASSERT_TRUE(VisitorPlaces().contains("gadget"));
  EXPECT_NEAR(FindFirst(Mine().time_activities_new, &TimeActivity::type_, "gadget")->GetExpTime(), 2 * 3600, 30);
}

TEST_F(Bay, ABubbleShowsFromATenthAndCountsUpToTheCapacity) {
  OpenMap("level 8");
  auto pier = Page()->GetById(1);
  auto bubble = pier->object().find("_mapResourceCollect");
  auto& mine = *Mine().GetGmDatumById(1);
  auto fill = [&](uint64_t amount, double perSecond) {
    mine = {.glo_id = 1, .amount = amount, .capacity = 100, .am_sec = perSecond};
    mine.Init();
    pier->UpdateData();
  };
  fill(9, 0);
  EXPECT_FALSE(bubble->isActive());
  fill(10, 20);
  ASSERT_TRUE(bubble->isActive());
  EXPECT_EQ(bubble->find("_countText")->get<Label>()->text(), "10");
  Wait(6);
  EXPECT_EQ(bubble->find("_countText")->get<Label>()->text(), "100");
}

// Each level of the pier brings 1.5 more coins an hour. The screen shows only whole coins.
TEST_F(Bay, AnUpgradePromisesWhatTheNextLevelShows) {
  OpenMap("level 27|give coins:2000");
  Play(
      "tap pier|see 6/h|see + 1/h|tap _upgradeMining/upgrageButton|see 7/h|see + 2/h|tap "
      "_upgradeMining/upgrageButton|see 9/h|see + 1/h");
}

TEST_F(Bay, TheServerRefusesWhatIsNotThePlayers) {
  server.order("level 12");
  auto answerTo = [&](const Text& path, const Form& form) { return server.ask(path, form); };
  EXPECT_TRUE(answerTo("/globalmap/claim_base_coins", {{"id", "2"}}).contains("unknown_place"));
  EXPECT_TRUE(answerTo("/globalmap/upgrade_base", {{"id", "3"}, {"what", "capacity"}}).contains("unknown_upgrade"));
  EXPECT_TRUE(answerTo("/globalmap/claim_all_base_coins", {}).contains("no_premium"));
}
// Returns small boxes, in pixels of the device, that together cover what is drawn of an object.
List<Box> DrawnBoxes(const SceneObject& part) {
  static DrawList list;
  list.build(part);
  List<Box> boxes;
  auto placeOf = [&](size_t index) { return list.vertices()[static_cast<size_t>(list.indices()[index])].place; };

  // One box around each triangle.
  for (size_t i = 0; i + 2 < list.indices().size(); i += 3) {
    Vec2 a = placeOf(i);
    Vec2 b = placeOf(i + 1);
    Vec2 c = placeOf(i + 2);
    boxes.push_back({{std::min({a.x, b.x, c.x}), std::min({a.y, b.y, c.y})},
                     {std::max({a.x, b.x, c.x}), std::max({a.y, b.y, c.y})}});
  }
  return boxes;
}

// Returns whether the objects overlap by more than the transparent edge of a picture.
bool Overlap(const List<Box>& some, const List<Box>& others) {
  constexpr float transparentEdge = 12;  // pixels
  for (const Box& box : some) {
    for (const Box& other : others) {
      Vec2 shared = box.shared(other).size();
      if (std::min(shared.x, shared.y) > transparentEdge) return true;
    }
  }
  return false;
}

// Tests whether buttons cover something on the map. The parameter is an order that sets the player's level, because
// more places and buttons appear at higher levels.
struct Sailors : Bay, testing::WithParamInterface<Text> {
  static constexpr Vec2 phone{1080, 1920}, tallPhone{1080, 2400}, tablet{1536, 2048};

  // Returns whether the object is a visitor. Visitors are named after a MapIconType.
  static bool IsVisitor(const SceneObject& place) {
    for (auto type : valuesOf<MapIconType>())
      if (place.name == nameOf(type)) return true;
    return false;
  }

  // Returns the boxes of all buttons that float over the map.
  static List<Box> Buttons() {
    List<Box> boxes;
    for (const Text& column : {"banners", "doors"})
      std::ranges::copy(DrawnBoxes(*Page()->object().find(column)), std::back_inserter(boxes));
    return boxes;
  }
};

TEST_P(Sailors, FindNoPlaceUnderAButton) {
  OpenMap(GetParam());
  for (Vec2 size : {phone, tallPhone, tablet}) {
    Screen::current().resize(size);
    Page()->Init(MainServerData::Own(), MapObjectInfo::mainBaseId);
    frames.pass(0.3);
    auto buttons = Buttons();
    for (const auto& place : Page()->object().find("_mapObjectBox")->children())
      EXPECT_FALSE(Overlap(buttons, DrawnBoxes(*place))) << place->name << " on " << size.x << "x" << size.y;

    // The game fades out the labels of a place if a button or a panel covers one of them. This may happen only to
    // visitors.
    for (const auto& label : Page()->object().all<MapLabel>()) {
      bool isFullyVisible = label->get<Tint>()->alpha() == 1;
      EXPECT_TRUE(isFullyVisible || IsVisitor(*label->object().parent()))
          << label->object().parent()->name << " on " << size.x << "x" << size.y;
    }
  }
}

// After a tap on a visitor, the map scrolls to him. Then he must be fully visible.
TEST_P(Sailors, SeeEveryVisitorWhole) {
  OpenMap(GetParam());
  auto tiles = Page()->object().first<TileMapController>();
  tiles->Init();
  List<MapCell> freeCells;
  while (auto cell = tiles->GetAllowTile()) freeCells.push_back(*cell);

  for (Vec2 size : {phone, tallPhone, tablet}) {
    Screen::current().resize(size);
    frames.run(1);
    auto fixed = Buttons();
    for (const Text& bar : {"_mapActivityPanel", "_premiumCollect"})
      std::ranges::copy(DrawnBoxes(*Page()->object().find(bar)), std::back_inserter(fixed));

    // Tries each visitor (`activity`) on each free cell. None of the fixed buttons may cover him.
    for (const auto& activity : Page()->Activities()) {
      for (const auto& cell : freeCells) {
        activity->object().setLocalPosition(tiles->ConvertToLocalPos(cell));
        Page()->ScrollTo(activity->Id(), 0);
        EXPECT_FALSE(Overlap(fixed, DrawnBoxes(activity->object())))
            << activity->object().name << " at " << cell.x << " " << cell.y << " on " << size.x << "x" << size.y;
      }
    }
  }
}

TEST_P(Sailors, ReadNoWordThatAButtonCuts) {
  OpenMap(GetParam());
  auto labels = Page()->object().all<MapLabel>();
  for (const auto& place : AppSettings::Map()->globalmap) {
    Page()->ScrollTo(place->id, 0);
    frames.pass(0.3);
    auto buttons = Buttons();
    for (const auto& label : labels)
      EXPECT_FALSE(Overlap(buttons, DrawnBoxes(label->object())))
          << label->object().parent()->name << " at " << place->id;
  }
}
INSTANTIATE_TEST_SUITE_P(Bay, Sailors, testing::Values("level 8", "level 12", "level 27", "seasoned"));
}  // namespace
