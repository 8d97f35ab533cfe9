// The bars at the top of the battle's screen: the health of the fighters, the row of opponents, a bar for each of
// three anomalies, and the rule of the other anomalies.
#pragma once
#include "engine/template/template.h"
#include "game/battle/match/match_level_progress_slot.h"
#include "game/core/enums.h"

class Button;
class CharacterController;
class Image;
class LocalizedText;
class ProgressBar;
class Sprite;
class Tint;
struct BattleCharacterData;

// The health of one fighter.
class HitpointBar : public Component {
 public:
  COMPONENT(HitpointBar, Component);

  // Shows the name and the health of this fighter. The bar then follows each change of his health.
  void Init(const Ref<CharacterController>& character);
  void ClearOverall();  // call this after an attack, so that the bar no longer shows the lost health
  uint64_t ShownHealth() const { return _shown; }

 private:
  REQUIRED_FIELD(nameText, Ref<Label>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  uint64_t _shown = 0;
};

// The row with the numbers of all opponents in this battle. The present opponent is marked.
class MatchLevelProgress : public Component {
 public:
  COMPONENT(MatchLevelProgress, Component);

  void Init(const List<Ptr<BattleCharacterData>>& bots);   // without bots, the row is hidden
  void SetProgress(int current);                           // `current` is the index of the present opponent
  void SetFill() { SetProgress(static_cast<int>(_slots.size())); }  // marks all opponents as beaten

 private:
  REQUIRED_FIELD(slotsContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_caption, Ref<LocalizedText>);  // "Opponent" or, if there is only a champion, "Champion"
  FIELD(slotPrefab, TemplateOf<MatchLevelProgressSlot>);
  FIELD(slotBossPrefab, TemplateOf<MatchLevelProgressSlot>);
  List<Ref<MatchLevelProgressSlot>> _slots;
};

// The base class of the bars for anomalies, which are special rules of some battles. Such a bar fills up until the
// anomaly strikes.
class AnomalyBar : public Component {
 public:
  COMPONENT(AnomalyBar, Component);
  void SetValue(int value);

 protected:
  void Show(bool isVisible, int limit);

 private:
  void ShowWords(bool isFull);

  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_adviceSwitch, Ref<SceneObject>);  // how to keep the bar from getting full
  REQUIRED_FIELD(_fullSwitch, Ref<SceneObject>);    // the text when the bar is full
  int _limit = 0;
};

// The bar of the anomaly "radiation". The higher it is, the more health the player loses. Marks on the bar show
// the values at which the loss rises, such as "-5%" and "-10%".
class RadiationBar : public AnomalyBar {
 public:
  COMPONENT(RadiationBar, AnomalyBar);

  void Init(bool isVisible);
  void SetRadiation(int value);

 private:
  void PlaceMarks(int limit);
  void LabelMarks();
  void HighlightNextMark(int value);

  REQUIRED_FIELD(_stepPoints, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_stepTexts, List<Ref<Label>>);
  REQUIRED_FIELD(_stepTints, List<Ref<Tint>>);
  REQUIRED_FIELD(_rectProgress, Ref<SceneObject>);
  REQUIRED_FIELD(_buttonInfo, Ref<Button>);
};

// The bar of the anomaly "security system". It shows the noise. When it is full, the alarm goes off.
class SecurityBar : public AnomalyBar {
 public:
  COMPONENT(SecurityBar, AnomalyBar);
  void Init(bool isVisible);
};

// The bar of the anomaly "super mutant". When it is full, the mutant attacks.
class MutantBar : public AnomalyBar {
 public:
  COMPONENT(MutantBar, AnomalyBar);
  void Init(bool isVisible);
};

// The rule of an anomaly that has no bar, such as "Chain next to stones to break them!"
class AnomalyRule : public Component {
 public:
  COMPONENT(AnomalyRule, Component);

  void Init(AnomalyType anomaly);  // hides the plate if the anomaly has a bar, or if there is no anomaly
  void ShowNews();  // says for a moment what the anomaly has just done
  void Show(const Text& text);  // shows another text instead of the rule
  void SetSign(const Sprite& sign);
  int LineCount() const;  // returns 0 if the plate is hidden, and otherwise 1 or 2
  void activated() override;  // ends news that were interrupted because the board was hidden

 private:
  Task<> ShowNewsTask();
  void EndNews();

  REQUIRED_FIELD(_signImage, Ref<Image>);
  REQUIRED_FIELD(_ruleText, Ref<Label>);    // what to do: "Break the jars!"
  REQUIRED_FIELD(_detailText, Ref<Label>);  // how or why; empty for some rules
  AnomalyType _anomaly = AnomalyType::none;
  Routine _news;
  bool _showsNews = false;  // the plate shows news instead of the rule
};
