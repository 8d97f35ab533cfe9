// AddressableDisposable is the base of components that load assets for themselves and release all
// of them at once:
//
//   auto icon = co_await LoadAssetAndTrackAsync<IconRecord>(reference);
//   …
//   DisposeChildrens();      // releases the assets; the component can load others afterwards
//   Dispose();               // releases the assets for good; call this before the component is destroyed
#pragma once
#include "game/core/content/addressables_utility.h"

// Dispose() releases the loaded record with this key.
struct AddressableDisposer {
  Text key;
  void Dispose() const { Content::current().forget(key); }
};

class AddressableDisposable : public Component {
 public:
  COMPONENT(AddressableDisposable, Component);

  // Loads an asset, which Dispose() or DisposeChildrens() releases later. Returns null if the asset can't be
  // loaded, or if Dispose() was called while it was loading.
  template <class T>
  Task<AddressablesUtility::Asset<T>> LoadAssetAndTrackAsync(AssetReference reference) {
    AddressablesUtility::Asset<T> asset = co_await AddressablesUtility::DownloadAsync<T>(reference);
    AddressableDisposer disposer{reference.AssetGUID};

    bool isNeeded = asset && !_isDisposed;
    if (!isNeeded) {
      disposer.Dispose();
      co_return AddressablesUtility::Asset<T>();
    }

    AddForDisposal(disposer);
    co_return asset;
  }

  // Stores a copy of `disposable`, and calls its Dispose() when this component releases its assets. Returns
  // `disposable`.
  template <class T>
  T AddForDisposal(T disposable) {
    _disposables.push_back([disposable]() mutable { disposable.Dispose(); });
    return disposable;
  }

  // Releases the assets that are loaded now. The component can load others afterwards.
  void DisposeChildrens();
  // Releases all assets for good: also those that are still loading, and those that the component loads later.
  virtual void Dispose();

 protected:
  // Called at the end of Dispose().
  virtual void OnDispose() {}

 private:
  List<std::function<void()>> _disposables;      // each function releases one thing
  bool _isDisposed = false;
};
