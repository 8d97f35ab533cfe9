#include "game/publisher/ftp/ftp_client.h"

#include <filesystem>
#include <fstream>

#include <fmt/format.h>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "game/publisher/files/paths.h"

namespace Pellion {
namespace {
bool IsSuccess(int status) { return status == FtpReply::opening || (status >= 200 && status <= 299); }
}  // namespace

FtpClient::FtpClient(FtpConfig config) : _config(std::move(config)), _connections(FtpRequest::NewConnections()) {
  while (_config.Host.ends_with('/')) _config.Host.pop_back();
  if (_config.Host.empty()) throw std::invalid_argument("The FTP host is missing");
}

Text FtpClient::NormalizePath(Text path, bool directory) {
  path = Paths::Normalize(path);
  if (path.empty()) return directory ? "/" : "";
  path.erase(0, path.find_first_not_of('/'));
  path.erase(path.find_last_not_of('/') + 1);
  return "/" + path + (directory ? "/" : "");
}

Task<bool> FtpClient::IsFolderExistAsync(Text path) {
  auto reply = co_await CreateRequest()->ListNames(NormalizePath(path, true), [](std::string_view) { return true; });
  co_return reply.hasData;
}

Task<bool> FtpClient::CreateFolderAsync(Text path) {
  auto reply = co_await CreateRequest()->Send("MKD", NormalizePath(path, false));
  co_return IsSuccess(reply.status);
}

Task<bool> FtpClient::UploadFileAsync(Text from, Text to, Cancellation cancellation) {
  auto file = std::make_shared<std::ifstream>(from, std::ios::binary);
  if (!*file || !fileExists(from)) throw FtpClientException("Could not read file: " + from);
  co_await CreateRequest()->Store(NormalizePath(to, false), file, cancellation);
  co_return true;
}

Task<bool> FtpClient::DeleteFileAsync(Text path) {
  auto reply = co_await CreateRequest()->Send("DELE", NormalizePath(path, false));
  if (!IsSuccess(reply.status))
    throw FtpClientException(fmt::format("Failed to delete file: {}, status: {}", path, reply.status));
  co_return true;
}

Task<bool> FtpClient::DownloadFileAsync(Text remotePath, Text localPath) {
  if (!is_directory(std::filesystem::absolute(localPath).parent_path()))
    throw FtpClientException("There is no folder for " + localPath);
  auto file = std::make_shared<NewFile>(localPath, FileRights::usual);
  auto reply = co_await CreateRequest()->Retrieve(NormalizePath(remotePath, false),
                                                  [file](std::string_view part) { return file->write(part); });
  co_return IsSuccess(reply.status) && file->finish();
}

Task<List<Text>> FtpClient::GetDirectoryFilesAsync(Text path) {
  auto listing = std::make_shared<Text>();
  co_await CreateRequest()->ListNames(NormalizePath(path, true), [listing](std::string_view part) {
    *listing += part;
    return true;
  });
  List<Text> names;
  for (std::string_view rest = *listing; !rest.empty();) {
    auto line = takePart(rest, '\n');
    if (line.ends_with('\r')) line.remove_suffix(1);
    if (!trimmed(line).empty()) names.emplace_back(line);
  }
  co_return names;
}
}  // namespace Pellion
