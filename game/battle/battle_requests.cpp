#include "game/battle/battle_requests.h"

#include "engine/core/log.h"
#include "game/core/string_extensions.h"

// Logs a map of the board, with one line for each row. `map` contains the codes of all cells, such as "1,1,3,X5".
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
