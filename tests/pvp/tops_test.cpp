// Tests the leaderboards: how an answer is read, when the client asks the server, and where the player's own row is.
#include "game/core/analytics/event_controller.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_controller.h"
#include "game/pvp/tops/top_popup.h"
#include "game/pvp/tops/top_winner_popup.h"
#include "tests/running_game.h"

namespace {
struct Tops : RunningGame {
  Tops() { TopController::IsUpdate = false; }
  ~Tops() override { EventController::TopAction.clear(); }

  void Open() {
    StartOnHeroPage("seasoned");
    Play("tap homeTab|pass 0.5|tap _topButton|wait TopPopup");
  }
  // Shows a leaderboard with this many players. `ownPlace` is the player's own place, or 0 if the player isn't on
  // it.
  void Show(int count, int ownPlace) {
    auto pack = make<TopPack>();
    pack->current_top = "wins";
    pack->my_value = 77;
    for (int place = 1; place <= count; ++place)
      pack->list.push_back(make<TopData>(
          TopData{.id = place == ownPlace ? Mine().profile->id : "x", .nick = "<b>Bo</b>", .skin = "male"}));
    pack->Init();
    PopupManager::Get<TopPopup>()->Page().ShowTop(pack);
    Play("pass 1.5");
  }
  static List<Text> Places() {
    List<Text> places;
    for (const auto& row : Part("_rowContainer")->all<TopRow>())
      places.push_back(row->object().find("nameText")->get<Label>()->text());
    return places;
  }
  static Text Pinned() {
    auto row = Part("_playerPlaceRowinfo");
    return row->isActive() ? row->find("nameText")->get<Label>()->text() : "";
  }
};
}  // namespace

TEST(TopAnswers, EntriesAreNumberedAndDressed) {
  Frames frames;
  auto pack = readAnswer<TopPack>(R"({"current_top": "no_such", "exp_time": 100, "list": [
      {"id": "7", "value": 5, "equipment": "helmet:cap:rare,helmet:hat:common,armor:x,hat:y:rare,boots:tide:shiny", "banner_id": 7},
      {"id": "7", "value": 5, "emblem": "2,5,1,#ff8800,#ffffff", "emblem_exp": 0, "banner_vis": 1, "banner_id": 7}]})");
  pack->Init();
  const auto& first = *pack->list[0];
  const auto& second = *pack->list[1];

  EXPECT_EQ(pack->TopType(), TopType::none);
  EXPECT_EQ(pack->GetById("7")->Place, 1);
  EXPECT_EQ(second.Place, 2);

  // Only the first helmet counts, and unknown pieces are left out.
  EXPECT_EQ(first.GetWearingEquipment().size(), 2u);
  EXPECT_EQ(first.GetByType(EquipmentType::helmet)->EquipmentKey(), "cap_rare");
  EXPECT_EQ(first.GetByType(EquipmentType::boots)->rarity, RarityType::none);

  // A banner is shown only if `banner_vis` is 1, and an emblem only while `emblem_exp` has seconds left.
  EXPECT_EQ(first.BannerId(), 0);
  EXPECT_EQ(second.BannerId(), 7);
  EXPECT_FALSE(second.HasEmblem());

  gameClock.advance(10.25);
  EXPECT_EQ(pack->GetExpTime(), 90);
}

TEST_F(Tops, TheOwnRowIsPinnedFromPlaceNine) {
  constexpr size_t podium = 3, lastPlace = 100;  // the first three players stand above the list
  Open();
  for (auto [ownPlace, pinned] : {std::pair{2, ""}, {8, ""}, {9, "9"}, {100, "100+"}, {0, "100+"}}) {
    Show(120, ownPlace);
    EXPECT_EQ(Pinned(), pinned) << ownPlace;
    auto places = Places();
    ASSERT_EQ(places.size(), lastPlace - podium);
    for (size_t i = 0; i < places.size(); ++i) ASSERT_EQ(places[i], std::to_string(podium + 1 + i)) << ownPlace;
  }
  EXPECT_TRUE(TextsOf("_playerPlaceRowinfo").ends_with("|77"));
  Show(5, 5);
  EXPECT_EQ(Places(), (List<Text>{"4", "5"}));
  auto nick = Part("_playerText")->get<Label>();
  EXPECT_GT(nick->preferredSize().x, nick->widthOf("Bo") * 2);  // the "<b>" in a name is no tag
}

TEST_F(Tops, EachBoardIsFetchedOnceUntilTheStandingsMayHaveChanged) {
  List<Text> heard;
  EventController::TopAction.add([&](TopStatData& data) {
    if (data.action == "open") heard.push_back(data.lb_type);
  });
  Open();
  server.script("/tops", ScriptedAnswer::error("server_error"));
  Play(
      "tap _topMenu/_buttons#2|tap _topMenu/_buttons#2|tap _topMenu/_buttons#1|tap closeButton|tap _topButton|wait "
      "TopPopup");
  EXPECT_EQ(server.received("/tops").size(), 3u);
  EXPECT_EQ(heard, (List<Text>{"global_wins_day", "global_stars_day", "global_wins_day", "global_wins_day"}));
  TopController::IsUpdate = true;
  Play("tap closeButton|tap _topButton|wait TopPopup");
  EXPECT_EQ(server.received("/tops").size(), 4u);
}

TEST_F(Tops, AWinnerScreenIsChosenByBoardAndPlace) {
  StartOnHeroPage("level 12");
  auto honour = [](const char* keyword, int place) {
    auto popup = PopupManager::Open<TopWinnerPopup>();
    popup->Init(make<TopWin>(TopWin{.keyword = keyword, .place = place}));
    return popup;
  };
  EXPECT_FALSE(honour("season", 1));
  honour("tokens_week", 5);
  EXPECT_EQ(TextsOf("common"), "5");
  EXPECT_FALSE(Part("gold")->isActive());
  Play("tap TopWinnerPopup");
  honour("arena_week", 1);
  // The player closes the popup before the hero's animation begins.
  Play("see Place 1 in the arena|tap TopWinnerPopup|gone TopWinnerPopup|pass 2");
}
