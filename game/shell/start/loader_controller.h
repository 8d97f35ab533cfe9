// Starts the game: loads the settings and the texts, starts the services, and then lets MainController sign in.
// StartScene adds this component to the main scene, and it runs once. If the start can't go on, the screen tells why.
#pragma once
#include "engine/scene/component.h"
#include "game/config/download_progress.h"

class LoaderController : public Component {
 public:
  COMPONENT(LoaderController, Component);

  // Shows on the loading screen of development builds which step is running.
  static void LoadingMessage(const Text& text);
  // Closes everything and tells the player that the server is under maintenance. He must then start the game again.
  static void ShowMaintenance();

  void created() override;
  void started() override { run(Start()); }

 private:
  Task<> Start();
  static void OnConsent(Ptr<DownloadProgress> progress);
  static Task<> LoadSettings(Ptr<DownloadProgress> progress);
  static Task<> LoadTexts(Ptr<DownloadProgress> progress);
  static Task<> FinishStart(Task<> content);
  static Task<> StartServices();
  static void ReportStep(const Text& step);
};

// Returns whether `required` is a newer version than `running`. A version has two to four numbers. If one version
// begins with all numbers of the other, the longer one is newer: "2.15.0" is newer than "2.15". Returns false if
// `required` isn't a version.
bool IsNewerVersion(std::string_view required, std::string_view running);
