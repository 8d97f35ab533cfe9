#include "game/map/tiles/tile_map_controller.h"

#include "engine/draw/screen.h"
#include "game/core/roll_dice.h"
#include "game/map/places/map_object_info.h"

DESCRIBE(TileData);
DESCRIBE_COMPONENT(TileMapController);

namespace {
constexpr int lastChapter = 7;
constexpr size_t placesOfFirstLevel = 4;

Text TextOf(const MapCell& cell) { return "(" + std::to_string(cell.x) + ", " + std::to_string(cell.y) + ", 0)"; }
}  // namespace

void TileMapController::created() {
  for (const auto& data : tileDatas)
    for (MapTile tile : data.tiles)
      if (!dataFromTiles.try_emplace(tile, data.level).second) logError(Text("two numbers for the tile ") + tile);
}

void TileMapController::Init() {
  SetCurrentLevel();
  ShowMap(currentLevel, currentChapter);
}

TileMapController::Stage TileMapController::Revealed(const List<Stage>& held) {
  Stage highest;
  for (const auto& stage : held)
    if (stage.level >= highest.level) highest = {stage.level, std::max(highest.chapter, stage.chapter)};
  if (held.size() >= placesOfFirstLevel && highest.level <= 1) return {.level = 2};
  if (highest.chapter < lastChapter) return {highest.level, highest.chapter + 1};
  return {.level = highest.level + 1};
}

// A place that a thief has hidden counts all the same.
void TileMapController::SetCurrentLevel() {
  List<Stage> held;
  for (const auto& place : staticObjectsContainer->all<MapObjectInfo>(true))
    if (auto stage = place->IsComplete() ? GetObjectLevel(place->object()) : std::nullopt) held.push_back(*stage);
  auto revealed = Revealed(held);
  currentLevel = revealed.level;
  currentChapter = revealed.chapter;
}

std::optional<TileMapController::Stage> TileMapController::GetObjectLevel(const SceneObject& object) const {
  auto cell = mapLevel->WorldToCell(object.worldPosition());
  auto level = NumberAt(*mapLevel, cell), chapter = NumberAt(*mapChapter, cell);
  if (level && chapter) return Stage{*level, *chapter};
  logError((level ? "Tile is not found on mapChapter at position: " : "Tile is not found on mapLevel at position: ") +
           TextOf(cell));
  return {};
}

std::optional<int> TileMapController::NumberAt(const TileLayer& layer, const MapCell& cell) const {
  auto found = dataFromTiles.find(layer.GetTile(cell));
  return found == dataFromTiles.end() ? std::nullopt : std::optional(found->second);
}

void TileMapController::ShowMap(int level, int chapter) {
  allowedTiles.clear();
  for (const auto& cell : mapLevel->Cells()) {
    int own = NumberAt(*mapLevel, cell).value_or(0);
    if (own > level || (own == level && NumberAt(*mapChapter, cell).value_or(0) > chapter)) continue;
    mapClouds->SetTile(cell, noTile);
    if (!mapBlock->HasTile(cell)) allowedTiles.push_back(cell);
  }
  logInfo("this.allowedTiles " + std::to_string(allowedTiles.size()));
}

bool TileMapController::isCloudClosed(const SceneObject& object) const {
  return mapClouds->HasTile(map->WorldToCell(object.worldPosition()));
}

std::optional<MapCell> TileMapController::GetAllowTile() {
  if (allowedTiles.empty()) return {};
  auto cell = allowedTiles[static_cast<size_t>(RollDice(static_cast<int>(allowedTiles.size())))];
  SetBlockByTilePosition(cell);
  return cell;
}

void TileMapController::SetBlockByTilePosition(const MapCell& cell) {
  auto near = GetNearFields(cell);
  std::erase_if(allowedTiles, [&](const MapCell& free) { return free == cell || near.has(free); });
}

Vec2 TileMapController::ConvertToLocalPos(const MapCell& cell) const {
  return staticObjectsContainer->toWorld().inverse() * map->CellToWorld(cell);
}

void TileMapController::RefreshHexGrid() {
  for (const auto& place : staticObjectsContainer->all<MapObjectInfo>()) {
    Vec2 position = place->object().worldPosition();
    logInfo("test" + printValue(position));
    mapBlock->SetTile(mapBlock->WorldToCell(position), selectedTile.empty() ? noTile : selectedTile.front());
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
