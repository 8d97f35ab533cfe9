// Tests quests: how answers change the client's state, what opening them reports, and a clan's quests from the first
// one to their chest.
#include "engine/ui/slider.h"
#include "game/config/app_settings.h"
#include "game/core/analytics/event_controller.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/progress/quests/quest_controller.h"
#include "game/progress/quests/quest_popup.h"
#include "game/progress/quests/quest_requests.h"
#include "game/ui/widgets/timer_item.h"
#include "tests/running_game.h"

namespace {
struct Quests : RunningGame {
  Quests() {
    EventController::QuestAction.add(
        [this](QuestStatData& data) { heard.push_back(fmt::format("{} {}", data.action, data.quest_count)); });
  }
  ~Quests() override { EventController::QuestAction.clear(); }

  // Opens the quests with three of them: win 5 battles (quest 1), beat 15 opponents (2), and chain 5 figures marked
  // "+3", "+5" or "+9" (12), which the orders call "wild".
  void Open(const Text& orders) {
    Start("level 6|quest common 1 2 12|" + orders);
    Play("wait MainHomePage 20|pass 1|tap _questButton|wait QuestPopup");
  }
  void TakeAwards(int count) {
    for (int i = 0; i < count; ++i) Play("wait AwardScreen|pass 1|tap AwardScreen");
  }

  List<Text> heard;
};

// Returns all texts in the row of the chest if the player has this many keys.
Text ChestRow(int keys) {
  return fmt::format("Collect 3 quest keys|15|Rubies|Gadget tokens|Equipment tokens|Surprise booster|{}|/|3", keys);
}
}  // namespace

TEST(QuestRecord, AClaimChangesOnlyWhatItsAnswerNames) {
  auto pack = readAnswer<QuestPack>(R"({"info":{"keys":2},"data":[{"qst_id":4,"progress":8,"state":1}],
      "info_clans":{"keys":9,"count":3},"data_clans":[{"qst_id":201}]})");

  // The player gets his third key for a quest, so he can open the chest.
  pack->SetFromClaimAward(*readAnswer<QuestClaimRewardPack>(R"({"keys_add":1})"), 4);
  EXPECT_TRUE(pack->GetById(4)->Is(QuestState::complete));
  EXPECT_TRUE(pack->GetKeyQuest()->Is(QuestState::collect));
  EXPECT_TRUE(pack->GetByIdClan(201));
  EXPECT_TRUE(pack->GetKeyQuestClan(10, pack->info_clans->chests)->Is(QuestState::open));

  // For a quest of the clan, the player gets 500 coins.
  auto answer = readAnswer<QuestClaimRewardPack>(
      R"({"keys":0,"chests":1,"count":4,"data_clans":[],"coins_add":500,"tokens_add":0})");
  pack->SetFromClaimAward(*answer, 201);
  EXPECT_TRUE(pack->data_clans.empty());
  EXPECT_EQ(pack->info_clans->count, 4);
  EXPECT_TRUE(pack->GetKeyQuestClan(10, pack->info_clans->chests)->Is(QuestState::collect));
  ASSERT_EQ(answer->GetAwards().size(), 1u);
  EXPECT_EQ(answer->GetAwards()[0]->Value(), 500u);
}

TEST_F(Quests, AClaimIsMergedOnceAlsoWhenTheCacheWasEmptied) {
  // The server refuses the first claim.
  Open("count win 5");
  server.script("/quests/claim_quest_reward", ScriptedAnswer::error("busy"));
  Play("wait _questRows/_claimButton|tap _questRows/_claimButton|pass 2");
  EXPECT_EQ(TextsOf("_keyQuestRows"), ChestRow(0));
  EXPECT_TRUE(IndicatorController::IsSignal<QuestsAwardFirstSignal>());

  // The second claim works, although the client has dropped its list of quests.
  QuestController::Instance().ClearData();
  Play("tap _questRows/_claimButton");
  TakeAwards(2);
  EXPECT_EQ(TextsOf("_keyQuestRows"), ChestRow(1));
  EXPECT_FALSE(IndicatorController::IsSignal<QuestsAwardFirstSignal>());
  EXPECT_TRUE(server.ask("/quests/claim_quest_reward", {{"qst_id", "1"}}).contains("nothing_to_claim"));
}

// The player has already claimed the prize on another phone, so the server refuses it here. Then the client must
// load the state again, and the button for the prize must disappear.
TEST_F(Quests, WhatWasClaimedOnAnotherPhoneIsNoLongerOnOffer) {
  Open("count win 5");
  server.ask("/quests/claim_quest_reward", {{"qst_id", "1"}});
  auto ruby = server.player.main.profile->ruby;
  EXPECT_NE(Mine().profile->ruby, ruby);
  Play("wait _questRows/_claimButton|tap _questRows/_claimButton|pass 2|gone _questRows/_claimButton");
  EXPECT_EQ(TextsOf("_keyQuestRows"), ChestRow(1));
  EXPECT_EQ(Mine().profile->ruby, ruby);
}

