// The functions of MainPack that only look something up. Some of them add an empty record if they find none, for
// example GetGloves.
#include "engine/core/clock.h"
#include "game/config/files/global_records.h"
#include "game/core/field_named.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"

namespace {
// Keeps the order of the list and returns an empty list if nothing matches. The result holds
// pointers to the pack's own records, so a change made through it changes the pack. Each entry is
// dereferenced untested, so the list must not contain null.
template <class T, class Test>
List<Ptr<T>> FindAll(const List<Ptr<T>>& list, const Test& test) {
  List<Ptr<T>> found;
  for (const auto& entry : list)
    if (test(*entry)) found.push_back(entry);
  return found;
}

// Returns the record with this id. If the list has none, adds an empty record with the id and returns it.
template <class T>
Ptr<T> FindOrAdd(List<Ptr<T>>& list, int32_t id) {
  auto found = FindFirst(list, &T::id, id);
  if (found) return found;

  auto added = make<T>();
  // The id must be set, because the next call with this id finds the record by it. Without it,
  // each call would add another record.
  added->id = id;
  list.push_back(added);
  return added;
}
}  // namespace

Ptr<GlovesData> MainPack::GetGloves(int32_t id) { return FindOrAdd(gloves, id); }
Ptr<ArtifactsData> MainPack::GetArtifacts(int32_t id) { return FindOrAdd(artifacts, id); }
Ptr<BannerData> MainPack::GetBannerById(int32_t id) { return FindOrAdd(banners, id); }

// Artifact ids start at 0, so only a negative id means that the event has none. Banner ids start
// at 1, which is why the two banner functions below test for `>= 1`. These tests also keep
// FindOrAdd from adding records for "no id".
Ptr<ArtifactsData> MainPack::EventArtifact() {
  bool hasArtifact = current_event->artifact_id >= 0;
  return hasArtifact ? GetArtifacts(current_event->artifact_id) : nullptr;
}
Ptr<BannerData> MainPack::EventBanner() {
  bool hasBanner = current_event->BannerId() >= 1;
  return hasBanner ? GetBannerById(current_event->BannerId()) : nullptr;
}
Ptr<BannerData> MainPack::EqipedBanner() {
  bool hasBanner = profile->banner_id >= 1;
  return hasBanner ? GetBannerById(profile->banner_id) : nullptr;
}

// The id isn't tested here, so the result is never null, but a record is added if the list lacks
// this id.
Ptr<GlovesData> MainPack::WearingGloves() { return GetGloves(profile->GlovesId()); }
Ptr<GlovesData> MainPack::EventGloves() { return GetGloves(current_event->GlovesId()); }

// Returns the player's data for the current spin event. The name of the field is made from the event's keyword:
// `spin_moon_event_data` for "spin_moon".
Ptr<MainEventData> MainPack::SpinData() const {
  if (current_event->EventType() != GameEventType::spin) return nullptr;

  // The field is looked up by its text name at run time. Renaming such a field breaks this lookup
  // without a compile error.
  return ValueOf<Ptr<MainEventData>>(*this, current_event->keyword + "_event_data");
}

Ptr<ItemData> MainPack::GetGadget(std::string_view id) const { return FindFirst(gadgets, &ItemData::id, id); }
Ptr<ItemData> MainPack::GetEquipment(std::string_view id) const { return FindFirst(equipment, &ItemData::id, id); }
Ptr<ItemData> MainPack::GetJewelry(std::string_view id) const { return FindFirst(jewelry, &ItemData::id, id); }
Ptr<Booster> MainPack::GetBooster(std::string_view keyword) const {
  return FindFirst(boosters, &Booster::keyword, keyword);
}
// The key is the place on the map, not `uniq_id`, so a later activity at the same place is found
// with the same id.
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
// Several worn pieces can share a type if they are in different slots. This overload then returns
// the first in list order; use the slot overload to get a particular one.
Ptr<ItemData> MainPack::GetEquipJewelry(JewelryType type) const {
  return FindFirst(jewelry, [type](const ItemData& item) { return item.is_wearing && item.JewelryType() == type; });
}

List<Ptr<ItemData>> MainPack::GetWearingGadgets() const {
  return FindAll(gadgets, [](const ItemData& item) { return item.is_wearing; });
}
List<Ptr<ItemData>> MainPack::GetWearingEquipment(bool visibleOnly) const {
  return FindAll(equipment, [&](const ItemData& item) {
    if (!item.is_wearing) return false;
    // The profile is asked only about worn items, and only if the caller wants the visible ones.
    return !visibleOnly || profile->IsVisibilityEquipment(item.EquipmentType());
  });
}

