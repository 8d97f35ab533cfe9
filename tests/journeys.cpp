// Adds `do` steps to the journeys that the tests play. Some of them steer the server:
//
//   do server stop                       stops the server, so that the client gets no answers; `start` starts it again
//   do server level 12                   any order of the server, see docs/server.md
//   do server answer /main {"error":1,"type":"…"}            answers the next request of this kind with this text
//   do server delay /static/bots.json 2                      delays the next answer of this kind by 2 seconds
//   do server edit /static/global.json "a": 1 => "a": 2      replaces a text in this file from now on
//
// The others act in the client, or expect something there:
//
//   do receive gadget:rare;ruby:5        grants these prizes in the server, and shows them in the client
//   do present ChestPopup                shows a screen that the game itself never opens, see present()
//   do collect                           taps on the awards that are shown, until the last one has closed
//   do home                              closes one popup after the other, until only the main menu is open
//   do device push on                    from now on, this phone gets the pushes that the server sends
//   do device ads none                   any state of the phone that game/dev/custom_steps.cpp lists
//   do lit heroTab                       fails if this object has no red dot
//   do dark heroTab                      fails if this object has a red dot
//   do hear Music_main                   fails if this music isn't playing
//   do look coins_2/_iconImage sprite shop/coins_2           fails if this field of the object has another value
//
// At the end of a journey, the client's state must equal the server's, every counter must show what the player owns,
// and nothing may cover the screen. If a journey ends otherwise on purpose, it says so:
//
//   do allow difference                  the client's state may differ from the server's
//   do allow difference ach_info         only differences with "ach_info" in them are allowed
//   do allow overlay                     something may cover the screen
#include "tests/journeys.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <sstream>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"
#include "engine/task/waits.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "game/awards/award_controler.h"
#include "game/awards/award_screen.h"
#include "game/battle/battle_controller.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/gadgets/battle_gadget_screen.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/sound_manager.h"
#include "game/dev/custom_steps.h"
#include "game/dev/sim_device.h"
#include "game/events/event_award_screens.h"
#include "game/events/hunt/hunt_extra_pages.h"
#include "game/events/hunt/hunt_popup.h"
#include "game/hero/gloves/gloves_award_screens.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/progress/quests/quest_controller.h"
#include "game/progress/quests/quest_popup.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/shell/start/start_popups.h"
#include "game/shop/offers/offer_popups.h"
#include "game/shop/shop_award_screens.h"
#include "game/shop/shop_requests.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "server/common/chat.h"
#include "server/common/prizes.h"
#include "tests/red_dots.h"
#include "tests/state_check.h"

namespace fs = std::filesystem;

Text environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

List<Text> journeys() {
  auto chosen = environment("KESTROW_JOURNEY");
  if (!chosen.empty()) return {chosen};

  List<Text> files;
  for (const auto& file : fs::directory_iterator("tests/journeys")) files.push_back(file.path());
  std::sort(files.begin(), files.end());
  return files;
}

