// Brings the game from its launch to the hub: settings, configuration, language, services, content. It runs once;
// whatever stops it leaves a screen that says why.
#pragma once
#include "engine/scene/component.h"
#include "game/config/download_progress.h"

class LoaderController : public Component {
 public:
  COMPONENT(LoaderController, Component);

  // Names the step that runs, for developers.
  static void LoadingMessage(const Text& text);
  // Closes everything: the server is being worked on, and the game has to be started again.
  static void ShowMaintenance();

  void created() override;
  void started() override { run(Start()); }

 private:
  Task<> Start();
  static void OnConsent(Ptr<DownloadProgress> progress);
  static Task<> LoadSettings(Ptr<DownloadProgress> progress);
  static Task<> StartServices();
  static void ReportStep(const Text& step);
};

// Whether a newer version of the program is needed than this one: versions have two to four numbers, "2.15" is older
// than "2.15.0". What isn't a version asks for nothing.
bool IsNewerVersion(std::string_view required, std::string_view running);
