// How a pair of gloves looks: in its slot, and on the hero's hands, as pictures or as objects.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/task/waits.h"
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"

struct MainPack;

struct GloveInfo {
  RECORD(GloveInfo);
  FIELD(icon, Sprite);
  FIELD(Glove_r, Sprite);
  FIELD(Braclet_r, Sprite);
  FIELD(Wire, Sprite);
  FIELD(Glove_l, Sprite);
  FIELD(Braclet_l, Sprite);
  FIELD(gloves_r_prefab, Template);
  FIELD(gloves_l_prefab, Template);
  FIELD(bracelet_r_prefab, Template);
  FIELD(bracelet_l_prefab, Template);

  bool IsObjectGloves() const { return static_cast<bool>(gloves_r_prefab); }

  static Ptr<GloveInfo> GetGloves(const Text& keyword);    // none until it has been loaded
  static Task<Ptr<GloveInfo>> GetGlovesTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Only fetches its files; false when it is loaded already.
  static Task<bool> PreloadTask(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler);
  // Adds the loads of all gloves that the player has or may see.
  static void AddTaskPlayerGloves(const Ptr<MainPack>& main, List<Task<>>& tasks, const Cancellation& cancellation,
                                  const Ptr<AddressableHandler>& handler);
};
