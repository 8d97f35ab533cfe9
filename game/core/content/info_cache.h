// The looks of one kind of thing (gloves, banners, jewels) by their content keys. Each is loaded once and stays for the
// run; one that fails to load is asked for again next time.
#pragma once
#include "game/core/content/addressables_utility.h"
#include "game/core/singleton.h"

template <class T>
class InfoCache : public Singleton<InfoCache<T>> {
 public:
  // None until it has been loaded.
  static Ptr<T> Get(const Text& key) {
    const auto& infos = InfoCache::Instance()._infos;
    auto found = infos.find(key);
    return found == infos.end() ? nullptr : found->second;
  }

  // None when there is no such content. Of two loads at the same time the first to end counts.
  static Task<Ptr<T>> Load(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (auto info = Get(key)) co_return info;
    auto info = co_await AddressablesUtility::DownloadAsync<T>(key, cancellation, handler);
    if (!info) co_return nullptr;
    co_return InfoCache::Instance()._infos.try_emplace(key, info).first->second;
  }

  // Only fetches the files of one that isn't loaded. Whether that was done.
  static Task<bool> Preload(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (Get(key)) co_return false;
    bool isDone = co_await AddressablesUtility::DownloadDependenciesAsync(key, handler);
    cancellation.check();
    co_return isDone;
  }

 private:
  Map<Text, Ptr<T>> _infos;
};

// A load as one of a list that is awaited together.
template <class T>
Task<> WithoutResult(Task<T> load) {
  co_await load;
}
