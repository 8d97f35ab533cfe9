// With KESTROW_PICTURES set to a folder, the dialogs of the shell are drawn there to be looked at.
#include <gtest/gtest.h>

#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "game/core/const.h"
#include "game/shell/download_popup.h"
#include "game/shell/popup_loader.h"
#include "game/shell/popup_manager.h"
#include "game/shell/popup_scena_data.h"
#include "game/shell/start_popups.h"
#include "tests/frames.h"

// Walks the shell's dialogs through their states in an offscreen main scene and writes a picture
// of each. Nothing compares the pictures; the expectations only check that each one was saved.
TEST(PopupPictures, Draw) {
  const char* folder = std::getenv("KESTROW_PICTURES");
  if (!folder) GTEST_SKIP();
  Frames frames;
  ResetSingletons();
  Renderer renderer({.pixels = {1080, 1920}, .offscreen = true});
  Template("Prefabs/MainScene").instantiate(Screen::current().canvas());
  PopupLoader::Instance().Initialization();
  // Lets time pass before the picture, so that a dialog has finished opening.
  auto save = [&](const char* name) {
    frames.pass(1);
    EXPECT_TRUE(renderer.savePicture(Text(folder) + "/" + name + ".png"));
  };

  auto progress = make<DownloadProgress>();
  auto download = PopupManager::Open<DownloadPopup>();
  download->Init(progress);
  // Five waits less three leave two, which catches the download partway.
  progress->AddWait(5);
  progress->SubWait(), progress->SubWait(), progress->SubWait();
  save("download");
  progress->Error();
  save("download_retry");
  PopupManager::Open<NewVersionPopup>();
  // Doesn't use `save`, whose pause would skip the opening: these pictures come 3, 6 and 9 frames
  // after the call to Open.
  for (int i = 0; i < 3; ++i) {
    frames.run(3);
    EXPECT_TRUE(renderer.savePicture(Text(folder) + "/opening" + std::to_string(i) + ".png"));
  }
  save("new_version");
  PopupManager::Close<NewVersionPopup>();
  PopupManager::Open<DownloadConfirmPopup>()->Init(34'000'000, {});
  save("download_confirm");
  PopupManager::Close<DownloadConfirmPopup>();
  PopupManager::Open<PrivacyPolicyPopup>();
  save("privacy");
  // Privacy and download popups have had no Close of their own.
  PopupManager::CloseAll();
  ResetSingletons();
}