TEST_F(Quests, AVisitShowsAndReportsWhatHasGrownSinceTheLast) {
  Open("count win 2");
  Play("pass 1|tap closeButton|gone QuestPopup");
  server.order("count win 2");
  server.order("count wild 5");
  QuestController::Instance().ClearData();
  Play("tap _questButton|wait QuestPopup");
  auto bar = Part("_questRows")->find("_upSlider")->get<Slider>();
  EXPECT_NEAR(bar->value(), 0.4, 0.01);
  frames.pass(2);
  EXPECT_NEAR(bar->value(), 0.8, 0.01);
  Play("tap closeButton|gone QuestPopup|tap _questButton|wait QuestPopup");
  EXPECT_EQ(heard, List<Text>{"complete 1"});
}

// The popup is hidden while a bar in it moves, and again while a key flies in it. The prize is claimed only when
// the key has arrived, so the player doesn't get it yet. He must still be able to claim it afterwards.
TEST_F(Quests, AQuestCanStillBeClaimedWhenTheBoardWasCoveredWhileItsBarRanOrItsKeyFlew) {
  Open("count win 5");
  auto cover = [this, board = PopupManager::Get<QuestPopup>()] {
    board->object().setActive(false);
    frames.pass(3);
    board->object().setActive(true);
  };
  cover();
  Play("pass 1|tap _questRows/_claimButton");
  cover();
  EXPECT_EQ(TextsOf("_keyQuestRows"), ChestRow(0));
  Play("pass 1|tap _questRows/_claimButton");
  TakeAwards(2);
  EXPECT_EQ(TextsOf("_keyQuestRows"), ChestRow(1));
}

// An upgrade counts for a quest. The client loads the new progress only when the player opens the quests again.
TEST_F(Quests, AnUpgradeShowsAtTheNextLook) {
  Open("quest common 6|give coins:5000");
  Play("see Upgrade your hero|tap closeButton|gone QuestPopup");
  for (auto [row, progress] : {std::pair("_hitpointUpgradeRow", "|1|/|3"), {"_damageUpgradeRow", "|2|/|3"}}) {
    server.forgetReceived();
    Play(Text("tap ") + row + "/upgrageButton|pass 10");
    EXPECT_EQ(server.received().size(), 1u);
    for (int look = 0; look < 2; ++look) {
      Play("tap _questButton|pass 2");
      EXPECT_TRUE(TextsOf("_questRows").contains(progress)) << TextsOf("_questRows");
      Play("tap closeButton|gone QuestPopup");
    }
    EXPECT_EQ(server.received("/quests").size(), 1u);
  }

  // What the player does elsewhere is visible when the quests are opened again.
  server.order("count upgrade 1");
  Play("tap heroTab|tap homeTab|tap _questButton|wait _questRows/_claimButton");
  EXPECT_EQ(server.received("/quests").size(), 2u);
}

TEST_F(Quests, TheCountdownRunsFromTheAnswerAndClosesTheBoard) {
  Open("until day -30");
  Play("pass 1|tap closeButton|pass 15|tap _questButton|wait QuestPopup");
  EXPECT_LT(Part("_questTimerItem")->get<TimerItem>()->GetOnTimer(), 15);
  EXPECT_FALSE(IndicatorController::IsSignal<QuestsNewQuestSignal>());
  Play("gone QuestPopup 16");
  EXPECT_TRUE(IndicatorController::IsSignal<QuestsNewQuestSignal>());
  EXPECT_FALSE(AppSettings::QuestSave()->IsOldQuest());
}

TEST_F(Quests, WhoWaitsAtHomeOverMidnightGetsTheNewDaysQuests) {
  Open("until day -30");
  Play("pass 1|tap closeButton|pass 40");
  server.order("skip 40");  // from now on, the server's clock is ahead of the phone's
  Play("tap _questButton|wait QuestPopup|pass 1");
  EXPECT_GT(Part("_questTimerItem")->get<TimerItem>()->GetOnTimer(), 23 * 3600);
  EXPECT_TRUE(AppSettings::QuestSave()->IsOldQuest()) << "the player has seen the new quests";
}

TEST_F(Quests, TheLastQuestOfAClanFillsItsChestWhichOpensOnce) {
  // The player has finished the last quest of his clan, which the server's data calls "crew".
  Start("level 20|clan member|set quests.crew.taken 9|set quests.crew_keys 9|quest done clans");
  Play("wait MainHomePage 20|pass 1");
  auto rubies = Mine().profile->ruby;
  Play("tap clanTab|pass 1|tap questSubTab|wait ClanQuestPage|pass 1.5");
  Play("tap _questRows/_claimButton");
  TakeAwards(2);
  EXPECT_EQ(TextsOf("_questRespad"), "0");
  EXPECT_TRUE(IndicatorController::IsSignal<QuestsClanAwardMainSignal>());

  // The player buys one more quest for 30 rubies.
  Play("tap _buyQuestButton|tap _resetButton|pass 0.5|tap _priceButton|gone ConfirmPopup");
  EXPECT_EQ(TextsOf("_questRespad"), "1");
  EXPECT_EQ(Mine().profile->ruby, rubies - 30);

  // The player can open the chest only once.
  Play("tap _questChestRow/_claimButton|wait AwardScreen");
  EXPECT_FALSE(IndicatorController::IsSignal<QuestsClanAwardMainSignal>());
  EXPECT_TRUE(server.ask("/quests/claim_chest_reward", {{"type", "clans"}}).contains("nothing_to_claim"));
}
