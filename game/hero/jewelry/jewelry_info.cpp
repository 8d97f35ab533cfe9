#include "game/hero/jewelry/jewelry_info.h"

#include "game/core/content/addressables_utility.h"
#include "game/core/content/load_path.h"

DESCRIBE(JewelryInfo);

namespace {
Text KeyOf(const ItemData& item) { return JewelryInfo::GetKey(item.JewelryType(), item.keyword, item.RarityType()); }

Task<> Preload(Ptr<ItemData> item, Cancellation cancellation, JewelryInfo::Handler handler) {
  co_await JewelryInfo::GetTask(item, cancellation, handler);
}
}  // namespace

Text JewelryInfo::GetKey(JewelryType type, const Text& keyword, RarityType rarity) {
  return fmt::format("{}_{}_{}", nameOf(type), keyword, static_cast<int>(rarity));
}

Ptr<JewelryInfo> JewelryInfo::Get(const ItemData& item) {
  auto found = _infos.find(KeyOf(item));
  return found == _infos.end() ? nullptr : found->second;
}

Task<Ptr<JewelryInfo>> JewelryInfo::GetTask(Ptr<ItemData> item, Cancellation cancellation, Handler handler) {
  if (!item || item->keyword.empty() || item->RarityType() == RarityType::none) co_return nullptr;
  co_return co_await GetTask(KeyOf(*item), cancellation, handler);
}

Task<Ptr<JewelryInfo>> JewelryInfo::GetTask(Text key, Cancellation cancellation, Handler handler) {
  if (key.empty()) co_return nullptr;
  if (auto found = _infos.find(key); found != _infos.end()) co_return found->second;
  auto info = co_await AddressablesUtility::DownloadAsync<JewelryInfo>(LoadPath::INFO_JEWELRY_DIR + key, cancellation, handler);
  if (info) _infos.try_emplace(key, info);
  co_return info;
}

Task<> JewelryInfo::InitTask(List<Ptr<ItemData>> jewelries, Cancellation cancellation, Handler handler) {
  List<Task<>> loads;
  for (const auto& jewel : jewelries) loads.push_back(Preload(jewel, cancellation, handler));
  co_await all(std::move(loads));
}
