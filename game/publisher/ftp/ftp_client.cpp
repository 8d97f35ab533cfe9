#include "game/publisher/ftp/ftp_client.h"

#include <filesystem>
#include <fstream>

#include <fmt/format.h>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "game/publisher/files/paths.h"

namespace Pellion {
namespace {
bool IsSuccess(int status) {
  bool isDone = status >= 200 && status <= 299;
  return isDone || status == FtpReply::opening;
}

// Splits the answer of the server into lines, and leaves out empty ones.
List<Text> NamesIn(std::string_view listing) {
  List<Text> names;
  while (!listing.empty()) {
    auto line = takePart(listing, '\n');
    if (line.ends_with('\r')) line.remove_suffix(1);
    if (!trimmed(line).empty()) names.emplace_back(line);
  }
  return names;
}
}  // namespace

FtpClient::FtpClient(FtpConfig config) : _config(std::move(config)), _connections(FtpRequest::NewConnections()) {
  while (_config.Host.ends_with('/')) _config.Host.pop_back();
  if (_config.Host.empty()) throw std::invalid_argument("The FTP host is missing");
}

Text FtpClient::NormalizePath(Text path, bool directory) {
  path = Paths::Normalize(path);

  // Remove the separators at both ends, and add those that are needed.
  path.erase(0, path.find_first_not_of('/'));
  path.erase(path.find_last_not_of('/') + 1);
  if (path.empty()) return directory ? "/" : "";
  return directory ? "/" + path + "/" : "/" + path;
}

// Asks for the names of the files in the folder. The server sends such a list only if the folder exists. The
// names themselves are ignored.
Task<bool> FtpClient::IsFolderExistAsync(Text path) {
  auto ignoreListing = [](std::string_view) { return true; };
  auto reply = co_await CreateRequest()->ListNames(NormalizePath(path, /*directory=*/true), ignoreListing);
  co_return reply.hasData;
}

Task<bool> FtpClient::CreateFolderAsync(Text path) {
  auto reply = co_await CreateRequest()->Send("MKD", NormalizePath(path, /*directory=*/false));
  co_return IsSuccess(reply.status);
}

// Throws an exception if the upload fails. So the result is always true.
Task<bool> FtpClient::UploadFileAsync(Text from, Text to, Cancellation cancellation) {
  auto file = std::make_shared<std::ifstream>(from, std::ios::binary);
  bool isReadable = *file && fileExists(from);  // a folder can be opened, too, but fileExists() returns false for it
  if (!isReadable) throw FtpClientException("Could not read file: " + from);

  co_await CreateRequest()->Store(NormalizePath(to, /*directory=*/false), file, cancellation);
  co_return true;
}

Task<bool> FtpClient::DeleteFileAsync(Text path) {
  auto reply = co_await CreateRequest()->Send("DELE", NormalizePath(path, /*directory=*/false));
  if (!IsSuccess(reply.status))
    throw FtpClientException(fmt::format("Failed to delete file: {}, status: {}", path, reply.status));
  co_return true;
}

Task<bool> FtpClient::DownloadFileAsync(Text remotePath, Text localPath) {
  auto folder = std::filesystem::absolute(localPath).parent_path();
  if (!is_directory(folder)) throw FtpClientException("There is no folder for " + localPath);

  // NewFile writes to a temporary file, and finish() moves it to `localPath`.
  auto file = std::make_shared<NewFile>(localPath, FileRights::usual);
  auto writeToFile = [file](std::string_view part) { return file->write(part); };
  auto reply = co_await CreateRequest()->Retrieve(NormalizePath(remotePath, /*directory=*/false), writeToFile);
  if (!IsSuccess(reply.status)) co_return false;

  co_return file->finish();
}

Task<List<Text>> FtpClient::GetDirectoryFilesAsync(Text path) {
  auto listing = std::make_shared<Text>();
  auto addToListing = [listing](std::string_view part) {
    *listing += part;
    return true;
  };
  co_await CreateRequest()->ListNames(NormalizePath(path, /*directory=*/true), addToListing);
  co_return NamesIn(*listing);
}
}  // namespace Pellion
