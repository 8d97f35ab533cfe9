#include "engine/motion/check.h"

#include "engine/motion/controller.h"
#include "engine/motion/library.h"
#include "engine/motion/operation.h"
#include "engine/motion/particles.h"

namespace {
// Throws BadData if the clip names an operation or a sprite that doesn't exist.
void checkNames(const AnimationClip& clip) {
  for (const auto& event : clip.events)
    if (!operation::isKnown(event.call)) throw BadData("no component has the operation " + event.call);

  for (const auto& track : clip.parts)
    for (const auto& key : track.sprite.all())
      if (!key.value.exists()) throw BadData("there is no sprite " + key.value.path());
}

// Throws BadData if the controller names a clip that doesn't exist.
void checkNames(const Controller& controller) {
  for (const auto& layer : controller.layers)
    for (const auto& state : layer.states) {
      bool isMissing = !state.clip.empty() && anyResourceFile(state.clip, ".json").empty();
      if (isMissing) throw BadData("there is no " + state.clip);
    }
}

// Throws BadData if the effect names a sprite that doesn't exist.
void checkNames(const ParticleEffect& effect) {
  for (const auto& emitter : effect.emitters)
    if (!emitter.sprite.exists()) throw BadData("there is no sprite " + emitter.sprite.path());
}

// Reads the record and checks it. Throws BadData, with the name of the file, if something is wrong.
template <class T>
void check(const Text& path) {
  auto record = loadRecord<T>(path);
  try {
    checkNames(*record);
  } catch (const BadData& problem) {
    throw BadData(path + ".json: " + problem.what());
  }
}

// Returns the paths of all records in a folder, as the game names them: "Clips/jump" for the file Clips/jump.json
// in the resource folder `source`.
List<Text> recordPaths(const Text& source, const Text& folder) {
  List<Text> paths;
  for (const auto& file : filesIn(source + "/" + folder, /*alsoBelow=*/true)) {
    Text nameWithoutEnding = file.substr(0, file.rfind('.'));
    if (file.ends_with(".json")) paths.push_back(folder + "/" + nameWithoutEnding);
  }
  return paths;
}

// Checks these records, which all have the type T, and adds what is wrong with them to `problems`.
template <class T>
void checkAll(const List<Text>& paths, List<Text>& problems) {
  for (const auto& path : paths) {
    try {
      check<T>(path);
    } catch (const BadData& problem) {
      problems.push_back(problem.what());
    }
  }
}
}  // namespace

// Reads all clips, particle effects and controllers, and returns what is wrong with them.
List<Text> checkClips() {
  Text builtIn = contentFolder() + "/builtin";
  Text downloadable = contentFolder() + "/download";

  // The game only finds downloadable files after their folders have been added.
  addResourceFolder(downloadable);
  addSpriteFolder(downloadable + "/sprites");

  List<Text> problems;
  for (const auto& source : {builtIn, downloadable}) {
    checkAll<AnimationClip>(recordPaths(source, "Clips"), problems);
    checkAll<ParticleEffect>(recordPaths(source, "Particles"), problems);
    checkAll<Controller>(recordPaths(source, "Animators"), problems);
  }
  return problems;
}
