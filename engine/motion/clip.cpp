#include "engine/motion/clip.h"

#include "engine/core/text.h"
#include "engine/motion/library.h"

DESCRIBE(ClipEvent);
DESCRIBE(ClipTrack);
DESCRIBE(AnimationClip);

Ptr<const AnimationClip> AnimationClip::find(const Text& path) { return findRecord<AnimationClip>(path); }

int AnimationClip::countEvents(std::string_view text) const {
  return static_cast<int>(
      std::count_if(events.begin(), events.end(), [&](const ClipEvent& event) { return event.text == text; }));
}

void AnimationClip::complete(const Text& path) {
  name = lastPart(path);
  // Into the order of time; those of one moment stay as they are.
  for (auto event = events.begin(); event != events.end(); ++event)
    std::rotate(std::upper_bound(events.begin(), event, event->at,
                                 [](float at, const ClipEvent& other) { return at < other.at; }),
                event, event + 1);

  float end = events.empty() ? 0 : events.back().at;
  auto include = [&end](const auto& keys) {
    if (!keys.empty()) end = std::max(end, keys.all().back().time);
  };
  for (const auto& track : parts) {
    include(track.move);
    include(track.turn);
    include(track.scale);
    include(track.color);
    include(track.sprite);
    include(track.active);
  }
  if (length == 0) length = end;
  if (length <= 0) throw BadData("it has no length");
  if (end > length) throw BadData("something in it comes after its end");
}
