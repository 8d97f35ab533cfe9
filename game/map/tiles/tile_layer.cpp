#include "game/map/tiles/tile_layer.h"

#include <array>
#include <ranges>

#include "engine/draw/draw_list.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"

DESCRIBE(TileLook);
DESCRIBE_COMPONENT(TileLayer);

namespace {
constexpr int maxCoveredRows = 3;          // a tall picture can cover this many rows above its own

// Returns the six neighbours of a hexagonal cell: two in the row above, two in the same row, two in the row below.
std::array<MapCell, 6> Around(const MapCell& cell) {
  bool isOddRow = (cell.y & 1) != 0;
  int left = isOddRow ? cell.x : cell.x - 1;      // the column of the left neighbour in the rows above and below
  int y = cell.y;
  return {{{.x = left, .y = y - 1},
           {.x = left + 1, .y = y - 1},
           {.x = cell.x - 1, .y = y},
           {.x = cell.x + 1, .y = y},
           {.x = left, .y = y + 1},
           {.x = left + 1, .y = y + 1}}};
}

// Returns the centre of a cell in the coordinates of the layer's object.
Vec2 MiddleOf(const MapCell& cell) {
  bool isOddRow = (cell.y & 1) != 0;
  float column = static_cast<float>(cell.x) + (isOddRow ? 0.5f : 0);
  float row = static_cast<float>(cell.y);
  return Vec2{column, -row} * TileLayer::cellStep;
}

// Returns a number that looks random, but is always the same for a cell. It is a hash of the coordinates.
size_t CellHash(const MapCell& cell) {
  auto mixed = static_cast<uint32_t>(cell.x) * 0x9E3779B1u + static_cast<uint32_t>(cell.y) * 0x85EBCA77u;
  return (mixed ^ mixed >> 15) * 0xC2B2AE3Du >> 16;
}

// Returns the sprite for this cell. If there are several, the choice looks random, but never changes for a cell.
const Sprite& SpriteFor(const MapCell& cell, const TileLook& look) {
  return look.sprites[CellHash(cell) % look.sprites.size()];
}

// Returns the cell whose middle is nearest to `position`: either `guess` or one of its neighbours.
MapCell NearestCell(Vec2 position, const MapCell& guess) {
  auto distanceTo = [position](const MapCell& cell) { return (MiddleOf(cell) - position).lengthSquared(); };

  MapCell nearest = guess;
  for (const auto& neighbour : Around(guess)) {
    if (distanceTo(neighbour) < distanceTo(nearest)) nearest = neighbour;
  }
  return nearest;
}

Box BoxAround(Vec2 centre, Vec2 size) { return {centre - size / 2, centre + size / 2}; }
}  // namespace

List<MapCell> TileLayer::Neighbours(const MapCell& cell) {
  auto cells = Around(cell);
  return {cells.begin(), cells.end()};
}

void TileLayer::created() {
  if (_layer.empty()) return;

  Read(readFile(resourceFile(_file, ".txt")), _layer);
  if (_rows.empty()) logError(_file + " has no layer " + _layer);
}

// Reads the letters of one layer from `text`, which contains all layers of the map.
void TileLayer::Read(std::string_view text, const Text& layer) {
  _rows.clear();
  _pictures.clear();

  // A layer begins with a line such as "[land]". This is never the first line, because the text begins with a
  // description.
  auto start = text.find("\n[" + layer + "]");
  if (start == text.npos) return;

  // The first line is the layer's name. The layer ends at an empty line or at the next name.
  auto lines = text.substr(start + 1) | std::views::split('\n') | std::views::drop(1);
  for (auto line : lines) {
    Text row(line.begin(), line.end());
    std::erase_if(row, [](char letter) { return letter == ' ' || letter == '\r'; });
    if (row.empty() || row.starts_with('[')) break;

    _rows.push_back(row);
  }
}

bool TileLayer::IsInside(const MapCell& cell) const {
  if (cell.x < 0 || cell.y < 0 || cell.y >= std::ssize(_rows)) return false;

  const auto& row = _rows[static_cast<size_t>(cell.y)];  // rows may have different lengths
  return cell.x < std::ssize(row);
}

