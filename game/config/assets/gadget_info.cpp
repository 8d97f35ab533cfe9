#include "game/config/assets/gadget_info.h"

#include "game/core/content/addressables_utility.h"
#include "game/core/find.h"

DESCRIBE(GadgetPrefab);
DESCRIBE(GadgetInfo);

Text GadgetInfo::GetAnimation(GadgetAnimationType type) const {
  switch (type) {
    case GadgetAnimationType::gadget_idle: return idle;
    case GadgetAnimationType::gadget_activate: return activate;
    case GadgetAnimationType::gadget_action: return Action;
    case GadgetAnimationType::gadget_walk: return walk;
    case GadgetAnimationType::gadget_deactivate: return deactivate;
  }
  return "";
}

Ptr<GadgetPrefab> GadgetInfo::GetGadgetByEvent(int key) const {
  return FindFirst(prefabs, &GadgetPrefab::eventAnimation, key);
}

// Finds the template of the model: the one that comes with the game, otherwise the one to download.
Task<Template> GadgetPrefab::InitPrefab(Ptr<GadgetPrefab> self, Cancellation cancellation,
                                        Ptr<AddressableHandler> handler) {
  bool comesWithGame = static_cast<bool>(self->prefab);
  bool canBeDownloaded = !self->refModel.empty();
  if (comesWithGame) self->Prefab = self->prefab;
  else if (canBeDownloaded)
    self->Prefab = co_await AddressablesUtility::DownloadAsync<Template>(self->refModel, cancellation, handler);

  self->IsErrorPrefab = !self->Prefab;
  co_return self->Prefab;
}

Task<> GadgetInfo::LoadPrefabsTask(Ptr<GadgetInfo> self, Cancellation cancellation, Ptr<AddressableHandler> handler) {
  for (const auto& model : self->prefabs) co_await GadgetPrefab::InitPrefab(model, cancellation, handler);
}
