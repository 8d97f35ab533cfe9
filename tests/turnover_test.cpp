// Plays every countdown of the game to its end, once with its screen open and once with its screen closed.
// Afterwards, the client's state must equal the server's, no countdown may stay at its end, and things must cost the
// price that is shown.
//
// A journey is a text file with steps that play the game (tests/journeys.h). This lists the countdowns that a
// journey shows:
//
//   KESTROW_JOURNEY=tests/journeys/shop.txt KESTROW_COUNTDOWNS=1 build/tests --gtest_filter='*WhereCountdownsAre*'
#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/scene/scene.h"
#include "engine/ui/input.h"
#include "game/config/app_settings.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/shop/offers/profit_pad.h"
#include "game/shop/shelves/shop_booster_slot.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"
#include "server/common/payment.h"
#include "tests/journeys.h"
#include "tests/views.h"

namespace {
using Countdowns = Map<Text, Ref<TimerItem>>;

// Returns the object or component to which a field points, or null.
Object* partIn(const Field& field, void* component) {
  return static_cast<Object*>(field.type().get(field.in(component)));
}

// Adds the visible countdowns among the fields of a component, also those of its base classes. `component`
// points to the part of the component that belongs to the class `type`.
void gatherFields(const Type& type, void* component, Countdowns& found) {
  if (type.base) gatherFields(*type.base, type.toBase(component), found);

  for (const auto& field : type.fields) {
    bool isReference = field.type().kind == Type::part;  // to an object or a component
    if (!isReference) continue;

    auto* timer = dynamic_cast<TimerItem*>(partIn(field, component));
    if (timer && timer->isActive()) found[Text(type.name) + "." + field.name] = timer;
  }
}

// Adds all visible countdowns of an object and its children. The key of a countdown is the class and the field
// that hold it, for example "AdventCalendarPopup._timer".
void gather(const SceneObject& object, Countdowns& found) {
  if (!object.isActive()) return;

  for (const auto& component : object.components())
    gatherFields(component->dynamicType(), dynamic_cast<void*>(component.get()), found);
  for (const auto& child : object.children()) gather(*child, found);
}

Countdowns visibleCountdowns() {
  Countdowns found;
  gather(Scene::current().root(), found);
  return found;
}

// For each countdown, a journey that opens its screen.
const Map<Text, Text> whereSeen{
    {"AdventCalendarPopup._timer", "events_calendar"},
    {"ArenaFightPage._freeTicketTimerItem", "time_waits"},
    {"ArenaFightPage._rerollTimerItem", "pvp_arena_pages"},
    {"ArenaLeaguesPage._seasonTimer", "pvp_arena_pages"},
    {"BannerEvent._expTime", "events_bay"},
    {"BattlePassPopup._timer", "progress_pass"},
    {"BuildProgress._processTimer", "clans_fort"},
    {"BuyEnergyPopup._nextEnergytimer", "shop_short"},
    {"ChestGadgetsBanner._timerItem", "shop"},
    {"ClanChangeNamePopup._lockTimer", "clans_captain"},
    {"ClanQuestBlock._timerReset", "clans_quests"},
    {"DuelsClanBlock._timerItem", "duels_tabs"},
    {"DuelsStatsPopup._timerItem", "duels"},
    {"EventJoinPage._announceTimer", "events_map"},
    {"EventJoinPage._endTimer", "time_waits"},
    {"EventJoinPage._progressTimer", "events_bay"},
    {"GoodsPage._seasonTimer", "pvp_arena_pages"},
    {"HuntBattlePage._expTimer", "events_long_round"},
    {"HuntBossCompleteBlock._expTimer", "events_long_round_late"},
    {"MapActivityItem._leaveTimer", "map_visitors"},
    {"MapActivityItem._timerItem", "tabs"},
    {"MapActivityPanel._timerItemWait", "time_waits"},
    {"MapObjectInfo._timerItem", "tabs"},
    {"MapObjectPopup._timerItem", "map_visitors"},
    {"MapPremiumCollect._timerItem", "map_fair_wind"},
    {"MapRubyMinePopup._openTimer", "map_fair_wind"},
    {"MoonBattlePage._expTimer", "events_map"},
    {"MoonBattlePage._resetCompleteBlockTimer", "events_map_complete"},
    {"OfferOverlay._timerItem", "shop_offers"},
    {"OfferSet._eventTimer", "shop_offers"},
    {"OfferSlot._timerItem", "shop_offers"},
    {"QuestPopup._questTimerItem", "progress_quests"},
    {"QuestPopup._waitTimerItem", "progress_quests"},
    {"QuestRow._duelTimer", "clans_quests"},
    {"ShopChestPremium._timerItem", "time_waits"},
    {"ShopChestSlot._timerItem", "shop"},
    {"SpinButtonsFooter._completeSpinProgressTimer", "time_waits"},
    {"SpinButtonsFooter._endSpinTimer", "time_waits"},
    {"SpinShopClaimBlock._timer", "events_fair"},
    {"TopRewardPopup._timerItem", "clans_fort"},
    {"TopsPage._timerItem", "pvp_tops"},
    {"TowerBattlePage._timerBattle", "tower_week"},
    {"TowerMasterPage._footerTimer", "tower_stairs"},
};

List<Text> namesOfCountdowns() {
  List<Text> names;
  for (const auto& [name, journey] : whereSeen) names.push_back(name);
  return names;
}

bool isHome() {
  auto top = PopupManager::GetLastPopup();
  return top && &top->dynamicType() == &MainPopup::type();
}

class Countdown : public testing::TestWithParam<Text> {
 protected:
  // Plays the journey until the countdown is visible. Returns how many seconds it has left.
  double playUntilVisible(const Text& countdown) {
    struct Found {};  // is thrown to leave Journey::step() in the middle
    double left = 0;
    Screen::current().resize({1080, 1920});
    JourneyBed::openGame();
    JourneyBed::afterFrame = [&] {
      if (!MainController::IsEndInitialization) return;
      auto shown = visibleCountdowns();
      if (shown.contains(countdown)) left = shown[countdown]->GetOnTimer();
      if (left > 0) throw Found();
    };

    std::ifstream steps("tests/journeys/" + whereSeen.at(countdown) + ".txt");
    Text line;
    try {
      while (std::getline(steps, line)) {
        if (isHome()) stepsFromMenu.clear();
        stepsFromMenu.push_back(line);
        player.step(line);
      }
    } catch (const Found&) {
      input.cancel();
    }
    JourneyBed::afterFrame = nullptr;
    EXPECT_GT(left, 0) << "it isn't on the screen in this journey any more";

    // The player needs rubies for expectPrice().
    bed.server.order("give ruby:1000");
    MainServerData::Own()->profile->ruby += 1000;
    return left;
  }

