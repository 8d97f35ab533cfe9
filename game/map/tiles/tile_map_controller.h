// How much of the map lies open. Every cell belongs to a level and to one of its seven chapters; the clouds lift up to
// the chapter after the furthest place that the player holds. Visitors moor on the free cells of what is open.
#pragma once
#include "game/map/tiles/tile_layer.h"

// The number that these tiles stand for: a level on the layer of levels, a chapter on that of chapters.
struct TileData {
  RECORD(TileData);
  FIELD(tiles, Text);
  FIELD(level, int) = 0;
};

class TileMapController : public Component {
 public:
  COMPONENT(TileMapController, Component);

  struct Stage {
    int level = 0, chapter = 1;
    bool operator==(const Stage&) const = default;
  };
  // What lies open for a player who holds places of these stages, in the order in which they stand.
  static Stage Revealed(const List<Stage>& held);

  void Init();
  int GetLevel() const { return currentLevel; }
  int GetChapter() const { return currentChapter; }
  bool isCloudClosed(const SceneObject& object) const;

  std::optional<MapCell> GetAllowTile();  // a free one by chance; it and its neighbours are free no longer
  void SetBlockByTilePosition(const MapCell& cell);
  Vec2 ConvertToLocalPos(const MapCell& cell) const;  // among the places
  static List<MapCell> GetNearFields(const MapCell& cell) { return TileLayer::Neighbours(cell); }

  // For whoever lays the map out.
  void RefreshHexGrid();  // blocks the cell of every place
  void AddLockTileByPosition(Vec2 world) { SetBlockByTilePosition(mapLevel->WorldToCell(world)); }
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
  REQUIRED_FIELD(mapBlock, Ref<TileLayer>);
  REQUIRED_FIELD(mapClouds, Ref<TileLayer>);
  FIELD(selectedTile, Text) = "x";
  FIELD(tileDatas, List<TileData>);

  int currentLevel = 0, currentChapter = 0;
  Map<MapTile, int> dataFromTiles;
  List<MapCell> allowedTiles;
};