Text testName(const Text& file) {
  Text name = fs::path(file).stem();
  std::ranges::replace_if(name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
  return name;
}

namespace {
// Replaces a text in a file that the server sends. `change` is "old text => new text".
void edit(GameServer& server, const Text& path, const Text& change) {
  constexpr std::string_view arrow = " => ";
  constexpr int forever = 0;
  auto arrowPlace = change.find(arrow);
  if (arrowPlace == Text::npos) throw std::runtime_error("the step needs \" => \" between the old and the new text");

  auto oldText = change.substr(0, arrowPlace);
  auto newText = change.substr(arrowPlace + arrow.size());
  auto file = readFile(server.contentFolder() + path);
  auto place = file.find(oldText);
  if (place == Text::npos) throw std::runtime_error("no such place in " + path);

  file.replace(place, oldText.size(), newText);
  server.script(path, {.body = file}, forever);
}

// Carries out `do server …`, for example `do server stop`.
void steer(GameServer& server, const Text& order) {
  std::istringstream words(order);
  Text verb, path, rest;
  words >> verb >> path >> std::ws;
  std::getline(words, rest);

  if (verb == "stop") server.stop();
  else if (verb == "start") server.start(server.port());
  else if (verb == "answer") server.script(path, {.body = rest});
  else if (verb == "delay") server.script(path, {.delay = std::stod(rest)});
  else if (verb == "edit") edit(server, path, rest);
  else server.order(order);
}

// Returns the step that closes this popup. Most popups have a close button. Others have a button that leads on, or
// close after a tap anywhere.
Text stepToClose(Popup& popup) {
  // If the player leaves a battle or a special offer, the game asks for a confirmation. _freeButton confirms it.
  auto offer = PopupManager::Get<OfferOncePopup>();
  bool isQuestion = &popup == PopupManager::Get<ConfirmPopup>().get();
  bool isAboutLeaving = isQuestion && (MainController::IsBattle || offer);
  if (isAboutLeaving) return "tap _freeButton";

  if (&popup == offer.get()) return "tap _skipButton";
  if (popup.useCloseButton) return "tap closeButton";

  auto button = popup.object().first<Button>();
  if (button) return "tap " + button->object().name;
  return Text("tap ") + popup.dynamicType().name;
}

// Carries out `do home`.
void goHome() {
  constexpr int mostPopups = 30;
  Journey player(JourneyBed::frame);
  for (int i = 0; i < mostPopups; ++i) {
    player.step("pass 1");
    player.step("gone lockPanel 30");  // the screen is locked while the client waits for an answer

    auto top = PopupManager::GetLastPopup();
    if (!top) continue;
    bool isMenu = &top->dynamicType() == &MainPopup::type();
    if (isMenu) return;

    bool hasTooltip = !Journey::findAll(Scene::current().root(), "Tooltip/bubble").empty();
    if (hasTooltip) player.step("tap Tooltip");
    player.step(stepToClose(*top));
  }

  auto top = PopupManager::GetLastPopup();
  if (!top) throw std::runtime_error("the menu doesn't come back");
  throw std::runtime_error(Text("nobody can close ") + top->dynamicType().name);
}

// Returns whether one of the visible objects of this path has a red dot.
bool hasDot(const Text& path) {
  for (const auto& object : Journey::findAll(Scene::current().root(), path))
    if (object->first<IndicatorComponent>()) return true;
  return false;
}

// Carries out `do lit` and `do dark`.
void expectDot(const Text& path, bool isLit) {
  // Some red dots depend on the server. They change only when the client has loaded the player's state again, up
  // to 7 seconds after the player's action.
  constexpr double secondsToRefresh = 7;
  Journey player(JourneyBed::frame);
  player.step("wait " + path);
  player.pass(secondsToRefresh);
  if (hasDot(path) == isLit) return;

  const char* found = isLit ? "no" : "a";
  List<Text> signals = RedDots::litSignals();
  throw std::runtime_error(
      fmt::format("{} has {} red dot; these signals are on: {}", path, found, fmt::join(signals, ", ")));
}

// Carries out `do collect`.
void collectAwards() {
  constexpr int mostTaps = 40;
  Journey player(JourneyBed::frame);
  for (int i = 0; i < mostTaps; ++i) {
    player.step("pass 1");
    auto top = PopupManager::GetLastPopup();
    if (!top || !top->get<AwardScreen>()) return;
    player.step("tap AwardScreen");
  }
  throw std::runtime_error("the awards don't end");
}

// Waits until all answers have arrived that a test delays on purpose. Call this before you grant prizes. A delayed
// answer contains the old amounts, which would replace the new ones in the client.
void awaitDelayedAnswers() {
  Journey player(JourneyBed::frame);
  while (http::countHeldBack && http::countHeldBack() > 0) player.step("pass 0.1");
}

// Carries out `do receive`.
void receive(GameServer& server, const Text& prizes) {
  awaitDelayedAnswers();

  JsonPackData sent;
  server.change([&] {
    // roll() may choose items up to two levels above `prizeLevel`. From level 3 on, the player can wear them all.
    int prizeLevel = std::max(server.player.main.profile->level - 2, 1);
    sent.awards = grant(server, roll(server, prizes, prizeLevel));
  });

  // The client reads the prizes from text, as it does with any answer.
  auto awards = readAnswer<JsonPackData>(writeJson(sent))->awards;
  for (const auto& award : awards) award->Init();
  run(TakeAwards(awards, CategoryType::reward, ReasonType::none));
}

// Shows a page in the hunt's popup, and hides the page that was there. The popup must be open.
template <class Page>
Ref<Page> addHuntPage(const Text& name) {
  Text path = "Prefabs/Events/Hunt/" + name;
  run(AddressablesUtility::DownloadAsync<Template>(path));
  run(ShopServerData::Request());
  Journey(JourneyBed::frame).pass(1);

  auto& window = PopupManager::Get<HuntPopup>()->object();
  for (const auto& other : window.all<PopupPage>(/*alsoHidden=*/true)) other->Show(false);

  auto page = TemplateOf<Page>(path).instantiate(window);
  page->Show(true);
  page->OnFront();
  return page;
}

void presentHuntShop() {
  auto page = addHuntPage<HuntShopPage>("ShopPage");
  page->Init(ShopServerData::Own()->chests_special.front());
}

Task<> showArenaQuests(Ref<QuestPopup> view) {
  auto& quests = QuestController::Instance();
  auto data = co_await quests.GetData(QuestType::arena);
  if (data && view) quests.Show(*view, data, QuestType::arena);
}

void presentHuntQuests() {
  auto page = addHuntPage<HuntQuestPage>("QuestPage");
  page->Init();
  run(showArenaQuests(page->object().first<QuestPopup>()));
}

// Shows the popup of an event as it looks while the player's level is too low for events. A journey can't open it
// at such a level, because the button in the menu is locked.
void presentLevelLock() {
  auto& level = MainServerData::Own()->profile->level;
  auto trueLevel = level;
  level = 1;
  PopupManager::GetLastPopup()->get<EventPopup>()->UpdateMenu();
  level = trueLevel;
}

// Shows the banner of a gadget. It is part of the battle's screen, but battles never show it.
void presentGadgetBanner() {
  auto gadget = BattleController::Instance->GadgetController()->GetGadget(FigureType::fire);
  auto battle = PopupManager::Get<BattleMatchPopup>();
  battle->HideTurn();  // as at the start of each move
  battle->GadgetScreen()->ShowBack(*gadget);
}

// Carries out `do hear`.
void hear(const Text& tune) {
  if (!SoundManager::IsPlayMusic(tune)) throw std::runtime_error("it isn't playing");
}

// `do look OBJECT FIELD VALUE`: expects that a field has this value, written as in a template. If several objects
// or components have the field, the line has all their values in order.
void look(const Text& line) {
  std::istringstream words(line);
  Text path, fieldName, expected;
  words >> path >> fieldName;
  std::getline(words, expected);  // begins with the space before the first value

  Text found;
  auto addValue = [&](const Field& field, const void* owner) {
    if (field.name == fieldName) found += " " + textOf(field.in(owner), field.type());
  };
  for (const auto& object : Journey::findAll(Scene::current().root(), path))
    for (const auto& component : object->components())
      eachField(component->dynamicType(), dynamic_cast<void*>(component.get()), addValue);

  if (found == expected) return;
  if (found.empty()) throw std::runtime_error("it is nowhere");
  throw std::runtime_error("it is" + found);
}

// `do present`: shows a screen that journeys can't reach, because the game itself never opens it.
void present(const Text& screen) {
  auto chest = make<AwardItem>(AwardType::chest, 1);
  chest->ChestType = ChestType::ruby_equipment;
  if (screen == "ChestPopup") PopupManager::Open<ChestPopup>()->Init(chest, {});
  else if (screen == "ScreenMeteoritePopup")
    PopupManager::Open<ScreenMeteoritePopup>()->Init(make<AwardItem>(AwardType::gold_parts, 6), {});
  else if (screen == "ScreenGlovesPopup")
    PopupManager::Open<ScreenGlovesPopup>()->Init(make<AwardItem>(AwardType::gloves, 7), {});
  else if (screen == "DownloadConfirmPopup") PopupManager::Open<DownloadConfirmPopup>()->Init(34'000'000, {});
  else if (screen == "PrivacyPolicyPopup") PopupManager::Open<PrivacyPolicyPopup>();
  else if (screen == "HuntShopPage") presentHuntShop();
  else if (screen == "HuntQuestPage") presentHuntQuests();
  else if (screen == "level lock") presentLevelLock();
  else if (screen == "BattleGadgetScreen") presentGadgetBanner();
  else throw std::runtime_error("a journey finds its own way to " + screen);
}

// Returns the pushes that the server has queued, and empties the queue.
List<QueuedPush> takeQueuedPushes(GameServer& server) {
  List<QueuedPush> queued;
  server.change([&] { queued = takePushes(server.player); });
  return queued;
}

// Carries out `do device push on`. Pushes that the server has queued earlier are dropped.
Task<> deliverPushes(GameServer* server) {
  takeQueuedPushes(*server);
  while (true) {
    co_await realSeconds(1);

    auto& device = Device::current().push;
    for (const auto& push : takeQueuedPushes(*server)) {
      bool isForThisPhone = push.topic.empty() || device.topics.has(push.topic);
      if (isForThisPhone) device.received({{"keyword", push.keyword}, {"data_str", push.data_str}});
    }
  }
}

}  // namespace

JourneyBed::JourneyBed() {
  gameClock.driveByHand();
  server.order("level 1");
  SettleDevice();  // the player has given his consent, and can choose XX, a made-up language for tests
  auto notch = environment("KESTROW_NOTCH");  // the name of a phone with a notch, such as iPhoneX
  if (!notch.empty()) SimulateSafeArea(enumOf<SimDevice>(notch));

  OfferCustomSteps();  // the `do` steps of the game itself
  offerSteps();

  listener_ = listenToLog([this](LogLevel level, const Text& line) {
    EXPECT_TRUE(level != LogLevel::exception || line == expectedFault) << line;
    EXPECT_FALSE(line.starts_with("Localize not found: ")) << line;
  });
}

void JourneyBed::offerSteps() {
  Journey::offer("allow", [this](const Text& what) { allowed_.insert(what); });
  Journey::offer("server", [this](const Text& order) { steer(server, order); });
  Journey::offer("receive", [this](const Text& prizes) { receive(server, prizes); });
  Journey::offer("device", [this](const Text& state) {
    if (state == "push on") pushes_ = Routine(deliverPushes(&server));
    else SetDevice(state);
  });
  Journey::offer("present", present);
  Journey::offer("hear", hear);
  Journey::offer("look", look);
  Journey::offer("collect", [](const Text&) { collectAwards(); });
  Journey::offer("lit", [](const Text& path) { expectDot(path, /*isLit=*/true); });
  Journey::offer("dark", [](const Text& path) { expectDot(path, /*isLit=*/false); });
  Journey::offer("home", [](const Text&) { goHome(); });
}

JourneyBed::~JourneyBed() {
  pushes_.stop();
  afterFrame = nullptr;
  http::forgetAll();
  Scene::current().clear();
}

void JourneyBed::openGame() { Template("Prefabs/StartScene").instantiate(Screen::current().canvas()); }

void JourneyBed::frame(double length) {
  gameClock.advance(length);
  Scene::current().frame();
  if (afterFrame) afterFrame();
}

void JourneyBed::expectFreeScreen() const {
  if (allowed_.contains("overlay")) return;

  // Each object that covers the screen gets 3 seconds to fade out.
  for (const char* cover : {"screenPanel", "lockPanel", "awaitPanel"})
    EXPECT_NO_THROW(Journey(frame).step(Text("gone ") + cover + " 3")) << cover;
}

// Returns whether the journey allows this difference. A step "do allow difference WORD" allows every line that
// contains WORD.
bool JourneyBed::allowsDifference(const Text& line) const {
  constexpr std::string_view prefix = "difference ";
  for (const auto& allowed : allowed_) {
    if (!allowed.starts_with(prefix)) continue;
    if (line.contains(allowed.substr(prefix.size()))) return true;
  }
  return false;
}

void JourneyBed::expectServersState() {
  bool hasState = MainServerData::Own()->IsMy;
  bool allowsEverything = allowed_.contains("difference");
  if (!hasState || allowsEverything) return;

  Journey(frame).pass(2);  // until prizes have reached their counters, and the last answer has arrived
  for (const auto& line : differencesFromServer(server)) EXPECT_TRUE(allowsDifference(line)) << line;
  for (const auto& line : wrongCounters()) ADD_FAILURE() << line;
}
