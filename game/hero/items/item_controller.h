// Loads the looks of what players wear, once for the whole run, so that screens have them at hand.
#pragma once
#include "engine/task/waits.h"
#include "game/core/content/addressable_handler.h"
#include "game/core/singleton.h"

struct ItemData;
struct MainPack;

class ItemController : public Singleton<ItemController> {
 public:
  using Items = List<Ptr<ItemData>>;
  using Handler = Ptr<AddressableHandler>;

  static Task<> InitEquipmentsTask(Items /*equipment*/, bool /*isInit*/, Cancellation, Handler) { co_return; }
  static Task<> InitGadgetsTask(Items /*gadgets*/, bool /*isInit*/, Cancellation, Handler) { co_return; }
  // The bodies of the skins that a player owns, and of one skin.
  static Task<> InitSkinTask(Ptr<MainPack> /*player*/, Cancellation, Handler) { co_return; }
  static Task<> GetPlayerTask(Text /*skin*/, Cancellation, Handler) { co_return; }
};
