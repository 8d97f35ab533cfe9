/*
 * Checks small helpers that have little in common: rounding and text repair, edges and scrolling
 * in the UI, the hardware address, a test answer, avatar photos, singleton components and object
 * pools. Tests that need a scene create a Frames object first and let time pass through it,
 * because delayed effects only show after that. Hub and Spark are bare components, so what the
 * last two tests see comes from their base classes.
 */
#include <gtest/gtest.h>

#include "engine/device/hardware_address.h"
#include "engine/draw/renderer.h"
#include "engine/template/template.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "game/core/big_digit_format.h"
#include "game/core/memory_pool.h"
#include "game/core/misc.h"
#include "game/core/singleton_component.h"
#include "game/core/string_extensions.h"
#include "game/net/test_server_data.h"
#include "game/publisher/files/file_system.h"
#include "game/ui/widgets/avatar_screen.h"
#include "game/ui/widgets/rectangles.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"

namespace {
class Hub : public SingletonComponent<Hub> {
 public:
  COMPONENT(Hub, Component);
};
DESCRIBE_COMPONENT(Hub);

class Spark : public PoolItem {
 public:
  COMPONENT(Spark, PoolItem);
};
DESCRIBE_COMPONENT(Spark);

// Counts the calls of the pool's two hooks, so that a test can tell whether an object was really
// taken back or handed out.
struct SparkPool : MemoryPool<Spark> {
  int returned = 0, reused = 0;
  // Adds 1 for an item that is alive and 0 for one that isn't.
  void OnDespawn(const Ref<Spark>& item) override { returned += item->isAlive(); }
  void Reinitialize(const Ref<SceneObject>&, const Ref<Spark>&) override { ++reused; }
};
}  // namespace

TEST(Helpers, RoundNumbersAndMendTexts) {
  // GetRound() shortens 2500 already, whereas Get() writes amounts below 10000 in full.
  EXPECT_EQ(BigDigitFormat::GetRound(2500), "2K");
  EXPECT_EQ(BigDigitFormat::GetRound(999), "999");
  EXPECT_EQ(BigDigitFormat::GetFloat(Decimal(-2.04)), "-2.0");
  EXPECT_EQ(BigDigitFormat::GetFloat(12346), "12.35K");
  EXPECT_EQ(Misc::GetPercent(50, 5), 2);  // 5 % of 50 is 2.5, and a half is rounded to the even number
  // These letters take two bytes each in UTF-8, so changing the first byte alone isn't enough.
  EXPECT_EQ(Misc::UppercaseFirst("щука"), "Щука");
  // The result 0 means that the character is refused. This one lies above U+FFFF, the accepted one
  // below it.
  EXPECT_EQ(Misc::OnValidateInput(U'🪁'), 0u);
  EXPECT_EQ(Misc::OnValidateInput(U'凧'), U'凧');
  // Two signs in a row are no number, so the second argument is returned.
  EXPECT_EQ(StringExtensions::ToInt("+-3", 7), 7);
}

TEST(Helpers, AnEdgeMovesAlone) {
  Frames frames;
  auto page = Screen::current().canvas().addChild("page");
  // The page fills the canvas, and its pivot is off the centre. So an edge that is set without
  // regard to the pivot would move the opposite edge too.
  page->place({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .pivot = {0.25f, 1}});
  RectTransformExtensions::SetLeft(*page, 80);
  RectTransformExtensions::SetTop(*page, 20);
  // The second call replaces the first distance: the edge ends at 40, not at 120.
  RectTransformExtensions::SetLeft(*page, 40);
  auto [min, max] = Screen::current().worldToPixels().around(page->worldBox());
  for (auto [edge, wanted] :
       {std::pair{min.x, 40.f}, {min.y, 20.f}, {max.x, Screen::design.x}, {max.y, Screen::design.y}})
    EXPECT_NEAR(edge, wanted, 0.01);
}

TEST(Helpers, AGridScrollsToASlotBelowTheView) {
  Frames frames;
  // Index 5 is in the third row, so there are two columns and six rows. The grid gets its height
  // from them, as its own is 0.
  addTemplate("grid", R"(
    <ScrollView size="200 300">
      <Grid size="200 0" fit="height" anchor="top">
        <Object/><Object/><Object/><Object/><Object/><Object/>
        <Object/><Object/><Object/><Object/><Object/><Object/>
      </Grid>
    </ScrollView>)");
  auto view = Template("grid").instantiate(Screen::current().canvas())->get<ScrollView>();
  frames.pass(0.5);

  SceneObject& content = view->content();
  auto alignSlot = [&](size_t index) {
    Misc::AlignSlotInGrid(*content.children()[index], *view, *content.get<Grid>());
  };
  alignSlot(5);  // in the third row, which is visible already
  EXPECT_NEAR(view->contentPosition().y, 0, 0.01);
  alignSlot(6);  // in the fourth row, whose lower edge is 400 below the top
  // The lower edge of the row comes to the middle of the view, which is 300 high: 400 - 150 = 250.
  EXPECT_NEAR(view->contentPosition().y, 250, 0.01);
}

