#include "game/map/tiles/tile_map_controller.h"

#include "engine/draw/screen.h"
#include "game/core/roll_dice.h"
#include "game/map/places/map_object_info.h"

DESCRIBE(TileData);
DESCRIBE_COMPONENT(TileMapController);

namespace {
constexpr int lastChapter = 7;  // of each level except for the first
constexpr size_t placesThatEndFirstLevel = 4;

using Stage = TileMapController::Stage;

// Returns the highest level in `owned`, and the highest chapter in this level. For an empty list, returns level 0.
// `owned` must begin with a stage of the highest level, as the places in the map's template do.
Stage FurthestOf(const List<Stage>& owned) {
  Stage furthest;
  for (const auto& stage : owned) {
    bool isOfLowerLevel = stage.level < furthest.level;
    if (isOfLowerLevel) continue;

    furthest.level = stage.level;  // only the first stage changes this
    furthest.chapter = std::max(furthest.chapter, stage.chapter);
  }
  return furthest;
}

// Returns a cell for the log, such as "(4, 7, 0)".
Text TextOf(const MapCell& cell) { return fmt::format("({}, {}, {})", cell.x, cell.y, cell.z); }
}  // namespace

// Fills the table with which NumberAt() reads the invisible layers of the map. These layers have a letter on each
// cell, which stands for the number of a level or of a chapter.
void TileMapController::created() {
  auto& numberOfLetter = dataFromTiles;
  for (const auto& data : tileDatas) {
    int number = data.level;
    for (MapTile letter : data.tiles) {
      bool isNew = numberOfLetter.try_emplace(letter, number).second;
      if (!isNew) logError(Text("two numbers for the tile ") + letter);
    }
  }
}

void TileMapController::Init() {
  SetCurrentLevel();
  ShowMap(currentLevel, currentChapter);
}

TileMapController::Stage TileMapController::LastOpenStage(const List<Stage>& owned) {
  // If the player owns no place, this is in level 0, and so is the stage that this function returns. Only the cells
  // without a level are open then.
  Stage furthest = FurthestOf(owned);

  // Level 1 ends as soon as the player owns four of its places, so that he needn't beat a champion: the pier and three
  // windmills are enough.
  bool isFirstLevelComplete = furthest.level == 1 && owned.size() >= placesThatEndFirstLevel;
  if (isFirstLevelComplete) return {.level = 2, .chapter = 1};

  if (furthest.chapter < lastChapter) return {furthest.level, furthest.chapter + 1};
  return {.level = furthest.level + 1, .chapter = 1};
}

// Stores the level and the chapter of the last stage that is open for the player.
void TileMapController::SetCurrentLevel() {
  Stage lastOpen = LastOpenStage(OwnedStages());
  currentLevel = lastOpen.level;
  currentChapter = lastOpen.chapter;
}

// Returns the stage of each place that the player owns.
List<TileMapController::Stage> TileMapController::OwnedStages() const {
  List<Stage> owned;
  // Also looks at hidden places, because a base of the player is hidden while opponents occupy it.
  for (const auto& place : staticObjectsContainer->all<MapObjectInfo>(/*alsoHidden=*/true)) {
    bool isOwned = place->IsComplete();
    if (!isOwned) continue;

    auto stage = GetObjectLevel(place->object());
    if (stage) owned.push_back(*stage);
  }
  return owned;
}

// Returns the stage (level and chapter) of the cell below this object, or nothing if the cell has none.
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

// Removes the clouds from all cells up to this level and chapter. Stores in `allowedTiles` on which of these cells
// activities may appear.
void TileMapController::ShowMap(int level, int chapter) {
  allowedTiles.clear();

  for (const auto& cell : mapLevel->Cells()) {
    // A cell without a number is always open.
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

  int index = RollDice(static_cast<int>(allowedTiles.size()));  // from 0 to size - 1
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

// A tool for editing the map, which the game doesn't use. Marks the cells of all places in the layer mapBlock, so
// that no activity appears there. `selectedTile` contains the letter of the mark.
void TileMapController::RefreshHexGrid() {
  MapTile mark = selectedTile.empty() ? noTile : selectedTile.front();
  for (const auto& place : staticObjectsContainer->all<MapObjectInfo>()) {
    Vec2 position = place->object().worldPosition();
    logInfo("test" + printValue(position));
    mapBlock->SetTile(mapBlock->WorldToCell(position), mark);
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
