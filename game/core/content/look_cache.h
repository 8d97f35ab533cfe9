// The looks of one kind of thing (gloves, banners, jewels) by their content keys. Each is loaded once and stays for the run;
// one that fails to load is asked for again next time.
#pragma once
#include "game/core/content/addressables_utility.h"
#include "game/core/singleton.h"

template <class T>
class LookCache : public Singleton<LookCache<T>> {
 public:
  // None until it has been loaded.
  static Ptr<T> Get(const Text& key) {
    const auto& looks = LookCache::Instance()._looks;
    auto found = looks.find(key);
    return found == looks.end() ? nullptr : found->second;
  }

  // None when there is no such content. Of two loads at the same time the first to end counts.
  static Task<Ptr<T>> Load(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (auto look = Get(key)) co_return look;
    auto look = co_await AddressablesUtility::DownloadAsync<T>(key, cancellation, handler);
    if (!look) co_return nullptr;
    co_return LookCache::Instance()._looks.try_emplace(key, look).first->second;
  }

  // Only fetches the files of one that isn't loaded. Whether that was done.
  static Task<bool> Preload(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (Get(key)) co_return false;
    bool isDone = co_await AddressablesUtility::DownloadDependenciesAsync(key, handler);
    cancellation.check();
    co_return isDone;
  }

 private:
  Map<Text, Ptr<T>> _looks;
};

// A load as one of a list that is awaited together.
template <class T>
Task<> WithoutResult(Task<T> load) {
  co_await load;
}
