// Files on an FTP server, for tools. Nothing blocks, and nothing has to be opened or closed:
//
//   Ftp ftp("ftp://example.org/builds", user, password);
//   bool isStored = co_await ftp.UploadFileAsync("game.apk", "nightly/game.apk");
//
// False, or an empty list, means that it didn't succeed; what the connection or the server refuses is thrown.
#pragma once
#include "engine/task/waits.h"

namespace Pellion {
struct FtpConfig {
  Text Host;                                     // with scheme, and perhaps port and base folder
  Text Login, Password;
  int BufferSize = 81920;
  bool UsePassiveMode = true;
  bool EnableSsl = false;
  bool KeepAlive = false;
  bool UseBinary = true;
  int Attempts = 3;                              // in all
  int AttemptRetryDelay = 1000;                  // milliseconds
  Text TrustedCertificates;                      // a file of them, in place of the system's
};

// Remote paths are relative to the host; "/" and "\" both separate folders.
class IFtpClient : public Object {
 public:
  virtual Task<bool> IsFolderExistAsync(Text path) = 0;
  virtual Task<bool> CreateFolderAsync(Text path) = 0;
  virtual Task<bool> UploadFileAsync(Text from, Text to, Cancellation cancellation) = 0;
  virtual Task<bool> DeleteFileAsync(Text path) = 0;
  // A file that is there already stays until the new one is whole.
  virtual Task<bool> DownloadFileAsync(Text remotePath, Text localPath) = 0;
  virtual Task<List<Text>> GetDirectoryFilesAsync(Text path) = 0;
};

class Ftp {
 public:
  Ftp(Text host, Text userName, Text password)
      : Ftp(FtpConfig{.Host = host, .Login = userName, .Password = password}) {}
  explicit Ftp(const FtpConfig& config);         // throws without a host
  explicit Ftp(Keep<IFtpClient> client) : _client(std::move(client)) {}

  Task<bool> IsFolderExistAsync(const Text& path) const { return _client->IsFolderExistAsync(path); }
  Task<bool> IsFolderExist(const Text& path) const { return IsFolderExistAsync(path); }
  Task<bool> CreateFolderAsync(const Text& path) const { return _client->CreateFolderAsync(path); }
  Task<bool> UploadFileAsync(const Text& from, const Text& to, const Cancellation& cancellation = {}) const {
    return _client->UploadFileAsync(from, to, cancellation);
  }
  Task<bool> DeleteFileAsync(const Text& path) const { return _client->DeleteFileAsync(path); }
  Task<bool> DownloadFileAsync(const Text& remotePath, const Text& localPath) const {
    return _client->DownloadFileAsync(remotePath, localPath);
  }
  Task<List<Text>> GetDirectoryFilesAsync(const Text& path) const { return _client->GetDirectoryFilesAsync(path); }
  Task<List<Text>> GetFileListAsync(const Text& path) const { return GetDirectoryFilesAsync(path); }

 private:
  Keep<IFtpClient> _client;
};
}  // namespace Pellion
