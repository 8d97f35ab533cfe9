#include "engine/files/files.h"

#include <atomic>
#include <cerrno>
#include <charconv>
#include <csignal>
#include <filesystem>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/core/log.h"
#include "engine/files/write_soon.h"

namespace fs = std::filesystem;

namespace {
constexpr const char* resourceEndings[] = {".json", ".xml", ".svg", ".ogg"};

struct Folders {
  Text data, content;
};
Folders& folders() {
  static auto* folders = new Folders;      // still needed when the process ends
  return *folders;
}

Text environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

Text usualDataFolder() {
  auto shared = environment("XDG_DATA_HOME");
  return (shared.empty() ? environment("HOME") + "/.local/share" : shared) + "/kestrow";
}

Text findContent() {
  std::error_code error;
  for (auto start : {fs::current_path(error), fs::read_symlink("/proc/self/exe", error).parent_path()})
    for (auto folder = start; !folder.empty(); folder = folder.parent_path()) {
      if (fs::is_directory(folder / "content/builtin", error)) return (folder / "content").string();
      if (folder == folder.root_path()) break;
    }
  return "content";
}

bool isLetterOrDigit(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }

// A new file's name until it is finished: "save.json.1234-5.tmp", with the process that writes it.
constexpr std::string_view unfinishedEnding = ".tmp";

pid_t writerOf(std::string_view name) {
  if (!name.ends_with(unfinishedEnding)) return 0;
  name.remove_suffix(unfinishedEnding.size());
  auto number = name.substr(name.rfind('.') + 1);
  pid_t process = 0;
  std::from_chars(number.data(), number.data() + number.size(), process);
  return process;
}

// An earlier run didn't finish it because it was ended.
bool isLeftover(std::string_view name) {
  auto process = writerOf(name);
  return process > 0 && kill(process, 0) != 0 && errno == ESRCH;
}

// Makes the rename itself last through a power cut.
void settleFolder(const Text& path) {
  int folder = open(fs::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return;
  fsync(folder);
  close(folder);
}

List<Text> resourceFolders;              // the first counts most
unsigned resourceChanges = 1;
}  // namespace

void removeLeftoversOf(const Text& path) {
  auto file = fs::absolute(path);
  for (const auto& name : filesIn(file.parent_path()))
    if (name.starts_with(file.filename().string() + ".") && isLeftover(name)) removePath(file.parent_path() / name);
}

void setDataFolder(const Text& path) {
  awaitWriting(folders().data);
  std::error_code error;
  fs::create_directories(path, error);
  if (error) logError("data folder " + path + ": " + error.message());
  for (const auto& name : filesIn(path, true))
    if (isLeftover(name)) removePath(path + "/" + name);
  folders().data = path;
}

const Text& dataFolder() {
  if (folders().data.empty()) setDataFolder(usualDataFolder());
  return folders().data;
}

Text dataFile(std::string_view name) { return isSafePath(name) ? dataFolder() + "/" + Text(name) : ""; }

bool isSafeFileName(std::string_view name) {
  if (name.empty() || name == "." || name.find("..") != name.npos) return false;
  return std::all_of(name.begin(), name.end(),
                     [](char c) { return isLetterOrDigit(c) || c == '_' || c == '-' || c == '.'; });
}

bool isSafePath(std::string_view path) {
  for (;;) {
    auto slash = path.find('/');
    if (!isSafeFileName(path.substr(0, slash))) return false;
    if (slash == path.npos) return true;
    path.remove_prefix(slash + 1);
  }
}

bool fileExists(const Text& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

int64_t fileSize(const Text& path) {
  std::error_code error;
  auto size = fs::file_size(path, error);
  return error ? 0 : static_cast<int64_t>(size);
}

Text readFile(const Text& path) {
  awaitWriting(path);
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);
  if (file < 0 && (errno == ENOENT || errno == ENOTDIR)) return "";
  struct stat about{};
  bool isGood = file >= 0 && fstat(file, &about) == 0;
  Text content(S_ISREG(about.st_mode) ? static_cast<size_t>(about.st_size) : 0, '\0');
  for (size_t done = 0; isGood && done < content.size();) {
    auto got = read(file, content.data() + done, content.size() - done);
    if (got > 0) done += static_cast<size_t>(got);
    else isGood = got < 0 && errno == EINTR;
  }
  if (file >= 0) close(file);
  if (isGood) return content;
  logError("can't read " + path);
  return "";
}

bool writeFile(const Text& path, std::string_view content, FileRights rights) {
  awaitWriting(path);
  NewFile file(path, rights);
  return file.write(content) && file.finish();
}

bool moveFile(const Text& from, const Text& to) {
  std::error_code error;
  fs::rename(from, to, error);
  if (error) logError("can't move " + from + ": " + error.message());
  return !error;
}

void removePath(const Text& path) {
  awaitWriting(path);
  std::error_code error;
  fs::remove_all(path, error);
  if (error) logError("can't remove " + path + ": " + error.message());
}

List<Text> filesIn(const Text& folder, bool alsoBelow) {
  List<Text> names;
  std::error_code error;
  size_t start = (fs::path(folder) / "").native().size();
  for (fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error), end;
       entry != end; entry.increment(error)) {
    if (!alsoBelow) entry.disable_recursion_pending();
    if (entry->is_regular_file(error)) names.push_back(entry->path().native().substr(start));
  }
  std::sort(names.begin(), names.end());
  return names;
}

