// Ftp reads and writes files on an FTP server. It is made for tools, not for the game itself. There is no need to
// connect or disconnect:
//
//   Ftp ftp("ftp://example.org/builds", user, password);
//   bool isUploaded = co_await ftp.UploadFileAsync("game.apk", "nightly/game.apk");
//
// If an operation fails, Ftp tries it again, up to FtpConfig::Attempts times. If the last attempt fails, too, the
// operation throws an exception with the reason, or sometimes just returns false. So use a try block, and also
// check the result.
#pragma once
#include "engine/task/waits.h"

namespace Pellion {
struct FtpConfig {
  Text Host;                             // "ftp://example.org:2121/builds"; port and folder are optional
  Text Login, Password;
  int BufferSize = 81920;                // in bytes
  bool UsePassiveMode = true;
  bool EnableSsl = false;
  bool KeepAlive = false;                // keeps the connection open for the next operation
  bool UseBinary = true;
  int Attempts = 3;                      // how often an operation is tried in all; 1 means no second try
  int AttemptRetryDelay = 1000;          // in milliseconds
  Text TrustedCertificates;              // path of a certificate file that replaces the one of the system
};

// The operations that an FTP client offers. Paths on the server are relative to FtpConfig::Host, and may use "/"
// or "\".
class IFtpClient : public Object {
 public:
  virtual Task<bool> IsFolderExistAsync(Text path) = 0;  // usually throws an exception if the folder is missing
  virtual Task<bool> CreateFolderAsync(Text path) = 0;
  virtual Task<bool> UploadFileAsync(Text from, Text to, Cancellation cancellation) = 0;
  virtual Task<bool> DeleteFileAsync(Text path) = 0;
  // If `localPath` exists already, it is replaced when the download is complete.
  virtual Task<bool> DownloadFileAsync(Text remotePath, Text localPath) = 0;
  // Returns the names in this folder, without its path. Some servers also list the subfolders.
  virtual Task<List<Text>> GetDirectoryFilesAsync(Text path) = 0;
};

class Ftp {
 public:
  Ftp(Text host, Text userName, Text password)
      : Ftp(FtpConfig{.Host = host, .Login = userName, .Password = password}) {}
  explicit Ftp(const FtpConfig& config);         // throws std::invalid_argument if the host is empty
  explicit Ftp(Keep<IFtpClient> client) : _client(std::move(client)) {}

  Task<bool> IsFolderExistAsync(const Text& path) const { return _client->IsFolderExistAsync(path); }
  Task<bool> CreateFolderAsync(const Text& path) const { return _client->CreateFolderAsync(path); }
  Task<bool> UploadFileAsync(const Text& from, const Text& to, const Cancellation& cancellation = {}) const {
    return _client->UploadFileAsync(from, to, cancellation);
  }
  Task<bool> DeleteFileAsync(const Text& path) const { return _client->DeleteFileAsync(path); }
  Task<bool> DownloadFileAsync(const Text& remotePath, const Text& localPath) const {
    return _client->DownloadFileAsync(remotePath, localPath);
  }
  Task<List<Text>> GetDirectoryFilesAsync(const Text& path) const { return _client->GetDirectoryFilesAsync(path); }

  // Older names of IsFolderExistAsync() and GetDirectoryFilesAsync(). Don't use them in new code.
  Task<bool> IsFolderExist(const Text& path) const { return IsFolderExistAsync(path); }
  Task<List<Text>> GetFileListAsync(const Text& path) const { return GetDirectoryFilesAsync(path); }

 private:
  Keep<IFtpClient> _client;
};
}  // namespace Pellion
