// The list of languages, from which the player chooses one. The present language has a mark.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Button;
class Label;

// The button of one language.
class LanguageSelectItem : public Component {
 public:
  COMPONENT(LanguageSelectItem, Component);

  void Init(const Text& name, std::function<void()> click);
  void SetCurrent(bool state);

 private:
  FIELD(button, Ref<Button>);
  FIELD(text, Ref<Label>);
  FIELD(_currentSwich, Ref<SceneObject>);
};

class LanguageSelectPopup : public Popup {
 public:
  COMPONENT(LanguageSelectPopup, Popup);

  // If this is true, the list also contains the test language. In development builds, the list always contains it.
  static inline bool OffersTestLanguage = false;

  // `selectAction` gets the key of the chosen language, for example "EN". It has to close the popup.
  void Init(const std::function<void(Text key)>& selectAction);

 private:
  FIELD(boxItem, Ref<SceneObject>);
  FIELD(itemPrefab, TemplateOf<LanguageSelectItem>);
};
