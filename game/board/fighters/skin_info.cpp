#include "game/board/fighters/skin_info.h"

#include "game/core/content/info_cache.h"
#include "game/core/without_result.h"

DESCRIBE(SkinInfo);
DESCRIBE(PlayerInfo);

namespace {
// Loads a template into `*prefab`, unless it is loaded already, and returns it. `prefab` is a shared pointer to a
// field of a record. It shares the ownership of the whole record, so that this isn't destroyed during the download.
Task<Template> LoadOnce(Ptr<Template> prefab, AssetReference reference, Cancellation cancellation,
                        Ptr<AddressableHandler> handler) {
  bool isLoaded = static_cast<bool>(*prefab);
  if (isLoaded || !reference) co_return *prefab;

  auto loaded = co_await AddressablesUtility::DownloadAsync<Template>(reference, cancellation, handler);
  if (loaded) *prefab = loaded;
  co_return *prefab;
}

// Downloads the files of a template. Returns false if that has failed, or if the template is loaded already.
Task<bool> Preload(Template prefab, AssetReference reference, Cancellation cancellation,
                   Ptr<AddressableHandler> handler) {
  if (prefab || !reference) co_return false;

  bool isDownloaded = co_await AddressablesUtility::DownloadDependenciesAsync(reference, handler);
  cancellation.check();
  co_return isDownloaded;
}
}  // namespace

Sprite SkinInfo::GetIcon(EquipmentType type) const {
  switch (type) {
    case EquipmentType::helmet: return helmetIcon;
    case EquipmentType::armor: return armorIcon;
    case EquipmentType::boots: return bootsIcon;
    default: return {};
  }
}

// Returns whether all templates are loaded that show this piece of equipment.
bool SkinInfo::IsPrefab(EquipmentType type) const {
  switch (type) {
    case EquipmentType::helmet: return static_cast<bool>(HelmetPrefab);
    case EquipmentType::armor: return SkinPrefab && !NeedCoatPrefab();  // false while its coat isn't loaded
    case EquipmentType::boots: return static_cast<bool>(SkinPrefab);
    default: return true;
  }
}

Task<Template> SkinInfo::InitSkinPrefab(Cancellation cancellation, ProgressHandler handler) {
  return LoadOnce({shared_from_this(), &SkinPrefab}, skinReference, cancellation, handler);
}

Task<Template> SkinInfo::InitHelmetPrefab(Cancellation cancellation, ProgressHandler handler) {
  return LoadOnce({shared_from_this(), &HelmetPrefab}, helmetReference, cancellation, handler);
}

Task<Template> SkinInfo::InitCoatPrefab(Cancellation cancellation, ProgressHandler handler) {
  return LoadOnce({shared_from_this(), &CoatPrefab}, coatReference, cancellation, handler);
}

Task<> SkinInfo::LoadPrefabsTask(Cancellation cancellation, ProgressHandler handler) {
  return all(WithoutResult(InitSkinPrefab(cancellation, handler)),
             WithoutResult(InitHelmetPrefab(cancellation, handler)),
             WithoutResult(InitCoatPrefab(cancellation, handler)));
}

Task<bool> SkinInfo::PreloadSkin(Cancellation cancellation, ProgressHandler handler) const {
  return Preload(SkinPrefab, skinReference, cancellation, handler);
}

Task<bool> SkinInfo::PreloadHelmet(Cancellation cancellation, ProgressHandler handler) const {
  return Preload(HelmetPrefab, helmetReference, cancellation, handler);
}

Task<bool> SkinInfo::PreloadCoat(Cancellation cancellation, ProgressHandler handler) const {
  return Preload(CoatPrefab, coatReference, cancellation, handler);
}

Task<Template> PlayerInfo::GetPrefabTask(Cancellation cancellation, ProgressHandler handler) {
  if (LocalPrefab) _prefab = LocalPrefab;
  return LoadOnce({shared_from_this(), &_prefab}, addressablePrefab, cancellation, handler);
}

Task<bool> PlayerInfo::PreloadPrefabTask(Cancellation cancellation, ProgressHandler handler) {
  if (LocalPrefab) _prefab = LocalPrefab;
  return Preload(_prefab, addressablePrefab, cancellation, handler);
}
