#include "game/battle/battle_requests.h"

#include "engine/core/log.h"
#include "game/core/string_extensions.h"

void BattleStepSendServerData::DebugMap(const Text& map) {
  Text rows;
  int cells = 0;
  for (const auto& cell : StringExtensions::ToStrings(map, ',')) {
    ++cells;
    bool isEndOfRow = cells % boardSide == 0;
    rows += cell + (isEndOfRow ? ",\n" : ",");
  }
  if (!rows.empty()) logInfo(rows);
}
