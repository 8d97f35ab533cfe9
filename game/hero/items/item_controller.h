// ItemController loads the records that describe how items look, and keeps them until the program ends:
//
//   Ptr<GadgetInfo> info = co_await ItemController::GetGadgetTask(gadget->keyword, gadget->RarityType());
//   if (info) showSprite(_icon, info->Icon);
//
// There are three kinds of records. The names of the last two are misleading:
//
//   GadgetInfo     a gadget                                      GetGadget, GetGadgetTask, InitGadgetsTask
//   SkinInfo       a piece of equipment, NOT a skin              GetSkin, GetSkinTask, InitEquipmentsTask
//   PlayerInfo     a skin, which is the look of the whole hero   GetPlayer, GetPlayerTask, InitSkinTask
//
// Each gadget and piece of equipment has a record for each rarity. Its key consists of the item's keyword and
// rarity.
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
  // Pass a handler to the functions below if a loading bar shows the progress of their downloads.
  using Handler = Ptr<AddressableHandler>;

  // Sets the functions by which slots get the icons of gadgets, equipment and skins. Call this once at the start of
  // the game.
  static void Initialization();

  // Returns the key of an item's record, for example "gale_rare".
  static Text GetKey(const Text& keyword, RarityType rarity);

  // These functions return a record, or null if it hasn't been loaded yet.
  static Ptr<SkinInfo> GetSkin(const Text& keyword, RarityType rarity);
  static Ptr<GadgetInfo> GetGadget(const Text& keyword, RarityType rarity);
  static Ptr<PlayerInfo> GetPlayer(const Text& skin);

  // These functions return a record, and load it first if necessary. They return null if that fails, and the next
  // call tries again.
  static Task<Ptr<SkinInfo>> GetSkinTask(Text key, Cancellation cancellation = {}, Handler handler = nullptr);
  static Task<Ptr<SkinInfo>> GetSkinTask(Text keyword, RarityType rarity, Cancellation cancellation = {},
                                         Handler handler = nullptr);
  static Task<Ptr<GadgetInfo>> GetGadgetTask(Text key, Cancellation cancellation = {}, Handler handler = nullptr);
  static Task<Ptr<GadgetInfo>> GetGadgetTask(Text keyword, RarityType rarity, Cancellation cancellation = {},
                                             Handler handler = nullptr);
  static Task<Ptr<PlayerInfo>> GetPlayerTask(Text skin, Cancellation cancellation = {}, Handler handler = nullptr);

  // These functions return the picture of an item, and load its record first if necessary. If that fails, the
  // picture is empty.
  static Task<Sprite> GadgetIcon(Text keyword, RarityType rarity);
  static Task<Sprite> EquipmentIcon(Text keyword, RarityType rarity, EquipmentType type);
  static Task<Sprite> ItemIcon(Ptr<ItemData> item, AwardType kind);

  // These functions load the records of many items at once. If `isInit` is true, they also load the models of the
  // gadgets, and the pictures of the equipment on the hero. Pass `withoutModels` if you need only the icons.
  static constexpr bool withoutModels = false;
  static Task<> InitEquipmentsTask(Items equipment, bool isInit, Cancellation cancellation = {},
                                   Handler handler = nullptr);
  static Task<> InitGadgetsTask(Items gadgets, bool isInit, Cancellation cancellation = {}, Handler handler = nullptr);
  // Loads the records of all skins that the player owns or can choose.
  static Task<> InitSkinTask(Ptr<MainPack> player, Cancellation cancellation = {}, Handler handler = nullptr);
  // Loads the records of all gadgets and equipment among these awards, so that the award screens can show them.
  // Locks the screen meanwhile.
  static Task<> AddAwardsTask(List<Ptr<AwardItem>> awards);
};
