// The one way to content that may have to be downloaded first: backgrounds, fighters, items, events. What ships with
// the game is taken from there; everybody else who asks for the same key meanwhile waits for the same download.
//
//   auto skin = co_await AddressablesUtility::DownloadAsync<SkinInfo>(LoadPath::INFO_SKIN_DIR + key, untilDestroyed());
//   auto fighter = co_await AddressablesUtility::DownloadAsync<Template>(LoadPath::CHARACTERS_DIR + keyword);
#pragma once
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"

// What designers attach to a template or a record: content that stands for itself, without a name known to code.
struct AssetReference {
  static constexpr const char* valueName = "AssetReference";
  Text AssetGUID;  // its key in the catalogue

  explicit operator bool() const { return !AssetGUID.empty(); }
  bool operator==(const AssetReference&) const = default;
};
bool parseValue(std::string_view text, AssetReference& value);
Text printValue(const AssetReference& value);

class AddressablesUtility {
 public:
  // A record is shared by all who have loaded it; a template is known by its path.
  template <class T>
  using Asset = std::conditional_t<std::is_same_v<T, Template>, Template, Ptr<T>>;

  static bool IsAvailable() { return Content::current().isReady(); }
  // Fetches the catalogue; ends in any case.
  static Task<> InitializationTask();

  // The asset, or none. A cancelled wait throws Cancelled; the download goes on. `handler` follows the bytes that are
  // still to come.
  template <class T>
  static Task<Asset<T>> DownloadAsync(Text key, Cancellation cancellation = {},
                                      Ptr<AddressableHandler> handler = nullptr) {
    if (auto builtIn = BuiltIn<T>(key)) co_return builtIn;
    co_return co_await Load<T>(key, cancellation, handler);
  }
  template <class T>
  static Task<Asset<T>> DownloadAsync(AssetReference reference, Cancellation cancellation = {},
                                      Ptr<AddressableHandler> handler = nullptr) {
    return Load<T>(reference.AssetGUID, cancellation, handler);
  }

  // Only fetches the files. Whether they are there.
  static Task<bool> DownloadDependenciesAsync(Text key, Ptr<AddressableHandler> handler = nullptr);
  static Task<bool> DownloadDependenciesAsync(AssetReference reference, Ptr<AddressableHandler> handler = nullptr);

  // The background of a battle location.
  static Task<Template> GetLocation(Text keyword, Cancellation cancellation = {},
                                    Ptr<AddressableHandler> handler = nullptr);
  static void PreloadLocation(const Text& keyword);

  // A copy of a template that ships with the game, at the scene's root unless there is a parent.
  template <class T>
  static Ref<T> InstantiateResource(const Text& path, Ref<SceneObject> parent = {}) {
    auto object = Instantiate(path, parent);
    return object ? object->template get<T>() : nullptr;
  }
  // Says that something made from downloaded content is no longer needed.
  static void ReleaseInstance(const Ref<SceneObject>& object);

 private:
  template <class T>
  static Asset<T> BuiltIn(const Text& key) {
    if constexpr (std::is_same_v<T, Template>) return resourceFile(key, ".xml").empty() ? Template() : Template(key);
    else return Content::current().builtIn<T>(key);
  }
  template <class T>
  static Task<Asset<T>> Load(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    if (!co_await Fetch(key, handler)) co_return Asset<T>();
    cancellation.check();
    if constexpr (std::is_same_v<T, Template>) co_return Downloaded(key);
    else co_return co_await Content::current().load<T>(key);
  }
  static Template Downloaded(const Text& key);  // none when it can't be read
  static Task<bool> Fetch(Text key, Ptr<AddressableHandler> handler);
  static Ref<SceneObject> Instantiate(const Text& path, const Ref<SceneObject>& parent);
};
