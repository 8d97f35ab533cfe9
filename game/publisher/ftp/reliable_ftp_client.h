// Tries each operation of another client again, after a pause, when it has failed or answered false. Only the last
// try's error comes out.
#pragma once
#include "game/publisher/ftp/ftp.h"

namespace Pellion {
class ReliableFtpClient : public IFtpClient {
 public:
  ReliableFtpClient(Keep<IFtpClient> client, FtpConfig config)
      : _client(std::move(client)), _config(std::move(config)) {}

  Task<bool> IsFolderExistAsync(Text path) override { return ExecuteAsync(&IFtpClient::IsFolderExistAsync, path); }
  Task<bool> CreateFolderAsync(Text path) override { return ExecuteAsync(&IFtpClient::CreateFolderAsync, path); }
  Task<bool> UploadFileAsync(Text from, Text to, Cancellation cancellation) override {
    return ExecuteAsync(&IFtpClient::UploadFileAsync, from, to, cancellation);
  }
  Task<bool> DeleteFileAsync(Text path) override { return ExecuteAsync(&IFtpClient::DeleteFileAsync, path); }
  Task<bool> DownloadFileAsync(Text remotePath, Text localPath) override {
    return ExecuteAsync(&IFtpClient::DownloadFileAsync, remotePath, localPath);
  }
  Task<List<Text>> GetDirectoryFilesAsync(Text path) override {
    return ExecuteAsync(&IFtpClient::GetDirectoryFilesAsync, path);
  }

 private:
  static bool IsAccepted(bool result) { return result; }
  static bool IsAccepted(const List<Text>&) { return true; }

  template <class T, class... Args>
  Task<T> ExecuteAsync(Task<T> (IFtpClient::*operation)(Args...), Args... args) {
    for (int attempt = 1; attempt <= _config.Attempts; ++attempt) {
      try {
        if (auto result = co_await (*_client.*operation)(args...); IsAccepted(result)) co_return result;
      } catch (...) {
        if (attempt == _config.Attempts) throw;
      }
      co_await realMilliseconds(_config.AttemptRetryDelay);
    }
    co_return T();
  }

  Keep<IFtpClient> _client;
  FtpConfig _config;
};
}  // namespace Pellion
