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
// ---- The two folders

struct Folders {
  Text data, content;
};
Folders& folders() {
  static auto* folders = new Folders;      // never destroyed, since files are still written when the program ends
  return *folders;
}

Text environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

Text defaultDataFolder() {
  Text parent = environment("XDG_DATA_HOME");
  if (parent.empty()) parent = environment("HOME") + "/.local/share";
  return parent + "/kestrow";
}

// Returns the content folder that lies in `folder` or in one of the folders above it, or an empty text.
Text findContentAbove(fs::path folder) {
  std::error_code error;
  while (!folder.empty()) {
    if (fs::is_directory(folder / "content/builtin", error)) return (folder / "content").string();
    if (folder == folder.root_path()) break;
    folder = folder.parent_path();
  }
  return "";
}

// Searches for the content folder: first from the working folder upwards, then from the folder of the program
// upwards.
Text findContentFolder() {
  std::error_code error;
  Text found = findContentAbove(fs::current_path(error));
  if (found.empty()) found = findContentAbove(fs::read_symlink("/proc/self/exe", error).parent_path());
  return found.empty() ? "content" : found;
}

// ---- Unfinished files

// The ending of files that are still being written. Their names also contain the id of the writing process:
// "save.json.1234-5.tmp" is written by the process 1234.
constexpr std::string_view unfinishedEnding = ".tmp";

// Returns a path for the unfinished file, beside its final path. The number makes it unique if several threads write
// the same file.
Text newUnfinishedPath(const Text& path) {
  static std::atomic<int> count = 0;
  int number = ++count;
  return path + "." + std::to_string(getpid()) + "-" + std::to_string(number) + Text(unfinishedEnding);
}

// Returns the id of the process that writes an unfinished file: 1234 for "save.json.1234-5.tmp". Returns 0
// for the name of any other file.
pid_t writerOf(std::string_view name) {
  if (!name.ends_with(unfinishedEnding)) return 0;
  name.remove_suffix(unfinishedEnding.size());

  auto numbers = name.substr(name.rfind('.') + 1);      // "1234-5"
  pid_t process = 0;
  std::from_chars(numbers.data(), numbers.data() + numbers.size(), process);
  return process;
}

// Returns whether this is an unfinished file whose process has ended.
bool isLeftover(std::string_view name) {
  pid_t process = writerOf(name);
  if (process <= 0) return false;

  constexpr int noSignal = 0;      // kill() then only tells whether the process exists
  return kill(process, noSignal) != 0 && errno == ESRCH;
}

// Waits until the disk has stored the names of the files in this file's folder. Without that, a renamed file could
// have its old name again after a power cut.
void syncFolderOf(const Text& path) {
  int folder = open(fs::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return;
  fsync(folder);
  close(folder);
}

// ---- Reading

// Reads as many bytes as `content` has. Returns false if reading fails, or if the file has fewer bytes.
bool readAll(int file, Text& content) {
  size_t done = 0;
  while (done < content.size()) {
    auto count = read(file, content.data() + done, content.size() - done);
    if (count > 0) {
      done += static_cast<size_t>(count);
      continue;
    }
    bool wasInterrupted = count < 0 && errno == EINTR;
    if (!wasInterrupted) return false;
  }
  return true;
}

// Returns the content of an open file, or nothing if the file can't be read. Anything but a regular file, such as a
// folder, counts as an empty file.
std::optional<Text> contentOf(int file) {
  struct stat about{};
  if (fstat(file, &about) != 0) return {};
  if (!S_ISREG(about.st_mode)) return "";

  Text content(static_cast<size_t>(about.st_size), '\0');
  if (!readAll(file, content)) return {};
  return content;
}

// ---- Resources

constexpr const char* resourceEndings[] = {".json", ".xml", ".svg", ".ogg"};

List<Text> resourceFolders;      // folders with downloaded resources; the one added last is searched first
unsigned resourceChanges = 1;

bool isLetterOrDigit(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }
}  // namespace

void setDataFolder(const Text& path) {
  awaitWriting(folders().data);      // so that all files in the old folder are complete

  std::error_code error;
  fs::create_directories(path, error);
  if (error) logError("data folder " + path + ": " + error.message());  // only logged; FolderLock tells the player

  // If an earlier run was killed while it wrote a file, an unfinished file is left over, such as
  // save.json.1234-5.tmp.
  for (const auto& name : filesIn(path, /*alsoBelow=*/true))
    if (isLeftover(name)) removePath(path + "/" + name);

  folders().data = path;
}

const Text& dataFolder() {
  if (folders().data.empty()) setDataFolder(defaultDataFolder());
  return folders().data;
}

void removeLeftoversOf(const Text& path) {
  auto file = fs::absolute(path);
  auto folder = file.parent_path();
  for (const auto& name : filesIn(folder)) {
    bool belongsToFile = name.starts_with(file.filename().string() + ".");
    if (belongsToFile && isLeftover(name)) removePath(folder / name);
  }
}

