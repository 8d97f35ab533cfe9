// FtpClient sends one FtpRequest for each operation, and doesn't retry it. Most code uses Ftp instead.
#pragma once
#include "game/publisher/ftp/ftp_request.h"

namespace Pellion {
class FtpClient : public IFtpClient {
 public:
  explicit FtpClient(FtpConfig config);

  Task<bool> IsFolderExistAsync(Text path) override;
  Task<bool> CreateFolderAsync(Text path) override;
  Task<bool> UploadFileAsync(Text from, Text to, Cancellation cancellation) override;
  Task<bool> DeleteFileAsync(Text path) override;
  Task<bool> DownloadFileAsync(Text remotePath, Text localPath) override;
  Task<List<Text>> GetDirectoryFilesAsync(Text path) override;

  // Returns "/a/b" for a file and "/a/b/" for a folder, also if `path` is written in another way, such as "a\b".
  static Text NormalizePath(Text path, bool directory);

 private:
  Keep<FtpRequest> CreateRequest() const { return makeObject<FtpRequest>(_config, _connections); }

  FtpConfig _config;
  std::shared_ptr<FtpRequest::Connections> _connections;         // all requests of this client share them
};
}  // namespace Pellion