  // Opens the screen of the countdown again. Leaves out the steps that aren't needed because their screen is still
  // open.
  void comeBack(const Text& countdown) {
    for (const auto& line : stepsFromMenu) {
      if (visibleCountdowns().contains(countdown)) return;
      if (!line.starts_with("tap ")) continue;
      try {
        player.step(line);
        player.pass(1);
      } catch (const std::runtime_error&) {  // there is nothing to tap any more
      }
    }
  }

  // Checks the game after the tested countdown has ended: no countdown on the screen may stay at its end,
  // something must cost the price that is shown, and the client's state must equal the server's.
  void expectUpToDate() {
    for (const auto& [name, timer] : visibleCountdowns()) EXPECT_GT(timer->GetOnTimer(), 0) << name << " has ended";
    expectPrice();

    player.step("do home");
    player.step("do allow difference clan.clan_tokens");  // members of the clan earn some as time passes
    bed.expectServersState();
  }

  // Taps the first button on the screen with a price in rubies. If that buys something, expects that the player has
  // paid this price.
  void expectPrice() {
    // The server counts the spent rubies up to this limit, then starts again at 0.
    const auto limit = AppSettings::Global()->shop_ruby_spent_limit;
    auto spent = [this] { return bed.server.player.state<RubySpending>().spent; };
    for (const auto& button : Scene::current().root().all<ResourceButton>()) {
      auto pad = button->object().first<ResourcePad>();
      bool costsRubies = pad && pad->ResourceType() == ResourceType::ruby && pad->Count() > 0;
      if (!costsRubies) continue;

      uint64_t price = pad->Count();
      uint64_t spentBefore = spent();
      auto popupBefore = PopupManager::GetLastPopup();
      if (!player.tryTap(button->object())) continue;

      player.pass(1);
      bool isBought = spent() != spentBefore;
      if (isBought) EXPECT_EQ((spent() + limit - spentBefore) % limit, price);
      else EXPECT_NE(PopupManager::GetLastPopup(), popupBefore) << "the tap neither bought anything nor opened a popup";
      return;
    }
  }

