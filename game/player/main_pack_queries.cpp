// What screens and controllers ask the player's state.
#include "engine/core/clock.h"
#include "game/config/files/global_records.h"
#include "game/core/field_named.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"

namespace {
template <class T, class Test>
List<Ptr<T>> All(const List<Ptr<T>>& list, const Test& test) {
  List<Ptr<T>> found;
  for (const auto& entry : list)
    if (test(*entry)) found.push_back(entry);
  return found;
}

template <class T>
Ptr<T> FirstOrNew(List<Ptr<T>>& list, int32_t id) {
  if (auto found = FindFirst(list, &T::id, id)) return found;
  auto found = make<T>();
  found->id = id;
  list.push_back(found);
  return found;
}

const auto worn = [](const ItemData& item) { return item.is_wearing; };
}  // namespace

Ptr<GlovesData> MainPack::GetGloves(int32_t id) { return FirstOrNew(gloves, id); }
Ptr<ArtifactsData> MainPack::GetArtifacts(int32_t id) { return FirstOrNew(artifacts, id); }
Ptr<BannerData> MainPack::GetBannerById(int32_t id) { return FirstOrNew(banners, id); }

Ptr<ArtifactsData> MainPack::EventArtifact() {
  return current_event->artifact_id < 0 ? nullptr : GetArtifacts(current_event->artifact_id);
}
Ptr<BannerData> MainPack::EventBanner() {
  return current_event->BannerId() < 1 ? nullptr : GetBannerById(current_event->BannerId());
}
Ptr<BannerData> MainPack::EqipedBanner() {
  return profile->banner_id < 1 ? nullptr : GetBannerById(profile->banner_id);
}
Ptr<GlovesData> MainPack::WearingGloves() { return GetGloves(profile->GlovesId()); }
Ptr<GlovesData> MainPack::EventGloves() { return GetGloves(current_event->GlovesId()); }

// Each spin event has a record of its name: "spin_moon" has spin_moon_event_data.
Ptr<MainEventData> MainPack::SpinData() const {
  if (current_event->EventType() != GameEventType::spin) return nullptr;
  return ValueOf<Ptr<MainEventData>>(*this, current_event->keyword + "_event_data");
}

Ptr<ItemData> MainPack::GetGadget(std::string_view id) const { return FindFirst(gadgets, &ItemData::id, id); }
Ptr<ItemData> MainPack::GetEquipment(std::string_view id) const { return FindFirst(equipment, &ItemData::id, id); }
Ptr<ItemData> MainPack::GetJewelry(std::string_view id) const { return FindFirst(jewelry, &ItemData::id, id); }
Ptr<Booster> MainPack::GetBooster(std::string_view keyword) const {
  return FindFirst(boosters, &Booster::keyword, keyword);
}
Ptr<TimeActivity> MainPack::GetTimeActiveById(int32_t id) const {
  return FindFirst(time_activities_new, &TimeActivity::glo_id, id);
}
Ptr<GmDatum> MainPack::GetGmDatumById(int32_t id) const { return FindFirst(gm_data, &GmDatum::glo_id, id); }

Ptr<ItemData> MainPack::GetEquipGadget(FigureType type) const {
  return FindFirst(gadgets, [type](const ItemData& item) { return item.is_wearing && item.FigureType() == type; });
}
Ptr<ItemData> MainPack::GetEquipEquipment(EquipmentType type) const {
  return FindFirst(equipment, [type](const ItemData& item) { return item.is_wearing && item.EquipmentType() == type; });
}
Ptr<ItemData> MainPack::GetEquipJewelry(JewelrySlotType slot) const {
  return FindFirst(jewelry, [slot](const ItemData& item) { return item.is_wearing && item.JewelrySlotType() == slot; });
}
Ptr<ItemData> MainPack::GetEquipJewelry(JewelryType type) const {
  return FindFirst(jewelry, [type](const ItemData& item) { return item.is_wearing && item.JewelryType() == type; });
}

