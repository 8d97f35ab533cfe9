// Content that is fetched when it is needed: fighters, backgrounds, events. It comes from the content server, is
// checked against its catalogue, and stays in the data folder until the catalogue names another version.
#pragma once
#include "engine/content/catalogue.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/net/http.h"
#include "engine/task/waits.h"

// One download of a key with all that it needs. Everybody who asks for the key meanwhile shares it; two are equal when
// they are the same operation.
class ContentDownload {
 public:
  ContentDownload() = default;
  ContentDownload(List<Ptr<Transfer>> bundles, int64_t total) : transfers_(std::move(bundles)), total_(total) {}

  bool isDone() const { return result_.isDone(); }
  // Whether all has arrived in good order.
  Task<bool> finished() const;
  int64_t totalBytes() const { return total_; }
  int64_t receivedBytes() const;

 private:
  friend class Content;
  List<Ptr<Transfer>> transfers_;
  int64_t total_ = 0;
  Later<bool> result_;
};

class Content : public Object {
 public:
  static Content& current();
  static Text folder();                                     // where downloaded files lie, each under its own path

  // Fetches the catalogue from below this address, which ends with "/". Without an answer the last one known goes on.
  // False when there is none at all.
  Task<bool> initialise(Text address);
  bool isReady() const { return ready_; }
  // Asks for the catalogue again if the last time brought none. Whether it has come now.
  Task<bool> catchUp();

  List<Text> keys() const { return catalogue_.keys(); }
  bool has(std::string_view key) const { return !catalogue_.bundlesOf(key).empty(); }

  // An unknown key is done at once, and fails.
  Ptr<ContentDownload> download(const Text& key);

  // The downloaded file of a key: a template (".xml"), a record (".json"), a sprite (".svg"). Empty when it isn't
  // there.
  Text file(const Text& key, std::string_view ending) const;

  // The record that a key stands for, downloaded first when need be; none when that fails. All get the same record,
  // until it is forgotten.
  template <class T>
  Task<Ptr<T>> load(Text key) {
    if (!co_await download(key)->finished()) co_return nullptr;
    co_return shared<T>(key, file(key, ".json"));
  }
  // The record that ships with the game under this key, shared in the same way; none when there is none.
  template <class T>
  Ptr<T> builtIn(const Text& key) {
    auto path = resourceFile(key, ".json");
    return path.empty() ? nullptr : shared<T>(key, path);
  }
  void forget(std::string_view key);
  void forgetUnused();  // whatever nobody else holds

  // Removes all downloaded files.
  void clear();

 private:
  struct Fetch {
    Ptr<Transfer> transfer = make<Transfer>();
    Later<bool> result;
  };

  template <class T>
  Ptr<T> shared(const Text& key, const Text& path) {
    auto& loaded = loaded_[{key, &typeOf<T>()}];
    if (!loaded) loaded = read<T>(key, path);
    return std::static_pointer_cast<T>(loaded);
  }
  template <class T>
  static std::shared_ptr<void> read(const Text& key, const Text& path) {
    try {
      auto record = make<T>();
      readData(readFile(path), *record);
      return record;
    } catch (const BadData& error) {
      logError(key + ": " + error.what());
      return nullptr;
    }
  }
  bool take(const Text& json);
  bool isHere(const ContentBundle& bundle);
  const Fetch& fetch(const ContentBundle& bundle);
  Task<bool> fetchBundle(ContentBundle bundle, Ptr<Transfer> transfer);
  Task<> finish(Text key, Ptr<ContentDownload> download, List<Later<bool>> bundles);

  Text address_;
  bool ready_ = false;
  bool isBehind_ = false;  // the server didn't give its catalogue, or may have another by now
  std::optional<Later<bool>> catchingUp_;
  ContentCatalogue catalogue_;
  Map<Text, Text> checked_;  // folders in the data folder with their hashes, as far as read
  Map<Text, Ptr<ContentDownload>> downloads_;  // under way, by key
  Map<Text, Fetch> fetches_;  // under way, by folder
  std::map<std::pair<Text, const Type*>, std::shared_ptr<void>> loaded_;
};
