#include "game/ui/popups/popup_loader.h"

#include "engine/device/processor.h"
#include "game/ui/popups/popup_scena_data.h"

namespace {
// A path that ends with "/" stands for all templates in a folder.
bool IsFolder(const Text& path) { return path.ends_with('/'); }
}  // namespace

// The popup for the progress of downloads is already needed before Initialization() adds the others.
PopupLoader::PopupLoader() { AddPopups({PopupScenaData::Instance()->DownloadPopupPrefab()}); }

void PopupLoader::Initialization() {
  const auto& settings = PopupSetting::Popup();
  AddPopups(settings.popups);

  auto container = PopupScenaData::Instance()->GetContainerByType(PopupContainerType::TopScreen);
  _background = settings.darkeningBackPrefab.instantiate(container);
  if (_background) _background->object().setActive(false);
}

void PopupLoader::AddPopups(const List<TemplateOf<Popup>>& popups) {
  for (const auto& popup : popups) {
    if (IsFolder(popup.path())) AddFolder(popup.path());
    else AddPopup(popup, popup.kind());
  }
}

void PopupLoader::RemovePopups(const List<TemplateOf<Popup>>& popups) {
  for (const auto& removed : popups) {
    std::erase_if(_dicPopups, [&](const auto& entry) {
      const TemplateOf<Popup>& popup = entry.second;
      if (IsFolder(removed.path())) return popup.path().starts_with(removed.path());
      return popup == removed;
    });
  }
}

// Adds all popups in a folder. The class of each popup is only known after its file has been read. A folder may
// have hundreds of files, so several threads read them.
void PopupLoader::AddFolder(const Text& folder) {
  auto paths = allTemplatePaths();
  std::erase_if(paths, [&](const Text& path) { return !path.starts_with(folder); });

  std::vector<const ComponentClass*> kinds(paths.size());
  auto readClass = [&](size_t i) { kinds[i] = Template(paths[i]).kind(); };  // runs on several threads
  auto add = [&](size_t i) { AddPopup(paths[i], kinds[i]); };                // runs only on this thread
  workTogether(paths.size(), readClass, add);
}

// Adds a template if its class is derived from Popup.
void PopupLoader::AddPopup(const TemplateOf<Popup>& popup, const ComponentClass* kind) {
  bool isPopup = kind && kind->type().is(Popup::type());
  if (isPopup) _dicPopups.emplace(&kind->type(), popup);
}

const TemplateOf<Popup>* PopupLoader::Find(const Type& type) const {
  auto found = _dicPopups.find(&type);
  if (found == _dicPopups.end()) return nullptr;
  return &found->second;
}
