#include "game/core/hex/hex_grid.h"

DESCRIBE_COMPONENT(HexGrid);

namespace {
constexpr float root3 = 1.7320508f;      // the width of a hexagon with a radius of 1
const CubeIndex neighbourSteps[] = {{1, -1, 0}, {1, 0, -1}, {0, 1, -1}, {-1, 1, 0}, {-1, 0, 1}, {0, -1, 1}};
}  // namespace

void HexGrid::created() {
  if (!inst) inst = this;
  GenerateGrid();
}

void HexGrid::GenerateGrid() {
  ClearGrid();
  GetMesh();  // in spite of its name, creates `hexMesh`, which all tiles share
  switch (mapShape) {
    case MapShape::Hexagon: return GenHexShape();
    case MapShape::Rectangle: return GenRectShape();
    case MapShape::Parrallelogram: return GenParrallShape();
    case MapShape::Triangle: return GenTriShape();
  }
}

void HexGrid::ClearGrid() {
  logInfo("Clearing grid...");
  for (const auto& [position, tile] : grid) {
    if (tile) tile->object().destroy();
  }
  grid.clear();
}

// Creates all tiles whose three coordinates are between -size and size. Together they form a hexagon.
void HexGrid::GenHexShape() {
  logInfo("Generating hexagonal shaped grid...");
  int32_t size = std::max(mapWidth, mapHeight);
  for (int32_t q = -size; q <= size; ++q) {
    // All three coordinates must be between -size and size. The third one is -q - r, so r must also be between
    // -q - size and -q + size.
    int32_t lowest = std::max(-size, -q - size);
    int32_t highest = std::min(size, -q + size);
    for (int32_t r = lowest; r <= highest; ++r) AddTile(q, r);
  }
}

void HexGrid::GenRectShape() {
  logInfo("Generating rectangular shaped grid...");
  if (hexOrientation == HexOrientation::Pointy) GenRows();
  else GenColumns();
}

// In cube coordinates, each row begins half a tile further to the right than the row before: row 4 begins 2 tiles
// further to the right than row 0. `offset` moves each row back, so that the rows form a rectangle.
void HexGrid::GenRows() {
  for (int32_t row = 0; row < mapHeight; ++row) {
    int32_t offset = row / 2;
    for (int32_t column = 0; column < mapWidth; ++column) AddTile(column - offset, row);
  }
}

// In cube coordinates, each column of flat tiles begins half a tile higher than the column before. `offset` moves
// each column back, so that the columns form a rectangle.
void HexGrid::GenColumns() {
  for (int32_t column = 0; column < mapWidth; ++column) {
    int32_t offset = column / 2;
    for (int32_t row = 0; row < mapHeight; ++row) AddTile(column, row - offset);
  }
}

void HexGrid::GenParrallShape() {
  logInfo("Generating parrellelogram shaped grid...");
  for (int32_t q = 0; q <= mapWidth; ++q) {
    for (int32_t r = 0; r <= mapHeight; ++r) AddTile(q, r);
  }
}

void HexGrid::GenTriShape() {
  logInfo("Generating triangular shaped grid...");
  int32_t size = std::max(mapWidth, mapHeight);
  for (int32_t q = 0; q <= size; ++q) {
    for (int32_t r = 0; r <= size - q; ++r) AddTile(q, r);
  }
}

// Creates the tile whose cube coordinates begin with q and r, and places it in the grid.
void HexGrid::AddTile(int32_t q, int32_t r) {
  auto column = static_cast<float>(q), row = static_cast<float>(r);

  // For a radius of 1, the distance between two rows is 1.5, and the distance between two tiles of a row is
  // root3. Each row begins half a tile further to the right. With the other orientation, the same holds for
  // columns.
  Vec2 position;
  if (hexOrientation == HexOrientation::Pointy) position = {root3 * (column + row / 2), 1.5f * row};
  else position = {1.5f * column, root3 * (row + column / 2)};

  CubeIndex index(q, r, -q - r);
  auto tile = CreateHexGO(position * hexRadius, "Hex" + index.ToString());
  tile->index = index;
  grid[index.ToString()] = tile;
}

Ref<HexTile> HexGrid::CreateHexGO(Vec2 position, const Text& name) {
  auto tileObject = object().addChild(name);
  tileObject->setPosition(position);

  auto tile = tileObject->add<HexTile>();
  tile->SetShape(hexMesh, hexMaterial);
  if (addColliders) tileObject->add<HexCollider>()->mesh = hexMesh;
  if (drawOutlines) tile->ShowOutline(lineMaterial);
  return tile;
}

Ref<HexTile> HexGrid::TileAt(const CubeIndex& index) const {
  auto found = grid.find(index.ToString());
  return found != grid.end() ? found->second : nullptr;
}

List<Ref<HexTile>> HexGrid::Neighbours(const CubeIndex& index) const { return Neighbours(TileAt(index)); }

List<Ref<HexTile>> HexGrid::Neighbours(const Ref<HexTile>& tile) const {
  if (!tile) return {};

  List<Ref<HexTile>> neighbours;
  for (const auto& step : neighbourSteps) {
    auto neighbour = TileAt(tile->index + step);
    if (neighbour) neighbours.push_back(neighbour);
  }
  return neighbours;
}

List<Ref<HexTile>> HexGrid::TilesInRange(const CubeIndex& centre, int32_t range) const {
  return TilesInRange(TileAt(centre), range);
}

// Returns the tiles that are at most `range` steps away from the centre. Each of their three coordinates differs
// from the centre's by at most `range`.
List<Ref<HexTile>> HexGrid::TilesInRange(const Ref<HexTile>& centre, int32_t range) const {
  if (!centre) return {};

  List<Ref<HexTile>> tiles;
  for (int32_t dx = -range; dx <= range; ++dx) {
    // All three differences must be between -range and range. The third one is -dx - dy, so dy must also be between
    // -dx - range and -dx + range.
    int32_t lowest = std::max(-range, -dx - range);
    int32_t highest = std::min(range, -dx + range);
    for (int32_t dy = lowest; dy <= highest; ++dy) {
      CubeIndex difference(dx, dy, -dx - dy);
      Ref<HexTile> tile = TileAt(centre->index + difference);
      if (tile) tiles.push_back(tile);
    }
  }
  return tiles;
}

int32_t HexGrid::Distance(const CubeIndex& a, const CubeIndex& b) {
  return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.z - b.z);
}
