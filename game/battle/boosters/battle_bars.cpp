#include "game/battle/boosters/battle_bars.h"

#include "engine/core/language.h"
#include "engine/draw/view.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(HitpointBar);
DESCRIBE_COMPONENT(MatchLevelProgress);
DESCRIBE_COMPONENT(AnomalyBar);
DESCRIBE_COMPONENT(RadiationBar);
DESCRIBE_COMPONENT(SecurityBar);
DESCRIBE_COMPONENT(MutantBar);
DESCRIBE_COMPONENT(AnomalyRule);

namespace {
// Returns the name that the bar shows: the player's name, or the translated name of a bot.
Text DisplayName(const CharacterController& fighter) {
  const Text& name = fighter.CharacterData->name;
  return fighter.IsPlayer ? name : LocalizeKey::GetCharacterName(name);
}

// Returns the rule of an anomaly without a bar, or "" for the other anomalies.
Text RuleOf(AnomalyType anomaly) { return JsonLocalization::Extra("Anomaly.rule." + nameOf(anomaly)); }
}  // namespace

// Shows the fighter's name and health. The bar then follows each change of his health.
void HitpointBar::Init(const Ref<CharacterController>& character) {
  auto& data = *character->CharacterData;
  _progressBar->Init(data.hitpointMax);
  _shown = data.Hitpoint();
  _progressBar->SetValue(_shown);
  nameText->setText(upperCase(DisplayName(*character)));

  data.ChangeHitpointAction = [bar = Ref(this)](uint64_t hitpoint) {
    if (!bar) return;
    bar->_shown = hitpoint;
    bar->_progressBar->ChangeValue(hitpoint);
  };
}

// Called after an attack. Removes the pale part of the bar, which shows how much health the fighter has lost by it.
void HitpointBar::ClearOverall() {
  _progressBar->OverallSlider();  // lets the pale part shrink to nothing
}

// Creates a numbered slot for each opponent. Bosses have a slot of their own kind.
void MatchLevelProgress::Init(const List<Ptr<BattleCharacterData>>& bots) {
  object().setActive(!bots.empty());
  bool isChampionOnly = bots.size() == 1 && bots.front()->isBoss;
  _caption->Init(isChampionOnly ? "Battle.champion_label" : "Battle.opponent_label", /*isUppercase=*/false);
  slotsContainer->destroyChildren();
  _slots.clear();
  for (const auto& bot : bots) {
    const auto& prefab = bot->isBoss ? slotBossPrefab : slotPrefab;
    auto slot = prefab.instantiate(slotsContainer);
    _slots.push_back(slot);

    auto number = static_cast<int>(_slots.size());
    slot->Number(number);

    bool hasPrevious = number > 1;
    slot->hasLine(hasPrevious);  // shows or hides the line to the previous slot
  }
}

void MatchLevelProgress::SetProgress(int current) {
  using enum MatchLevelProgressSlot::SlotSate;
  for (int i = 0; i < std::ssize(_slots); ++i) {
    auto state = normal;
    if (i < current) state = done;
    if (i == current) state = present;
    _slots[i]->SlotState(state);
  }
}

// Shows or hides the bar. Its value is 0 at first, and the bar is full when the value reaches `limit`.
void AnomalyBar::Show(bool isVisible, int limit) {
  object().setActive(isVisible);

  _limit = std::max(limit, 0);
  _progressBar->Init(_limit);
  _progressBar->SetValue(0);
  ShowWords(/*isFull=*/false);
}

void AnomalyBar::SetValue(int value) {
  _progressBar->ChangeValue(std::max(value, 0));  // marks the difference to the old value
  _progressBar->OverallSlider();                  // then fills the bar slowly
  ShowWords(/*isFull=*/value >= _limit);
}

void AnomalyBar::ShowWords(bool isFull) {
  _adviceSwitch->setActive(!isFull);
  _fullSwitch->setActive(isFull);
}

void RadiationBar::Init(bool isVisible) {
  int limit = AppSettings::Global()->anomaly_radiation_limit;
  Show(isVisible, limit);
  PlaceMarks(limit);
  LabelMarks();
  HighlightNextMark(/*value=*/0);

  setClick(_buttonInfo, this,
           [this] { Tooltip::Show(_buttonInfo, JsonLocalization::Localize("Tooltip.anomaly_radiation_info")); });
}

