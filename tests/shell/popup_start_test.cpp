// Tests the popups of the start, the lock during requests, the loading overlays and the confirmation, in the game's
// main scene.
#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/draw/label.h"
#include "engine/net/http.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "game/core/const.h"
#include "game/net/network_controller.h"
#include "game/shell/start/download_popup.h"
#include "game/shell/start/start_popups.h"
#include "game/ui/loading/disconnect_popup.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "tests/main_scene.h"

namespace {
struct StartDialogs : testing::Test, MainScene {
  StartDialogs() { http::decideOnline(true); }
  ~StartDialogs() override { http::decideOnline({}); }

  bool IsSeen(std::string_view name) { return scene->find(name)->isActive(); }
  void Press(const Ref<SceneObject>& button) {
    frames.pass(0.4);
    input.tap(Screen::current().toPixels(button->worldPosition()));
  }
  void Press(std::string_view name) { Press(PopupManager::GetLastPopup()->object().find(name)); }
};
}  // namespace

TEST_F(StartDialogs, ARequestLocksTheScreenAndShowsWhenItTakesLong) {
  EXPECT_FALSE(IsSeen("lockPanel"));
  auto look = [&] { return std::pair(IsSeen("lockPanel"), IsSeen("awaitPanel")); };
  NetworkController::RequestAction(true);
  frames.pass(0.4);
  EXPECT_EQ(look(), std::pair(true, false));
  frames.pass(0.2);
  EXPECT_EQ(look(), std::pair(true, true));
  NetworkController::RequestAction(false);
  EXPECT_EQ(look(), std::pair(false, false));

  // With two requests, the screen is unlocked after the second answer.
  NetworkController::RequestAction(true);
  NetworkController::RequestAction(true);
  NetworkController::RequestAction(false);
  frames.pass(5);
  EXPECT_EQ(look(), std::pair(true, true));
  NetworkController::RequestAction(false);
  EXPECT_EQ(look(), std::pair(false, false));

  // Without a network, DisconnectPopup tells the player that the game is offline. So the sign for a running
  // request stays hidden.
  frames.run(1);
  NetworkController::RequestAction(true);
  for (bool isOnline : {false, true, false}) {
    http::decideOnline(isOnline);
    frames.pass(5);
    EXPECT_EQ(look(), std::pair(true, isOnline));
  }
}

TEST_F(StartDialogs, TheLostConnectionIsToldOnce) {
  http::decideOnline(false);
  NetworkController::OfflineAction();
  auto popup = PopupManager::Get<DisconnectPopup>();
  NetworkController::OfflineAction();
  EXPECT_EQ(PopupManager::GetLastPopup(), Ref<Popup>(popup));
  frames.pass(5);
  EXPECT_TRUE(popup);
  http::decideOnline(true);
  frames.pass(2.1);
  EXPECT_FALSE(popup);
  EXPECT_FALSE(PopupManager::GetLastPopup());
}

TEST_F(StartDialogs, AFailedDownloadIsTriedAgain30SecondsLater) {
  auto progress = make<DownloadProgress>();
  auto popup = PopupManager::Open<DownloadPopup>();
  popup->Init(progress);
  progress->AddWait(4);
  progress->SubWait();
  progress->SubWait();
  EXPECT_EQ(popup->object().first<Slider>()->value(), 0.5f);

  List<double> tries;
  progress->clickRetry.add([&] { tries.push_back(gameClock.real); });
  progress->Error();
  EXPECT_TRUE(IsSeen("_loadRetrySwitch"));
  frames.pass(10);
  progress->Error();  // another failure begins the 30 seconds anew
  frames.pass(29.5);
  EXPECT_TRUE(tries.empty());
  frames.pass(2);
  EXPECT_EQ(tries.size(), 1u);
  frames.pass(60);
  EXPECT_EQ(tries.size(), 1u);  // the next try needs another failure

  popup->Init(make<DownloadProgress>());
  EXPECT_FALSE(IsSeen("_loadRetrySwitch"));
  EXPECT_EQ(popup->object().first<Slider>()->value(), 0.5f) << "the progress must never go back";
  popup->Close();
  frames.run(2);
  progress->SubWait();  // the download can continue without its popup
  progress->Error();
}

TEST_F(StartDialogs, ThePlayerIsSentToTheStoreToldTheDownloadsSizeAndAskedForConsent) {
  Device::reset();
  auto version = PopupManager::Open<NewVersionPopup>();
  Press("_marketButton");

  // The popup is hidden and shown again. After that, one press must still open the store once, not twice.
  version->object().setActive(false);
  version->object().setActive(true);
  Press("_marketButton");
  EXPECT_EQ(Device::current().openedLinks.all(), (List<Text>{Const::MARKET_URL, Const::MARKET_URL}));
  PopupManager::CloseAll();

  for (auto [bytes, text] : std::map<uint64_t, Text>{
           {0, "0MB"}, {1, "1MB"}, {1048576, "1MB"}, {1048577, "2MB"}, {UINT64_MAX, "17592186044416MB"}}) {
    auto popup = PopupManager::Open<DownloadConfirmPopup>(true);
    popup->Init(bytes, {});
    EXPECT_EQ(popup->object().find("sizeText")->get<Label>()->text(), text);
  }
  Press("updateButton");
  EXPECT_FALSE(PopupManager::GetLastPopup());

  // The popup closes only if the player has agreed.
  auto privacy = PopupManager::Open<PrivacyPolicyPopup>();
  Press("_agreeButton");
  EXPECT_TRUE(privacy);
  Press("_agreeToggle");
  Press("_agreeToggle");
  Press("_agreeButton");
  EXPECT_TRUE(privacy);
  Press("_agreeToggle");
  Press("_agreeButton");
  EXPECT_FALSE(privacy);
}

