#include "game/ui/popups/popup_loader.h"

#include "engine/device/processor.h"
#include "game/ui/popups/popup_scena_data.h"

PopupLoader::PopupLoader() { AddPopups({PopupScenaData::Instance->DownloadPopupPrefab()}); }

void PopupLoader::Initialization() {
  const auto& settings = PopupSetting::Popup();
  AddPopups(settings.popups);
  _background = settings.darkeningBackPrefab.instantiate(
      PopupScenaData::Instance->GetContainerByType(PopupContainerType::TopScreen));
  if (_background) _background->object().setActive(false);
}

void PopupLoader::AddPopups(const List<TemplateOf<Popup>>& popups) {
  for (const auto& popup : popups)
    if (popup.path().ends_with('/')) AddFolder(popup.path());
    else AddPopup(popup, popup.kind());
}

void PopupLoader::RemovePopups(const List<TemplateOf<Popup>>& popups) {
  for (const auto& popup : popups)
    std::erase_if(_dicPopups, [&](const auto& known) {
      return popup.path().ends_with('/') ? known.second.path().starts_with(popup.path()) : known.second == popup;
    });
}

// Each of its hundreds of files has to be looked into.
void PopupLoader::AddFolder(const Text& folder) {
  auto paths = allTemplatePaths();
  std::erase_if(paths, [&](const Text& path) { return !path.starts_with(folder); });
  std::vector<const ComponentClass*> kinds(paths.size());
  workTogether(
      paths.size(), [&](size_t i) { kinds[i] = Template(paths[i]).kind(); },
      [&](size_t i) { AddPopup(paths[i], kinds[i]); });
}

void PopupLoader::AddPopup(const TemplateOf<Popup>& popup, const ComponentClass* kind) {
  if (kind && kind->type().is(Popup::type())) _dicPopups.emplace(&kind->type(), popup);
}

const TemplateOf<Popup>* PopupLoader::Find(const Type& type) const {
  auto found = _dicPopups.find(&type);
  return found != _dicPopups.end() ? &found->second : nullptr;
}