TEST(Helpers, TheHardwareAddressIsThatOfACableThatIsUp) {
  FreshData data;
  constexpr const char *loopback = "772", *ethernet = "1";  // as Linux calls these types of network cards
  for (auto [card, type, state] : {std::tuple{"a", loopback, "up"}, {"b", ethernet, "down"}, {"c", ethernet, "up"}}) {
    // Checked before each card is added: with no card at all, with only the loopback, and with a
    // cable that is down as well. None of these may give an address.
    EXPECT_EQ(hardwareAddress(data.folder), "");
    for (auto [name, text] :
         {std::pair<Text, Text>{"type", type}, {"operstate", state}, {"address", Text("0") + card + ":1b\n"}})
      Pellion::Files::ReplaceAllText(data.folder + "/" + card, name, text);
  }
  // The file contains "0c:1b" and a line break. The colon and the break are dropped, and the
  // letters become capitals.
  EXPECT_EQ(hardwareAddress(data.folder), "0C1B");
}

TEST(Helpers, ATestAnswerIsInitialisedLikeAnAnswerOfTheServer) {
  Frames frames;
  auto answer = frames.result(TestServerData::RequestTest());
  EXPECT_EQ(answer->items[1]->AwardType, AwardType::ruby);  // Init() has set this
  EXPECT_EQ(TestServerData::GetReceive(), answer);
}

TEST(Helpers, AnAvatarIsAPhotoOfWhatIsInTheFrame) {
  FreshData data;
  Frames frames;
  Renderer renderer({.pixels = {1080, 1920}, .offscreen = true});
  auto booth = TemplateOf<AvatarScreen>("Prefabs/UI/avatar_screen").instantiate(Screen::current().canvas());
  constexpr Vec2 frameSize{256, 256};  // the size of `rtMask` in the template
  addTemplate("red", R"(<ColorBox color="#FF0000" size="400 400"/>)");  // larger than the frame
  Template("red").instantiate(booth->Container());
  auto photo = frames.result(booth->Capture(AvatarScreen::GetFileName("cap", "coat", "male")));
  // The box is 400 wide, but the photo keeps the size of the frame, so whatever sticks out is cut
  // off.
  EXPECT_EQ(photo.size(), frameSize);
  EXPECT_TRUE(photo.picture(1));
  EXPECT_FALSE(booth->Container()->isActive());
  // A name that leads out of the folder gives no photo.
  EXPECT_FALSE(frames.result(booth->Capture("../elsewhere.png")));
}

TEST(Helpers, SingletonComponentsComeBackAfterTheirEnd) {
  Frames frames;
  auto& hub = Hub::Instance();
  EXPECT_EQ(hub.object().name, "Hub");
  // A second Hub doesn't take the place of the first while that one lives. It is found once the
  // first is destroyed.
  auto second = Scene::current().root().addChild("second")->add<Hub>();
  EXPECT_EQ(&Hub::Instance(), &hub);
  hub.object().destroy();
  EXPECT_EQ(&Hub::Instance(), second.get());
  SingletonComponents::DestroyAll();
  EXPECT_FALSE(second);
  // Nothing is left after DestroyAll(), so Instance() has to make a new Hub.
  EXPECT_TRUE(Hub::Instance().isAlive());
}

TEST(Helpers, PoolsReuseWhatComesBack) {
  Frames frames;
  addTemplate("spark", "<Spark/>");
  auto container = Scene::current().root().addChild("container");
  auto pool = makeObject<SparkPool>();
  pool->Spawn("spark", container).WithInitialSize(2).WithInitialSize(2);  // the second call has nothing to add
  EXPECT_EQ(container->children().size(), 2u);

  auto spark = pool->Single();
  EXPECT_TRUE(spark->object().isActive());
  spark->Despawn();
  // The second call must do nothing. If the spark were stored twice, both calls of Single() below
  // would hand it out.
  spark->Despawn();
  EXPECT_FALSE(spark->object().isActive());
  EXPECT_EQ(pool->Single(), spark);
  EXPECT_NE(pool->Single(), spark);
  // Single() has been called three times, and the first use of an object counts too.
  EXPECT_EQ(pool->reused, 3);

  gameClock.scale = 0;
  // The delay follows the game's clock, so it doesn't run out while the scale is 0.
  spark->Despawn(0.5f);
  frames.pass(1);
  EXPECT_TRUE(spark->object().isActive());
  gameClock.scale = 1;
  frames.pass(1);
  EXPECT_FALSE(spark->object().isActive());

  // If other code destroys an object of the pool, the pool must neither hand it out nor take it back.
  int returned = pool->returned;
  auto last = pool->Single();
  last->Despawn(0.5f);
  // Destroys the object while its delayed return is still pending, and the free objects along with
  // it. The pool has to make a new one afterwards.
  container->destroyChildren();
  frames.pass(1);
  EXPECT_EQ(pool->returned, returned);
  EXPECT_EQ(container->children().size(), 0u);
  EXPECT_TRUE(pool->Single()->isAlive());
}
