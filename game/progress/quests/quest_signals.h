// The red dots of a line of quests. A line that has no such dot ignores the call.
#pragma once
#include "game/core/enums.h"

// A row's place in its window; `main` is the chest.
ENUM(QuestRowType, fist, second, third, main);

namespace QuestSignals {
void Line(QuestType type, bool state);
void NewQuests(QuestType type, bool state);
void Row(QuestType type, QuestRowType row, bool state);
}  // namespace QuestSignals
