// The looks of fighters: SkinInfo is a set of equipment, and PlayerInfo is a skin of the hero. ItemController
// returns these records. Their templates must be loaded before they can be shown.
#pragma once
#include "engine/draw/sprite.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/enums.h"

// One set of equipment (helmet, armour and boots) in one rarity. In this class, "skin" means the equipment and not
// the hero's body.
struct SkinInfo : std::enable_shared_from_this<SkinInfo> {
  using ProgressHandler = Ptr<AddressableHandler>;  // collects the progress of the downloads; may be null
  RECORD(SkinInfo);
  FIELD(skinReference, AssetReference);  // the armour and the boots: a picture for each part of the body
  FIELD(helmetReference, AssetReference);
  FIELD(coatReference, AssetReference);  // worn with the armour
  FIELD(helmetIcon, Sprite);
  FIELD(armorIcon, Sprite);
  FIELD(bootsIcon, Sprite);

  Template SkinPrefab, HelmetPrefab, CoatPrefab;  // empty until the Init functions have loaded them

  Sprite GetIcon(EquipmentType type) const;
  bool IsPrefab(EquipmentType type) const;  // returns whether everything is loaded to show this piece
  bool NeedCoatPrefab() const { return coatReference && !CoatPrefab; }

  // The Init functions load one of the templates, unless it is loaded already. LoadPrefabsTask loads all three.
  Task<> LoadPrefabsTask(Cancellation cancellation = {}, ProgressHandler handler = nullptr);
  Task<Template> InitSkinPrefab(Cancellation cancellation = {}, ProgressHandler handler = nullptr);
  Task<Template> InitHelmetPrefab(Cancellation cancellation = {}, ProgressHandler handler = nullptr);
  Task<Template> InitCoatPrefab(Cancellation cancellation = {}, ProgressHandler handler = nullptr);

  // The Preload functions only download the files of a template, so that the Init functions are faster later. They
  // return true if files have been downloaded.
  Task<bool> PreloadSkin(Cancellation cancellation = {}, ProgressHandler handler = nullptr) const;
  Task<bool> PreloadHelmet(Cancellation cancellation = {}, ProgressHandler handler = nullptr) const;
  Task<bool> PreloadCoat(Cancellation cancellation = {}, ProgressHandler handler = nullptr) const;
};

// One of the skins that a player can choose for the hero.
struct PlayerInfo : std::enable_shared_from_this<PlayerInfo> {
  using ProgressHandler = Ptr<AddressableHandler>;  // collects the progress of the downloads; may be null
  RECORD(PlayerInfo);
  FIELD(indexSort, int32_t) = 0;  // skins are sorted by this number, the highest first
  Text name;                      // the key of the skin

  const Sprite& Icon() const { return icon; }
  ::PlayerType PlayerType() const { return playerType; }

  const Template& Prefab() const { return _prefab; }  // the body; empty until GetPrefabTask has loaded it
  Task<Template> GetPrefabTask(Cancellation cancellation = {}, ProgressHandler handler = nullptr);
  // Only downloads the files of the body, so that GetPrefabTask is faster later.
  Task<bool> PreloadPrefabTask(Cancellation cancellation = {}, ProgressHandler handler = nullptr);
  const ::AssetReference& AssetReference() const { return addressablePrefab; }
  bool IsRefValid() const { return static_cast<bool>(addressablePrefab); }

 private:
  FIELD(icon, Sprite);
  FIELD(LocalPrefab, Template);                // set if the body is part of the game and needs no download
  FIELD(addressablePrefab, ::AssetReference);  // set otherwise
  FIELD(playerType, ::PlayerType) = ::PlayerType::male;
  Template _prefab;
};
