#include "engine/content/content.h"

namespace {
constexpr const char* catalogueName = "catalogue.json";
constexpr const char* newEnding = ".new";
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
    for (const auto& entry : read.entries)
      for (const auto& file : entry.files)
        if (!isSafePath(file.name)) throw BadData("no safe name: " + file.name);
    catalogue_ = std::move(read);
    ready_ = true;
    return true;
  } catch (const BadData& error) {
    logError(Text("content catalogue: ") + error.what());
    return false;
  }
}

List<Text> Content::keys() const {
  List<Text> keys;
  for (const auto& entry : catalogue_.entries) keys.push_back(entry.key);
  return keys;
}

Ptr<ContentDownload> Content::download(const Text& key) {
  if (auto running = downloads_.find(key); running != downloads_.end()) return running->second;
  auto download = make<ContentDownload>();
  List<Later<bool>> files;
  for (const auto* entry : catalogue_.withNeeds(key))
    for (const auto& file : entry->files) {
      if (isHere(file)) continue;
      const auto& fetched = fetch(file);
      files.push_back(fetched.result);
      download->transfers_.push_back(fetched.transfer);
      download->total_ += file.size;
    }
  if (files.empty()) {
    download->result_.set(has(key));
    return download;
  }
  downloads_[key] = download;
  run(finish(key, download, std::move(files)));
  return download;
}

Task<> Content::finish(Text key, Ptr<ContentDownload> download, List<Later<bool>> files) {
  bool isGood = true;
  for (const auto& file : files) isGood &= co_await file;
  downloads_.erase(key);
  download->result_.set(isGood);
}

bool Content::isHere(const ContentFile& file) {
  auto path = folder() + file.name;
  if (!fileExists(path) || fileSize(path) != file.size) return false;
  auto& hash = checked_[file.name];
  if (hash != file.sha256) hash = sha256(readFile(path));
  return hash == file.sha256;
}

const Content::Fetch& Content::fetch(const ContentFile& file) {
  auto [place, isNew] = fetches_.try_emplace(file.name);
  if (isNew) place->second.result = share(fetchFile(file, place->second.transfer));
  return place->second;
}

Task<bool> Content::fetchFile(ContentFile file, Ptr<Transfer> transfer) {
  auto path = folder() + file.name, arrived = path + newEnding;
  auto answer = co_await http::download(address_ + file.name, arrived, transfer);
  fetches_.erase(file.name);
  if (!answer.isGood()) {
    logError("content " + file.name + ": " + answer.error);
    co_return false;
  }
  if (sha256(readFile(arrived)) != file.sha256) {
    logError("content " + file.name + " differs from the catalogue");
    removePath(arrived);
    co_return false;
  }
  checked_[file.name] = file.sha256;
  noteNewResource();
  co_return moveFile(arrived, path);
}

Text Content::file(const Text& key, std::string_view ending) const {
  const auto* entry = catalogue_.find(key);
  if (!entry) return "";
  for (const auto& file : entry->files)
    if (file.name.ends_with(ending) && fileExists(folder() + file.name)) return folder() + file.name;
  return "";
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