Text dataFile(std::string_view name) {
  if (!isSafePath(name)) return "";
  return dataFolder() + "/" + Text(name);
}

bool isSafeFileName(std::string_view name) {
  if (name.empty() || name == "." || name.find("..") != name.npos) return false;
  return std::all_of(name.begin(), name.end(),
                     [](char c) { return isLetterOrDigit(c) || c == '_' || c == '-' || c == '.'; });
}

bool isSafePath(std::string_view path) {
  while (true) {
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

// Returns the content of the file, or an empty text if the file is missing or can't be read.
Text readFile(const Text& path) {
  awaitWriting(path);  // writeFileSoon() may still be writing the file on another thread

  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK);      // a pipe must not block the program
  if (file < 0) {
    bool isMissing = errno == ENOENT || errno == ENOTDIR;
    if (!isMissing) logError("can't read " + path);
    return "";
  }

  auto content = contentOf(file);
  close(file);
  if (content) return std::move(*content);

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

// Returns the names of the files, as paths relative to `folder`.
List<Text> filesIn(const Text& folder, bool alsoBelow) {
  List<Text> names;
  size_t nameStart = (fs::path(folder) / "").native().size();      // behind the folder and its "/"

  std::error_code error;
  fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error);
  fs::recursive_directory_iterator end;
  while (entry != end) {
    if (!alsoBelow) entry.disable_recursion_pending();
    if (entry->is_regular_file(error)) names.push_back(entry->path().native().substr(nameStart));
    entry.increment(error);
  }

  std::sort(names.begin(), names.end());
  return names;
}

// Opens a file with a provisional name, into which the parts are written. finish() gives it the final name.
NewFile::NewFile(const Text& path, FileRights rights) : path_(path) {
  bool hadUnsafeName = path.empty();      // dataFile() returns an empty path for a name such as "../save.json"
  if (hadUnsafeName) {
    fail("no safe name");
    return;
  }

  std::error_code error;
  fs::create_directories(fs::path(path).parent_path(), error);

  unfinished_ = newUnfinishedPath(path);
  constexpr mode_t readAndWriteByAll = 0666, readAndWriteByOwner = 0600;
  mode_t mode = rights == FileRights::usual ? readAndWriteByAll : readAndWriteByOwner;
  file_ = open(unfinished_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, mode);
  if (file_ < 0) {
    fail(std::strerror(errno));
    return;
  }

  // If the new file replaces an older one, it gets the access rights of the older one.
  struct stat replaced{};
  if (rights == FileRights::usual && stat(path.c_str(), &replaced) == 0) fchmod(file_, replaced.st_mode & 0777);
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

// Gives the unfinished file its final name, which replaces an older file.
bool NewFile::finish(bool waitsForDisk) {
  if (file_ < 0) return false;

  // The content must be stored before the renaming. Otherwise a power cut could leave an empty file at the path.
  if (waitsForDisk && fsync(file_) != 0) return fail(std::strerror(errno));
  if (rename(unfinished_.c_str(), path_.c_str()) != 0) return fail(std::strerror(errno));

  close(file_);
  file_ = -1;
  if (waitsForDisk) syncFolderOf(path_);
  return true;
}

// Logs the reason, removes what has been written, and returns false.
bool NewFile::fail(const char* what) {
  logError("can't write " + path_ + ": " + what);
  if (file_ >= 0) {
    close(file_);
    file_ = -1;
    unlink(unfinished_.c_str());
  }
  return false;
}

void setContentFolder(const Text& path) { folders().content = path; }

const Text& contentFolder() {
  if (folders().content.empty()) setContentFolder(findContentFolder());
  return folders().content;
}

// Returns the path of a resource that ships with the program, or an empty text if there is none. Without an ending,
// tries all usual ones.
Text resourceFile(std::string_view name, std::string_view ending) {
  if (!isSafePath(name)) return "";
  Text withoutEnding = contentFolder() + "/builtin/" + Text(name);

  if (!ending.empty()) {
    Text path = withoutEnding + Text(ending);
    return fileExists(path) ? path : "";
  }

  for (const char* anyEnding : resourceEndings) {
    Text path = withoutEnding + anyEnding;
    if (fileExists(path)) return path;
  }
  return "";
}

void addResourceFolder(const Text& folder) {
  std::erase(resourceFolders, folder);
  resourceFolders.insert(resourceFolders.begin(), folder);
  noteNewResource();
}

// Like resourceFile(), but also finds resources that have been downloaded.
Text anyResourceFile(std::string_view name, std::string_view ending) {
  if (!isSafePath(name)) return "";

  Text builtIn = resourceFile(name, ending);
  if (!builtIn.empty()) return builtIn;

  // Unlike resourceFile(), this search doesn't try the usual endings if `ending` is empty.
  for (const auto& folder : resourceFolders) {
    Text path = folder + "/" + Text(name) + Text(ending);
    if (fileExists(path)) return path;
  }
  return "";
}

unsigned resourceVersion() { return resourceChanges; }
void noteNewResource() { ++resourceChanges; }
