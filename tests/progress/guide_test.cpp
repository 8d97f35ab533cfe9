// Tests the guide: where it continues after a new start, what it reports, and that the player can never get stuck in
// it.
#include "game/core/analytics/event_controller.h"
#include "game/dev/custom_steps.h"
#include "game/player/booster.h"
#include "game/progress/guide/battle_guide_controller.h"
#include "game/progress/guide/guide_controller.h"
#include "game/progress/guide/guide_target_arrow.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/popups/confirm_popup.h"
#include "tests/running_game.h"

namespace {
struct Guide : RunningGame {
  Guide() { OfferCustomSteps(); }
  ~Guide() override { EventController::TechnicalAction.clear(); }

  static void Restart() { MainController::Instance().Initialization(); }
  const Text& Seen() const { return server.player.main.profile->guide_ids; }
};

struct BrokenGuide : Guide, testing::WithParamInterface<const char*> {};
}  // namespace

// A new player restarts the game during each of the first steps.
TEST_F(Guide, GoesOnSensiblyAfterANewStartAtEveryStep) {
  // The steps of the guide that are reported to analytics, each only once. They have the numbers 07 to 10.
  List<Text> funnel;
  EventController::TechnicalAction.add([&](TechnicalStatData& data) {
    if (data.step_name >= "07" && data.step_name < "11" && !funnel.has(data.step_name))
      funnel.push_back(data.step_name);
  });

  // During the intro.
  Start("fresh");
  Play("wait IntroPopup 20");
  Restart();
  Play("pass 1|wait IntroPopup|tap _skipButton|wait SelectCharacterPopup");
  EXPECT_EQ(Seen(), "1");

  // The game restarts while the player chooses a character.
  Restart();
  Play("pass 1|wait SelectCharacterPopup|tap _selectButton|wait _guideHand 20");
  EXPECT_EQ(Seen(), "1,2");

  // The game restarts in the first battle, before and after the first chain.
  Restart();
  Play("wait MainHomePage|pass 1|tap _battleButton|wait _guideHand 20|do play 1|wait _guideHand 20");
  Restart();
  Play("wait MainHomePage|pass 1|tap _battleButton|wait _guideHand 20|do play 2|do play 0|gone _guideHand");
  EXPECT_EQ(Seen(), "1,2,4");
  EXPECT_EQ(funnel,
            (List<Text>{"07_IntroStart", "08_PlayerChoice", "09_TutorialDoFirstLine", "10_TutorialDoSecondLine"}));
}

// After a new start, an arrow that the player hasn't followed is shown again. A guided chain that was left
// unfinished begins again.
TEST_F(Guide, EveryArrowOutlastsANewStart) {
  struct Arrow {
    Text level;     // at which the chain begins
    Text chain;     // the id of its first step
    Text wayThere;  // steps until the arrow is visible
    Text press;     // steps in which the player does what the guide wants
  };
  const Arrow arrows[] = {
      {"2", "10", "see Upgrade your damage", "tap _containerButtons/upgrageButton"},
      {"3", "11", "see put on your gear", "tap heroTab"},
      {"4", "13", "tap _battleButton|wait _coach 20", "tap boostersButton"},
      {"5", "14", "see free chest", "tap shopTab"},
      {"11", "18", "see A champion waits", "tap mapTab"},
      {"18", "20", "see A new event", "tap _containerButtons/_huntButton"},
      {"8", "15", "tap mapTab|wait _coach|see Tap the windmill|tap _containerButtons/MapObjectInfo|see Win the fight",
       "tap _containerButtons/_battleButton"}};
  Start("level 2|until hunt inprogress|give coins:500");
  Play("wait MainHomePage 20");
  for (const auto& [level, chain, wayThere, press] : arrows) {
    SCOPED_TRACE("chain " + chain);
    server.order("set main.profile.level " + level);
    server.order("guide " + chain);
    for (int start = 0; start < 2; ++start) {
      Restart();
      Play("pass 1|wait MainHomePage 20|pass 2|" + wayThere);
      EXPECT_FALSE(Seen().ends_with(chain));
    }
    Play(press + "|pass 3");
    EXPECT_TRUE(Seen().ends_with(chain));
  }
}

