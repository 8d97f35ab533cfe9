// How a battle banner looks: in its slot, and beside the hero.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/task/waits.h"
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"

struct MainPack;

struct BannerInfo {
  RECORD(BannerInfo);
  FIELD(_icon, Sprite);
  FIELD(_prefab, Template);  // stands on its origin; measured in the pixels of a fighter's drawing

  const Sprite& Icon() const { return _icon; }
  const Template& Prefab() const { return _prefab; }

  static Ptr<BannerInfo> GetBanner(int id);  // none until it has been loaded
  static Task<Ptr<BannerInfo>> GetInfoTask(int id, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Only fetches its files; false when it is loaded already.
  static Task<bool> PreloadTask(int id, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Adds the loads of the event's banner and of the one that the player carries.
  static void AddTaskInfo(const Ptr<MainPack>& main, List<Task<>>& tasks, const Cancellation& cancellation,
                          const Ptr<AddressableHandler>& handler);
};
