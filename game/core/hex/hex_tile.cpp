#include "game/core/hex/hex_tile.h"

#include "engine/draw/draw_list.h"

DESCRIBE_COMPONENT(HexCollider);
DESCRIBE_COMPONENT(HexTile);

namespace {
constexpr int corners = 6;
}

Box HexCollider::reach(const SceneObject&) const {
  if (!mesh) return nowhere;
  Box around{mesh->vertices[0], mesh->vertices[0]};
  for (Vec2 corner : mesh->vertices)
    around = {{std::min(around.min.x, corner.x), std::min(around.min.y, corner.y)},
              {std::max(around.max.x, corner.x), std::max(around.max.y, corner.y)}};
  return around;
}

// The corners go round to the left, so the inside lies left of every edge.
bool HexCollider::covers(const SceneObject&, Vec2 place) const {
  for (int i = 0; i < corners; ++i) {
    Vec2 edge = mesh->vertices[(i + 1) % corners] - mesh->vertices[i], way = place - mesh->vertices[i];
    if (edge.x * way.y < edge.y * way.x) return false;
  }
  return true;
}

Vec2 HexTile::Corner(Vec2 origin, float radius, int corner, HexOrientation orientation) {
  int degrees = 60 * corner + (orientation == HexOrientation::Pointy ? 30 : 0);
  float angle = static_cast<float>(degrees * M_PI / 180);
  return origin + Vec2{std::cos(angle), std::sin(angle)} * radius;
}

Ptr<HexMesh> HexTile::GetHexMesh(float radius, HexOrientation orientation) {
  auto mesh = make<HexMesh>();
  for (int i = 0; i < corners; ++i) mesh->vertices[i] = Corner({}, radius, i, orientation);
  return mesh;
}

void HexTile::SetShape(Ptr<HexMesh> mesh, const Color& material) {
  _mesh = std::move(mesh);
  _material = material;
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
  DrawList::MeshPoint face[corners];
  for (int i = 0; i < corners; ++i) face[i] = {_mesh->vertices[i], HexMesh::uv[i], _material};
  list.mesh({}, face, HexMesh::triangles);
  if (!_outline) return;

  // A band along the edges: two points at each corner, the last ones on the first.
  DrawList::MeshPoint band[2 * (corners + 1)];
  uint16_t strips[6 * corners];
  for (int i = 0; i <= corners; ++i) {
    float share = static_cast<float>(i) / corners, half = mix(_outline->startWidth, _outline->endWidth, share) / 2;
    Color color = mix(_outline->startColour, _outline->endColour, share) * _outline->material;
    Vec2 corner = _mesh->vertices[i % corners], outwards = corner * (half / std::hypot(corner.x, corner.y));
    band[2 * i] = {corner - outwards, {}, color};
    band[2 * i + 1] = {corner + outwards, {}, color};
    if (i == corners) break;
    for (int j = 0; j < 6; ++j) strips[6 * i + j] = static_cast<uint16_t>(2 * i + (j < 3 ? j : j - 2));
  }
  list.mesh({}, band, strips);
}

Keep<HexTile> operator+(const HexTile& one, const HexTile& two) {
  auto sum = makeObject<HexTile>();
  sum->index = one.index + two.index;
  return sum;
}
