// For components that load content of their own and give it back together.
#pragma once
#include "game/core/content/addressables_utility.h"

// Gives back one loaded record.
struct AddressableDisposer {
  Text key;
  void Dispose() const { Content::current().forget(key); }
};

class AddressableDisposable : public Component {
 public:
  COMPONENT(AddressableDisposable, Component);

  // The asset, or none; also none when the component was disposed meanwhile.
  template <class T>
  Task<AddressablesUtility::Asset<T>> LoadAssetAndTrackAsync(AssetReference reference) {
    auto asset = co_await AddressablesUtility::DownloadAsync<T>(reference);
    AddressableDisposer disposer{reference.AssetGUID};
    if (asset && !_isDisposed) {
      AddForDisposal(disposer);
      co_return asset;
    }
    disposer.Dispose();
    co_return AddressablesUtility::Asset<T>();
  }
  // Anything that has a Dispose().
  template <class T>
  T AddForDisposal(T disposable) {
    _disposables.push_back([disposable]() mutable { disposable.Dispose(); });
    return disposable;
  }
  void DisposeChildrens();
  virtual void Dispose();
  virtual void OnDispose() {}

 private:
  List<std::function<void()>> _disposables;
  bool _isDisposed = false;
};
