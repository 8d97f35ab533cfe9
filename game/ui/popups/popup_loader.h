// Finds the template of a popup by the popup's class. PopupManager uses this to open popups.
//
// At first, only the popup for download progress is known. Initialization() adds all popups of the installed
// game, and AddPopups() adds those of downloaded content.
#pragma once
#include <unordered_map>

#include "engine/template/template.h"
#include "game/core/singleton.h"
#include "game/ui/popups/popup_setting.h"

class PopupLoader : public Singleton<PopupLoader> {
 public:
  using Settings = PopupSettings;

  PopupLoader();

  // Adds the templates of all popups that are installed with the game, and creates the dark background that is
  // shown behind popups.
  void Initialization();

  // Adds templates of popups. If there is already a template for the same class, the old one is kept. The path of
  // an entry can also be that of a folder, such as "Prefabs/". The entry then stands for all popups in this folder.
  void AddPopups(const List<TemplateOf<Popup>>& popups);
  // Removes templates, for example those of an event that is over. Open popups stay open.
  void RemovePopups(const List<TemplateOf<Popup>>& popups);

  // Returns the template of the popup with this class, or null if there is none.
  const TemplateOf<Popup>* Find(const Type& type) const;
  const Ref<PopupBackground>& Background() const { return _background; }

 private:
  void AddFolder(const Text& folder);
  void AddPopup(const TemplateOf<Popup>& popup, const ComponentClass* kind);

  std::unordered_map<const Type*, TemplateOf<Popup>> _dicPopups;
  Ref<PopupBackground> _background;
};
