// A window for a place of the harbour where there is nothing to see at present. It says so, and why.
#pragma once
#include <functional>

#include "game/ui/popups/popup.h"

class LocalizedText;

class EmptyPopup : public Popup {
 public:
  COMPONENT(EmptyPopup, Popup);

  // "tops" takes the texts Page.tops.header, .empty_header and .empty_text. `closed` runs when the player has left.
  static void Open(const Text& page, std::function<void()> closed = {});

 private:
  FIELD(_ground, Ref<SceneObject>);              // for when nothing else is open
  FIELD(_titleText, Ref<LocalizedText>);
  FIELD(_headerText, Ref<LocalizedText>);
  FIELD(_messageText, Ref<LocalizedText>);
};
