#include "game/core/hex/hex_tile.h"

#include <array>

#include "engine/draw/draw_list.h"

DESCRIBE_COMPONENT(HexCollider);
DESCRIBE_COMPONENT(HexTile);

namespace {
constexpr int corners = 6;

// The outline has two points at each corner: 0 and 1 at the first corner, 2 and 3 at the second one, and so on.
// Two triangles cover the edge between two corners: 0-1-2 and 1-2-3 for the first edge, 2-3-4 and 3-4-5 for the
// second one.
constexpr auto outlineTriangles = [] {
  constexpr int pointsOfFirstEdge[] = {0, 1, 2, 1, 2, 3};
  std::array<uint16_t, corners * std::size(pointsOfFirstEdge)> triangles{};
  size_t next = 0;
  for (int edge = 0; edge < corners; ++edge) {
    for (int point : pointsOfFirstEdge) {
      triangles[next] = static_cast<uint16_t>(2 * edge + point);
      ++next;
    }
  }
  return triangles;
}();
}  // namespace

// Returns the smallest box around the hexagon.
Box HexCollider::reach(const SceneObject&) const {
  if (!mesh) return nowhere;

  Box box{mesh->vertices[0], mesh->vertices[0]};
  for (Vec2 corner : mesh->vertices) {
    box.min = {std::min(box.min.x, corner.x), std::min(box.min.y, corner.y)};
    box.max = {std::max(box.max.x, corner.x), std::max(box.max.y, corner.y)};
  }
  return box;
}

// The corners are in counter-clockwise order. So a point is inside the hexagon if it lies to the
// left of every edge.
bool HexCollider::covers(const SceneObject&, Vec2 place) const {
  for (int i = 0; i < corners; ++i) {
    Vec2 corner = mesh->vertices[i];
    Vec2 nextCorner = mesh->vertices[(i + 1) % corners];

    Vec2 edge = nextCorner - corner;
    Vec2 toPlace = place - corner;
    // To the right of the edge, the cross product edge.x * toPlace.y - edge.y * toPlace.x is negative.
    bool isRightOfEdge = edge.x * toPlace.y < edge.y * toPlace.x;
    if (isRightOfEdge) return false;
  }
  return true;
}

Vec2 HexTile::Corner(Vec2 origin, float radius, int corner, HexOrientation orientation) {
  int firstCornerDegrees = orientation == HexOrientation::Pointy ? 30 : 0;
  int degrees = firstCornerDegrees + 60 * corner;
  float angle = static_cast<float>(degrees * M_PI / 180);
  return origin + Vec2{std::cos(angle), std::sin(angle)} * radius;
}

Ptr<HexMesh> HexTile::GetHexMesh(float radius, HexOrientation orientation) {
  auto mesh = make<HexMesh>();
  for (int i = 0; i < corners; ++i) mesh->vertices[i] = Corner({}, radius, i, orientation);
  return mesh;
}

void HexTile::SetShape(Ptr<HexMesh> mesh, const Color& colour) {
  _mesh = std::move(mesh);
  _material = colour;
  object().redraw();
}

void HexTile::ShowOutline(const Color& material) {
  _outline.emplace().material = material;
  object().redraw();
}

void HexTile::LineColour(const Color& start, const Color& end) {
  if (!_outline) return;
  _outline->startColour = start;
  _outline->endColour = end;
  object().redraw();
}

void HexTile::LineWidth(float start, float end) {
  if (!_outline) return;
  _outline->startWidth = start;
  _outline->endWidth = end;
  object().redraw();
}

void HexTile::draw(DrawList& list) {
  if (!_mesh) return;

  DrawArea(list);
  if (_outline) DrawOutline(list);
}

void HexTile::DrawArea(DrawList& list) const {
  DrawList::MeshPoint points[corners];
  for (int i = 0; i < corners; ++i) points[i] = {_mesh->vertices[i], HexMesh::uv[i], _material};
  list.mesh({}, points, HexMesh::triangles);
}

// The outline is a band with an inner and an outer point at each corner. The first corner has two pairs of
// points, because the band may end there with another colour and width than it began with.
void HexTile::DrawOutline(DrawList& list) const {
  DrawList::MeshPoint points[2 * (corners + 1)];
  for (int i = 0; i <= corners; ++i) {
    float share = static_cast<float>(i) / corners;       // from 0 at the start of the band to 1 at its end
    float width = mix(_outline->startWidth, _outline->endWidth, share);
    Color tint = _outline->material;  // in spite of its name, only a colour
    Color colour = mix(_outline->startColour, _outline->endColour, share) * tint;

    Vec2 corner = _mesh->vertices[i % corners];
    float distanceFromCentre = std::hypot(corner.x, corner.y);
    Vec2 outwards = corner * (width / 2 / distanceFromCentre);   // as long as half the width of the band
    points[2 * i] = {corner - outwards, {}, colour};
    points[2 * i + 1] = {corner + outwards, {}, colour};
  }

  list.mesh({}, points, outlineTriangles);
}

Keep<HexTile> operator+(const HexTile& one, const HexTile& two) {
  auto sum = makeObject<HexTile>();
  sum->index = one.index + two.index;
  return sum;
}
