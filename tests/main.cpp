#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "engine/scene/scene.h"
#include "engine/ui/input.h"
#include "game/core/const.h"
#include "game/core/singleton_component.h"
#include "game/map/places/map_premium_collect.h"
#include "game/player/main_server_data.h"
#include "game/services/account/game_center.h"
#include "game/services/notifications/announce.h"
#include "game/shell/main_controller.h"
#include "game/ui/resources/resource_button.h"
#include "tests/fresh_data.h"

namespace {
// Lets each test begin as if the program had just started on a new device. So a test gives the same result alone and
// after others.
class FreshStart : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override { data_.emplace(); }

  void OnTestEnd(const testing::TestInfo&) override {
    http::forgetAll();
    SingletonComponents::DestroyAll();
    Scene::current().clear();
    ResetSingletons();

    // The values that the game keeps until the program ends.
    *MainServerData::Own() = MainPack();
    MainServerData::IsFirstLogin = true;
    MainController::IsEndInitialization = false;
    Announce::_showTime = 0;
    MapPremiumCollect::EngineCollectTime = -60;  // so long ago that the player can collect again at once
    GameCenter::Initialization();  // forgets the player's account
    ResourceButton::OpenShopAction.clear();
    Const::Reset();
    Const::chosenLanguage = {};

    forgetTouches();
    Device::reset();
    Screen::current().setSafeMargins(0, 0, 0, 0);
    Screen::current().resize(Screen::design);
    data_.reset();
  }

  // Lets the first touch of the next test count. `input` remembers which controls were on the screen, and ignores
  // touches on a control that has replaced another one less than 0.3 seconds ago. So this function lets `input`
  // remember the empty screen at a time that is long past.
  static void forgetTouches() {
    constexpr double longAgo = -1000;
    gameClock = Clock();
    gameClock.driveByHand();
    gameClock.advance(longAgo);
    input.cancelAll();
    input.rememberControls();
    gameClock = Clock();
  }

  std::optional<FreshData> data_;
};
}  // namespace

int main(int count, char** values) {
  FreshData data;  // keeps the tests away from the player's own files
  testing::InitGoogleTest(&count, values);
  testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
  return RUN_ALL_TESTS();
}
