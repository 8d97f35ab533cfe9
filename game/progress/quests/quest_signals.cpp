/*
 * Turns a quest type and a state into one typed signal for IndicatorController. Each public
 * function only names its candidate signals, and Fire() picks the one that matches the type.
 */
#include "game/progress/quests/quest_signals.h"

#include "game/player/indicators/indicator_controller.h"

namespace {
// `Clan` may be left out. It is then void, and `if constexpr` drops the last branch at compile
// time, so IndicatorController::Fire<void> is never instantiated.
template <class Common, class Arena, class Clan = void>
void Fire(QuestType type, bool state) {
  if (type == QuestType::common) IndicatorController::Fire<Common>(state);
  if (type == QuestType::arena) IndicatorController::Fire<Arena>(state);
  if constexpr (!std::is_void_v<Clan>)
    if (type == QuestType::clans) IndicatorController::Fire<Clan>(state);
}
}  // namespace

void QuestSignals::Line(QuestType type, bool state) {
  Fire<QuestsIndicatorSignal, QuestsArenaIndicatorSignal, QuestsClanIndicatorSignal>(type, state);
}

void QuestSignals::NewQuests(QuestType type, bool state) {
  Fire<QuestsNewQuestSignal, QuestsArenaNewQuestSignal, QuestsClanNewQuestSignal>(type, state);
}

void QuestSignals::Row(QuestType type, QuestRowType row, bool state) {
  switch (row) {
    case QuestRowType::fist: return Fire<QuestsAwardFirstSignal, QuestsArenaAwardFirstSignal, QuestsClanAwardFirstSignal>(type, state);
    // The second and third rows name no clan signal, so Row(QuestType::clans,
    // QuestRowType::second, true) fires nothing.
    case QuestRowType::second: return Fire<QuestsAwardSecondSignal, QuestsArenaAwardSecondSignal>(type, state);
    case QuestRowType::third: return Fire<QuestsAwardThirdSignal, QuestsArenaAwardThirdSignal>(type, state);
    case QuestRowType::main: return Fire<QuestsAwardMainSignal, QuestsArenaAwardMainSignal, QuestsClanAwardMainSignal>(type, state);
  }
}
