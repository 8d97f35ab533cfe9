// InfoCache loads the records that describe how a kind of item looks: gloves, banners, jewels. There is one cache
// for each kind. It keeps the records until the program ends.
//
//   Ptr<GloveInfo> info = co_await InfoCache<GloveInfo>::Load(LoadPath::INFO_GLOVES_DIR + key, cancellation, handler);
#pragma once
#include "game/core/content/addressables_utility.h"
#include "game/core/singleton.h"

template <class T>
class InfoCache : public Singleton<InfoCache<T>> {
 public:
  // Returns the record, or null if it hasn't been loaded yet.
  static Ptr<T> Get(const Text& key) {
    const auto& infos = InfoCache::Instance()._infos;
    auto found = infos.find(key);
    return found == infos.end() ? nullptr : found->second;
  }

  // Loads the record if necessary. Returns null if that fails; the next call then tries again.
  static Task<Ptr<T>> Load(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    Ptr<T> cached = Get(key);
    if (cached) co_return cached;

    Ptr<T> loaded = co_await AddressablesUtility::DownloadAsync<T>(key, cancellation, handler);
    if (!loaded) co_return nullptr;

    // Another call may have stored the same record during the download. All callers then get the stored one.
    auto [entry, isFirst] = InfoCache::Instance()._infos.try_emplace(key, loaded);
    co_return entry->second;
  }

  // Downloads the files of the record without loading it. Returns true if this call has downloaded them. If the
  // record is loaded already, there is nothing to do, and the result is false.
  static Task<bool> Preload(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (Get(key)) co_return false;

    bool isDownloaded = co_await AddressablesUtility::DownloadDependenciesAsync(key, handler);
    cancellation.check();
    co_return isDownloaded;
  }

 private:
  Map<Text, Ptr<T>> _infos;              // by content key
};
