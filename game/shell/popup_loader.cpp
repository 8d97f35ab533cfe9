/*
 * Keeps popup templates by the dynamic type of their authored popup, which is how Find looks them
 * up. The constructor adds one prefab at once, because the loading screen opens before the popup
 * settings are loaded; Initialization adds the others.
 */
#include "game/shell/popup_loader.h"

#include "game/shell/popup_scena_data.h"

PopupLoader::PopupLoader() { AddPopups({PopupScenaData::Instance->DownloadPopupPrefab()}); }

void PopupLoader::Initialization() {
  const auto& settings = PopupSetting::Popup();
  AddPopups(settings.popups);
  _background = settings.darkeningBackPrefab.instantiate(PopupScenaData::Instance->GetContainerByType(PopupContainerType::TopScreen));
  if (_background) _background->Show(false);
}

// Skips templates without an authored popup. If a type occurs twice, emplace keeps the first
// template.
void PopupLoader::AddPopups(const List<TemplateOf<Popup>>& popups) {
  for (const auto& popup : popups)
    if (const auto* authored = popup.authored()) _dicPopups.emplace(&authored->dynamicType(), popup);
}

const TemplateOf<Popup>* PopupLoader::Find(const Type& type) const {
  auto found = _dicPopups.find(&type);
  return found != _dicPopups.end() ? &found->second : nullptr;
}
