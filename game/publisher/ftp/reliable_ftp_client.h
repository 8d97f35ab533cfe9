// ReliableFtpClient passes each operation on to another client. If the operation throws an exception or returns
// false, it waits and tries again, up to FtpConfig::Attempts times. The caller sees only the exception of the
// last attempt.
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
  static bool IsSuccess(bool result) { return result; }
  static bool IsSuccess(const List<Text>&) { return true; }      // a folder may be empty

  // Calls the operation of `_client` until it succeeds, or until all attempts are used up.
  template <class T, class... Args>
  Task<T> ExecuteAsync(Task<T> (IFtpClient::*operation)(Args...), Args... args) {
    for (int attempt = 1; attempt <= _config.Attempts; ++attempt) {
      try {
        T result = co_await (*_client.*operation)(args...);
        if (IsSuccess(result)) co_return result;
      } catch (...) {
        bool isLastAttempt = attempt == _config.Attempts;
        if (isLastAttempt) throw;
      }

      co_await realMilliseconds(_config.AttemptRetryDelay);
    }
    co_return T();  // the last attempt has returned false
  }

  Keep<IFtpClient> _client;
  FtpConfig _config;
};
}  // namespace Pellion
