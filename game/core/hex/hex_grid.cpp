#include "game/core/hex/hex_grid.h"

DESCRIBE_COMPONENT(HexGrid);

namespace {
constexpr float root3 = 1.7320508f;
const CubeIndex directions[] = {{1, -1, 0}, {1, 0, -1}, {0, 1, -1}, {-1, 1, 0}, {-1, 0, 1}, {0, -1, 1}};
}  // namespace

void HexGrid::created() {
  if (!inst) inst = this;
  GenerateGrid();
}

void HexGrid::GenerateGrid() {
  ClearGrid();
  GetMesh();
  switch (mapShape) {
    case MapShape::Hexagon: return GenHexShape();
    case MapShape::Rectangle: return GenRectShape();
    case MapShape::Parrallelogram: return GenParrallShape();
    case MapShape::Triangle: return GenTriShape();
  }
}

void HexGrid::ClearGrid() {
  logInfo("Clearing grid...");
  for (const auto& [place, tile] : grid)
    if (tile) tile->object().destroy();
  grid.clear();
}

void HexGrid::GenHexShape() {
  logInfo("Generating hexagonal shaped grid...");
  int32_t size = std::max(mapWidth, mapHeight);
  for (int32_t q = -size; q <= size; ++q)
    for (int32_t r = std::max(-size, -q - size); r <= std::min(size, -q + size); ++r) AddTile(q, r);
}

void HexGrid::GenRectShape() {
  logInfo("Generating rectangular shaped grid...");
  if (hexOrientation == HexOrientation::Pointy) {
    for (int32_t r = 0; r < mapHeight; ++r)
      for (int32_t q = 0; q < mapWidth; ++q) AddTile(q - r / 2, r);
  } else {
    for (int32_t q = 0; q < mapWidth; ++q)
      for (int32_t r = 0; r < mapHeight; ++r) AddTile(q, r - q / 2);
  }
}

void HexGrid::GenParrallShape() {
  logInfo("Generating parrellelogram shaped grid...");
  for (int32_t q = 0; q <= mapWidth; ++q)
    for (int32_t r = 0; r <= mapHeight; ++r) AddTile(q, r);
}

void HexGrid::GenTriShape() {
  logInfo("Generating triangular shaped grid...");
  int32_t size = std::max(mapWidth, mapHeight);
  for (int32_t q = 0; q <= size; ++q)
    for (int32_t r = 0; r <= size - q; ++r) AddTile(q, r);
}

void HexGrid::AddTile(int32_t q, int32_t r) {
  auto column = static_cast<float>(q), row = static_cast<float>(r);
  Vec2 place = hexOrientation == HexOrientation::Pointy ? Vec2{root3 * (column + row / 2), 1.5f * row}
                                                        : Vec2{1.5f * column, root3 * (row + column / 2)};
  CubeIndex index(q, r, -q - r);
  auto tile = CreateHexGO(place * hexRadius, "Hex" + index.ToString());
  tile->index = index;
  grid[index.ToString()] = tile;
}

Ref<HexTile> HexGrid::CreateHexGO(Vec2 position, const Text& name) {
  auto place = object().addChild(name);
  place->setPosition(position);
  auto tile = place->add<HexTile>();
  tile->SetShape(hexMesh, hexMaterial);
  if (addColliders) place->add<HexCollider>()->mesh = hexMesh;
  if (drawOutlines) tile->ShowOutline(lineMaterial);
  return tile;
}

Ref<HexTile> HexGrid::TileAt(const CubeIndex& index) const {
  auto found = grid.find(index.ToString());
  return found != grid.end() ? found->second : nullptr;
}

List<Ref<HexTile>> HexGrid::Neighbours(const CubeIndex& index) const { return Neighbours(TileAt(index)); }

List<Ref<HexTile>> HexGrid::Neighbours(const Ref<HexTile>& tile) const {
  List<Ref<HexTile>> found;
  if (!tile) return found;
  for (const auto& direction : directions)
    if (auto next = TileAt(tile->index + direction)) found.push_back(next);
  return found;
}

List<Ref<HexTile>> HexGrid::TilesInRange(const CubeIndex& centre, int32_t range) const {
  return TilesInRange(TileAt(centre), range);
}

List<Ref<HexTile>> HexGrid::TilesInRange(const Ref<HexTile>& centre, int32_t range) const {
  List<Ref<HexTile>> found;
  if (!centre) return found;
  for (int32_t dx = -range; dx <= range; ++dx)
    for (int32_t dy = std::max(-range, -dx - range); dy <= std::min(range, range - dx); ++dy)
      if (auto tile = TileAt(centre->index + CubeIndex(dx, dy, -dx - dy))) found.push_back(tile);
  return found;
}

int32_t HexGrid::Distance(const CubeIndex& a, const CubeIndex& b) {
  return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.z - b.z);
}
