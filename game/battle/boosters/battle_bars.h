// The bars of a battle: the fighters' health, the row of opponents, and what three of the anomalies build up.
#pragma once
#include "engine/template/template.h"
#include "game/battle/match/match_level_progress_slot.h"

class Button;
class CharacterController;
class ProgressBar;
struct BattleCharacterData;

class HitpointBar : public Component {
 public:
  COMPONENT(HitpointBar, Component);

  void Init(const Ref<CharacterController>& character);    // it follows his health from now on
  void ClearOverall();                                     // the pale trail of the last blows runs out
  uint64_t Shown() const { return _shown; }

 private:
  REQUIRED_FIELD(nameText, Ref<Label>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  uint64_t _shown = 0;
};

class MatchLevelProgress : public Component {
 public:
  COMPONENT(MatchLevelProgress, Component);

  void Init(const List<Ptr<BattleCharacterData>>& bots);   // hidden without any
  void SetProgress(int current);
  void SetFill() { SetProgress(static_cast<int>(_slots.size())); }

 private:
  REQUIRED_FIELD(slotsContainer, Ref<SceneObject>);
  FIELD(slotPrefab, TemplateOf<MatchLevelProgressSlot>);
  FIELD(slotBossPrefab, TemplateOf<MatchLevelProgressSlot>);
  List<Ref<MatchLevelProgressSlot>> _slots;
};

class AnomalyBar : public Component {
 public:
  COMPONENT(AnomalyBar, Component);
  void SetValue(int value);

 protected:
  void Show(bool state, int limit);

 private:
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
};

// The sea's glow, with the steps at which it stings.
class RadiationBar : public AnomalyBar {
 public:
  COMPONENT(RadiationBar, AnomalyBar);

  void Init(bool state);
  void SetRadiation(int value) { SetValue(value); }

 private:
  REQUIRED_FIELD(_stepPoints, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_stepTexts, List<Ref<Label>>);
  REQUIRED_FIELD(_rectProgress, Ref<SceneObject>);
  REQUIRED_FIELD(_buttonInfo, Ref<Button>);
};

// The noise in the alarm bell.
class SecurityBar : public AnomalyBar {
 public:
  COMPONENT(SecurityBar, AnomalyBar);
  void Init(bool state);
};

// What the giant crab has eaten.
class MutantBar : public AnomalyBar {
 public:
  COMPONENT(MutantBar, AnomalyBar);
  void Init(bool state);
};
