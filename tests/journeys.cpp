// A journey can steer the server that it is played against:
//
//   do server stop                                  nobody answers any more; `start` opens it again
//   do server level 12                              any order of the server, see docs/server.md
//   do server answer /main {"error":1,"type":"…"}    the next request of this kind gets this answer
//   do server delay /static/bots.json 2             the next answer of this kind takes 2 s
//   do server edit /static/global.json "a": 1 => "a": 2      from now on this file reads so
//
// `do receive gadget:rare;ruby:5`: the server grants these prizes, and the client shows them.
// `do present ChestPopup` opens and fills one of the screens to which no way of the game leads.
// `do collect` taps on through the screens of awards.
// `do lit heroTab` and `do dark heroTab` expect so of the red dot there.
// `do hear Music_main`: this tune is on.
// `do look coins_2/_iconImage sprite shop/coins_2`: a template that looks as it does now would say so. Of several, all
// in order. `do home` closes one popup after the other, as a player would, until only the menu is left. When a journey
// ends, the client's whole state is the server's, every counter shows what the player owns, no text was missing,
// nothing threw and nothing covers the screen. One that ends otherwise on purpose says `do allow difference` (or
// `do allow difference ach_info`: of that alone) or `do allow overlay`.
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
#include "game/battle/boosters/battle_banners.h"
#include "game/battle/gadgets/ability_controller.h"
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
#include "game/shop/chests/chest_popups.h"
#include "game/shop/offers/offer_popups.h"
#include "game/shop/shop_requests.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "server/common/chat.h"
#include "server/common/prizes.h"
#include "tests/red_dots.h"
#include "tests/truth.h"

namespace fs = std::filesystem;

Text environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

List<Text> journeys() {
  if (auto chosen = environment("KESTROW_JOURNEY"); !chosen.empty()) return {chosen};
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
void edit(GameServer& server, const Text& path, const Text& change) {
  constexpr std::string_view arrow = " => ";
  auto middle = change.find(arrow);
  auto file = readFile(server.contentFolder() + path);
  auto place = middle == Text::npos ? middle : file.find(change.substr(0, middle));
  if (place == Text::npos) throw std::runtime_error("no such place in " + path);
  server.script(path, {.body = file.replace(place, middle, change.substr(middle + arrow.size()))}, 0);
}

void steer(GameServer& server, const Text& order) {
  std::istringstream words(order);
  Text verb, path, rest;
  words >> verb >> path;
  std::getline(words >> std::ws, rest);
  if (verb == "stop") server.stop();
  else if (verb == "start") server.start(server.port());
  else if (verb == "answer") server.script(path, {.body = rest});
  else if (verb == "delay") server.script(path, {.delay = std::stod(rest)});
  else if (verb == "edit") edit(server, path, rest);
  else server.order(order);
}

// Most popups have a close button, the others go on with a button of their own or with a tap anywhere.
void goHome() {
  constexpr int mostDialogs = 30;
  Journey player(JourneyBed::frame);
  for (int i = 0; i < mostDialogs; ++i) {
    player.step("pass 1");
    player.step("gone lockPanel 30");              // an answer that is late
    auto top = PopupManager::GetLastPopup();
    if (top && &top->dynamicType() == &MainPopup::type()) return;
    if (!top) continue;
    if (!Journey::findAll(Scene::current().root(), "Tooltip/bubble").empty()) player.step("tap Tooltip");
    auto offer = PopupManager::Get<OfferOncePopup>();
    if ((MainController::IsBattle || offer) && top == PopupManager::Get<ConfirmPopup>())
      player.step("tap _freeButton");      // really?
    else if (top == offer) player.step("tap _skipButton");
    else if (top->useCloseButton) player.step("tap closeButton");
    else if (auto own = top->object().first<Button>()) player.step("tap " + own->object().name);
    else player.step(Text("tap ") + top->dynamicType().name);
  }
  auto top = PopupManager::GetLastPopup();
  throw std::runtime_error(top ? Text("nobody can close ") + top->dynamicType().name : "the menu doesn't come back");
}

// Below something that he can see.
bool hasDot(const Text& path) {
  return std::ranges::any_of(Journey::findAll(Scene::current().root(), path),
                             [](const auto& place) { return place->template first<IndicatorComponent>() != nullptr; });
}

void expectDot(const Text& path, bool isLit) {
  constexpr double patience = 7;           // the game asks the server what his deeds have brought
  Journey player(JourneyBed::frame);
  player.step("wait " + path);
  player.pass(patience);
  if (hasDot(path) == isLit) return;
  throw std::runtime_error(fmt::format("{} has {} red dot; he is called by {}", path, isLit ? "no" : "a",
                                       fmt::join(RedDots::calling(), ", ")));
}

// Taps on through the screens of awards, until something else is on top.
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

// Waits until no answer is held back any more. A late state lacks the prizes that the server is about to grant, and
// would take them from the client again.
void awaitAnswersOnTheirWay() {
  Journey player(JourneyBed::frame);
  while (http::countHeldBack && http::countHeldBack() > 0) player.step("pass 0.1");
}

// As an answer would bring them; items are of a level that the player can wear.
void receive(GameServer& server, const Text& prizes) {
  awaitAnswersOnTheirWay();
  JsonPackData sent;
  server.change(
      [&] { sent.awards = grant(server, roll(server, prizes, std::max(server.player.main.profile->level - 2, 1))); });
  auto awards = readAnswer<JsonPackData>(writeJson(sent))->awards;
  for (const auto& award : awards) award->Init();
  run(TakeAwards(awards, CategoryType::reward, ReasonType::none));
}

// Over the hunt's window, in place of the page that it shows.
template <class Page>
Ref<Page> addHuntPage(const Text& name) {
  Text path = "Prefabs/Events/Hunt/" + name;
  run(AddressablesUtility::DownloadAsync<Template>(path));
  run(ShopServerData::Request());
  Journey(JourneyBed::frame).pass(1);
  auto& window = PopupManager::Get<HuntPopup>()->object();
  for (const auto& other : window.all<PopupPage>(true)) other->Show(false);
  auto page = TemplateOf<Page>(path).instantiate(window);
  page->Show(true);
  page->OnFront();
  return page;
}

void presentHuntShop() {
  auto page = addHuntPage<HuntShopPage>("ShopPage");
  page->Init(ShopServerData::Own()->chests_special.front());
}

void presentHuntQuests() {
  auto page = addHuntPage<HuntQuestPage>("QuestPage");
  page->Init();
  run([](this auto, Ref<QuestPopup> view) -> Task<> {
    auto& quests = QuestController::Instance();
    if (auto data = co_await quests.GetData(QuestType::arena); data && view) quests.Show(*view, data, QuestType::arena);
  }(page->object().first<QuestPopup>()));
}

// Below the events' level their banner opens no window.
void presentLevelLock() {
  auto& level = MainServerData::Own()->profile->level;
  auto trueLevel = std::exchange(level, 1);
  PopupManager::GetLastPopup()->get<EventPopup>()->UpdateMenu();
  level = trueLevel;
}

void presentGadgetBanner() {
  auto gadget = BattleController::Instance->GadgetController()->GetGadget(FigureType::fire);
  PopupManager::Get<BattleMatchPopup>()->GadgetScreen()->ShowBack(*gadget);
}

void hear(const Text& tune) {
  if (!SoundManager::IsPlayMusic(tune)) throw std::runtime_error("it isn't playing");
}

void look(const Text& line) {
  std::istringstream words(line);
  Text path, name, wanted, seen;
  words >> path >> name;
  std::getline(words, wanted);
  for (const auto& object : Journey::findAll(Scene::current().root(), path))
    for (const auto& component : object->components())
      eachField(component->dynamicType(), dynamic_cast<void*>(component.get()),
                [&](const Field& field, const void* owner) {
                  if (field.name == name) seen += " " + textOf(field.in(owner), field.type());
                });
  if (seen != wanted) throw std::runtime_error("it is" + (seen.empty() ? " nowhere" : seen));
}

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

// `do device push on`: from now on, what the server queues for this phone arrives.
Task<> deliverPushes(GameServer* server) {
  for (bool isOld = true;; isOld = false) {
    List<QueuedPush> queued;
    server->change([&] { queued = takePushes(server->player); });
    auto& push = Device::current().push;
    for (const auto& each : queued)
      if (!isOld && (each.topic.empty() || push.topics.has(each.topic)))
        push.received({{"keyword", each.keyword}, {"data_str", each.data_str}});
    co_await realSeconds(1);
  }
}

}  // namespace

