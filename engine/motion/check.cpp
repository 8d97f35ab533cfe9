#include "engine/motion/check.h"

#include "engine/motion/controller.h"
#include "engine/motion/library.h"
#include "engine/motion/operation.h"
#include "engine/motion/particles.h"

namespace {
void examine(const AnimationClip& clip) {
  for (const auto& event : clip.events)
    if (!operation::isKnown(event.call)) throw BadData("no component has the operation " + event.call);
  for (const auto& track : clip.parts)
    for (const auto& key : track.sprite.all())
      if (!key.value.exists()) throw BadData("there is no sprite " + key.value.path());
}

void examine(const Controller& controller) {
  for (const auto& layer : controller.layers)
    for (const auto& state : layer.states)
      if (!state.clip.empty() && anyResourceFile(state.clip, ".json").empty())
        throw BadData("there is no " + state.clip);
}

void examine(const ParticleEffect& effect) {
  for (const auto& emitter : effect.emitters)
    if (!emitter.sprite.exists()) throw BadData("there is no sprite " + emitter.sprite.path());
}

template <class T>
void checkAll(const Text& source, const Text& folder, List<Text>& problems) {
  for (const auto& file : filesIn(source + "/" + folder, true)) {
    if (!file.ends_with(".json")) continue;
    Text path = folder + "/" + file.substr(0, file.rfind('.'));
    try {
      auto record = loadRecord<T>(path);
      try {
        examine(*record);
      } catch (const BadData& problem) {
        throw BadData(path + ".json: " + problem.what());
      }
    } catch (const BadData& problem) {
      problems.push_back(problem.what());
    }
  }
}
}  // namespace

List<Text> checkClips() {
  List<Text> problems;
  Text downloads = contentFolder() + "/download";
  addResourceFolder(downloads);
  addSpriteFolder(downloads + "/sprites");
  for (const auto& source : {contentFolder() + "/builtin", downloads}) {
    checkAll<AnimationClip>(source, "Clips", problems);
    checkAll<ParticleEffect>(source, "Particles", problems);
    checkAll<Controller>(source, "Animators", problems);
  }
  return problems;
}
