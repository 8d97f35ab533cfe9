/*
 * Chooses whether Ftp works through a plain or a retrying client.
 */
#include "game/publisher/ftp/ftp.h"

#include "game/publisher/ftp/ftp_client.h"
#include "game/publisher/ftp/reliable_ftp_client.h"

namespace Pellion {
Ftp::Ftp(const FtpConfig& config) : _client(makeObject<FtpClient>(config)) {
  // With 0 attempts, ReliableFtpClient would never call the client; the plain one still tries
  // once.
  bool isRetrying = config.Attempts >= 2;
  if (isRetrying) _client = makeObject<ReliableFtpClient>(_client, config);
}
}  // namespace Pellion
