// Knows the template of every popup by the popup's type. The download popup of the scene is there from the beginning,
// those of the packed settings follow at start-up, those of downloaded content when it has arrived.
#pragma once
#include <unordered_map>

#include "engine/template/template.h"
#include "game/core/singleton.h"
#include "game/ui/popups/popup_setting.h"

class PopupLoader : public Singleton<PopupLoader> {
 public:
  using Settings = PopupSettings;

  PopupLoader();

  // Registers what the packed settings list, and makes the dimmed background.
  void Initialization();
  // The first template of a type stays.
  void AddPopups(const List<TemplateOf<Popup>>& popups);
  // Withdraws them, as when their event is over; open popups stay.
  void RemovePopups(const List<TemplateOf<Popup>>& popups);

  // Null when nobody has registered such a popup.
  const TemplateOf<Popup>* Find(const Type& type) const;
  const Ref<PopupBackground>& Background() const { return _background; }

 private:
  void AddFolder(const Text& folder);
  void AddPopup(const TemplateOf<Popup>& popup, const ComponentClass* kind);

  std::unordered_map<const Type*, TemplateOf<Popup>> _dicPopups;
  Ref<PopupBackground> _background;
};