TEST_F(Guide, ALiftedTabKeepsItsPlaceAndWaitsBehindDialogs) {
  Start("level 5|guide 14");
  Play("wait MainHomePage 20");
  auto tab = Part("shopTab");
  auto* row = tab->parent();
  Play("wait _coach");
  EXPECT_NE(tab->parent(), row);
  EXPECT_NEAR(tab->worldBox().max.x, row->find("homeTab")->worldBox().min.x, 0.01);

  auto question = PopupManager::Open<ConfirmPopup>();
  Play("gone _coach");
  EXPECT_EQ(tab->parent(), row);
  question->Close();
  Play("wait _coach|tap shopTab|wait ShopPopupPage");
  EXPECT_EQ(tab->parent(), row);
  EXPECT_EQ(tab->siblingIndex(), 2u);
  EXPECT_EQ(row->children().size(), 5u);
  EXPECT_FALSE(tab->get<GuideTargetArrow>());
  EXPECT_EQ(server.received("/main/set_guide").size(), 1u);
}

// The guide points at a tab of the main menu. If the menu closes, the tab and the arrow must disappear.
TEST_F(Guide, AControlGoesWithItsDialog) {
  Start("level 5|guide 14");
  Play("wait _coach 20");
  PopupManager::Close<MainPopup>();
  Play("gone _coach|gone shopTab");
  EXPECT_TRUE(server.received("/main/set_guide").empty());
}

// Chain 71 of the guide needs level 6, but the player has level 5. So the trigger starts chain 72. Its arrow
// points at an object that exists only for the guide.
TEST_F(Guide, AChainMayWaitForABoosterAndPointAtSomethingOfItsOwn) {
  server.script("/static/guide.json", {.body = R"({"items":[
      {"id":"71","save":"1","type":"start","trigger":"map_page","data":"level:6;booster:hammer"},
      {"id":"72;73","save":"1","type":"start","trigger":"map_page","data":"level:5;booster:hammer"},
      {"id":"73","type":"arrow","data":"target:sign"}]})"},
                0);
  Start("level 5|give booster:hammer");
  Play("wait MainHomePage 20|pass 1");

  auto sign = Part("_battleButton")->parent()->addChild("sign");
  sign->setSize({200, 200});
  sign->setActive(false);
  readData(R"({"isCopy":true})", *GuideTargetArrow::Create(*sign, "sign"));

  // The guide shows `sign` together with its arrow, and destroys it when the player has pressed it.
  GuideController::Instance().OnTrigger(GuideTrigger::map_page, {});
  Play("wait _containerButtons/sign|tap _containerButtons/sign|gone _containerButtons");
  EXPECT_FALSE(sign);
  ASSERT_EQ(server.received("/main/set_guide").size(), 1u);
  EXPECT_EQ(server.received("/main/set_guide")[0].field("id"), "72");
}

TEST_F(Guide, CanChargeTheFireGadgetForThePlayer) {
  Start("level 16|give booster:battery");
  Play("wait MainHomePage 20|pass 1|tap _battleButton|wait BattleMatchPopup 20|pass 4");
  auto held = Mine().GetBooster("battery")->count;
  frames.result(BattleGuideController::Instance().UseBoosterBattery());
  Play("pass 2|do play 1 gadgets|pass 1");
  EXPECT_EQ(Mine().GetBooster("battery")->count, held - 1);
  EXPECT_EQ(server.received("/battle/use_gadget").at(0).field("slot"), "fire");
}

// The first step of each of these guides has a fault. The main menu must open all the same.
TEST_P(BrokenGuide, NeverKeepsTheMenuShut) {
  server.script("/static/guide.json",
                {.body = Text(R"({"items":[null,{"save":"1","trigger":"start_main",)") + GetParam() + "}]}"}, 0);
  Start("fresh");
  Play("wait MainHomePage 20|gone screenPanel");
}
INSTANTIATE_TEST_SUITE_P(Files, BrokenGuide,
                         testing::Values(R"("id":"1","type":"arrow","data":"target:nowhere")",
                                         R"("id":"1","type":"battle_arrow","data":"step:0;step:1")",
                                         R"("id":"1;x;77","type":"popup")", R"("type":"dance")"));
