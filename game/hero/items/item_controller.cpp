/*
 * Turns an item's keyword and rarity, or a skin's name, into a key below one of three folders, and
 * asks InfoCache for the record behind it. The plain Get functions look at what the cache already
 * holds, while the Task functions load under the same keys, so a record loaded by one caller is
 * found by the others. The Init functions do this for whole lists, and the icon functions pick a
 * picture out of the record. Initialization() hands these icon functions to the slots, so it has
 * to run before a slot asks for an icon.
 */
#include "game/hero/items/item_controller.h"

#include "game/config/app_settings.h"
#include "game/core/content/info_cache.h"
#include "game/core/content/load_path.h"
#include "game/core/without_result.h"
#include "game/player/main_pack.h"
#include "game/ui/loading/request_locker.h"
#include "game/ui/slots/slot_hooks.h"

namespace {
using Handler = ItemController::Handler;

// Without this check, an empty keyword with the rarity "rare" would give the key "_rare", and
// InfoCache would be asked for a record that belongs to no item.
bool IsValidItem(const Text& keyword, RarityType rarity) { return !keyword.empty() && rarity != RarityType::none; }

// The two overloads share a name so that LoadInfos() can stay a single template. The type of the
// record picks the overload, although equipment loads through a member function and gadgets
// through a static one.
Task<> LoadModels(Ptr<SkinInfo> equipment, Cancellation cancellation, Handler handler) {
  return equipment->LoadPrefabsTask(cancellation, handler);
}

Task<> LoadModels(Ptr<GadgetInfo> gadget, Cancellation cancellation, Handler handler) {
  return GadgetInfo::LoadPrefabsTask(gadget, cancellation, handler);
}

// Starts all downloads at the same time. `handler` shows their progress.
template <class Info>
void StartDownloads(const List<Text>& keys, const Cancellation& cancellation, const Handler& handler) {
  for (const auto& key : keys) run(InfoCache<Info>::Preload(key, cancellation, handler));
}

// Loads the GadgetInfo or the SkinInfo of each item, which contains its icons. If `withModels` is true, also loads
// the models of the gadgets, or the pictures of the equipment on the hero.
template <class Info>
Task<> LoadInfos(Text folder, ItemController::Items items, bool withModels, Cancellation cancellation,
                 Handler handler) {
  List<Text> keys;
  for (const auto& item : items) keys.push_back(folder + ItemController::GetKey(item->keyword, item->RarityType()));

  // Without this step, the loop below would request a record only after the one before it had
  // arrived.
  StartDownloads<Info>(keys, cancellation, handler);

  List<Task<>> modelLoads;
  for (const auto& key : keys) {
    // Waits for the download that StartDownloads() has begun. `handler` shows its progress already.
    auto info = co_await InfoCache<Info>::Load(key, cancellation, /*handler=*/nullptr);
    // The record itself knows its models, so they can't be requested before it is there. An item
    // whose record failed to load is skipped, and the rest of the list goes on. The tasks are
    // collected here and awaited together at the end.
    if (withModels && info) modelLoads.push_back(LoadModels(info, cancellation, handler));
  }
  co_await all(std::move(modelLoads));
}

// Drops the record from the result, so that InitSkinTask() can keep these tasks in a list of
// Task<>.
Task<> LoadSkin(Text skin, Cancellation cancellation, Handler handler) {
  return WithoutResult(ItemController::GetPlayerTask(skin, cancellation, handler));
}

Sprite SkinIcon(const Text& skin) {
  auto player = ItemController::GetPlayer(skin);
  return player ? player->Icon() : Sprite();
}
}  // namespace

void ItemController::Initialization() {
  slotHooks.GadgetIcon = GadgetIcon;
  slotHooks.EquipmentIcon = EquipmentIcon;
  // Unlike the two hooks above, this one returns a sprite at once and loads nothing. The picture
  // of a skin is empty until its record is in the cache, for example through InitSkinTask().
  slotHooks.SkinIcon = SkinIcon;
}

Task<Sprite> ItemController::GadgetIcon(Text keyword, RarityType rarity) {
  auto gadget = co_await GetGadgetTask(keyword, rarity);
  co_return gadget ? gadget->Icon : Sprite();
}

Task<Sprite> ItemController::EquipmentIcon(Text keyword, RarityType rarity, EquipmentType type) {
  auto skin = co_await GetSkinTask(keyword, rarity);
  co_return skin ? skin->GetIcon(type) : Sprite();
}

// The item must not be null for a gadget or a piece of equipment. For other kinds it isn't read,
// and the result is an empty picture.
Task<Sprite> ItemController::ItemIcon(Ptr<ItemData> item, AwardType kind) {
  switch (kind) {
    case AwardType::gadget: return GadgetIcon(item->keyword, item->RarityType());
    case AwardType::equipment: return EquipmentIcon(item->keyword, item->RarityType(), item->EquipmentType());
    default: return ready(Sprite());
  }
}

