// JewelryInfo contains the picture of a jewel. There is one record for each combination of type, keyword and
// rarity. It is loaded once, and then kept in memory until the program ends.
//
//   auto info = co_await JewelryInfo::GetTask(jewel, untilDestroyed());      // `jewel` is an ItemData
//   if (info) showSprite(_icon, info->Icon());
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

  // Returns the key of a jewel's record. The key ends with the rarity as a number: "ring_tide_2".
  static Text GetKey(JewelryType type, const Text& keyword, RarityType rarity);
  // Returns the record of this jewel, or null if it hasn't been loaded yet.
  static Ptr<JewelryInfo> Get(const ItemData& item);
  // These functions return the record of a jewel, and load it first if necessary. They return null if that fails,
  // and the next call tries again.
  static Task<Ptr<JewelryInfo>> GetTask(Ptr<ItemData> item, Cancellation cancellation = {}, Handler handler = nullptr);
  static Task<Ptr<JewelryInfo>> GetTask(Text key, Cancellation cancellation = {}, Handler handler = nullptr);
  // Loads the records of many jewels at once.
  static Task<> InitTask(List<Ptr<ItemData>> jewelries, Cancellation cancellation = {}, Handler handler = nullptr);
};
