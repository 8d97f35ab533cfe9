// Reports to the server that the client's board differs from the server's, so that developers can find the reason.
// The game doesn't wait for the answer, and the player sees no error if the request fails.
#pragma once
#include "game/net/server_data.h"

struct BattleData;
struct BattleStepPack;

struct DebugLogPost {
  RECORD(DebugLogPost);
  FIELD(log, Text);
};

struct DebugLogPack : ReceiveData {
  RECORD(DebugLogPack, ReceiveData);
};

class DebugLogSendServerData : public Mutation<DebugLogSendServerData, DebugLogPack, DebugLogPost> {
 public:
  Text Url() const override { return "/main/debug_log"; }
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override;
};

class DebugController {
 public:
  // Reports that the server has refused `chain`, because the client's board in `battleData` differs from the
  // server's, `correctMap`. `lastData` is the server's answer to the turn before, and may be null. `figures` are
  // the types of the chain's figures, in the order in which the player has selected them.
  static void SendInvalidMap(const Ptr<BattleData>& battleData, const Ptr<BattleStepPack>& lastData,
                             const Text& correctMap, const Text& chain, const List<FigureType>& figures);
};
