#include "game/core/content/addressables_utility.h"

#include "engine/draw/sprite.h"
#include "engine/scene/scene.h"
#include "game/core/const.h"
#include "game/core/content/load_path.h"

namespace {
constexpr const char* contentAddress = "download/";

Text BackgroundOf(const Text& keyword) { return LoadPath::BACKGROUND_BATTLE_DIR + keyword + "_bg"; }

// Files that are all here already don't join the group.
Task<bool> Download(Text key, Ptr<AddressableHandler> handler) {
  auto download = Content::current().download(key);
  if (handler && download->totalBytes() != download->receivedBytes()) handler->Add(download);
  AtExit leave([handler, download] {
    if (handler) handler->Remove(download);
  });
  co_return co_await download->finished();
}
}  // namespace

bool parseValue(std::string_view text, AssetReference& value) {
  value.AssetGUID = text;
  return true;
}
Text printValue(const AssetReference& value) { return value.AssetGUID; }

Task<> AddressablesUtility::InitializationTask() {
  addTemplateFolder(Content::folder());
  addSpriteFolder(Content::folder() + "sprites");
  try {
    co_await Content::current().initialise(Const::SERVER_URL() + contentAddress);
  } catch (const std::exception& error) {
    logError(error.what());
  }
}

// The catalogue may not have come at the start, or the content has changed since. Then, and when a download was lost,
// one more try.
Task<bool> AddressablesUtility::Fetch(Text key, Ptr<AddressableHandler> handler) {
  if (key.empty()) co_return false;
  if (co_await Download(key, handler)) co_return true;
  co_return co_await Content::current().catchUp() && co_await Download(key, handler);
}

Template AddressablesUtility::Downloaded(const Text& key) {
  Template downloaded(key);
  return !Content::current().file(key, ".xml").empty() && downloaded.model() ? downloaded : Template();
}

Task<bool> AddressablesUtility::DownloadDependenciesAsync(Text key, Ptr<AddressableHandler> handler) {
  if (!resourceFile(key).empty()) co_return true;
  co_return co_await Fetch(key, handler);
}

Task<bool> AddressablesUtility::DownloadDependenciesAsync(AssetReference reference, Ptr<AddressableHandler> handler) {
  return Fetch(reference.AssetGUID, handler);
}

Task<Template> AddressablesUtility::GetLocation(Text keyword, Cancellation cancellation,
                                                Ptr<AddressableHandler> handler) {
  return DownloadAsync<Template>(BackgroundOf(keyword), cancellation, handler);
}

void AddressablesUtility::PreloadLocation(const Text& keyword) {
  run(DownloadDependenciesAsync(BackgroundOf(keyword)));
}

Ref<SceneObject> AddressablesUtility::Instantiate(const Text& path, const Ref<SceneObject>& parent) {
  if (resourceFile(path, ".xml").empty()) return {};
  return Template(path).instantiate(parent ? parent : Ref<SceneObject>(Scene::current().root()));
}

// Downloaded templates are kept for the whole run, so there is nothing else to give back.
void AddressablesUtility::ReleaseInstance(const Ref<SceneObject>& object) {
  if (!object.evenEnding()) logInfo("ReleaseInstance exp: there is no such object");
}
