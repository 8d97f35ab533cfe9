// The looks of jewelry, gloves and battle banners; each is loaded once.
#pragma once
#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"

struct ItemData;
struct MainPack;

struct JewelryInfo {
  static Task<> InitTask(List<Ptr<ItemData>> /*jewelry*/, Cancellation, Ptr<AddressableHandler>) { co_return; }
};

struct GloveInfo {
  // Adds the loads of all gloves that the player has or may see.
  static void AddTaskPlayerGloves(const Ptr<MainPack>& /*main*/, List<Task<>>& /*tasks*/, const Cancellation&,
                                  const Ptr<AddressableHandler>&) {}
  static Task<> GetGlovesTask(Text /*keyword*/, Cancellation, Ptr<AddressableHandler>) { co_return; }
};

struct BannerInfo {
  static void AddTaskInfo(const Ptr<MainPack>& /*main*/, List<Task<>>& /*tasks*/, const Cancellation&, const Ptr<AddressableHandler>&) {}
  static Task<> GetInfoTask(int /*id*/, Cancellation, Ptr<AddressableHandler>) { co_return; }
  static bool HasBanner(int /*id*/) { return true; }       // its look is here
};
