#include "engine/motion/clip.h"

#include "engine/core/text.h"
#include "engine/motion/library.h"

DESCRIBE(ClipEvent);
DESCRIBE(ClipTrack);
DESCRIBE(AnimationClip);

namespace {
// Sorts the events by their time. Events with the same time stay in the order of the file. This is an insertion
// sort, because compilers warn about the std::stable_sort of some standard libraries.
void sortByTime(List<ClipEvent>& events) {
  auto isBefore = [](float time, const ClipEvent& other) { return time < other.at; };
  for (auto event = events.begin(); event != events.end(); ++event) {
    auto place = std::upper_bound(events.begin(), event, event->at, isBefore);
    std::rotate(place, event, event + 1);
  }
}

// Returns the time of the last key or event.
float lastTimeOf(const AnimationClip& clip) {
  float lastTime = 0;
  for (const auto& event : clip.events) lastTime = std::max(lastTime, event.at);

  auto include = [&lastTime](const auto& keys) {
    if (!keys.empty()) lastTime = std::max(lastTime, keys.all().back().time);
  };
  for (const auto& track : clip.parts) {
    include(track.move);
    include(track.turn);
    include(track.scale);
    include(track.color);
    include(track.sprite);
    include(track.active);
  }
  return lastTime;
}
}  // namespace

Ptr<const AnimationClip> AnimationClip::find(const Text& path) { return findRecord<AnimationClip>(path); }

int AnimationClip::countEvents(std::string_view text) const {
  auto hasText = [&](const ClipEvent& event) { return event.text == text; };
  return static_cast<int>(std::count_if(events.begin(), events.end(), hasText));
}

// Called when the clip has been read from its file.
void AnimationClip::complete(const Text& path) {
  name = lastPart(path);

  sortByTime(events);  // the animator needs them in this order

  float lastTime = lastTimeOf(*this);
  if (length == 0) length = lastTime;
  if (length <= 0) throw BadData("it has no length");
  if (lastTime > length) throw BadData("something in it comes after its end");
}
