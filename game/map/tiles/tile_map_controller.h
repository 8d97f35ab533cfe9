// Controls which part of the global map is open, and finds free cells there for timed activities.
//
//   controller->Init();                                       // when the player has won a place
//   if (auto cell = controller->GetAllowTile()) view.setLocalPosition(controller->ConvertToLocalPos(*cell));
//
// The map is divided into levels, and each level into seven chapters. Two invisible layers tell to which level
// and chapter a cell belongs. Example: a cell with the letter "3" in the layer mapLevel and "1" in mapChapter
// belongs to level 3, chapter 1. If this is the furthest place that the player owns, the map is open up to level
// 3, chapter 2. Clouds cover the rest.
#pragma once
#include "game/map/tiles/tile_layer.h"

// The number for which these letters stand in the two invisible layers.
struct TileData {
  RECORD(TileData);
  FIELD(tiles, Text);
  FIELD(level, int) = 0;  // the number: a level in the layer mapLevel, and a chapter in mapChapter
};

class TileMapController : public Component {
 public:
  COMPONENT(TileMapController, Component);

  struct Stage {
    int level = 0, chapter = 1;
    bool operator==(const Stage&) const = default;
  };
  // Returns the last stage that is open for a player who owns places in the stages `owned`.
  static Stage Revealed(const List<Stage>& owned);

  // Opens the map as far as the player has come, and makes all open cells free.
  void Init();
  int GetLevel() const { return currentLevel; }
  int GetChapter() const { return currentChapter; }
  bool isCloudClosed(const SceneObject& object) const;

  // Returns a random free cell and marks it as occupied. Returns nothing if no cell is free.
  std::optional<MapCell> GetAllowTile();
  // These mark a cell as occupied. Its neighbours can't be used either, because the objects
  // are larger than a cell.
  void SetBlockByTilePosition(const MapCell& cell);
  void AddLockTileByPosition(Vec2 world) { SetBlockByTilePosition(mapLevel->WorldToCell(world)); }
  // Returns the cell's position in the object that contains the places.
  Vec2 ConvertToLocalPos(const MapCell& cell) const;
  static List<MapCell> GetNearFields(const MapCell& cell) { return TileLayer::Neighbours(cell); }

  // Tools for editing the map.
  void RefreshHexGrid();  // marks the cell of every place in the layer mapBlock
  static void ChangeTileOnMap(const List<MapCell>& cells, TileLayer& layer, MapTile tile);
  static List<MapCell> GetAllTilesAsVector(const TileLayer& layer, std::optional<MapTile> only = {});
  static MapCell GetGridPosition(Vec2 position, const TileLayer& layer, bool isOnScreen);

  void created() override;

 private:
  void SetCurrentLevel();
  void ShowMap(int level, int chapter);
  std::optional<Stage> GetObjectLevel(const SceneObject& object) const;
  std::optional<int> NumberAt(const TileLayer& layer, const MapCell& cell) const;

  REQUIRED_FIELD(staticObjectsContainer, Ref<SceneObject>);
  REQUIRED_FIELD(map, Ref<TileLayer>);
  REQUIRED_FIELD(mapLevel, Ref<TileLayer>);
  REQUIRED_FIELD(mapChapter, Ref<TileLayer>);
  REQUIRED_FIELD(mapBlock, Ref<TileLayer>);  // the cells that activities may not use
  REQUIRED_FIELD(mapClouds, Ref<TileLayer>);
  FIELD(selectedTile, Text) = "x";  // what RefreshHexGrid writes into mapBlock
  FIELD(tileDatas, List<TileData>);

  int currentLevel = 0, currentChapter = 0;
  Map<MapTile, int> dataFromTiles;  // the numbers of tileDatas by letter
  List<MapCell> allowedTiles;  // the free cells
};
