/*
 * Releases the tracked assets; Dispose() also sets the flag that makes LoadAssetAndTrackAsync()
 * drop later arrivals.
 */
#include "game/core/content/addressable_disposable.h"

DESCRIBE_COMPONENT(AddressableDisposable);

void AddressableDisposable::DisposeChildrens() {
  for (const auto& dispose : _disposables) dispose();
  _disposables.clear();
}

void AddressableDisposable::Dispose() {
  DisposeChildrens();
  _isDisposed = true;
  OnDispose();
}
