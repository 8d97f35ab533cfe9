#include "game/ui/popups/popup_loader.h"

#include "game/ui/popups/popup_scena_data.h"

PopupLoader::PopupLoader() { AddPopups({PopupScenaData::Instance->DownloadPopupPrefab()}); }

void PopupLoader::Initialization() {
  const auto& settings = PopupSetting::Popup();
  AddPopups(settings.popups);
  _background = settings.darkeningBackPrefab.instantiate(PopupScenaData::Instance->GetContainerByType(PopupContainerType::TopScreen));
  if (_background) _background->object().setActive(false);
}

void PopupLoader::AddPopups(const List<TemplateOf<Popup>>& popups) {
  for (const auto& popup : popups)
    if (popup.path().ends_with('/')) AddFolder(popup.path());
    else AddPopup(popup);
}

void PopupLoader::RemovePopups(const List<TemplateOf<Popup>>& popups) {
  for (const auto& popup : popups)
    std::erase_if(_dicPopups, [&](const auto& known) {
      return popup.path().ends_with('/') ? known.second.path().starts_with(popup.path()) : known.second == popup;
    });
}

void PopupLoader::AddFolder(const Text& folder) {
  for (const auto& path : allTemplatePaths())
    if (path.starts_with(folder)) AddPopup(path);
}

void PopupLoader::AddPopup(const TemplateOf<Popup>& popup) {
  const auto* kind = popup.kind();
  if (kind && kind->type().is(Popup::type())) _dicPopups.emplace(&kind->type(), popup);
}

const TemplateOf<Popup>* PopupLoader::Find(const Type& type) const {
  auto found = _dicPopups.find(&type);
  return found != _dicPopups.end() ? &found->second : nullptr;
}