// Marks the values at which the player loses more health. `limit` is the value at the top of the bar.
void RadiationBar::PlaceMarks(int limit) {
  const auto& steps = AppSettings::Global()->anomaly_radiation_bar_steps;
  for (size_t i = 0; i < _stepPoints.size(); ++i) {
    bool hasStep = limit > 0 && i < steps.size();
    float share = hasStep ? static_cast<float>(steps[i]) / limit : 0;  // a mark without a value is at the bottom
    _stepPoints[i]->setPosition({_stepPoints[i]->position().x, _rectProgress->size().y * share});
  }
}

// Labels the marks of the bar. Example: "-5%" means that the player loses 5 % of his health when the bar is above
// this mark.
void RadiationBar::LabelMarks() {
  const auto& lostPercents = AppSettings::Global()->anomaly_radiation_bar_vals;
  for (size_t i = 0; i < _stepTexts.size(); ++i) {
    Text text;
    if (i < lostPercents.size()) text = fmt::format("-{}%", lostPercents[i]);
    _stepTexts[i]->setText(text);
  }
}

void RadiationBar::SetRadiation(int value) {
  SetValue(value);
  HighlightNextMark(value);
}

// Makes all labels pale, except that of the mark which the bar reaches next.
void RadiationBar::HighlightNextMark(int value) {
  constexpr float paleAlpha = 0.35f;
  const auto& steps = AppSettings::Global()->anomaly_radiation_bar_steps;
  size_t nextMark = std::ranges::upper_bound(steps, value) - steps.begin();  // the marks are sorted by their values
  for (size_t i = 0; i < _stepTints.size(); ++i) _stepTints[i]->setAlpha(i == nextMark ? 1 : paleAlpha);
}

void SecurityBar::Init(bool isVisible) { Show(isVisible, AppSettings::Global()->anomaly_secsys_noise_limit); }

void MutantBar::Init(bool isVisible) { Show(isVisible, AppSettings::Global()->anomaly_supermutant_limit); }

void AnomalyRule::Init(AnomalyType anomaly) {
  _anomaly = anomaly;
  SetSign(Sprite("anomalies/" + nameOf(anomaly)));
  Show(RuleOf(anomaly));
}

void AnomalyRule::ShowNews() {
  bool isUsed = !RuleOf(_anomaly).empty();  // false if the battle has a gauge in this place, or no anomaly
  if (!isUsed) return;

  _news.stop();  // otherwise, the end of older news would also hide these
  _news = start(ShowNewsTask());
}

Task<> AnomalyRule::ShowNewsTask() {
  constexpr float timeToRead = 2.5f;  // seconds
  Show(JsonLocalization::Localize("Anomaly.act." + nameOf(_anomaly)));
  _showsNews = true;

  co_await seconds(timeToRead);
  EndNews();
}

// If the board is hidden while the plate shows news, ShowNewsTask() is stopped, and can't end them.
void AnomalyRule::activated() {
  if (_showsNews) EndNews();
}

// Shows the rule again.
void AnomalyRule::EndNews() {
  _showsNews = false;

  bool isOver = _anomaly == AnomalyType::blockage;  // the sail is gone, and doesn't come back
  Show(isOver ? "" : RuleOf(_anomaly));
}

// Shows a text of one or two lines, of which the first is larger. Makes the plate as high as they need. Its lower edge
// stays where it is.
void AnomalyRule::Show(const Text& text) {
  constexpr float heightOfOneLine = 88, heightOfTwoLines = 160;
  // While the player draws a chain, the board shows a plate such as "7 hits" in front of this one. That plate has
  // one line, so it covers the lower part of this plate. The large line stays visible above it.
  constexpr float heightOfLargeLine = heightOfTwoLines - heightOfOneLine;

  size_t end = text.find('\n');
  bool hasDetail = end != Text::npos;
  _ruleText->setText(text.substr(0, end));
  _detailText->setText(hasDetail ? text.substr(end + 1) : "");
  object().setActive(!text.empty());
  object().setSize({object().size().x, hasDetail ? heightOfTwoLines : heightOfOneLine});

  constexpr float lip = 10;  // the plate's lower edge is thicker than the upper one
  float heightOfRule = hasDetail ? heightOfLargeLine : heightOfOneLine - lip;
  _ruleText->object().setSize({_ruleText->object().size().x, heightOfRule});
}

void AnomalyRule::SetSign(const Sprite& sign) { _signImage->setSprite(sign); }

int AnomalyRule::LineCount() const {
  if (_ruleText->text().empty()) return 0;
  return _detailText->text().empty() ? 1 : 2;
}
