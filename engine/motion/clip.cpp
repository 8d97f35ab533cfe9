#include "engine/motion/clip.h"

#include "engine/core/text.h"
#include "engine/motion/library.h"

DESCRIBE(ClipEvent);
DESCRIBE(ClipTrack);
DESCRIBE(AnimationClip);

Ptr<const AnimationClip> AnimationClip::find(const Text& path) { return findRecord<AnimationClip>(path); }

int AnimationClip::countEvents(std::string_view text) const {
  auto hasText = [&](const ClipEvent& event) { return event.text == text; };
  return static_cast<int>(std::count_if(events.begin(), events.end(), hasText));
}

void AnimationClip::complete(const Text& path) {
  name = lastPart(path);

  // The animator needs the events in the order of time. Those at the same time stay in the order of the file.
  List<ClipEvent> sorted;
  for (auto& event : events) {
    auto isBefore = [](float time, const ClipEvent& other) { return time < other.at; };
    auto next = std::upper_bound(sorted.begin(), sorted.end(), event.at, isBefore);
    sorted.insert(next, std::move(event));
  }
  events = std::move(sorted);

  float lastTime = events.empty() ? 0 : events.back().at;
  auto include = [&lastTime](const auto& keys) {
    if (!keys.empty()) lastTime = std::max(lastTime, keys.all().back().time);
  };
  for (const auto& track : parts) {
    include(track.move);
    include(track.turn);
    include(track.scale);
    include(track.color);
    include(track.sprite);
    include(track.active);
  }

  if (length == 0) length = lastTime;
  if (length <= 0) throw BadData("it has no length");
  if (lastTime > length) throw BadData("something in it comes after its end");
}
