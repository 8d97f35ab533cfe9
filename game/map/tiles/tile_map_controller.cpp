#include "game/map/tiles/tile_map_controller.h"

#include "engine/draw/screen.h"
#include "game/core/roll_dice.h"
#include "game/map/places/map_object_info.h"

DESCRIBE(TileData);
DESCRIBE_COMPONENT(TileMapController);

namespace {
constexpr int lastChapter = 7;
constexpr size_t placesInFirstLevel = 4;

// Returns a cell for the log, such as "(4, 7, 0)". The third coordinate of the map's cells is always 0.
Text TextOf(const MapCell& cell) { return "(" + std::to_string(cell.x) + ", " + std::to_string(cell.y) + ", 0)"; }
}  // namespace

// The layers of the map contain letters, which stand for the numbers of levels and chapters. Prepares the search
// for the number of a letter.
void TileMapController::created() {
  for (const auto& data : tileDatas) {
    for (MapTile tile : data.tiles) {
      bool isNew = dataFromTiles.try_emplace(tile, data.level).second;
      if (!isNew) logError(Text("two numbers for the tile ") + tile);
    }
  }
}

void TileMapController::Init() {
  SetCurrentLevel();
  ShowMap(currentLevel, currentChapter);
}

// Returns the last stage that is open, which is the one after the furthest place that the player owns.
//
// The chapter never becomes lower in this loop, also if a place has a higher level. Example: after places in
// level 1, chapter 5 and in level 2, chapter 1, `highest` is level 2, chapter 5. Keep it so. Otherwise clouds
// would cover parts of the map again that players have already seen.
TileMapController::Stage TileMapController::Revealed(const List<Stage>& owned) {
  Stage highest;
  for (const auto& stage : owned) {
    if (stage.level < highest.level) continue;
    highest.level = stage.level;
    highest.chapter = std::max(highest.chapter, stage.chapter);
  }

  bool isFirstLevelComplete = owned.size() >= placesInFirstLevel && highest.level <= 1;
  if (isFirstLevelComplete) return {.level = 2};

  if (highest.chapter < lastChapter) return {highest.level, highest.chapter + 1};
  return {.level = highest.level + 1};
}

// Opens the map up to the stage that the player has reached.
void TileMapController::SetCurrentLevel() {
  // This includes hidden places, because a takeover hides a base that the player still owns.
  List<Stage> owned;
  for (const auto& place : staticObjectsContainer->all<MapObjectInfo>(/*alsoHidden=*/true)) {
    if (!place->IsComplete()) continue;

    auto stage = GetObjectLevel(place->object());
    if (stage) owned.push_back(*stage);
  }

  Stage revealed = Revealed(owned);
  currentLevel = revealed.level;
  currentChapter = revealed.chapter;
}

// Returns the stage of the cell below this object, or nothing if the cell has none.
std::optional<TileMapController::Stage> TileMapController::GetObjectLevel(const SceneObject& object) const {
  auto cell = mapLevel->WorldToCell(object.worldPosition());

  auto level = NumberAt(*mapLevel, cell);
  if (!level) {
    logError("Tile is not found on mapLevel at position: " + TextOf(cell));
    return {};
  }
  auto chapter = NumberAt(*mapChapter, cell);
  if (!chapter) {
    logError("Tile is not found on mapChapter at position: " + TextOf(cell));
    return {};
  }
  return Stage{*level, *chapter};
}

std::optional<int> TileMapController::NumberAt(const TileLayer& layer, const MapCell& cell) const {
  auto found = dataFromTiles.find(layer.GetTile(cell));
  if (found == dataFromTiles.end()) return {};
  return found->second;
}

// Removes the clouds up to this stage, and makes the open cells free for activities.
void TileMapController::ShowMap(int level, int chapter) {
  allowedTiles.clear();

  for (const auto& cell : mapLevel->Cells()) {
    int cellLevel = NumberAt(*mapLevel, cell).value_or(0);
    int cellChapter = NumberAt(*mapChapter, cell).value_or(0);
    bool isOpen = cellLevel < level || (cellLevel == level && cellChapter <= chapter);
    if (!isOpen) continue;

    mapClouds->SetTile(cell, noTile);
    if (!mapBlock->HasTile(cell)) allowedTiles.push_back(cell);
  }

  logInfo("this.allowedTiles " + std::to_string(allowedTiles.size()));
}

bool TileMapController::isCloudClosed(const SceneObject& object) const {
  return mapClouds->HasTile(map->WorldToCell(object.worldPosition()));
}

// Chooses a random free cell for an activity, and marks it and its neighbours as occupied.
std::optional<MapCell> TileMapController::GetAllowTile() {
  if (allowedTiles.empty()) return {};

  int index = RollDice(static_cast<int>(allowedTiles.size()));
  MapCell cell = allowedTiles[static_cast<size_t>(index)];
  SetBlockByTilePosition(cell);
  return cell;
}

// Marks a cell and its neighbours as occupied, so that activities don't overlap.
void TileMapController::SetBlockByTilePosition(const MapCell& cell) {
  auto neighbours = GetNearFields(cell);
  std::erase_if(allowedTiles, [&](const MapCell& free) { return free == cell || neighbours.has(free); });
}

Vec2 TileMapController::ConvertToLocalPos(const MapCell& cell) const {
  return staticObjectsContainer->toWorld().inverse() * map->CellToWorld(cell);
}

void TileMapController::RefreshHexGrid() {
  MapTile tile = selectedTile.empty() ? noTile : selectedTile.front();
  for (const auto& place : staticObjectsContainer->all<MapObjectInfo>()) {
    Vec2 position = place->object().worldPosition();
    logInfo("test" + printValue(position));
    mapBlock->SetTile(mapBlock->WorldToCell(position), tile);
  }
}

void TileMapController::ChangeTileOnMap(const List<MapCell>& cells, TileLayer& layer, MapTile tile) {
  for (const auto& cell : cells) layer.SetTile(cell, tile);
}

List<MapCell> TileMapController::GetAllTilesAsVector(const TileLayer& layer, std::optional<MapTile> only) {
  auto cells = layer.Cells();
  if (only) std::erase_if(cells, [&](const MapCell& cell) { return layer.GetTile(cell) != *only; });
  return cells;
}

MapCell TileMapController::GetGridPosition(Vec2 position, const TileLayer& layer, bool isOnScreen) {
  return layer.WorldToCell(isOnScreen ? Screen::current().toWorld(position) : position);
}
