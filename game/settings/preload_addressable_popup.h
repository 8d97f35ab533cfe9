// A popup for testers. It downloads the backgrounds of all battles and the characters of all opponents.
// It lists them with their sizes, and shows which ones are missing. To open it, tap the version number in
// the settings five times.
#pragma once
#include "engine/core/color.h"
#include "game/board/fighters/character.h"
#include "game/core/content/addressables_utility.h"
#include "game/ui/popups/popup.h"

class Button;
class Label;
class PressArea;
class Slider;

class PreloadAddressablePopup : public Popup {
 public:
  COMPONENT(PreloadAddressablePopup, Popup);

  void Init();
  // Starts the downloads, like a press on the download button.
  void Download();

  void fixedStep() override;

 private:
  Task<> DownloadAll();
  Task<> DownloadUntilStopped(List<Text> keys);
  Task<> DownloadFile(Text key);
  Task<bool> FinishAndLoad(Text key);
  void OnClear();
  void ListMissingAndUnusedCharacters();
  Ref<Label> SetLine(const Text& text, const Color& color);  // adds a line
  void ShowResult(const Text& key, int64_t bytes, bool isLoaded);
  void ShowCharacter(const Template& prefab);
  void HideCharacter();

  FIELD(_sliderFile, Ref<Slider>);  // the progress of the present download
  FIELD(_sliderFull, Ref<Slider>);  // the number of finished downloads
  FIELD(_messageText, Ref<Label>);
  FIELD(_downloadButton, Ref<Button>);
  FIELD(_deleteButton, Ref<Button>);
  FIELD(_stopButton, Ref<Button>);
  FIELD(_linePrefab, Template);
  FIELD(_resultBox, Ref<SceneObject>);
  FIELD(_characterPanel, Ref<PressArea>);
  FIELD(_characterBox, Ref<SceneObject>);

  Ptr<AddressableHandler> _handler = make<AddressableHandler>();
  bool _isDownloading = false;
  Keep<Character> _character = makeObject<Character>();
};
