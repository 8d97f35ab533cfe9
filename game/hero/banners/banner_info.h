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
  FIELD(_prefab, Template);  // shown beside the hero; in the pixels of his drawing, with its foot at the origin

  const Sprite& Icon() const { return _icon; }
  const Template& Prefab() const { return _prefab; }

  // Returns null if the record hasn't been loaded yet.
  static Ptr<BannerInfo> GetBanner(int id);
  // Loads the record if necessary. Returns null if that fails.
  static Task<Ptr<BannerInfo>> GetInfoTask(int id, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Downloads the files of the record, so that GetInfoTask() is quick later. Callers needn't look at the result:
  // it is false if the download fails, but also if the record is loaded already.
  static Task<bool> PreloadTask(int id, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Adds tasks that load the banner of the current event, and the banner that the player's hero carries.
  static void AddTaskInfo(const Ptr<MainPack>& main, List<Task<>>& tasks, const Cancellation& cancellation,
                          const Ptr<AddressableHandler>& handler);
};
