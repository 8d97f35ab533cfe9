/*
 * Shows one fight's state, number and line; hasLine() reads the line's visibility back instead of
 * storing a flag.
 */
#include "game/battle/match/match_level_progress_slot.h"

#include "engine/ui/ref_helpers.h"

DESCRIBE_COMPONENT(MatchLevelProgressSlot);

void MatchLevelProgressSlot::SlotState(SlotSate state) {
  _slotState = state;
  // Sets all three switches on every call, so the previous state's object is hidden without being
  // tracked.
  show(switchNormal, state == SlotSate::normal);
  show(switchPresent, state == SlotSate::present);
  show(switchDone, state == SlotSate::done);
}

bool MatchLevelProgressSlot::hasLine() const { return isShown(line); }
void MatchLevelProgressSlot::hasLine(bool state) { show(line, state); }

void MatchLevelProgressSlot::Number(int number) {
  for (const auto& text : _numberTexts) setText(text, std::to_string(number));
}
