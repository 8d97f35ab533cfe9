/*
 * Picks a gadget's clips and models from its settings and gets the models' templates ready.
 * LoadPrefabsTask runs InitPrefab for each model, and InitPrefab stores its result in the model,
 * so code that reads `Prefab` or `IsErrorPrefab` has to wait for it.
 */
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

// Finds the model of a gadget. Some models come with the game (`prefab`), and others are downloaded (`refModel`).
Task<Template> GadgetPrefab::InitPrefab(Ptr<GadgetPrefab> self, Cancellation cancellation,
                                        Ptr<AddressableHandler> handler) {
  const Template& installedModel = self->prefab;
  Template model = installedModel;
  // An installed model wins over `refModel`. With neither, nothing is downloaded and `model` stays
  // empty, which sets IsErrorPrefab below.
  bool mustDownload = !installedModel && !self->refModel.empty();
  if (mustDownload)
    model = co_await AddressablesUtility::DownloadAsync<Template>(self->refModel, cancellation, handler);

  self->Prefab = model;
  self->IsErrorPrefab = !model;
  co_return model;
}

Task<> GadgetInfo::LoadPrefabsTask(Ptr<GadgetInfo> self, Cancellation cancellation, Ptr<AddressableHandler> handler) {
  // The models load one after another, because each co_await finishes before the next begins.
  for (const auto& model : self->prefabs) co_await GadgetPrefab::InitPrefab(model, cancellation, handler);
}
