// How a jewel looks: one record for each kind, keyword and rarity, kept for the whole run once it is loaded.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"
#include "game/core/item_data.h"

struct JewelryInfo {
  using Handler = Ptr<AddressableHandler>;
  RECORD(JewelryInfo);
  FIELD(icon, Sprite);

  const Sprite& Icon() const { return icon; }

  static Text GetKey(JewelryType type, const Text& keyword, RarityType rarity);      // "ring_tide_2"
  static Ptr<JewelryInfo> Get(const ItemData& item);                                  // none until it is loaded
  // None for what can't be loaded; the next call tries again.
  static Task<Ptr<JewelryInfo>> GetTask(Ptr<ItemData> item, Cancellation cancellation = {}, Handler handler = nullptr);
  static Task<Ptr<JewelryInfo>> GetTask(Text key, Cancellation cancellation = {}, Handler handler = nullptr);
  static Task<> InitTask(List<Ptr<ItemData>> jewelries, Cancellation cancellation = {}, Handler handler = nullptr);
};
