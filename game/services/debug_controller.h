// Tells the server when the client's board has drifted from its own. Nobody waits for that, and nobody hears of its
// failure.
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
  // `lastData`: the answer to the turn before, if there was one. `figures`: the kinds of the chain's figures, as drawn.
  static void SendInvalidMap(const Ptr<BattleData>& battleData, const Ptr<BattleStepPack>& lastData,
                             const Text& correctMap, const Text& chain, const List<FigureType>& figures);
};
