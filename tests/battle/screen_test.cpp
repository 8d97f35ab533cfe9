#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "game/battle/boosters/battle_bars.h"
#include "game/battle/effects/damage_text_anim.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_lose_panel.h"
#include "game/battle/screen/battle_win_panel.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/config/app_settings.h"
#include "game/hero/items/slot_containers.h"
#include "game/ui/resources/resource_bar.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "tests/battle/battle_bed.h"

namespace {
class BattleScreen : public BattleBed {
 protected:
  static BattleMatchPopup& Shown() { return *PopupManager::Get<BattleMatchPopup>(); }
  static bool Shows(const char* name) { return Shown().object().find(name)->isActive(); }
  static uint64_t Amount(const char* pad) { return Shown().object().find(pad)->get<ResourcePad>()->Count(); }
  static size_t Hints() { return Shown().object().all<HitIndicator>().size(); }
};

TEST_F(BattleScreen, CoinsOfSeveralFlightsAddUpAndTheLastOneReports) {
  Begin("level 12");
  auto counter = ResourceBar::GetResourcePad(ResourceType::coins);
  uint64_t before = Own().GetResource(ResourceType::coins);

  // The counter must never go down.
  uint64_t shown = before;
  eachFrame = [&] {
    EXPECT_LE(shown, counter->Count());
    shown = counter->Count();
  };

  // Without coins, nothing flies, and the callback runs at once.
  int reports = 0;
  Shown().ShowHintWinCoins(0, [&] { ++reports; });
  EXPECT_EQ(reports, 1);
  EXPECT_EQ(Hints(), 0u);

  // 7 and 25 coins fly at the same time.
  Shown().FlyCoinsToBar(7, {});
  person.pass(1);
  Shown().ShowHintWinCoins(25, [&] {
    ++reports;
    EXPECT_EQ(counter->Count(), before + 32);
  });
  person.pass(2.5);
  EXPECT_EQ(reports, 2);
  EXPECT_EQ(Hints(), 0u);
  eachFrame = nullptr;
}

TEST_F(BattleScreen, ThePerksOfAnOpponentAreShownOnlyIfHeIsAPlayer) {
  for (auto [kind, hints] : {std::pair{"campaign", 1u}, {"pvp 20", 2u}}) {
    Begin("level 20", kind);
    auto hit = make<HitStep>(0, 0, 0);
    hit->specialType = HitSpecialType::shield_reflect;
    hit->specialOppType = HitSpecialType::block;
    BattleMatch::Instance->Player()->HitAction(nullptr, hit);
    EXPECT_EQ(Hints(), hints) << kind;
    BattleController::Abandon();
  }
}

TEST_F(BattleScreen, AGadgetSaysWhyItDoesNotFire) {
  Begin("level 12");
  int fired = 0;
  auto pack = Client().Pack();
  Shown().InitGadgetSelect(pack, [&](FigureType) { ++fired; });

  // The gadget isn't charged.
  Shown().OnClickGadget(FigureType::fire);
  Do("see Chain its colour");

  // The gadget is charged, but all gadgets are locked.
  pack->gadgets_load->fire = pack->gadgets_load->GetMaxCharget(FigureType::fire);
  Shown().SetLockGadgets(true);
  EXPECT_TRUE(Shown().GadgetSlots()->GetGadgetSlot(FigureType::fire)->IsBorderEffect());
  Shown().OnClickGadget(FigureType::fire);
  Do("see Ready again");
  EXPECT_EQ(fired, 0);

  Shown().SetLockGadgets(false);
  Shown().OnClickGadget(FigureType::beast);  // doesn't fire, because the player's level is too low for it
  Shown().OnClickGadget(FigureType::fire);
  EXPECT_EQ(fired, 1);
}

TEST_F(BattleScreen, NewsOfAnAnomalyEndAlsoIfTheBoardIsHiddenMeanwhile) {
  Begin("level 20|anomaly repair_block");
  auto plate = Shown().object().find("_anomalyRule");
  auto text = [&] { return plate->find("_ruleText")->get<Label>()->text(); };
  Text rule = text();
  ASSERT_TRUE(Within(5, [&] { return plate->isActive(); }));

  plate->get<AnomalyRule>()->ShowNews();
  EXPECT_NE(text(), rule);

  Shown().ShowBoard(false);
  person.pass(1);
  Shown().ShowBoard(true);
  EXPECT_EQ(text(), rule);
}

TEST_F(BattleScreen, ADamageNumberFliesToItsSideAndReportsItsEnd) {
  Begin("level 12");
  auto number = TemplateOf<DamageText_Anim>("Prefabs/Battle/DamageText").instantiate(Scene::current().root());
  for (bool isLeft : {true, false}) {
    bool hasEnded = false;
    number->SetComplete([&] { hasEnded = true; });
    number->Init({}, 12'340, isLeft);
    person.pass(1.4);
    EXPECT_EQ(number->object().first<Label>()->text(), "-12.34K");
    EXPECT_EQ(number->object().find("hp")->position().x < 0, isLeft);
    EXPECT_FALSE(hasEnded);
    person.pass(0.2);
    EXPECT_TRUE(hasEnded);
  }
}

TEST_F(BattleScreen, AFighterShowsOnlyHisNewestNumber) {
  Begin("level 12");
  auto match = Client().BattleMatch();
  auto hit = [&](const BattleMatch::Fighter& fighter, uint64_t damage) {
    auto step = make<HitStep>(damage, 0, 0);
    step->deltaDamage.CalculateDelta(1, 1);
    fighter->HitAction(fighter->DamageSlot(), step);
    person.pass(0.1);
  };
  auto numbers = [&] {
    List<Text> texts;
    for (const auto& label : match->object().find("_damageContainer")->all<Label>()) texts.push_back(label->text());
    return texts;
  };

  hit(match->Player(), 1);
  person.pass(2);
  for (uint64_t damage : {2, 3, 4}) hit(match->Enemy(), damage);
  hit(match->Player(), 5);
  EXPECT_EQ(numbers(), (List<Text>{"-4", "-5"}));

  // The game reuses the objects that show the numbers. So "-6" above the opponent may be shown by the object that
  // showed "-5" above the player. A new hit on the player must not hide this "-6".
  person.pass(2);
  hit(match->Enemy(), 6);
  hit(match->Player(), 7);
  EXPECT_EQ(numbers(), (List<Text>{"-6", "-7"}));
}

TEST_F(BattleScreen, TheWinPanelWorksOutWhatTheServerLeavesOpen) {
  Begin("level 12");

  // The panel shows how many coins a player with premium would get in addition. If the server has sent 0 for this
  // number, the panel computes it, and rounds halves to the even number: 2.5 to 2, but 3.5 to 4.
  struct Case {
    uint64_t coins, sentPremiumCoins;
    int premiumPercent;
    uint64_t shown;
  };
  const Case cases[] = {{100, 0, 25, 25}, {50, 0, 5, 2}, {70, 0, 5, 4}, {100, 31, 25, 31}};
  for (auto [coins, sentPremiumCoins, premiumPercent, shown] : cases) {
    AppSettings::Global()->premium_wincoins_prcnt = premiumPercent;
    Shown().SetWin({.coins = coins, .premiumCoins = sentPremiumCoins});
    EXPECT_EQ(Amount("_awardNotActiveResPad"), shown) << coins;
  }

  // After a tap on "Continue", the panel offers more coins for a video: half of those that the player has won.
  // The button "Continue" comes back a second later, so that the player sees the offer.
  Shown().SetWin({.coins = 99, .hasAds = true});
  Do("pass 2.5|tap _continueButton");
  EXPECT_EQ(Amount("_adsResourcePad"), 49u);
  EXPECT_FALSE(Shows("_continueButton"));
  person.pass(1.1);
  EXPECT_TRUE(Shows("_continueButton"));
}

TEST_F(BattleScreen, TheLosePanelOffersWhatIsLeftOfTheDay) {
  Begin("level 12|give premium:1");
  List<ResourceType> chosen;
  auto offer = [&](bool forVideoOrRubies) {  // otherwise only for players with premium
    Shown().SetLose(forVideoOrRubies, [&](ResourceType kind) { chosen.push_back(kind); });
    person.pass(1);
  };

  // After a defeat, the player can watch a video to go on fighting. Once today's videos are used up, he pays
  // rubies. The limit -1 allows any number of videos.
  auto& settings = *AppSettings::Global();
  for (int limit : {-1, 0}) {
    settings.android_battle_revive_ads_day_limit = limit;
    offer(true);
    EXPECT_EQ(Shows("_limitAdsButton"), limit == -1);
    EXPECT_EQ(Shows("_limitBuyButton"), limit == 0);
  }
  Do("tap _limitBuyButton|tap _limitPremiumReviveButton");

  // A player with premium has some free revivals each day. Today's are used up.
  Own().premium->revive_day_cnt = settings.premium_revive_day_limit;
  offer(/*forVideoOrRubies=*/false);
  Do("tap _unlimitPremiumReviveButton|see That is the limit");
  EXPECT_EQ(chosen, (List<ResourceType>{ResourceType::ruby, ResourceType::premium}));
  int secondsUntilMidnight = Own().profile->GetExpTime();
  frames.run(1, secondsUntilMidnight + 2);
  Do("pass 1.1|tap _unlimitPremiumReviveButton");
  EXPECT_EQ(chosen.size(), 3u) << "a new day has begun";

  // Without premium, the panel shows a lock in place of the button.
  Own().premium->expire = 0;
  offer(/*forVideoOrRubies=*/false);
  EXPECT_TRUE(Shows("_droneLockSwitch"));
  EXPECT_FALSE(Shows("_unlimitPremiumSwitch") || Shows("_limitReviveBlock"));
}
}  // namespace
