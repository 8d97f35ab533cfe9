/*
 * Turns the keyword of a pair of gloves into a path under one folder, and uses this path to look
 * up, load or preload the record in a cache. Lookup and loading must build the same path, or
 * GetGloves() would miss loaded records.
 */
#include "game/hero/gloves/glove_info.h"

#include "game/config/app_settings.h"
#include "game/core/content/info_cache.h"
#include "game/core/content/load_path.h"
#include "game/core/without_result.h"
#include "game/hero/gloves/gloves_offer.h"

DESCRIBE(GloveInfo);

namespace {
using Infos = InfoCache<GloveInfo>;
}

Ptr<GloveInfo> GloveInfo::GetGloves(const Text& keyword) { return Infos::Get(LoadPath::INFO_GLOVES_DIR + keyword); }

Task<Ptr<GloveInfo>> GloveInfo::GetGlovesTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
  return Infos::Load(LoadPath::INFO_GLOVES_DIR + key, cancellation, handler);
}

Task<bool> GloveInfo::PreloadTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
  return Infos::Preload(LoadPath::INFO_GLOVES_DIR + key, cancellation, handler);
}

void GloveInfo::AddTaskPlayerGloves(const Ptr<MainPack>& main, List<Task<>>& tasks, const Cancellation& cancellation,
                                    const Ptr<AddressableHandler>& handler) {
  for (const auto& gloves : AppSettings::Gloves()->items) {
    // With an empty keyword, the path would be only the folder, and name no gloves.
    if (!gloves || gloves->keyword.empty()) continue;

    bool isLoaded = GetGloves(gloves->keyword) != nullptr;
    bool mustLoad = !isLoaded && IsOwnedOrOffered(*main, *gloves);
    // The list takes tasks without a result, so the record is dropped here; GetGloves() returns it
    // after the load.
    if (mustLoad) tasks.push_back(WithoutResult(GetGlovesTask(gloves->keyword, cancellation, handler)));
  }
}
