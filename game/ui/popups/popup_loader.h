// Finds the template of a popup by the popup's type. PopupManager uses this to open popups.
//
// The templates become known step by step: the download popup of the main scene is known from the beginning, all
// popups of the installed game after Initialization(), and those of downloaded content after AddPopups().
#pragma once
#include <unordered_map>

#include "engine/template/template.h"
#include "game/core/singleton.h"
#include "game/ui/popups/popup_setting.h"

class PopupLoader : public Singleton<PopupLoader> {
 public:
  using Settings = PopupSettings;

  PopupLoader();

  // Adds the popups of the installed game, and creates the background.
  void Initialization();

  // Adds templates. A path that ends with "/" stands for all popups in that folder. If a type is known already, its
  // template stays.
  void AddPopups(const List<TemplateOf<Popup>>& popups);
  // Removes templates, for example when an event is over. Popups that are open stay open.
  void RemovePopups(const List<TemplateOf<Popup>>& popups);

  // Returns null if there is no template for this type.
  const TemplateOf<Popup>* Find(const Type& type) const;
  const Ref<PopupBackground>& Background() const { return _background; }

 private:
  void AddFolder(const Text& folder);
  void AddPopup(const TemplateOf<Popup>& popup, const ComponentClass* kind);

  std::unordered_map<const Type*, TemplateOf<Popup>> _dicPopups;
  Ref<PopupBackground> _background;
};
