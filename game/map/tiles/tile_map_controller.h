// Controls which part of the global map is open, and finds free cells there for timed activities.
//
//   controller->Init();                                       // when the map opens or has changed
//   if (auto cell = controller->GetAllowTile()) view.setLocalPosition(controller->ConvertToLocalPos(*cell));
//
// The map is divided into levels, and each level into up to seven chapters. A level and a chapter together are a
// Stage. The map is open up to the stage after the furthest one in which the player owns a place. Clouds cover the
// rest. Example: if his furthest place is in level 3, chapter 1, he sees the map up to level 3, chapter 2.
//
// Two invisible layers, mapLevel and mapChapter, tell the level and the chapter of each cell. They store both as
// letters, and `tileDatas` contains the number for each letter.
#pragma once
#include "game/map/tiles/tile_layer.h"

// The number that one or more letters stand for: a level in the layer mapLevel, and a chapter in mapChapter.
struct TileData {
  RECORD(TileData);
  FIELD(tiles, Text);     // the letters
  FIELD(level, int) = 0;  // the number of the level or the chapter
};

class TileMapController : public Component {
 public:
  COMPONENT(TileMapController, Component);

  struct Stage {
    int level = 0, chapter = 1;
    bool operator==(const Stage&) const = default;
  };
  // Returns the last stage that is open for the player. It comes after the last stage in which he owns a place.
  // `owned` lists the stages of his places. The first entry must have the highest Stage::level of all.
  static Stage LastOpenStage(const List<Stage>& owned);

  // Opens the map as far as the player has come, and makes all open cells free for activities.
  void Init();
  // These functions return the level and the chapter of the last open stage.
  int GetLevel() const { return currentLevel; }
  int GetChapter() const { return currentChapter; }
  bool isCloudClosed(const SceneObject& object) const;  // whether clouds cover the object

  // Returns a random free cell ("allowed" for activities), and marks it as occupied. Returns nothing if no cell
  // is free.
  std::optional<MapCell> GetAllowTile();
  // These functions mark a cell and its neighbours as occupied ("blocked"), because the objects are larger
  // than a cell.
  void SetBlockByTilePosition(const MapCell& cell);
  void AddLockTileByPosition(Vec2 world) { SetBlockByTilePosition(mapLevel->WorldToCell(world)); }
  // Returns the cell's position in the object that contains the places.
  Vec2 ConvertToLocalPos(const MapCell& cell) const;

  void created() override;

  // ---- Tools for editing the map, which the game doesn't use ----

  void RefreshHexGrid();                     // marks the cell of every place in the layer mapBlock
  static void ChangeTileOnMap(const List<MapCell>& cells, TileLayer& layer, MapTile tile);
  static List<MapCell> GetAllTilesAsVector(const TileLayer& layer, std::optional<MapTile> only = {});
  // `position` is in pixels of the screen if `isOnScreen` is true, and otherwise in world units.
  static MapCell GetGridPosition(Vec2 position, const TileLayer& layer, bool isOnScreen);

 private:
  void SetCurrentLevel();
  List<Stage> OwnedStages() const;
  void ShowMap(int level, int chapter);
  std::optional<Stage> GetObjectLevel(const SceneObject& object) const;
  std::optional<int> NumberAt(const TileLayer& layer, const MapCell& cell) const;
  static List<MapCell> GetNearFields(const MapCell& cell) { return TileLayer::Neighbours(cell); }

  REQUIRED_FIELD(staticObjectsContainer, Ref<SceneObject>);
  REQUIRED_FIELD(map, Ref<TileLayer>);
  REQUIRED_FIELD(mapLevel, Ref<TileLayer>);
  REQUIRED_FIELD(mapChapter, Ref<TileLayer>);
  REQUIRED_FIELD(mapBlock, Ref<TileLayer>);  // the cells that activities may not use
  REQUIRED_FIELD(mapClouds, Ref<TileLayer>);
  FIELD(selectedTile, Text) = "x";           // what RefreshHexGrid writes into mapBlock
  FIELD(tileDatas, List<TileData>);

  int currentLevel = 0, currentChapter = 0;
  Map<MapTile, int> dataFromTiles;           // for each letter in tileDatas, its number
  List<MapCell> allowedTiles;                // the free cells
};
