/*
 * Measures ways in a vertical list and moves its content there, by a jump or a tween. Either move
 * first kills the running tween.
 */
#include "game/events/list_glide.h"

#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"

DESCRIBE_COMPONENT(ListGlide);

namespace {
constexpr double glideSeconds = 2;
}

ScrollView& ListGlide::View() const { return *get<ScrollView>(); }

float ListGlide::WayToTopOf(const SceneObject& part) const {
  layoutNow();
  const auto& content = View().content();
  // World units become the content's own: 300 at scale 0.5 is 600.
  return (content.worldBox().max.y - part.worldBox().max.y) / content.worldScale().y;
}

float ListGlide::WayToMiddleOf(const SceneObject& part) const {
  float toTop = WayToTopOf(part);
  // With toTop 500, a part of 100 and a view of 700, this gives 200.
  return toTop + (part.size().y - View().viewSize().y) / 2;
}

void ListGlide::Jump(float way) {
  _doLocalmove.kill();
  View().jumpTo(way);
}

void ListGlide::Glide(float way) {
  _doLocalmove.kill();
  View().onDragBegin.add(this, [this] { _doLocalmove.kill(); });
  _doLocalmove = moveYTo(View().content(), View().within(way), glideSeconds);
}
