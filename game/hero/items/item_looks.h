// The looks of jewelry; each is loaded once.
#pragma once
#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"

struct ItemData;

struct JewelryInfo {
  static Task<> InitTask(List<Ptr<ItemData>> /*jewelry*/, Cancellation, Ptr<AddressableHandler>) { co_return; }
};
