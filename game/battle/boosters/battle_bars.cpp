#include "game/battle/boosters/battle_bars.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(HitpointBar);
DESCRIBE_COMPONENT(MatchLevelProgress);
DESCRIBE_COMPONENT(AnomalyBar);
DESCRIBE_COMPONENT(RadiationBar);
DESCRIBE_COMPONENT(SecurityBar);
DESCRIBE_COMPONENT(MutantBar);

// Shows the fighter's name and health. The bar then follows each change of his health.
void HitpointBar::Init(const Ref<CharacterController>& character) {
  auto& data = *character->CharacterData;
  _progressBar->Init(data.hitpointMax, true);
  _shown = data.Hitpoint();
  _progressBar->SetValue(_shown);

  Text name = character->IsPlayer ? data.name : LocalizeKey::GetCharacterName(data.name);
  nameText->setText(upperCase(name));

  data.ChangeHitpointAction = [bar = Ref(this)](uint64_t hitpoint) {
    if (!bar) return;
    bar->_shown = hitpoint;
    bar->_progressBar->ChangeValue(hitpoint);
  };
}

// Until now, the bar has shown the health that the last hit took in a paler colour. Lets this pale part shrink.
void HitpointBar::ClearOverall() { _progressBar->OverallSlider(); }

// Creates a numbered slot for each opponent. Bosses have a slot of their own kind.
void MatchLevelProgress::Init(const List<Ptr<BattleCharacterData>>& bots) {
  object().setActive(!bots.empty());
  slotsContainer->destroyChildren();
  _slots.clear();
  for (const auto& bot : bots) {
    const auto& prefab = bot->isBoss ? slotBossPrefab : slotPrefab;
    auto slot = prefab.instantiate(slotsContainer);
    _slots.push_back(slot);

    auto number = static_cast<int>(_slots.size());
    slot->hasLine(number > 1);
    slot->Number(number);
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

void AnomalyBar::Show(bool isVisible, int limit) {
  object().setActive(isVisible);
  _progressBar->Init(std::max(limit, 0), true);
  _progressBar->SetValue(0);
}

void AnomalyBar::SetValue(int value) {
  _progressBar->ChangeValue(std::max(value, 0));
  _progressBar->OverallSlider();
}

// Places the marks at the values of the settings, and labels them with the health that the player loses.
void RadiationBar::Init(bool isVisible) {
  const auto& global = *AppSettings::Global();
  int limit = global.anomaly_radiation_limit;
  Show(isVisible, limit);

  const auto& steps = global.anomaly_radiation_bar_steps;
  for (size_t i = 0; i < _stepPoints.size(); ++i) {
    bool hasStep = limit > 0 && i < steps.size();
    float share = hasStep ? static_cast<float>(steps[i]) / limit : 0;
    _stepPoints[i]->setPosition({_stepPoints[i]->position().x, _rectProgress->size().y * share});
  }

  const auto& lostPercents = global.anomaly_radiation_bar_vals;
  for (size_t i = 0; i < _stepTexts.size(); ++i) {
    Text text;
    if (i < lostPercents.size()) text = fmt::format("-{}%", lostPercents[i]);
    _stepTexts[i]->setText(text);
  }

  setClick(_buttonInfo, this,
           [this] { Tooltip::Show(_buttonInfo, JsonLocalization::Localize("Tooltip.anomaly_radiation_info")); });
}

void SecurityBar::Init(bool isVisible) { Show(isVisible, AppSettings::Global()->anomaly_secsys_noise_limit); }

void MutantBar::Init(bool isVisible) { Show(isVisible, AppSettings::Global()->anomaly_supermutant_limit); }
