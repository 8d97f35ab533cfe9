// For testers: fetches every battle background and every fighter that some opponent uses, and shows which of them are
// missing, how large they are and how they look. Five touches on the version in the settings open it.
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
  void Download();
  // Removes everything that was ever downloaded.
  void OnClear();
  void ShowCharacter(const Template& prefab);
  void HideCharacter();
  // The newest line stands first.
  Ref<Label> SetLine(const Ref<SceneObject>& container, const Text& text, const Color& color);

  void fixedStep() override;

 private:
  // The keys to fetch; those that are missing or that nobody uses are told in lines.
  List<Text> ListKeys();
  Task<> DownloadAll();
  void ShowResult(const Text& key, const ContentDownload& download, bool isGood);

  FIELD(_sliderFile, Ref<Slider>);
  FIELD(_sliderFull, Ref<Slider>);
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
