// Tests the counters of the resource bar, icons that fly into them, and buttons with prices.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/ui/button.h"
#include "game/awards/award_screen.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/fly_group.h"
#include "game/ui/resources/resource_button.h"
#include "tests/english.h"
#include "tests/main_scene.h"

namespace {
// Records the amounts that arrive.
class Receiver : public IFlyReciever {
 public:
  COMPONENT(Receiver, IFlyReciever);
  Text seen;

  void FlyStart(uint64_t qty) override { seen += fmt::format("{}:", qty); }
  void FlyAdd(uint64_t qty) override { seen += fmt::format(" {}", qty); }
  void FlyStop() override { seen += " end"; }
};
DESCRIBE_COMPONENT(Receiver);

struct Resources : testing::Test, MainScene {
  // Returns the visible counters from left to right: "coins 1200, ruby 5"
  static Text counters() {
    Text all;
    for (const auto& pad : ResourceBar::Instance()->object().all<ChargeResourcePad>())
      all += fmt::format("{}{} {}", all.empty() ? "" : ", ", nameOf(pad->ResourceType()),
                         pad->object().first<Label>()->text());
    return all;
  }
  // Opens a popup that shows these resources.
  void openPopupWith(const List<ResourceType>& types) {
    PopupManager::Open<ConfirmPopup>(true)->resources = types;
    frames.run(1);
  }
  size_t countFlyingIcons() { return ResourceBar::Instance()->object().find("boxPoolFly")->children().size(); }

  Ref<SceneObject> somewhere = Screen::current().canvas().addChild("somewhere");  // the icons fly from here
};
}  // namespace

