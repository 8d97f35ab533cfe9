#include "game/battle/battle_requests.h"

#include "engine/core/log.h"
#include "game/core/string_extensions.h"

void BattleStepSendServerData::DebugMap(const Text& map) {
  Text rows;
  for (int count = 0; const auto& token : StringExtensions::ToStrings(map, ','))
    rows += token + (++count % boardSide ? "," : ",\n");
  if (!rows.empty()) logInfo(rows);
}
