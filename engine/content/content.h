// Downloads content when it is needed: fighters, backgrounds, events. Downloaded files stay in the data folder.
// They are downloaded again when the server has a new version.
//
//   co_await Content::current().initialise("https://…/content/");        // once, at the start
//   auto fighter = co_await Content::current().load<FighterInfo>(key);    // null if it couldn't be downloaded
//
// load() is for records. To use a template or another file, download its key and then ask for the file's path:
//
//   bool isHere = co_await Content::current().download(key)->finished();
//   if (isHere) Show(Content::current().file(key, ".xml"));
//
// If a download fails, call catchUp(). If that returns true, try the download again.
#pragma once
#include "engine/content/catalogue.h"
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/net/http.h"
#include "engine/task/waits.h"

// The download of one key, with all bundles that it needs. If download() is called again for a key that is still
// being downloaded, it returns the same ContentDownload.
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
  // of an earlier run is used. Returns false if there was no earlier run, and so no catalogue at all.
  Task<bool> initialise(Text address);
  bool isReady() const { return ready_; }
  // Fetches the catalogue again if it may be outdated. Returns true if the server has now confirmed or replaced it.
  // A failed download may then succeed, so try it again.
  Task<bool> catchUp();

  List<Text> keys() const { return catalogue_.keys(); }
  bool has(std::string_view key) const { return !catalogue_.bundlesOf(key).empty(); }

  // Starts to download the file with this key and everything that it needs. If such a download is running, returns
  // this one. If everything is on the device already, or if the key is unknown, the returned download has ended
  // already.
  Ptr<ContentDownload> download(const Text& key);

  // Returns the path of a downloaded file, or an empty text if it hasn't been downloaded. `ending` is ".xml" for
  // a template, ".json" for a record, ".svg" for a sprite.
  Text file(const Text& key, std::string_view ending) const;

  // Returns the record that is stored under this key, and downloads it first if necessary. Returns null if that
  // fails. All callers share one record, until it is forgotten.
  template <class T>
  Task<Ptr<T>> load(Text key) {
    bool isHere = co_await download(key)->finished();
    if (!isHere) co_return nullptr;
    co_return shared<T>(key, file(key, ".json"));
  }
  // Returns a record that ships with the program, or null if there is none under this key.
  template <class T>
  Ptr<T> builtIn(const Text& key) {
    auto path = resourceFile(key, ".json");
    if (path.empty()) return nullptr;
    return shared<T>(key, path);
  }
  void forget(std::string_view key);
  void forgetUnused();  // removes the records from memory that no other code uses

  // Removes all downloaded files.
  void clear();

 private:
  // ---- The catalogue

  Task<bool> fetchCatalogue();
  bool useCatalogue(const Text& json);

  Text address_;
  ContentCatalogue catalogue_;
  bool ready_ = false;                     // there is a catalogue
  bool mayHaveOldCatalogue_ = false;       // the server may have a newer one, so catchUp() asks for it
  std::optional<Later<bool>> catchingUp_;  // the result of the last catchUp(), which may still be running

  // ---- Downloads

  struct BundleDownload {
    Ptr<Transfer> transfer = make<Transfer>();
    Later<bool> result;
  };
  bool isHere(const ContentBundle& bundle);
  List<Later<bool>> startMissing(const Text& key, ContentDownload& download);
  const BundleDownload& findOrStart(const ContentBundle& bundle);
  Task<bool> fetchBundle(ContentBundle bundle, Ptr<Transfer> transfer);
  Task<> finish(Text key, Ptr<ContentDownload> download, List<Later<bool>> bundles);

  Map<Text, Ptr<ContentDownload>> runningDownloads_;  // by key
  Map<Text, BundleDownload> runningBundles_;          // by folder; several downloads can need the same bundle
  Map<Text, Text> knownHashes_;                // the hashes of downloaded bundles, by folder

  // ---- Records

  // Returns the record that is in memory under this key, or reads it from the file at `path`.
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
