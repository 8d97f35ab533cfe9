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

void HitpointBar::Init(const Ref<CharacterController>& character) {
  auto& data = *character->CharacterData;
  _progressBar->Init(data.hitpointMax, true);
  _progressBar->SetValue(_shown = data.Hitpoint());
  nameText->setText(upperCase(character->IsPlayer ? data.name : LocalizeKey::GetCharacterName(data.name)));
  data.ChangeHitpointAction = [bar = Ref(this)](uint64_t hitpoint) {
    if (bar) bar->_progressBar->ChangeValue(bar->_shown = hitpoint);
  };
}

void HitpointBar::ClearOverall() { _progressBar->OverallSlider(); }

void MatchLevelProgress::Init(const List<Ptr<BattleCharacterData>>& bots) {
  object().setActive(!bots.empty());
  slotsContainer->destroyChildren();
  _slots.clear();
  for (const auto& bot : bots) {
    _slots.push_back((bot->isBoss ? slotBossPrefab : slotPrefab).instantiate(slotsContainer));
    _slots.back()->hasLine(_slots.size() > 1);
    _slots.back()->Number(static_cast<int>(_slots.size()));
  }
}

void MatchLevelProgress::SetProgress(int current) {
  using enum MatchLevelProgressSlot::SlotSate;
  for (int i = 0; i < std::ssize(_slots); ++i)
    _slots[i]->SlotState(i < current ? done : i == current ? present : normal);
}

void AnomalyBar::Show(bool state, int limit) {
  object().setActive(state);
  _progressBar->Init(std::max(limit, 0), true);
  _progressBar->SetValue(0);
}

void AnomalyBar::SetValue(int value) {
  _progressBar->ChangeValue(std::max(value, 0));
  _progressBar->OverallSlider();
}

void RadiationBar::Init(bool state) {
  const auto& global = *AppSettings::Global();
  int limit = global.anomaly_radiation_limit;
  Show(state, limit);
  const auto &steps = global.anomaly_radiation_bar_steps, &stings = global.anomaly_radiation_bar_vals;
  for (size_t i = 0; i < _stepPoints.size(); ++i) {
    float share = limit > 0 && i < steps.size() ? static_cast<float>(steps[i]) / limit : 0;
    _stepPoints[i]->setPosition({_stepPoints[i]->position().x, _rectProgress->size().y * share});
  }
  for (size_t i = 0; i < _stepTexts.size(); ++i)
    _stepTexts[i]->setText(i < stings.size() ? fmt::format("-{}%", stings[i]) : "");
  setClick(_buttonInfo, this,
           [this] { Tooltip::Show(_buttonInfo, JsonLocalization::Localize("Tooltip.anomaly_radiation_info")); });
}

void SecurityBar::Init(bool state) { Show(state, AppSettings::Global()->anomaly_secsys_noise_limit); }

void MutantBar::Init(bool state) { Show(state, AppSettings::Global()->anomaly_supermutant_limit); }