List<Ptr<ItemData>> MainPack::GetWearingGadgets() const { return All(gadgets, worn); }
List<Ptr<ItemData>> MainPack::GetWearingEquipment(bool visibleOnly) const {
  return All(equipment, [&](const ItemData& item) {
    return item.is_wearing && (!visibleOnly || profile->IsVisibilityEquipment(item.EquipmentType()));
  });
}
List<Ptr<ItemData>> MainPack::GetNewGadgets(FigureType type) const {
  return All(gadgets,
             [type](const ItemData& item) { return item.is_new && !item.is_wearing && item.FigureType() == type; });
}
List<Ptr<ItemData>> MainPack::GetNewEquipment(EquipmentType type) const {
  return All(equipment,
             [type](const ItemData& item) { return item.is_new && !item.is_wearing && item.EquipmentType() == type; });
}
List<Ptr<ItemData>> MainPack::GetNewJewelries(JewelryType type) const {
  return All(jewelry, [type](const ItemData& item) { return item.is_new && item.JewelryType() == type; });
}
List<Ptr<ItemData>> MainPack::GetFreeGadgets(FigureType type) const {
  return All(gadgets, [type](const ItemData& item) { return !item.is_wearing && item.FigureType() == type; });
}
List<Ptr<ItemData>> MainPack::GetFreeEquipment(EquipmentType type) const {
  return All(equipment, [type](const ItemData& item) { return !item.is_wearing && item.EquipmentType() == type; });
}
List<Ptr<ItemData>> MainPack::GetFreeJewelry(JewelryType type) const {
  return All(jewelry, [type](const ItemData& item) { return !item.is_wearing && item.JewelryType() == type; });
}
List<Text> MainPack::Skins() const { return StringExtensions::ToStrings(skins, ','); }

bool MainPack::HasGadgetType(FigureType type) const {
  return FindFirst(gadgets, [type](const ItemData& item) { return item.FigureType() == type; }) != nullptr;
}
bool MainPack::HasEquipmentType(EquipmentType type) const {
  return FindFirst(equipment, [type](const ItemData& item) { return item.EquipmentType() == type; }) != nullptr;
}
bool MainPack::HasJewelryType(JewelryType type) const {
  return FindFirst(jewelry, [type](const ItemData& item) { return item.JewelryType() == type; }) != nullptr;
}
bool MainPack::HasNewJewelries(JewelryType type) const { return !GetNewJewelries(type).empty(); }
bool MainPack::HasSkin(const Text& name) const { return Skins().has(name); }
bool MainPack::HasGlove(int32_t id) { return id == 0 || GetGloves(id)->lvl > 0; }
bool MainPack::HasEventGlovesMaxLevel() { return EventGloves()->lvl >= mostStars; }
bool MainPack::HasBanner(int32_t id) const {
  return FindFirst(banners, [id](const BannerData& banner) { return banner.id == id && banner.lvl > 0; }) != nullptr;
}
bool MainPack::HasBanners() const {
  return FindFirst(banners, [](const BannerData& banner) { return banner.lvl > 0; }) != nullptr;
}
bool MainPack::HasClan() const { return clan && clan->Id() >= 0; }
bool MainPack::IsIndicator(const Text& group) const { return indicators.has(group); }

bool MainPack::IsCollectionComplete(std::string_view keyword) const {
  auto found = FindFirst(collection, &Collection::keyword, keyword);
  return found && found->IsComplete();
}
// Once its reward has all its stars, there is nothing more to collect.
bool MainPack::IsCollectionDone(const JewelryCollectionData& entry) {
  if (entry.IsBanner()) return GetBannerById(entry.banner_id)->lvl >= mostStars;
  return entry.IsGloves() && GetGloves(entry.gloves_id)->lvl >= mostStars;
}
bool MainPack::HasCollectionJewelry(std::string_view keyword, const Text& key) const {
  auto found = FindFirst(collection, &Collection::keyword, keyword);
  return found && found->HasKey(key);
}

int32_t MainPack::GetWearingBanner() const { return profile->IsVisibilityBanner() ? profile->banner_id : 0; }

uint64_t MainPack::GetCountBooster() const {
  int64_t count = 0;
  for (const auto& booster : boosters) count += booster->count;
  return static_cast<uint64_t>(std::max<int64_t>(count, 0));
}

ArenaResultType MainPack::ArenaResult() const {
  return result == "1" ? ArenaResultType::lose : result == "2" ? ArenaResultType::win : ArenaResultType::none;
}

int64_t MainPack::ServerTime() const {
  return profile->now_stamp + static_cast<int64_t>(gameClock.now() - _initEngineTime);
}
