/*
 * Turns a jewel's type, keyword and rarity into a key, and uses LoadPath::INFO_JEWELRY_DIR plus
 * that key to find its record in InfoCache. Get() only asks the cache, while the GetTask()
 * overloads go through its Load(). All of them rely on the same key format.
 */
#include "game/hero/jewelry/jewelry_info.h"

#include "game/core/content/info_cache.h"
#include "game/core/content/load_path.h"
#include "game/core/without_result.h"

DESCRIBE(JewelryInfo);

namespace {
Text KeyOf(const ItemData& item) { return JewelryInfo::GetKey(item.JewelryType(), item.keyword, item.RarityType()); }
}  // namespace

Text JewelryInfo::GetKey(JewelryType type, const Text& keyword, RarityType rarity) {
  return fmt::format("{}_{}_{}", nameOf(type), keyword, static_cast<int>(rarity));
}

Ptr<JewelryInfo> JewelryInfo::Get(const ItemData& item) {
  return InfoCache<JewelryInfo>::Get(LoadPath::INFO_JEWELRY_DIR + KeyOf(item));
}

Task<Ptr<JewelryInfo>> JewelryInfo::GetTask(Ptr<ItemData> item, Cancellation cancellation, Handler handler) {
  // Without this check, an empty keyword would still give a key that isn't empty, such as
  // "ring__2", and pass the check in the other overload.
  if (!item || item->keyword.empty() || item->RarityType() == RarityType::none) co_return nullptr;
  co_return co_await GetTask(KeyOf(*item), cancellation, handler);
}

Task<Ptr<JewelryInfo>> JewelryInfo::GetTask(Text key, Cancellation cancellation, Handler handler) {
  if (key.empty()) co_return nullptr;
  co_return co_await InfoCache<JewelryInfo>::Load(LoadPath::INFO_JEWELRY_DIR + key, cancellation, handler);
}

Task<> JewelryInfo::InitTask(List<Ptr<ItemData>> jewelries, Cancellation cancellation, Handler handler) {
  List<Task<>> loads;
  // Drops the records themselves, because callers fetch them later with Get(). A null jewel in the
  // list simply ends with null.
  for (const auto& jewel : jewelries) loads.push_back(WithoutResult(GetTask(jewel, cancellation, handler)));
  co_await all(std::move(loads));
}
