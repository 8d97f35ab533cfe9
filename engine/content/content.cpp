#include "engine/content/content.h"

namespace {
constexpr const char* catalogueName = "catalogue.json";
constexpr const char* bundleEnding = ".bundle";

// Returns where the catalogue is stored for the next run.
Text cataloguePath() { return Content::folder() + catalogueName; }

Text pathOf(const ContentBundle& bundle, const ContentFile& file) {
  return Content::folder() + bundle.folder + "/" + file.name;
}

// Returns the files of a bundle joined together, as the server sends them.
Text joinFiles(const ContentBundle& bundle) {
  Text content;
  for (const auto& file : bundle.files) content += readFile(pathOf(bundle, file));
  return content;
}

// Splits the downloaded content of a bundle into its files, and writes them to the data folder. Returns false if a
// file can't be written.
bool unpack(const ContentBundle& bundle, std::string_view content) {
  for (const auto& file : bundle.files) {
    auto part = content.substr(0, static_cast<size_t>(file.size));
    content.remove_prefix(part.size());

    // There is no need to wait until the disk has stored the file. If a power cut damages it, isHere() notices
    // the wrong hash, and the bundle is downloaded again.
    NewFile unpacked(pathOf(bundle, file));
    bool isWritten = unpacked.write(part) && unpacked.finish(/*waitsForDisk=*/false);
    if (!isWritten) return false;
  }
  return true;
}

// Throws BadData if a name in the catalogue could lead out of the data folder, such as "../save.json".
void checkNames(const ContentCatalogue& catalogue) {
  for (const auto& bundle : catalogue.bundles) {
    bool isSafe = isSafePath(bundle.folder) && std::ranges::all_of(bundle.files, isSafeFileName, &ContentFile::name);
    if (!isSafe) throw BadData("no safe names: " + bundle.folder);
  }
}

// Waits for the result of a download. This task has its own copy of `result`, so the ContentDownload may be
// destroyed meanwhile.
Task<bool> waitFor(Later<bool> result) { co_return co_await result; }
}  // namespace

Task<bool> ContentDownload::finished() const { return waitFor(result_); }

int64_t ContentDownload::receivedBytes() const {
  int64_t received = 0;
  for (const auto& transfer : transfers_) received += transfer->received;
  return std::min(received, total_);
}

Content& Content::current() {
  static auto* content = new Content;
  return *content;
}

Text Content::folder() { return dataFolder() + "/content/"; }

// ---- The catalogue

// Gets the catalogue from the server. If this fails, uses the one that an earlier run has stored. Returns false if
// there is neither.
Task<bool> Content::initialise(Text address) {
  address_ = address;
  addResourceFolder(folder());

  bool isUpToDate = co_await fetchCatalogue();
  mayHaveOldCatalogue_ = !isUpToDate;

  if (!isUpToDate && fileExists(cataloguePath())) useCatalogue(readFile(cataloguePath()));
  co_return isReady();
}

// Asks the server for its present catalogue, uses it and stores it. Returns false if there is no valid answer.
Task<bool> Content::fetchCatalogue() {
  // If the stored catalogue is still the present one, the server doesn't send it again, and `answer` contains the
  // stored one.
  auto answer = co_await http::getNewest(address_ + catalogueName, cataloguePath());

  // useCatalogue() would also accept an answer such as {"error":"not found"}, as a catalogue without files.
  bool isCatalogue = answer.isGood() && hasMemberOf(answer.body, ContentCatalogue::type());
  if (!isCatalogue || !useCatalogue(answer.body)) co_return false;

  http::keep(answer, cataloguePath());
  co_return true;
}

// If the catalogue may be outdated, fetches the present one. Returns true if the server has sent it. A download
// that failed before is then worth another try.
Task<bool> Content::catchUp() {
  if (!mayHaveOldCatalogue_) co_return false;  // nothing to fetch

  bool isRunning = catchingUp_ && !catchingUp_->isDone();
  if (!isRunning) catchingUp_ = share(initialise(address_));
  auto attempt = *catchingUp_;      // a copy, since another call may replace the member
  co_await attempt;

  bool hasFetched = !mayHaveOldCatalogue_;  // initialise() has set this
  co_return hasFetched;
}

// Replaces the catalogue. If the text is no valid catalogue, the old one stays, and the result is false.
bool Content::useCatalogue(const Text& json) {
  try {
    ContentCatalogue catalogue;
    readData(json, catalogue);
    checkNames(catalogue);
    catalogue_ = std::move(catalogue);
    ready_ = true;
    return true;
  } catch (const BadData& error) {
    logError(Text("content catalogue: ") + error.what());
    return false;
  }
}