TEST_F(StartDialogs, TheConfirmationKnowsWhetherThePlayerAgreed) {
  List<Text> heard;
  auto open = [&] {
    auto popup = PopupManager::Open<ConfirmPopup>();
    popup->CloseAction.add(
        [&](Ref<Popup> closed) { heard.push_back(static_cast<ConfirmPopup&>(*closed).IsAgree ? "yes" : "no"); });
    return popup;
  };
  open()->InitFree([&] { heard.push_back("never"); }, "Go");
  frames.pass(0.5);
  Press(scene->find("closeButton"));  // the button has moved to the corner of the popup
  EXPECT_EQ(heard, (List<Text>{"no"}));

  auto popup = open();
  popup->InitFree([&] { heard.push_back("never"); }, "Go");
  popup->InitFree([&] { heard.push_back("free"), popup->Close(); }, "Go");
  Press("_freeButton");
  EXPECT_EQ(heard, (List<Text>{"no", "free", "yes"}));
  heard.clear();

  // As long as the player can't pay the price, the button opens the shop instead of buying.
  ResourceButton::OpenShopAction.set([&](ResourceType type) { heard.push_back("shop " + nameOf(type)); });
  popup = open();
  popup->InitBuy([&] { heard.push_back("bought"), popup->Close(); }, ResourceType::ruby, 500);
  Press("_priceButton");
  own(ResourceType::ruby, 500);
  Press("_priceButton");
  EXPECT_EQ(heard, (List<Text>{"shop ruby", "bought", "yes"}));
  ResourceButton::OpenShopAction.clear();
  heard.clear();

  popup = open();
  popup->InitSell([&] { heard.push_back("sold"), popup->Close(); }, ResourceType::coins, 12300);
  EXPECT_EQ(popup->object().find("resText")->get<Label>()->text(), "+12.3K");
  Press("_priceButton");

  // The button is still visible for a moment, but no longer reacts.
  auto place = scene->find("_priceButton")->worldPosition();
  input.tap(Screen::current().toPixels(place));
  EXPECT_EQ(heard, (List<Text>{"sold", "no"}));  // "no", because InitSell() doesn't set IsAgree
  frames.pass(0.2);
  EXPECT_FALSE(scene->find("_priceButton"));
}

TEST_F(StartDialogs, TheLoadingOverlayIsSeenOnlyWhenItLasts) {
  auto look = [&] { return std::tuple(IsSeen("screenPanel"), IsSeen("_picture"), Scene::current().keepsPicture); };
  std::optional<Loading> first(std::in_place), second;
  frames.run(2);
  EXPECT_EQ(look(), std::tuple(true, false, false));
  PopupManager::Open<NewVersionPopup>();  // opens behind the overlay, so the player still sees the screen from before
  frames.run(1);
  EXPECT_EQ(look(), std::tuple(true, false, true));
  frames.pass(0.6);
  EXPECT_EQ(look(), std::tuple(true, true, false));

  // The overlay must stay visible if a second one begins before the first has ended, or right after it.
  second.emplace();
  first.reset();
  EXPECT_EQ(look(), std::tuple(true, true, false));
  second.reset();
  first.emplace();
  EXPECT_EQ(look(), std::tuple(true, true, false));
  first.reset();
  EXPECT_EQ(look(), std::tuple(false, false, false));
}

// The popup under the loading overlay has changed. So a tap right after the overlay doesn't count, because the player
// can't have seen the new popup yet.
TEST_F(StartDialogs, WhatTheOverlayLeavesBehindIsNewToThePlayer) {
  PopupManager::Open<DownloadConfirmPopup>();
  frames.pass(0.5);
  {
    Loading loading;
    PopupManager::Open<DownloadConfirmPopup>();
    frames.pass(0.4);
  }
  frames.run(1);
  auto button =
      Screen::current().toPixels(PopupManager::GetLastPopup()->object().find("updateButton")->worldPosition());
  EXPECT_FALSE(input.acceptsTouch(button));
  frames.pass(0.4);
  EXPECT_TRUE(input.acceptsTouch(button));
}

TEST_F(StartDialogs, TheLoadingOverlayFollowsItsDownload) {
  auto handler = make<AddressableHandler>();
  handler->Add(make<ContentDownload>(List<Ptr<Transfer>>{make<Transfer>(25)}, 100));
  ScreenLoading::SetHandler(handler);
  std::optional<Loading> loading(std::in_place);  // this forgets what was there before
  frames.pass(1);
  EXPECT_TRUE(IsSeen("screenPanel"));
  EXPECT_FALSE(IsSeen("_slider"));
  ScreenLoading::SetHandler(handler);
  frames.run(5);
  EXPECT_TRUE(IsSeen("_slider"));
  EXPECT_EQ(scene->find("_slider")->get<Slider>()->value(), 0.25f);
  loading.reset();
  EXPECT_FALSE(IsSeen("screenPanel"));
}