NewFile::NewFile(const Text& path, FileRights rights) : path_(path) {
  static std::atomic<int> count = 0;
  if (path.empty()) {
    fail("no safe name");
    return;
  }
  std::error_code error;
  fs::create_directories(fs::path(path).parent_path(), error);
  unfinished_ = path + "." + std::to_string(getpid()) + "-" + std::to_string(++count) + Text(unfinishedEnding);
  file_ =
      open(unfinished_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, rights == FileRights::usual ? 0666 : 0600);
  if (file_ < 0) fail(std::strerror(errno));
  struct stat replaced{};
  if (file_ >= 0 && rights == FileRights::usual && stat(path.c_str(), &replaced) == 0)
    fchmod(file_, replaced.st_mode & 0777);
}

NewFile::~NewFile() {
  if (file_ < 0) return;
  close(file_);
  unlink(unfinished_.c_str());
}

bool NewFile::write(std::string_view part) {
  while (file_ >= 0 && !part.empty()) {
    auto written = ::write(file_, part.data(), part.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) return fail(std::strerror(errno));
    part.remove_prefix(static_cast<size_t>(written));
  }
  return file_ >= 0;
}

bool NewFile::finish(bool forGood) {
  if (file_ < 0) return false;
  if (forGood && fsync(file_) != 0) return fail(std::strerror(errno));
  if (rename(unfinished_.c_str(), path_.c_str()) != 0) return fail(std::strerror(errno));
  close(std::exchange(file_, -1));
  if (forGood) settleFolder(path_);
  return true;
}

bool NewFile::fail(const char* what) {
  logError("can't write " + path_ + ": " + what);
  if (file_ >= 0) {
    close(std::exchange(file_, -1));
    unlink(unfinished_.c_str());
  }
  return false;
}

void setContentFolder(const Text& path) { folders().content = path; }

const Text& contentFolder() {
  if (folders().content.empty()) setContentFolder(findContent());
  return folders().content;
}

Text resourceFile(std::string_view name, std::string_view ending) {
  if (!isSafePath(name)) return "";
  Text path = contentFolder() + "/builtin/" + Text(name);
  if (!ending.empty()) return fileExists(path + Text(ending)) ? path + Text(ending) : "";
  for (const char* each : resourceEndings)
    if (fileExists(path + each)) return path + each;
  return "";
}

void addResourceFolder(const Text& folder) {
  std::erase(resourceFolders, folder);
  resourceFolders.insert(resourceFolders.begin(), folder);
  noteNewResource();
}

Text anyResourceFile(std::string_view name, std::string_view ending) {
  if (Text builtIn = resourceFile(name, ending); !builtIn.empty() || !isSafePath(name)) return builtIn;
  for (const auto& folder : resourceFolders)
    if (Text path = folder + "/" + Text(name) + Text(ending); fileExists(path)) return path;
  return "";
}

unsigned resourceVersion() { return resourceChanges; }
void noteNewResource() { ++resourceChanges; }