TEST_F(Resources, TheTopDialogsCountersInTheBarsOrder) {
  own(ResourceType::coins, 12'300);
  own(ResourceType::ruby, 5);
  main.energy = make<EnergyData>();
  main.energy->count = 25;
  main.energy->limit = 30;
  main.energy->EngineTime = 1e9;  // no energy must come back during the test
  auto& energyIsUsed = GlobalSettingData::Instance()->android_energy_state;

  const List<ResourceType> wanted = {ResourceType::ruby, ResourceType::none, ResourceType::coins, ResourceType::energy,
                                     ResourceType::ruby};
  energyIsUsed = false;
  openPopupWith(wanted);
  EXPECT_EQ(counters(), "coins 12.3K, ruby 5");
  energyIsUsed = true;
  openPopupWith(wanted);
  EXPECT_EQ(counters(), "energy 25/30, coins 12.3K, ruby 5");

  main.energy->count = 26;  // changed without a notification
  own(ResourceType::coins, 12'295);
  frames.run(1);
  EXPECT_EQ(counters(), "energy 26/30, coins 12.3K, ruby 5");
  openPopupWith({});
  EXPECT_EQ(counters(), "");
  energyIsUsed = false;
}

TEST_F(Resources, ACounterRunsToItsNewAmountBothWays) {
  own(ResourceType::coins, 10'000);
  openPopupWith({ResourceType::coins});
  own(ResourceType::coins, 14'000);
  frames.pass(0.25);
  auto halfway = counters();
  EXPECT_GT(halfway, "coins 11.5");
  EXPECT_LT(halfway, "coins 12.5");
  frames.pass(0.3);
  EXPECT_EQ(counters(), "coins 14K");

  own(ResourceType::coins, 20);
  frames.pass(0.4);
  EXPECT_NE(counters(), "coins 20");
  frames.pass(0.15);
  EXPECT_EQ(counters(), "coins 20");
}

// At most ten icons fly, and each brings a part of the amount.
TEST_F(Resources, AFlightBringsItsSharesOneByOne) {
  struct Case {
    uint64_t amount;
    Text seen;  // what the receiver records
    double seconds;
  } cases[] = {{0, "0: end", 0}, {3, "3: 1 1 1 end", 0.9}, {25, "25: 2 2 2 2 2 2 2 2 2 7 end", 1.6}};
  for (const auto& [amount, seen, seconds] : cases) {
    auto receiver = somewhere->addChild()->add<Receiver>();
    int ends = 0;
    ResourceBar::FlyTarget(ResourceType::star, somewhere, receiver->object(), amount, receiver, [&] { ++ends; });
    frames.pass(seconds - 0.01);
    EXPECT_EQ(ends, 0) << amount;
    frames.run(2);
    EXPECT_EQ(receiver->seen, seen);
    EXPECT_EQ(ends, 1) << amount;
    EXPECT_TRUE(receiver->OnBreakAction.empty());
    EXPECT_EQ(countFlyingIcons(), 0u);
  }

  // The receiver is hidden before all icons have arrived. That must end the flight, and destroying the receiver
  // later must not end it again.
  auto receiver = somewhere->addChild()->add<Receiver>();
  int ends = 0;
  ResourceBar::FlyTarget(ResourceType::star, somewhere, receiver->object(), 100, receiver, [&] { ++ends; });
  frames.pass(1.05);
  receiver->object().setActive(false);
  frames.pass(2);
  EXPECT_EQ(receiver->seen, "100: 10 10 10 10");
  receiver->object().destroy();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(countFlyingIcons(), 0u);
}

// The open popup shows only the counter of rubies. While coins fly, their counter must be visible, too.
TEST_F(Resources, AHiddenCounterAppearsForAGain) {
  own(ResourceType::ruby, 7);
  own(ResourceType::coins, 130);
  openPopupWith({ResourceType::ruby});
  auto flight = ResourceBar::FlyToResourceTask(ResourceType::coins, somewhere, 30);
  EXPECT_EQ(counters(), "coins 100, ruby 7");
  frames.pass(0.75);
  EXPECT_EQ(counters(), "coins 103, ruby 7");
  frames.pass(0.9);
  EXPECT_TRUE(flight.isDone());
  EXPECT_EQ(counters(), "coins 130, ruby 7");
  frames.pass(1.1);
  EXPECT_EQ(counters(), "ruby 7");

  // The counter leaves out the coins that are still flying, but never shows less than 0.
  ResourceBar::FlyToResource(ResourceType::coins, somewhere, 1000);
  EXPECT_EQ(counters(), "coins 0, ruby 7");

  // Nothing flies if the resource has no counter, or if there is no object from which the icons could start.
  EXPECT_TRUE(ResourceBar::FlyToResourceTask(ResourceType::premium, somewhere, 10).isDone());
  EXPECT_TRUE(ResourceBar::FlyToResourceTask(ResourceType::ruby, nullptr, 10).isDone());
}

// While 10 rubies fly to their counter, the player spends 5 rubies, and a popup without counters opens.
TEST_F(Resources, WhatIsSpentMeanwhileAndAnotherDialogDontDisturbAFlight) {
  own(ResourceType::ruby, 50);
  openPopupWith({ResourceType::ruby});
  auto flight = ResourceBar::FlyToResourceTask(ResourceType::ruby, somewhere, 10);
  EXPECT_EQ(counters(), "ruby 40");
  frames.pass(0.95);
  EXPECT_EQ(counters(), "ruby 43");
  own(ResourceType::ruby, 45);
  openPopupWith({});
  EXPECT_EQ(counters(), "ruby 38");
  frames.pass(0.9);
  EXPECT_TRUE(flight.isDone());
  EXPECT_EQ(counters(), "ruby 45");
  frames.pass(1.1);
  EXPECT_EQ(counters(), "");
}

TEST_F(Resources, APriceThatIsTooHighLeadsToTheShop) {
  addTemplate("price",
              "<Button size='100 100' frame='frames/button_positive' disabledFrame='frames/panel'><ResourcePad "
              "name='pad'/></Button>");
  auto button = TemplateOf<Button>("price").instantiate(Screen::current().canvas());
  auto pad = button->object().first<ResourcePad>();
  Text done;
  ResourceButton::OpenShopAction.set([&](ResourceType type) { done += "shop " + nameOf(type) + ", "; });

  // The player lacks 100 rubies. The button is grey, and leads to the shop. A second Create() replaces the first
  // action.
  own(ResourceType::ruby, 400);
  pad->Init(ResourceType::ruby, 500);
  auto guard = ResourceButton::Create(button, pad, [&] { done += "old, "; });
  guard = ResourceButton::Create(button, pad, [&] { done += "buy, "; });
  button->onClick();
  EXPECT_EQ(button->get<Image>()->sprite().name(), "panel");

  // Without the check of the price, the button always buys.
  guard->IsCheck(false);
  frames.run(1);
  EXPECT_EQ(button->get<Image>()->sprite().name(), "button_positive");
  button->onClick();

  // The player's state is loaded again, and now he has enough rubies.
  guard->IsCheck(true);
  main = MainPack();
  own(ResourceType::ruby, 500);
  button->onClick();
  EXPECT_EQ(done, "shop ruby, buy, buy, ");

  // A tap on the counter of a resource opens the shop, unless the shop doesn't sell that resource at the moment.
  done.clear();
  auto plus = ResourceBar::GetResourcePad(ResourceType::coins)->get<Button>();
  plus->onClick();
  ResourceBar::IsShopBarred = [](ResourceType type) { return type == ResourceType::coins; };
  plus->onClick();
  EXPECT_EQ(done, "shop coins, ");
  ResourceBar::IsShopBarred = [](ResourceType) { return false; };
  ResourceButton::OpenShopAction.clear();
}

// If you add a resource, this test tells you what is still missing (docs/howto.md). `shownElsewhere` lists what
// may be missing for some resources, because the game shows them in another way.
TEST_F(Resources, WhateverCanBeWonIsCountedShownAndNamed) {
  const Map<Text, Text> shownElsewhere{{"booster", " stock counter"},
                                       {"common_resource", " counter"},
                                       {"premium", " stock icon counter slot"},
                                       {"valor_marks", " slot"},
                                       {"rating_booster", " counter"},
                                       {"gold_parts", " counter"},
                                       {"tal_pcs", " counter"},
                                       {"hunt_trophy", " stock"},
                                       {"event_tickets", " icon counter slot"},
                                       {"gloves_resource", " icon counter slot"},
                                       {"artifact_part", " stock icon counter"},
                                       {"free_spins", " slot"},
                                       {"airstrikes", " icon counter slot"},
                                       {"trophies", " slot"},
                                       {"legendary_part", " icon counter"}};
  English english(frames);
  for (auto type : valuesOf<ResourceType>()) {
    auto award = Enums::ResourceToAward(type);
    if (award == AwardType::none) continue;

    Text missing;
    auto need = [&](const char* what, bool exists) {
      if (!exists) missing += Text(" ") + what;
    };
    need("stock", main.ResourceField(type) || type == ResourceType::clan_tokens);
    need("icon", IconSetting::Icons().resourcePad.Get(type).exists());
    need("counter", ResourceBar::HasPad(type));
    need("slot", GameSetting::Slots().GetResource(award).exists());
    need("screen", AwardScreen::HasScreen(award));
    need("name", !LocalizeKey::GetResourceName(type).starts_with("RESOURCE."));

    auto exception = shownElsewhere.find(nameOf(type));
    Text mayMiss = exception == shownElsewhere.end() ? "" : exception->second;
    EXPECT_EQ(missing, mayMiss) << nameOf(type);
  }
}
