#include "engine/motion/check.h"

#include <filesystem>

#include "engine/motion/controller.h"
#include "engine/motion/library.h"
#include "engine/motion/operation.h"
#include "engine/motion/particles.h"

namespace {
namespace fs = std::filesystem;

List<Text> recordsIn(const Text& folder) {
  List<Text> paths;
  std::error_code error;
  fs::path root = contentFolder() + "/builtin";
  for (const auto& entry : fs::recursive_directory_iterator(root / folder, error))
    if (entry.path().extension() == ".json") paths.push_back(entry.path().lexically_relative(root).replace_extension().string());
  std::sort(paths.begin(), paths.end());
  return paths;
}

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
      if (!state.clip.empty() && resourceFile(state.clip, ".json").empty()) throw BadData("there is no " + state.clip);
}

void examine(const ParticleEffect& effect) {
  for (const auto& emitter : effect.emitters)
    if (!emitter.sprite.exists()) throw BadData("there is no sprite " + emitter.sprite.path());
}

template <class T>
void checkAll(const Text& folder, List<Text>& problems) {
  for (const auto& path : recordsIn(folder)) {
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
  checkAll<AnimationClip>("Clips", problems);
  checkAll<ParticleEffect>("Particles", problems);
  checkAll<Controller>("Animators", problems);
  return problems;
}
