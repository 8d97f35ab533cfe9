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
  // Reports that the server has refused a chain, because the client's board in `battleData` differs from the
  // server's, `correctMap`. `chain` lists the cells of the chain, such as "2:3,2:4", and `figures` the types of the
  // figures on these cells. `lastData` is the server's answer to the turn before, and may be null.
  static void SendInvalidMap(const Ptr<BattleData>& battleData, const Ptr<BattleStepPack>& lastData,
                             const Text& correctMap, const Text& chain, const List<FigureType>& figures);
};