  static constexpr double answerSeconds = 12;  // the client must load the new state in this time after a countdown
  JourneyBed bed;
  Journey player{JourneyBed::frame};
  List<Text> stepsFromMenu;  // the steps that led from the menu to the countdown
};
}  // namespace

TEST_P(Countdown, EndsWithItsScreenOpen) {
  double left = playUntilVisible(GetParam());
  player.pass(1);

  // One long frame skips most of the time. The last two seconds pass in usual frames, so that the countdown ends
  // as it does on a phone.
  JourneyBed::frame(std::max(left - 2, 0.0));
  player.pass(answerSeconds);
  expectUpToDate();
}

TEST_P(Countdown, EndsWithItsScreenClosed) {
  double left = playUntilVisible(GetParam());
  player.step("do home");
  JourneyBed::frame(left);
  player.pass(answerSeconds);

  player.step("do home");  // something may have opened by itself meanwhile
  comeBack(GetParam());
  player.pass(answerSeconds);
  expectUpToDate();
}

// Returns "BattlePassPopup__timer" for the countdown "BattlePassPopup._timer".
Text nameOfTest(const testing::TestParamInfo<Text>& info) {
  // testName() leaves out what follows the last dot, as the ending of a file. With another dot, the field stays.
  return testName(info.param + ".");
}
INSTANTIATE_TEST_SUITE_P(Turnover, Countdown, testing::ValuesIn(namesOfCountdowns()), nameOfTest);

namespace {
// The game in its menu, shortly before midnight or before an event is announced.
class BeforeTurnover {
 public:
  // Prepares the server by these orders. "until day -30" leaves 30 seconds until midnight. Call openMenu() next.
  explicit BeforeTurnover(const List<Text>& orders) {
    Screen::current().resize({1080, 1920});
    for (const auto& order : orders) bed.server.order(order);
  }
  void openMenu() {
    JourneyBed::openGame();
    play({"wait MainHomePage 20", "do home"});
  }
  // Plays these steps of a journey.
  void play(const List<Text>& steps) {
    for (const auto& step : steps) player.step(step);
  }

  JourneyBed bed;
  Journey player{JourneyBed::frame};
};
}  // namespace

// The client loads the new day's state a few seconds after midnight. Until then nothing may be sold at yesterday's
// price, and what the player does must count.
TEST(Turnover, NobodyWaitsForTheNewDay) {
  BeforeTurnover game({"level 27", "until day -30"});
  game.openMenu();

  // In the shop, one booster has a discount until midnight.
  game.play({"tap shopTab", "tap resourecesShelf", "wait ShopBoosterSlot/_profitPad"});
  Ref<ShopBoosterSlot> discounted;
  for (const auto& slot : Scene::current().root().all<ShopBoosterSlot>())
    if (slot->object().first<ProfitPad>()) discounted = slot;

  // The player tries to buy this booster right after midnight. That must end the discount, but send no request.
  game.bed.server.forgetReceived();
  int secondsUntilMidnight = MainServerData::Own()->profile->GetExpTime();
  game.player.pass(secondsUntilMidnight + 0.2);
  game.player.tryTap(*discounted->object().find("_buyButton"));
  game.play({"gone ShopBoosterSlot/_profitPad 0.1"});
  EXPECT_TRUE(game.bed.server.received("/main").empty() && game.bed.server.received("/shop/buy_booster").empty());

  // A battle must begin as usual, although the client is about to load the new day's state.
  game.play({"tap homeTab", "pass 0.4", "tap _battleButton", "wait BattleMatchPopup 5"});
}

// The banner of an event appears when the event is announced, without a restart of the game.
TEST(Turnover, WhatIsAnnouncedMeanwhileComesUpByItself) {
  BeforeTurnover game({"level 27", "until moon announce -60"});  // the event "moon" is announced in 60 seconds
  game.openMenu();
  game.play({"gone _bannerEventLoader/BannerEvent"});

  constexpr double longAfterAnnouncement = 900;
  JourneyBed::frame(longAfterAnnouncement);
  game.play({"wait _bannerEventLoader/BannerEvent 20"});
}

