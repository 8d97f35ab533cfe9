#include "engine/content/content.h"

namespace {
constexpr const char* catalogueName = "catalogue.json";
constexpr const char* bundleEnding = ".bundle";

Text pathOf(const ContentBundle& bundle, const ContentFile& file) {
  return Content::folder() + bundle.folder + "/" + file.name;
}

// What the data folder holds of a bundle, as it would travel.
Text assembled(const ContentBundle& bundle) {
  Text content;
  for (const auto& file : bundle.files) content += readFile(pathOf(bundle, file));
  return content;
}

// Lost with the power, it is fetched again.
bool unpack(const ContentBundle& bundle, std::string_view content) {
  for (const auto& file : bundle.files) {
    auto part = content.substr(0, static_cast<size_t>(file.size));
    content.remove_prefix(part.size());
    NewFile unpacked(pathOf(bundle, file));
    if (!unpacked.write(part) || !unpacked.finish(false)) return false;
  }
  return true;
}
}  // namespace

Task<bool> ContentDownload::finished() const {
  return [](this auto, Later<bool> result) -> Task<bool> { co_return co_await result; }(result_);
}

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

Task<bool> Content::initialise(Text address) {
  address_ = address;
  addResourceFolder(folder());
  auto known = folder() + catalogueName;
  auto answer = co_await http::getNewest(address + catalogueName, known);
  isBehind_ = !answer.isGood() || !hasMemberOf(answer.body, ContentCatalogue::type()) || !take(answer.body);
  if (!isBehind_) http::keep(answer, known);
  else if (fileExists(known)) take(readFile(known));
  co_return ready_;
}

Task<bool> Content::catchUp() {
  if (!isBehind_) co_return false;
  if (!catchingUp_ || catchingUp_->isDone()) catchingUp_ = share(initialise(address_));
  auto attempt = *catchingUp_;
  co_await attempt;
  co_return !isBehind_;
}

bool Content::take(const Text& json) {
  try {
    ContentCatalogue read;
    readData(json, read);
    for (const auto& bundle : read.bundles) {
      bool isSafe = isSafePath(bundle.folder) && std::ranges::all_of(bundle.files, isSafeFileName, &ContentFile::name);
      if (!isSafe) throw BadData("no safe names: " + bundle.folder);
    }
    catalogue_ = std::move(read);
    ready_ = true;
    return true;
  } catch (const BadData& error) {
    logError(Text("content catalogue: ") + error.what());
    return false;
  }
}

Ptr<ContentDownload> Content::download(const Text& key) {
  if (auto running = downloads_.find(key); running != downloads_.end()) return running->second;
  auto download = make<ContentDownload>();
  List<Later<bool>> bundles;
  for (const auto* bundle : catalogue_.bundlesOf(key)) {
    if (isHere(*bundle)) continue;
    const auto& fetched = fetch(*bundle);
    bundles.push_back(fetched.result);
    download->transfers_.push_back(fetched.transfer);
    download->total_ += bundle->size();
  }
  if (bundles.empty()) {
    download->result_.set(has(key));
    return download;
  }
  downloads_[key] = download;
  run(finish(key, download, std::move(bundles)));
  return download;
}

Task<> Content::finish(Text key, Ptr<ContentDownload> download, List<Later<bool>> bundles) {
  bool isGood = true;
  for (const auto& bundle : bundles) isGood &= co_await bundle;
  downloads_.erase(key);
  download->result_.set(isGood);
}

bool Content::isHere(const ContentBundle& bundle) {
  if (!std::ranges::all_of(bundle.files, [&](const auto& file) { return fileSize(pathOf(bundle, file)) == file.size; }))
    return false;
  auto& hash = checked_[bundle.folder];
  if (hash != bundle.sha256) hash = sha256(assembled(bundle));
  return hash == bundle.sha256;
}

const Content::Fetch& Content::fetch(const ContentBundle& bundle) {
  auto [place, isNew] = fetches_.try_emplace(bundle.folder);
  if (isNew) place->second.result = share(fetchBundle(bundle, place->second.transfer));
  return place->second;
}

Task<bool> Content::fetchBundle(ContentBundle bundle, Ptr<Transfer> transfer) {
  auto name = bundle.folder + bundleEnding;
  auto answer = co_await http::download(address_ + name, folder() + name, transfer);
  fetches_.erase(bundle.folder);
  if (!answer.isGood()) {
    logError("content " + name + ": " + answer.error);
    isBehind_ = true;
    co_return false;
  }
  auto content = readFile(folder() + name);
  removePath(folder() + name);
  if (sha256(content) != bundle.sha256) {
    logError("content " + name + " differs from the catalogue");
    isBehind_ = true;
    co_return false;
  }
  if (!unpack(bundle, content)) co_return false;
  checked_[bundle.folder] = bundle.sha256;
  noteNewResource();
  co_return true;
}

Text Content::file(const Text& key, std::string_view ending) const {
  auto path = folder() + key + Text(ending);
  return has(key) && fileExists(path) ? path : "";
}

void Content::forget(std::string_view key) {
  std::erase_if(loaded_, [&](const auto& entry) { return entry.first.first == key; });
}

void Content::forgetUnused() {
  std::erase_if(loaded_, [](const auto& entry) { return entry.second.use_count() <= 1; });
}

void Content::clear() {
  for (const auto& name : filesIn(folder(), true))
    if (name != catalogueName) removePath(folder() + name);
  checked_.clear();
  loaded_.clear();
}
