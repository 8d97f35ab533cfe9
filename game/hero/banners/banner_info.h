// BannerInfo contains the pictures of a battle banner. There is one record for each banner. It is loaded once,
// and then kept in memory until the program ends.
//
//   auto info = co_await BannerInfo::GetInfoTask(bannerId, untilDestroyed(), /*handler=*/nullptr);
//   if (info) showSprite(_icon, info->Icon());
//
// A `handler` provides the progress of the download for a loading bar.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/task/waits.h"
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"

struct MainPack;

struct BannerInfo {
  RECORD(BannerInfo);
  FIELD(_icon, Sprite);            // shown in slots
  FIELD(_prefab, Template);        // shown beside the hero, at the same scale; the foot of its pole is the origin

  const Sprite& Icon() const { return _icon; }
  const Template& Prefab() const { return _prefab; }

  // Returns the record of this banner, or null if it hasn't been loaded yet.
  static Ptr<BannerInfo> GetBanner(int id);
  // Returns the record of this banner, and loads it first if necessary. Returns null if the record can't be loaded.
  static Task<Ptr<BannerInfo>> GetInfoTask(int id, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Downloads the files of the record in advance, so that GetInfoTask() is quick later. Ignore the result: false can
  // mean that the download has failed, but also that the record is loaded already.
  static Task<bool> PreloadTask(int id, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Adds tasks that load the banner of the current event, and the banner that the player's hero carries.
  static void AddTaskInfo(const Ptr<MainPack>& main, List<Task<>>& tasks, const Cancellation& cancellation,
                          const Ptr<AddressableHandler>& handler);
};
