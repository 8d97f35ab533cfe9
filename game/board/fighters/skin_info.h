// How a fighter looks: the pictures of a set of equipment, and the body of a skin. `ItemController` finds these
// records; they fetch their templates when asked, and keep them.
#pragma once
#include "engine/draw/sprite.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/enums.h"

// One set of equipment in one rarity.
struct SkinInfo : std::enable_shared_from_this<SkinInfo> {
  using Handler = Ptr<AddressableHandler>;
  RECORD(SkinInfo);
  FIELD(skinReference, AssetReference);          // armour and boots: pictures named like the parts of a body
  FIELD(helmetReference, AssetReference);
  FIELD(coatReference, AssetReference);          // goes with the armour
  FIELD(helmetIcon, Sprite);
  FIELD(armorIcon, Sprite);
  FIELD(bootsIcon, Sprite);

  Template SkinPrefab, HelmetPrefab, CoatPrefab; // none until they are loaded

  Sprite GetIcon(EquipmentType type) const;
  bool IsPrefab(EquipmentType type) const;       // that piece is ready to be shown
  bool NeedCoatPrefab() const { return coatReference && !CoatPrefab; }

  Task<Template> InitSkinPrefab(Cancellation cancellation = {}, Handler handler = nullptr);
  Task<Template> InitHelmetPrefab(Cancellation cancellation = {}, Handler handler = nullptr);
  Task<Template> InitCoatPrefab(Cancellation cancellation = {}, Handler handler = nullptr);
  Task<> LoadPrefabsTask(Cancellation cancellation = {}, Handler handler = nullptr);

  // These only fetch the files. False when that fails, and when there is nothing to fetch.
  Task<bool> PreloadSkin(Cancellation cancellation = {}, Handler handler = nullptr) const;
  Task<bool> PreloadHelmet(Cancellation cancellation = {}, Handler handler = nullptr) const;
  Task<bool> PreloadCoat(Cancellation cancellation = {}, Handler handler = nullptr) const;
};

// One of the skins that a player may choose for his hero.
struct PlayerInfo : std::enable_shared_from_this<PlayerInfo> {
  using Handler = Ptr<AddressableHandler>;
  RECORD(PlayerInfo);
  FIELD(icon, Sprite);
  FIELD(LocalPrefab, Template);                  // a body that ships with the game
  FIELD(addressablePrefab, ::AssetReference);
  FIELD(playerType, ::PlayerType) = ::PlayerType::male;
  FIELD(indexSort, int32_t) = 0;                 // in lists of skins the larger comes first

  Text name;                                     // the skin's key

  const Template& Prefab() const { return _prefab; }       // none until it is loaded
  const Sprite& Icon() const { return icon; }
  ::PlayerType PlayerType() const { return playerType; }
  const ::AssetReference& AssetReference() const { return addressablePrefab; }
  bool IsRefValid() const { return static_cast<bool>(addressablePrefab); }

  Task<Template> GetPrefabTask(Cancellation cancellation = {}, Handler handler = nullptr);
  Task<bool> PreloadPrefabTask(Cancellation cancellation = {}, Handler handler = nullptr);

 private:
  Template _prefab;
};
