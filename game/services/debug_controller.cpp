#include "game/services/debug_controller.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "game/battle/battle_answers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/core/append_to.h"
#include "game/core/const.h"

DESCRIBE(DebugLogPost);
DESCRIBE(DebugLogPack);

namespace {
struct BattleInvalidMap {
  RECORD(BattleInvalidMap);
  FIELD(battleData, Ptr<BattleData>);
  FIELD(lastData, Ptr<BattleStepPack>);  // always null, because SendInvalidMap appends this data as a text
  FIELD(correct_map, Text);
  FIELD(send_chain, Text);
  FIELD(type_chain, Text);
};
DESCRIBE(BattleInvalidMap);
}  // namespace

// Ignores errors, so that the player sees no message about a failed report.
Task<ServerRequest::Reaction> DebugLogSendServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  if (errorState != ErrorState::none) co_return {};
  co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
}

// Reports a chain that the server has refused. The report contains the client's board, which is in `battleData`,
// and the server's, `correctMap`, so that developers can compare them. `lastData` is the server's latest answer
// before this chain.
void DebugController::SendInvalidMap(const Ptr<BattleData>& battleData, const Ptr<BattleStepPack>& lastData,
                                     const Text& correctMap, const Text& chain, const List<FigureType>& figures) {
  BattleInvalidMap report{.battleData = battleData, .correct_map = correctMap, .send_chain = chain};
  for (auto figure : figures) AppendTo(report.type_chain, ',', nameOf(figure));

  Text lastDataText = lastData ? writeJson(*lastData) : "";
  auto form = make<DebugLogPost>();
  form->log = writeJson(report) + " lastData: " + lastDataText;
  if (Const::is_dev) logError(form->log);
  run(DebugLogSendServerData::Request(form, /*isSilent=*/true));
}
