// Loads the looks of what players wear, once for the whole run, so that screens have them at hand. What could not be
// loaded is none, and is tried again the next time.
#pragma once
#include "game/board/fighters/skin_info.h"
#include "game/config/assets/gadget_info.h"
#include "game/core/singleton.h"

struct AwardItem;
struct ItemData;
struct MainPack;

class ItemController : public Singleton<ItemController> {
 public:
  using Items = List<Ptr<ItemData>>;
  using Handler = Ptr<AddressableHandler>;

  // From now on slots show the pictures of gadgets, equipment and skins.
  static void Initialization();

  static Text GetKey(const Text& keyword, RarityType rarity);        // "gale_rare"

  // These never load.
  static Ptr<SkinInfo> GetSkin(const Text& keyword, RarityType rarity);
  static Ptr<GadgetInfo> GetGadget(const Text& keyword, RarityType rarity);
  static Ptr<PlayerInfo> GetPlayer(const Text& skin);

  static Task<Ptr<SkinInfo>> GetSkinTask(Text key, Cancellation cancellation = {}, Handler handler = nullptr);
  static Task<Ptr<SkinInfo>> GetSkinTask(Text keyword, RarityType rarity, Cancellation cancellation = {},
                                         Handler handler = nullptr);
  static Task<Ptr<GadgetInfo>> GetGadgetTask(Text key, Cancellation cancellation = {}, Handler handler = nullptr);
  static Task<Ptr<GadgetInfo>> GetGadgetTask(Text keyword, RarityType rarity, Cancellation cancellation = {},
                                             Handler handler = nullptr);
  static Task<Ptr<PlayerInfo>> GetPlayerTask(Text skin, Cancellation cancellation = {}, Handler handler = nullptr);

  // Loaded if need be; none when it can't be had.
  static Task<Sprite> GadgetIcon(Text keyword, RarityType rarity);
  static Task<Sprite> EquipmentIcon(Text keyword, RarityType rarity, EquipmentType type);
  static Task<Sprite> ItemIcon(Ptr<ItemData> item, AwardType kind);

  // The records of these items; with `isInit` also their templates.
  static Task<> InitEquipmentsTask(Items equipment, bool isInit, Cancellation cancellation = {},
                                   Handler handler = nullptr);
  static Task<> InitGadgetsTask(Items gadgets, bool isInit, Cancellation cancellation = {}, Handler handler = nullptr);
  // The records of all skins that a player owns or may choose.
  static Task<> InitSkinTask(Ptr<MainPack> player, Cancellation cancellation = {}, Handler handler = nullptr);
  // Nothing can be touched meanwhile.
  static Task<> AddAwardsTask(List<Ptr<AwardItem>> awards);
};
