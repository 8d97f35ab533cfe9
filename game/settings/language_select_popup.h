// The list of languages, with a mark at the present one.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Button;
class Label;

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

  static inline bool OffersTestLanguage = false;       // which only developers see, and journeys

  // A touch gives the language's key, "EN"; the popup stays open.
  void Init(const std::function<void(Text)>& selectAction);

 private:
  FIELD(boxItem, Ref<SceneObject>);
  FIELD(itemPrefab, TemplateOf<LanguageSelectItem>);
};