List<Ptr<ItemData>> MainPack::GetNewGadgets(FigureType type) const {
  return FindAll(gadgets,
                 [type](const ItemData& item) { return item.is_new && !item.is_wearing && item.FigureType() == type; });
}
List<Ptr<ItemData>> MainPack::GetNewEquipment(EquipmentType type) const {
  return FindAll(equipment, [type](const ItemData& item) {
    return item.is_new && !item.is_wearing && item.EquipmentType() == type;
  });
}
// Worn pieces count here too, unlike in GetNewGadgets and GetNewEquipment. HasNewJewelries is
// therefore true even if the only new piece is being worn.
List<Ptr<ItemData>> MainPack::GetNewJewelries(JewelryType type) const {
  return FindAll(jewelry, [type](const ItemData& item) { return item.is_new && item.JewelryType() == type; });
}
// `is_new` plays no part here, so a new gadget that isn't worn is in this list and in that of
// GetNewGadgets.
List<Ptr<ItemData>> MainPack::GetFreeGadgets(FigureType type) const {
  return FindAll(gadgets, [type](const ItemData& item) { return !item.is_wearing && item.FigureType() == type; });
}
List<Ptr<ItemData>> MainPack::GetFreeEquipment(EquipmentType type) const {
  return FindAll(equipment, [type](const ItemData& item) { return !item.is_wearing && item.EquipmentType() == type; });
}
List<Ptr<ItemData>> MainPack::GetFreeJewelry(JewelryType type) const {
  return FindAll(jewelry, [type](const ItemData& item) { return !item.is_wearing && item.JewelryType() == type; });
}

// The text is split again on each call, so keep the list if you need it more than once.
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

bool MainPack::HasGlove(int32_t id) {
  if (id == 0) return true;  // everybody has the first pair
  // A record alone doesn't mean that the player has the gloves, since GetGloves adds one for an
  // unknown id. Only a level above 0 counts.
  return GetGloves(id)->lvl > 0;
}
bool MainPack::HasEventGlovesMaxLevel() { return EventGloves()->lvl >= mostStars; }
// Searches directly instead of calling GetBannerById, so that a question about an unknown banner
// adds no record and the function can be const.
bool MainPack::HasBanner(int32_t id) const {
  return FindFirst(banners, [id](const BannerData& banner) { return banner.id == id && banner.lvl > 0; }) != nullptr;
}
bool MainPack::HasBanners() const {
  return FindFirst(banners, [](const BannerData& banner) { return banner.lvl > 0; }) != nullptr;
}

// Both a null clan and a negative id mean that the player has no clan; id 0 is a clan.
bool MainPack::HasClan() const { return clan && clan->Id() >= 0; }
bool MainPack::IsIndicator(const Text& group) const { return indicators.has(group); }

bool MainPack::IsCollectionComplete(std::string_view keyword) const {
  auto found = FindFirst(collection, &Collection::keyword, keyword);
  return found && found->IsComplete();
}

// Returns whether the player can't win anything more from this jewelry collection.
bool MainPack::IsCollectionDone(const JewelryCollectionData& entry) {
  // The banner is tested first, so the gloves of an entry that has both are ignored. An entry with
  // neither is never done.
  if (entry.IsBanner()) return GetBannerById(entry.banner_id)->lvl >= mostStars;
  if (entry.IsGloves()) return GetGloves(entry.gloves_id)->lvl >= mostStars;
  return false;
}

bool MainPack::HasCollectionJewelry(std::string_view keyword, const Text& key) const {
  auto found = FindFirst(collection, &Collection::keyword, keyword);
  return found && found->HasKey(key);
}

int32_t MainPack::GetWearingBanner() const { return profile->IsVisibilityBanner() ? profile->banner_id : 0; }

uint64_t MainPack::GetCountBooster() const {
  int64_t count = 0;
  for (const auto& booster : boosters) count += booster->count;
  // A negative sum must become 0 before the cast: -3 would otherwise turn into
  // 18446744073709551613.
  return static_cast<uint64_t>(std::max<int64_t>(count, 0));
}

ArenaResultType MainPack::ArenaResult() const {
  if (result == "1") return ArenaResultType::lose;
  if (result == "2") return ArenaResultType::win;
  return ArenaResultType::none;
}

int64_t MainPack::ServerTime() const {
  // The cast drops the fraction: with `now_stamp` 1000 and 7.9 seconds passed, the result is 1007.
  // `_initEngineTime` and `now_stamp` must belong to the same answer, or the sum is off by the
  // time between them.
  auto secondsSinceAnswer = static_cast<int64_t>(gameClock.now() - _initEngineTime);
  return profile->now_stamp + secondsSinceAnswer;
}