// The names of the RarityType values are part of the keys, so renaming a value also changes which
// records are looked up.
Text ItemController::GetKey(const Text& keyword, RarityType rarity) { return keyword + "_" + nameOf(rarity); }

Ptr<SkinInfo> ItemController::GetSkin(const Text& keyword, RarityType rarity) {
  return InfoCache<SkinInfo>::Get(LoadPath::INFO_SKIN_DIR + GetKey(keyword, rarity));
}

Ptr<GadgetInfo> ItemController::GetGadget(const Text& keyword, RarityType rarity) {
  return InfoCache<GadgetInfo>::Get(LoadPath::INFO_GADGETS_DIR + GetKey(keyword, rarity));
}

Ptr<PlayerInfo> ItemController::GetPlayer(const Text& skin) {
  return InfoCache<PlayerInfo>::Get(LoadPath::INFO_PLAYERS_DIR + skin);
}

Task<Ptr<SkinInfo>> ItemController::GetSkinTask(Text key, Cancellation cancellation, Handler handler) {
  return InfoCache<SkinInfo>::Load(LoadPath::INFO_SKIN_DIR + key, cancellation, handler);
}

Task<Ptr<SkinInfo>> ItemController::GetSkinTask(Text keyword, RarityType rarity, Cancellation cancellation,
                                                Handler handler) {
  // Returns a finished task with null, so callers handle an invalid item in the same way as a
  // failed load.
  if (!IsValidItem(keyword, rarity)) return ready(Ptr<SkinInfo>());
  return GetSkinTask(GetKey(keyword, rarity), cancellation, handler);
}

Task<Ptr<GadgetInfo>> ItemController::GetGadgetTask(Text key, Cancellation cancellation, Handler handler) {
  return InfoCache<GadgetInfo>::Load(LoadPath::INFO_GADGETS_DIR + key, cancellation, handler);
}

Task<Ptr<GadgetInfo>> ItemController::GetGadgetTask(Text keyword, RarityType rarity, Cancellation cancellation,
                                                    Handler handler) {
  if (!IsValidItem(keyword, rarity)) return ready(Ptr<GadgetInfo>());
  return GetGadgetTask(GetKey(keyword, rarity), cancellation, handler);
}

Task<Ptr<PlayerInfo>> ItemController::GetPlayerTask(Text skin, Cancellation cancellation, Handler handler) {
  auto player = co_await InfoCache<PlayerInfo>::Load(LoadPath::INFO_PLAYERS_DIR + skin, cancellation, handler);
  // The record gets its name here, so load skins through this function and not straight from
  // InfoCache.
  if (player) player->name = skin;
  co_return player;
}

Task<> ItemController::InitEquipmentsTask(Items equipment, bool isInit, Cancellation cancellation, Handler handler) {
  return LoadInfos<SkinInfo>(LoadPath::INFO_SKIN_DIR, std::move(equipment), isInit, cancellation, handler);
}

Task<> ItemController::InitGadgetsTask(Items gadgets, bool isInit, Cancellation cancellation, Handler handler) {
  return LoadInfos<GadgetInfo>(LoadPath::INFO_GADGETS_DIR, std::move(gadgets), isInit, cancellation, handler);
}

// Loads all skins that the player owns or can choose.
Task<> ItemController::InitSkinTask(Ptr<MainPack> player, Cancellation cancellation, Handler handler) {
  List<Text> ownSkins = player ? player->Skins() : List<Text>();
  const List<Text>& freeSkins = AppSettings::Global()->skins_list;

  List<Task<>> loads;
  for (const auto& skins : {ownSkins, freeSkins}) {
    for (const auto& skin : skins) {
      // The task gets its own copy of the name, because this function isn't a coroutine and its
      // lists are gone once it returns.
      if (!skin.empty()) loads.push_back(LoadSkin(skin, cancellation, handler));
    }
  }
  return all(std::move(loads));
}

// Loads the records of gadgets and equipment, for the award screens. The screens for other awards need no records.
Task<> ItemController::AddAwardsTask(List<Ptr<AwardItem>> awards) {
  // The lock is a local variable of the coroutine, so it lasts across the co_await below and is
  // released when the coroutine ends.
  ScreenLock lock;
  Items gadgets;
  Items equipment;
  for (const auto& award : awards) {
    auto item = award->data;
    if (!item || !IsValidItem(item->keyword, item->RarityType())) continue;

    if (award->AwardType == AwardType::gadget) gadgets.push_back(item);
    if (award->AwardType == AwardType::equipment) equipment.push_back(item);
  }
  co_await all(InitGadgetsTask(gadgets, withoutModels), InitEquipmentsTask(equipment, withoutModels));
}