// ---- Downloads

// Starts the download of all bundles of this key that aren't on the device yet.
Ptr<ContentDownload> Content::download(const Text& key) {
  auto running = runningDownloads_.find(key);
  if (running != runningDownloads_.end()) return running->second;

  auto download = make<ContentDownload>();
  List<Later<bool>> missingBundles = startMissing(key, *download);
  if (missingBundles.empty()) {
    // All bundles are on the device already, unless the key is unknown and so has no bundles.
    bool isKnown = has(key);
    download->result_.set(isKnown);
    return download;
  }
  runningDownloads_[key] = download;
  run(finish(key, download, std::move(missingBundles)));
  return download;
}

// Starts to download the bundles of this key that aren't on the device yet, and adds them to `download`. Returns
// their results.
List<Later<bool>> Content::startMissing(const Text& key, ContentDownload& download) {
  List<Later<bool>> results;
  for (const auto* bundle : catalogue_.bundlesOf(key)) {
    if (isHere(*bundle)) continue;

    const auto& bundleDownload = findOrStart(*bundle);
    results.push_back(bundleDownload.result);
    download.transfers_.push_back(bundleDownload.transfer);
    download.total_ += bundle->size();
  }
  return results;
}

// Waits until all these bundles have been downloaded or have failed, and then sets the result of `download`.
Task<> Content::finish(Text key, Ptr<ContentDownload> download, List<Later<bool>> bundles) {
  bool isGood = true;
  for (const auto& bundle : bundles) {
    bool hasArrived = co_await bundle;
    if (!hasArrived) isGood = false;
  }

  runningDownloads_.erase(key);
  download->result_.set(isGood);
}

// Returns whether the data folder has all files of this bundle, with the sizes and the hash that the catalogue
// states.
bool Content::isHere(const ContentBundle& bundle) {
  auto hasRightSize = [&](const ContentFile& file) { return fileSize(pathOf(bundle, file)) == file.size; };
  if (!std::ranges::all_of(bundle.files, hasRightSize)) return false;

  // Hashing the files takes long. So a hash that matches the catalogue is kept until the program ends. The next
  // start of the program hashes the files again, and notices damaged ones.
  auto& hash = knownHashes_[bundle.folder];
  if (hash != bundle.sha256) hash = sha256(joinFiles(bundle));
  return hash == bundle.sha256;
}

// Returns the download of a bundle. Starts it, unless it is already running for another key.
const Content::BundleDownload& Content::findOrStart(const ContentBundle& bundle) {
  auto [entry, isNew] = runningBundles_.try_emplace(bundle.folder);
  auto& download = entry->second;
  if (isNew) download.result = share(fetchBundle(bundle, download.transfer));
  return download;
}

// Downloads a bundle, checks its hash, and unpacks its files. Returns whether that has succeeded. If the bundle is
// missing on the server or has another hash, the server probably has a newer catalogue. The next catchUp() then
// fetches it.
Task<bool> Content::fetchBundle(ContentBundle bundle, Ptr<Transfer> transfer) {
  auto name = bundle.folder + bundleEnding;
  auto path = folder() + name;
  auto answer = co_await http::download(address_ + name, path, transfer);
  runningBundles_.erase(bundle.folder);

  if (!answer.isGood()) {
    logError("content " + name + ": " + answer.error);
    mayHaveOldCatalogue_ = true;
    co_return false;
  }

  auto content = readFile(path);
  removePath(path);
  if (sha256(content) != bundle.sha256) {
    logError("content " + name + " differs from the catalogue");
    mayHaveOldCatalogue_ = true;
    co_return false;
  }

  if (!unpack(bundle, content)) co_return false;
  knownHashes_[bundle.folder] = bundle.sha256;
  noteNewResource();  // so that the game searches again for files that were missing
  co_return true;
}

Text Content::file(const Text& key, std::string_view ending) const {
  auto path = folder() + key + Text(ending);
  return has(key) && fileExists(path) ? path : "";
}

// ---- Records

void Content::forget(std::string_view key) {
  std::erase_if(records_, [&](const auto& entry) {
    const auto& [recordKey, type] = entry.first;
    return recordKey == key;
  });
}

void Content::forgetUnused() {
  std::erase_if(records_, [](const auto& entry) {
    const auto& record = entry.second;
    return record.use_count() <= 1;  // only this map holds it
  });
}

void Content::clear() {
  for (const auto& name : filesIn(folder(), /*alsoBelow=*/true))
    if (name != catalogueName) removePath(folder() + name);
  knownHashes_.clear();
  records_.clear();
}
