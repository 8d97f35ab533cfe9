// Draws pictures of the popups of the start and the menu, for people to look at. They go to the folder that
// KESTROW_PICTURES names. If it isn't set, nothing is drawn.
#include <gtest/gtest.h>

#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/net/http.h"
#include "game/shell/start/download_popup.h"
#include "game/shell/start/start_popups.h"
#include "game/ui/loading/disconnect_popup.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/popups/popup_scena_data.h"
#include "tests/frames.h"

TEST(PopupPictures, Draw) {
  const char* folder = std::getenv("KESTROW_PICTURES");
  if (!folder) GTEST_SKIP();
  Frames frames;
  ResetSingletons();
  Renderer renderer({.pixels = {1080, 1920}, .offscreen = true});
  Template("Prefabs/MainScene").instantiate(Screen::current().canvas());
  PopupLoader::Instance().Initialization();
  auto saveNow = [&](const Text& name) { EXPECT_TRUE(renderer.savePicture(Text(folder) + "/" + name + ".png")); };
  auto save = [&](const Text& name) {
    frames.pass(1);
    saveNow(name);
  };
  // Saves three pictures of a popup that is moving.
  auto saveMovement = [&](const Text& name) {
    for (int i = 0; i < 3; ++i) {
      frames.run(3);
      saveNow(name + std::to_string(i));
    }
  };

  // The popups at the start of the game.
  auto progress = make<DownloadProgress>();
  auto download = PopupManager::Open<DownloadPopup>();
  download->Init(progress);
  progress->AddWait(5);
  for (int i = 0; i < 3; ++i) progress->SubWait();
  save("download");
  progress->Error();
  save("download_retry");

  PopupManager::Open<NewVersionPopup>();
  saveMovement("opening");
  save("new_version");
  PopupManager::Close<NewVersionPopup>();
  saveMovement("closing");

  PopupManager::Open<DownloadConfirmPopup>()->Init(34'000'000, {});
  save("download_confirm");
  PopupManager::Close<DownloadConfirmPopup>();

  PopupManager::Open<PrivacyPolicyPopup>();
  save("privacy");
  PopupManager::Close<PrivacyPolicyPopup>();

  // A question, with each kind of button.
  auto confirm = PopupManager::Open<ConfirmPopup>();
  confirm->SetTitle("Leave the bundle?");
  confirm->SetMessage("It will be untied and put back on the shelf.");
  confirm->InitFree({}, "Leave it");
  save("confirm_free");
  confirm->InitSell({}, ResourceType::gadget_tokens, 12);
  save("confirm_sell");
  confirm->InitBuy({}, ResourceType::ruby, 250);
  save("confirm_buy");
  PopupManager::Close<ConfirmPopup>();

  // The popup for a lost connection closes by itself when the network is back.
  http::decideOnline(false);
  PopupManager::Open<DisconnectPopup>();
  save("disconnect");
  http::decideOnline({});
  frames.pass(2.1);
  EXPECT_FALSE(PopupManager::Get<DisconnectPopup>());

  // The screens that cover the game while it loads or waits.
  {
    Loading loading;
    frames.pass(1);
    save("loading");
  }
  WaitScreen waiting;
  frames.pass(1);
  save("waiting");
  PopupManager::CloseAll();
  ResetSingletons();
}