// Returns true if a neighbour of the cell is empty. Cells outside the layer don't count.
bool TileLayer::IsEdge(const MapCell& cell) const {
  return std::ranges::any_of(Around(cell), [this](const MapCell& other) { return IsInside(other) && !HasTile(other); });
}

MapTile TileLayer::GetTile(const MapCell& cell) const {
  if (!IsInside(cell)) return noTile;
  return _rows[static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)];
}

void TileLayer::SetTile(const MapCell& cell, MapTile tile) {
  if (!IsInside(cell) || GetTile(cell) == tile) return;

  _rows[static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)] = tile;
  _pictures.clear();
  object().redraw();
}

List<MapCell> TileLayer::Cells() const {
  List<MapCell> cells;
  for (int y = 0; y < std::ssize(_rows); ++y) {
    int columns = static_cast<int>(_rows[static_cast<size_t>(y)].size());
    for (int x = 0; x < columns; ++x) {
      MapCell cell{.x = x, .y = y};
      if (HasTile(cell)) cells.push_back(cell);
    }
  }
  return cells;
}

Vec2 TileLayer::CellToWorld(const MapCell& cell) const { return object().toWorld() * MiddleOf(cell); }

MapCell TileLayer::WorldToCell(Vec2 world) const {
  Vec2 position = object().toWorld().inverse() * world;

  // This division ignores that odd rows are shifted by half a cell. So the guess may be wrong by one cell, and
  // its neighbours are checked, too.
  MapCell guess{.x = static_cast<int>(std::lround(position.x / cellStep.x)),
                .y = static_cast<int>(std::lround(-position.y / cellStep.y))};
  return NearestCell(position, guess);
}

// Returns how this layer draws the tile, or null if it doesn't draw it.
const TileLook* TileLayer::LookOf(MapTile tile) const {
  for (const auto& look : _looks) {
    if (look.tiles.contains(tile) && !look.sprites.empty()) return &look;
  }
  return nullptr;
}

// Chooses the sprite and its position for each cell that this layer draws.
void TileLayer::LayOut() {
  _pictures.assign(_rows.size(), {});

  for (const auto& cell : Cells()) {
    const auto* look = LookOf(GetTile(cell));
    if (!look) continue;
    if (_onlyEdges && !IsEdge(cell)) continue;

    const auto& sprite = SpriteFor(cell, *look);
    Box box = BoxAround(MiddleOf(cell) + look->offset, sprite.size());
    _pictures[static_cast<size_t>(cell.y)].push_back({cell.x, sprite, box});
  }
}

// Draws the visible cells, from the upper rows to the lower ones, because a tall tile covers the rows above it.
void TileLayer::draw(DrawList& list) {
  if (_looks.empty()) return;

  if (_pictures.empty()) LayOut();

  const auto& screen = Screen::current();
  MapCell topLeft = WorldToCell(screen.toWorld({}));
  MapCell bottomRight = WorldToCell(screen.toWorld(screen.pixels()));

  // Pictures can be larger than their cells. So also draw the cells beside the screen: one row above it, one
  // column on each side, and several rows below it, because tall pictures reach upwards into the screen. Only the
  // rows must be inside the map. DrawRow() ignores columns that don't exist.
  int firstRow = std::max(topLeft.y - 1, 0);
  int lastRow = std::min(bottomRight.y + maxCoveredRows, static_cast<int>(_pictures.size()) - 1);
  int firstColumn = topLeft.x - 1;
  int lastColumn = bottomRight.x + 1;

  for (int y = firstRow; y <= lastRow; ++y) DrawRow(list, y, firstColumn, lastColumn);
}

void TileLayer::DrawRow(DrawList& list, int y, int firstColumn, int lastColumn) {
  for (const auto& picture : std::span(_pictures[static_cast<size_t>(y)])) {
    if (picture.column > lastColumn) break;
    if (picture.column >= firstColumn) list.sprite(picture.sprite, picture.box);
  }
}
