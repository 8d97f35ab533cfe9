// Reports to the server that the board of the client differs from the server's. The game doesn't wait for the answer,
// and the player sees no error if the request fails.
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
  // `lastData` is the server's answer to the turn before; it may be null. `figures` are the types of the chain's
  // figures, the first selected first.
  static void SendInvalidMap(const Ptr<BattleData>& battleData, const Ptr<BattleStepPack>& lastData,
                             const Text& correctMap, const Text& chain, const List<FigureType>& figures);
};