// If midnight comes during a battle, the client can't load the new day's state. So the client itself must end
// yesterday's discount, and count the day's airstrikes from 0.
TEST(Turnover, ADayBeginsInABattleToo) {
  BeforeTurnover game({"level 27", "set main.profile.airstrike_day_cnt 3", "until day -30"});
  game.openMenu();
  game.play({"tap _battleButton", "wait BattleMatchPopup 20"});

  const auto& mine = *MainServerData::Own();
  auto countDiscounts = [&] { return std::ranges::count_if(mine.boosters, &Booster::IsDiscount); };
  EXPECT_EQ(countDiscounts(), 1);
  game.play({"pass 3", "tap boostersButton", "wait BoosterUsePopup/_profitPad"});

  // Midnight comes while the boosters are on the screen.
  game.bed.server.forgetReceived();
  game.player.pass(30);
  EXPECT_EQ(countDiscounts(), 0);
  game.play({"gone BoosterUsePopup/_profitPad 0.1"});
  EXPECT_EQ(mine.profile->airstrike_day_cnt, 0);
  EXPECT_TRUE(game.bed.server.received("/main").empty());
}

// A pot of paint has a discount. The player taps it, chooses its colours, and pays only after that. If the
// discount ends before the payment, the choice must close, and nothing may be bought.
TEST(Turnover, NobodyPaysMoreThanHeAgreedTo) {
  BeforeTurnover game({"level 27"});
  auto& server = game.bed.server;

  // Each day another booster has a discount.
  auto discountedToday = [&] { return readAnswer<MainPack>(server.ask("/main"))->booster_discount_keyword; };
  while (discountedToday() != "paint") server.order("until day");
  server.order("until day -30");

  game.openMenu();
  game.play({"tap _battleButton", "wait BattleMatchPopup 20", "pass 3"});
  game.play({"tap boostersButton", "tap paint/buyButton", "wait BoosterUsePaintPopup"});
  game.play({"gone BoosterUsePaintPopup 40", "see Its time is over", "wait paint/buyButton 0.1"});
  EXPECT_TRUE(server.received("/battle/use_booster").empty());
}

// The player takes today's free prize of a spin event, and looks at it until after midnight. Then the new day's
// free prize must be there.
TEST(Turnover, WhoLooksAtAnAwardMeanwhileComesBackToTheNewDay) {
  BeforeTurnover game({"level 27", "until day -25"});
  game.openMenu();
  // In spite of its name, _huntButton opens any event.
  game.play({"tap _bannerEventLoader/_huntButton", "wait SpinPopup", "tap shopTab", "tap _claimButton"});
  game.play({"wait AwardScreen", "pass 35", "do collect", "wait _claimButton 0.5"});
}

// Every countdown of the game must be in `whereSeen`, so that the tests above play it.
TEST(Turnover, IsPlayedForEveryCountdown) {
  // The `Countdown` tests can't play this countdown, because it runs in a battle.
  // TheLosePanelOffersWhatIsLeftOfTheDay in tests/battle/screen_test.cpp tests it.
  const std::set<Text> others{"BattleLosePanel._premiumReviveTimer"};
  auto isCountdown = [](const Type& type) {
    return type.kind == Type::part && type.element && &type.element() == &TimerItem::type();
  };

  Text missing;
  for (const auto* view : ViewsOfTheGame()) {
    for (const auto& field : view->fields) {
      if (!isCountdown(field.type())) continue;

      auto name = Text(view->name) + "." + field.name;
      bool isTested = whereSeen.contains(name) || others.contains(name);
      if (!isTested) missing += name + " ";
    }
  }
  EXPECT_EQ(missing, "") << "add these countdowns and their journeys to whereSeen";
}

// Prints the countdowns that the journey in KESTROW_JOURNEY shows, and the seconds that each has left.
TEST(Turnover, WhereCountdownsAre) {
  if (environment("KESTROW_COUNTDOWNS").empty()) GTEST_SKIP();
  Screen::current().resize({1080, 1920});
  JourneyBed bed;
  Journey player{JourneyBed::frame};
  JourneyBed::openGame();
  std::set<Text> seen;
  int frame = 0;
  JourneyBed::afterFrame = [&] {
    // To save time, look for countdowns only in every fifth frame.
    ++frame;
    if (frame % 5 != 0) return;

    for (const auto& [name, timer] : visibleCountdowns()) {
      double left = timer->GetOnTimer();
      if (left <= 0) continue;

      bool isNew = seen.insert(name).second;
      if (isNew) printf("COUNTDOWN %s %s %g\n", name.c_str(), journeys()[0].c_str(), left);
    }
  };

  auto problem = player.play(journeys()[0]);
  if (problem) ADD_FAILURE() << *problem;
}
