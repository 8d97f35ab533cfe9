// AddressablesUtility loads content by its key: backgrounds, fighters, items, events. Some content is
// part of the game, and the rest is downloaded when it is needed for the first time. Two calls for the
// same key share one download.
//
//   auto skin = co_await AddressablesUtility::DownloadAsync<SkinInfo>(LoadPath::INFO_SKIN_DIR + key, cancellation);
//   auto fighter = co_await AddressablesUtility::DownloadAsync<Template>(LoadPath::CHARACTERS_DIR + keyword);
//
// The parameters that most functions have in common:
//   cancellation   doesn't stop the download, but makes the call throw Cancelled afterwards
//   handler        shows the progress of the download, if there is one
#pragma once
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"

// A field of a template or a record that refers to content. Designers choose the content, so the code doesn't
// know its key.
struct AssetReference {
  static constexpr const char* valueName = "AssetReference";
  Text AssetGUID;                        // the key of the content

  explicit operator bool() const { return !AssetGUID.empty(); }
  bool operator==(const AssetReference&) const = default;
};
bool parseValue(std::string_view text, AssetReference& value);
Text printValue(const AssetReference& value);

class AddressablesUtility {
 public:
  // The result of DownloadAsync<T>. For templates, this is a Template. For any other T, it is a Ptr<T> to a
  // record that all callers share.
  template <class T>
  using Asset = std::conditional_t<std::is_same_v<T, Template>, Template, Ptr<T>>;

  // Downloads the catalogue, the list of all content. Call this once at the start. The task throws no exception.
  // Afterwards, IsAvailable() tells whether there is a catalogue.
  static Task<> InitializationTask();
  static bool IsAvailable() { return Content::current().isReady(); }

  // Returns the asset with this key, or an empty one if it can't be loaded. The asset is downloaded, unless it is
  // part of the game.
  template <class T>
  static Task<Asset<T>> DownloadAsync(Text key, Cancellation cancellation = {},
                                      Ptr<AddressableHandler> handler = nullptr) {
    Asset<T> builtIn = BuiltIn<T>(key);
    if (builtIn) co_return builtIn;

    co_return co_await Load<T>(key, cancellation, handler);
  }
  // Downloads the asset that `reference` names. Returns an empty asset if it can't be loaded.
  template <class T>
  static Task<Asset<T>> DownloadAsync(AssetReference reference, Cancellation cancellation = {},
                                      Ptr<AddressableHandler> handler = nullptr) {
    return Load<T>(reference.AssetGUID, cancellation, handler);
  }

  // Download the files without loading them, so that DownloadAsync() is faster later. Return whether all files
  // are on the device now.
  static Task<bool> DownloadDependenciesAsync(Text key, Ptr<AddressableHandler> handler = nullptr);
  static Task<bool> DownloadDependenciesAsync(AssetReference reference, Ptr<AddressableHandler> handler = nullptr);

  // Loads the background of a battle. `keyword` is the name of its location.
  static Task<Template> GetLocation(Text keyword, Cancellation cancellation = {},
                                    Ptr<AddressableHandler> handler = nullptr);
  static void PreloadLocation(const Text& keyword);      // only downloads the files, so that GetLocation() is faster

  // Creates an object from a template that is part of the game. Without a parent, it is added
  // to the root of the scene.
  template <class T>
  static Ref<T> InstantiateResource(const Text& path, Ref<SceneObject> parent = {}) {
    auto object = Instantiate(path, parent);
    return object ? object->template get<T>() : nullptr;
  }

  // Reports that an object from a downloaded template will be destroyed. At present, this frees no memory,
  // because downloaded templates stay loaded.
  static void ReleaseInstance(const Ref<SceneObject>& object);

 private:
  // Returns content that is part of the game, or an empty asset.
  template <class T>
  static Asset<T> BuiltIn(const Text& key) {
    if constexpr (std::is_same_v<T, Template>) {
      bool exists = !resourceFile(key, ".xml").empty();
      return exists ? Template(key) : Template();
    } else {
      return Content::current().builtIn<T>(key);
    }
  }

  template <class T>
  static Task<Asset<T>> Load(Text key, Cancellation cancellation, Ptr<AddressableHandler> handler) {
    bool isDownloaded = co_await Fetch(key, handler);
    if (!isDownloaded) co_return Asset<T>();
    cancellation.check();

    if constexpr (std::is_same_v<T, Template>) co_return DownloadedTemplate(key);
    else co_return co_await Content::current().load<T>(key);
  }

  static Template DownloadedTemplate(const Text& key);
  static Task<bool> Fetch(Text key, Ptr<AddressableHandler> handler);
  static Ref<SceneObject> Instantiate(const Text& path, const Ref<SceneObject>& parent);
};
