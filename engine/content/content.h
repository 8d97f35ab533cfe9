// Downloads content when it is needed: fighters, backgrounds, events. Downloaded files stay in the data folder,
// until the catalogue of the content server names another version of them.
//
//   co_await Content::current().initialise("https://…/content/");        // once, at the start
//   auto fighter = co_await Content::current().load<FighterInfo>(key);    // null if it couldn't be downloaded
#pragma once
#include "engine/content/catalogue.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/net/http.h"
#include "engine/task/waits.h"

// The download of one key, with all bundles that it needs. While it runs, all that ask for the same key get the
// same ContentDownload.
class ContentDownload {
 public:
  ContentDownload() = default;
  ContentDownload(List<Ptr<Transfer>> bundles, int64_t total) : transfers_(std::move(bundles)), total_(total) {}

  bool isDone() const { return result_.isDone(); }
  // Waits until the download has ended, and returns whether it has succeeded.
  Task<bool> finished() const;
  int64_t totalBytes() const { return total_; }
  int64_t receivedBytes() const;

 private:
  friend class Content;
  List<Ptr<Transfer>> transfers_;      // one for each bundle
  int64_t total_ = 0;
  Later<bool> result_;
};

class Content : public Object {
 public:
  static Content& current();
  // Returns the folder with the downloaded files. It ends with "/", and each file has the same path below
  // it as on the server.
  static Text folder();

  // Fetches the catalogue from this address, which must end with "/". If the server doesn't answer, the catalogue
  // of an earlier run is used. Returns false if there is none either.
  Task<bool> initialise(Text address);
  bool isReady() const { return ready_; }
  // Fetches the catalogue again if it may be outdated, because the server didn't answer or a download failed.
  // Returns whether a new catalogue has come.
  Task<bool> catchUp();

  List<Text> keys() const { return catalogue_.keys(); }
  bool has(std::string_view key) const { return !catalogue_.bundlesOf(key).empty(); }

  // Starts the download of a key, or returns the one that is running. If the files are already here, or if the key
  // is unknown, the result is done at once.
  Ptr<ContentDownload> download(const Text& key);

  // Returns the path of a downloaded file, or an empty text if it isn't here. `ending` is ".xml" for a template,
  // ".json" for a record, ".svg" for a sprite.
  Text file(const Text& key, std::string_view ending) const;

  // Returns the record that is stored under this key, and downloads it first if necessary. Returns null if that
  // fails. All callers share one record, until it is forgotten.
  template <class T>
  Task<Ptr<T>> load(Text key) {
    bool isHere = co_await download(key)->finished();
    if (!isHere) co_return nullptr;
    co_return shared<T>(key, file(key, ".json"));
  }
  // The same for a record that ships with the program.
  template <class T>
  Ptr<T> builtIn(const Text& key) {
    auto path = resourceFile(key, ".json");
    if (path.empty()) return nullptr;
    return shared<T>(key, path);
  }
  void forget(std::string_view key);
  void forgetUnused();  // forgets the records that nobody else holds

  // Removes all downloaded files.
  void clear();

 private:
  // The catalogue.
  bool useCatalogue(const Text& json);

  Text address_;
  ContentCatalogue catalogue_;
  bool ready_ = false;                     // there is a catalogue
  bool isBehind_ = false;                  // the catalogue may be outdated
  std::optional<Later<bool>> catchingUp_;  // the last catchUp()

  // Downloads.
  struct BundleDownload {
    Ptr<Transfer> transfer = make<Transfer>();
    Later<bool> result;
  };
  bool isHere(const ContentBundle& bundle);
  const BundleDownload& startBundle(const ContentBundle& bundle);
  Task<bool> fetchBundle(ContentBundle bundle, Ptr<Transfer> transfer);
  Task<> finish(Text key, Ptr<ContentDownload> download, List<Later<bool>> bundles);

  Map<Text, Ptr<ContentDownload>> downloads_;  // the running ones, by key
  Map<Text, BundleDownload> bundleDownloads_;  // the running ones, by folder
  Map<Text, Text> knownHashes_;                // the hashes of downloaded bundles, by folder

  // Records.
  template <class T>
  Ptr<T> shared(const Text& key, const Text& path) {
    auto& record = records_[{key, &typeOf<T>()}];
    if (!record) record = read<T>(key, path);
    return std::static_pointer_cast<T>(record);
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

  std::map<std::pair<Text, const Type*>, std::shared_ptr<void>> records_;
};