JourneyBed::JourneyBed() {
  gameClock.driveByHand();
  server.order("level 1");
  OfferCustomSteps();
  SettleDevice();
  if (auto notch = environment("KESTROW_NOTCH"); !notch.empty()) SimulateSafeArea(enumOf<SimDevice>(notch));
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
  Journey::offer("lit", [](const Text& path) { expectDot(path, true); });
  Journey::offer("dark", [](const Text& path) { expectDot(path, false); });
  Journey::offer("home", [](const Text&) { goHome(); });
  listener_ = listenToLog([this](LogLevel level, const Text& line) {
    EXPECT_TRUE(level != LogLevel::exception || line == expectedFault) << line;
    EXPECT_FALSE(line.starts_with("Localize not found: ")) << line;
  });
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

// What is just going away may take a moment.
void JourneyBed::expectFreeScreen() const {
  if (allowed_.contains("overlay")) return;
  for (const char* cover : {"screenPanel", "lockPanel", "awaitPanel"})
    EXPECT_NO_THROW(Journey(frame).step(Text("gone ") + cover + " 3")) << cover;
}

void JourneyBed::expectTruth() {
  if (!MainServerData::Own()->IsMy || allowed_.contains("difference")) return;
  auto isAllowed = [this](const Text& line) {
    return std::ranges::any_of(
        allowed_, [&](const Text& what) { return what.starts_with("difference ") && line.contains(what.substr(11)); });
  };
  Journey(frame).pass(2);                  // what flies may land, and a last answer come
  for (const auto& line : untrueState(server)) EXPECT_TRUE(isAllowed(line)) << line;
  for (const auto& line : untrueCounters()) ADD_FAILURE() << line;
}
