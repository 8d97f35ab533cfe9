// GloveInfo contains the pictures of a pair of gloves. There is one record for each pair. It is loaded once, and
// then kept in memory until the program ends.
//
//   auto info = co_await GloveInfo::GetGlovesTask(gloves->keyword, untilDestroyed(), /*handler=*/nullptr);
//   if (info) showSprite(_icon, info->icon);
//
// A `handler` provides the progress of the download for a loading bar.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/task/waits.h"
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"

struct MainPack;

struct GloveInfo {
  RECORD(GloveInfo);
  FIELD(icon, Sprite);                                     // shown in slots

  // The pictures for the hero's right (`_r`) and left (`_l`) hand. Animated gloves have templates instead, from
  // which the game creates an object for each part.
  FIELD(Glove_r, Sprite);
  FIELD(Braclet_r, Sprite);
  FIELD(Wire, Sprite);                                     // drawn over the right glove; may be empty
  FIELD(Glove_l, Sprite);
  FIELD(Braclet_l, Sprite);
  FIELD(gloves_r_prefab, Template);
  FIELD(gloves_l_prefab, Template);
  FIELD(bracelet_r_prefab, Template);
  FIELD(bracelet_l_prefab, Template);

  // Returns whether the gloves have templates instead of pictures.
  bool IsObjectGloves() const { return static_cast<bool>(gloves_r_prefab); }

  // Returns the record of these gloves, or null if it hasn't been loaded yet.
  static Ptr<GloveInfo> GetGloves(const Text& keyword);
  // Returns the record of these gloves, and loads it first if necessary. Returns null if the record can't be loaded.
  static Task<Ptr<GloveInfo>> GetGlovesTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Downloads the files of the record in advance, so that GetGlovesTask() is quick later. Ignore the result: false
  // can mean that the download has failed, but also that the record is loaded already.
  static Task<bool> PreloadTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Adds tasks that load all gloves that the player owns or can get now.
  static void AddTaskPlayerGloves(const Ptr<MainPack>& main, List<Task<>>& tasks, const Cancellation& cancellation,
                                  const Ptr<AddressableHandler>& handler);
};
