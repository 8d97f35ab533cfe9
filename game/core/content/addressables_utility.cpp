#include "game/core/content/addressables_utility.h"

#include "engine/draw/sprite.h"
#include "engine/scene/scene.h"
#include "game/core/const.h"
#include "game/core/content/load_path.h"

namespace {
constexpr const char* contentAddress = "download/";      // on the game server

Text BackgroundOf(const Text& keyword) { return LoadPath::BACKGROUND_BATTLE_DIR + keyword + "_bg"; }

// Downloads the files of the key that aren't on the device yet. Returns false if that fails.
Task<bool> Download(Text key, Ptr<AddressableHandler> handler) {
  auto download = Content::current().download(key);

  // If the handler gets the download, the screen shows a progress bar. This is only needed if files are missing.
  bool isComplete = download->totalBytes() == download->receivedBytes();
  if (handler && !isComplete) handler->Add(download);
  AtScopeExit removeFromHandler([handler, download] {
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

// Downloads the files of a key. If that fails, the catalogue may be missing or outdated. So this fetches the
// catalogue again, and tries the download a second time.
Task<bool> AddressablesUtility::Fetch(Text key, Ptr<AddressableHandler> handler) {
  if (key.empty()) co_return false;

  bool isDownloaded = co_await Download(key, handler);
  if (isDownloaded) co_return true;

  bool hasNewCatalogue = co_await Content::current().catchUp();
  if (!hasNewCatalogue) co_return false;
  co_return co_await Download(key, handler);
}

// Returns an empty template if the file is missing or can't be read.
Template AddressablesUtility::DownloadedTemplate(const Text& key) {
  Template downloaded(key);
  bool exists = !Content::current().file(key, ".xml").empty();
  bool isReadable = exists && downloaded.model();
  return isReadable ? downloaded : Template();
}

Task<bool> AddressablesUtility::DownloadDependenciesAsync(Text key, Ptr<AddressableHandler> handler) {
  bool isPartOfGame = !resourceFile(key).empty();
  if (isPartOfGame) co_return true;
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
  bool exists = !resourceFile(path, ".xml").empty();
  if (!exists) return {};

  if (parent) return Template(path).instantiate(parent);
  return Template(path).instantiate(Scene::current().root());
}

// Downloaded templates stay in memory until the program ends, so there is nothing to release. This only logs
// calls for an object that doesn't exist.
void AddressablesUtility::ReleaseInstance(const Ref<SceneObject>& object) {
  if (!object.getUntilFrameEnd()) logInfo("ReleaseInstance exp: there is no such object");
}
