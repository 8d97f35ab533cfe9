#include "game/map/tiles/tile_layer.h"

#include <array>
#include <ranges>

#include "engine/draw/draw_list.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"

DESCRIBE(TileLook);
DESCRIBE_COMPONENT(TileLayer);

namespace {
constexpr int overhang = 3;                // cells by which a picture may reach beyond its own

std::array<MapCell, 6> Around(const MapCell& cell) {
  int left = cell.x - 1 + (cell.y & 1), y = cell.y;
  return {{{.x = left, .y = y - 1},
           {.x = left + 1, .y = y - 1},
           {.x = cell.x - 1, .y = y},
           {.x = cell.x + 1, .y = y},
           {.x = left, .y = y + 1},
           {.x = left + 1, .y = y + 1}}};
}

Vec2 MiddleOf(const MapCell& cell) {
  return Vec2{static_cast<float>(cell.x) + (cell.y & 1 ? 0.5f : 0), -static_cast<float>(cell.y)} * TileLayer::cellStep;
}

// Looks like chance, but is the same at every visit.
size_t Scatter(const MapCell& cell) {
  auto mixed = static_cast<uint32_t>(cell.x) * 0x9E3779B1u + static_cast<uint32_t>(cell.y) * 0x85EBCA77u;
  return (mixed ^ mixed >> 15) * 0xC2B2AE3Du >> 16;
}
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

void TileLayer::Read(std::string_view text, const Text& layer) {
  _rows.clear();
  _pictures.clear();
  auto start = text.find("\n[" + layer + "]");
  if (start == text.npos) return;
  for (auto line : text.substr(start + 1) | std::views::split('\n') | std::views::drop(1)) {
    Text row(line.begin(), line.end());
    std::erase_if(row, [](char letter) { return letter == ' ' || letter == '\r'; });
    if (row.empty() || row.starts_with('[')) break;
    _rows.push_back(row);
  }
}

bool TileLayer::IsInside(const MapCell& cell) const {
  return cell.y >= 0 && cell.y < std::ssize(_rows) && cell.x >= 0 &&
         cell.x < std::ssize(_rows[static_cast<size_t>(cell.y)]);
}

bool TileLayer::IsEdge(const MapCell& cell) const {
  return std::ranges::any_of(Around(cell), [this](const MapCell& other) { return IsInside(other) && !HasTile(other); });
}

MapTile TileLayer::GetTile(const MapCell& cell) const {
  return IsInside(cell) ? _rows[static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)] : noTile;
}

void TileLayer::SetTile(const MapCell& cell, MapTile tile) {
  if (!IsInside(cell) || GetTile(cell) == tile) return;
  _rows[static_cast<size_t>(cell.y)][static_cast<size_t>(cell.x)] = tile;
  _pictures.clear();
  object().redraw();
}

List<MapCell> TileLayer::Cells() const {
  List<MapCell> cells;
  for (int y = 0; y < std::ssize(_rows); ++y)
    for (MapCell cell{.y = y}; IsInside(cell); ++cell.x)
      if (HasTile(cell)) cells.push_back(cell);
  return cells;
}

Vec2 TileLayer::CellToWorld(const MapCell& cell) const { return object().toWorld() * MiddleOf(cell); }

MapCell TileLayer::WorldToCell(Vec2 world) const {
  Vec2 place = object().toWorld().inverse() * world;
  MapCell guess{.x = static_cast<int>(std::lround(place.x / cellStep.x)),
                .y = static_cast<int>(std::lround(-place.y / cellStep.y))};
  auto distance = [place](const MapCell& cell) { return (MiddleOf(cell) - place).lengthSquared(); };
  return std::ranges::min(guess, std::ranges::min(Around(guess), {}, distance), {}, distance);
}

const TileLook* TileLayer::LookOf(MapTile tile) const {
  for (const auto& look : _looks)
    if (look.tiles.contains(tile) && !look.sprites.empty()) return &look;
  return nullptr;
}

void TileLayer::LayOut() {
  _pictures.assign(_rows.size(), {});
  for (const auto& cell : Cells()) {
    const auto* look = LookOf(GetTile(cell));
    if (!look || (_onlyEdges && !IsEdge(cell))) continue;
    const auto& sprite = look->sprites[Scatter(cell) % look->sprites.size()];
    Vec2 middle = MiddleOf(cell) + look->offset, half = sprite.size() / 2;
    _pictures[static_cast<size_t>(cell.y)].push_back({cell.x, sprite, {middle - half, middle + half}});
  }
}

// Row by row from the back, as tall tiles need it, and only those around the screen.
void TileLayer::draw(DrawList& list) {
  if (_looks.empty()) return;
  if (_pictures.empty()) LayOut();
  const auto& screen = Screen::current();
  MapCell first = WorldToCell(screen.toWorld({})), last = WorldToCell(screen.toWorld(screen.pixels()));
  int lastRow = std::min(last.y + overhang, static_cast<int>(_pictures.size()) - 1);
  for (int y = std::max(first.y - 1, 0); y <= lastRow; ++y)
    for (const auto& picture : std::span(_pictures[static_cast<size_t>(y)])) {
      if (picture.column > last.x + 1) break;
      if (picture.column >= first.x - 1) list.sprite(picture.sprite, picture.box);
    }
}
