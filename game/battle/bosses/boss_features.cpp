#include "game/battle/bosses/boss_features.h"

#include <algorithm>

#include "engine/draw/label.h"
#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"

DESCRIBE_COMPONENT(BossFeaturesItem);
DESCRIBE_COMPONENT(BossFeatures);

namespace {
constexpr float shakeStrength = 15;
constexpr double shakeSeconds = 0.5;
constexpr float shortWidth = 90;    // the width of a tag with a "&" in place of its name
constexpr float besideName = 74;    // the room for the picture of the element, and for the gaps beside the name
}  // namespace

void BossFeaturesItem::Init(BossFeaturesType type, FigureType element, int resistPercent) {
  _type = type;
  _figureType = element;
  Lock(false);
  nameText->setText(JsonLocalization::Localize("Battle.Hint." + nameOf(type), {resistPercent}));
  iconImage->setSprite(IconSetting::Icons().figures.GetSprite(element));
}

void BossFeaturesItem::ShowName(bool state) {
  _hasName = state;
  ShowParts();
}

// Shows what the tag says, for example "Resists 50%" and the picture of ice. If several tags have the same type, the
// later ones say "&" instead of "Resists", so that all tags together read like a sentence.
void BossFeaturesItem::ShowParts() {
  show(nameText, !_isLock && _hasName);
  show(_moreSign, !_isLock && !_hasName);
  show(iconImage, !_isLock);

  object().setSize({Width(), object().size().y});
}

float BossFeaturesItem::Width() const {
  if (_isLock) return 0;  // the player needn't know about a resistance that doesn't work
  return _hasName ? nameText->preferredSize().x + besideName : shortWidth;
}

void BossFeaturesItem::Lock(bool state) {
  _isLock = state;
  show(_lockSwitch, state);
  show(_unlockSwitch, !state);
  ShowParts();
}

// Called for each hit of the player. Shakes the tag if it shows the element of the hit and isn't locked.
void BossFeaturesItem::Hit(FigureType element) {
  if (!WorksFor(element)) return;

  _doShake.kill();
  _contant->setPosition({});
  _doShake = shake(_contant, shakeStrength, shakeSeconds).then([this] { _contant->setPosition({}); });
}

void BossFeatures::Init() {
  _pool->Spawn(itemPrefab, containerFeatures).WithInitialSize(static_cast<int>(valuesOf<BossFeaturesType>().size()));
}

// Adds a tag, such as "Resists 50%" with the picture of an element.
void BossFeatures::ActivateFeatures(BossFeaturesType type, FigureType element) {
  // Only the first tag of each type shows the type's name.
  auto hasType = [type](const auto& shown) { return shown->FeaturesType() == type; };
  bool isFirst = std::ranges::none_of(_activeFeatures, hasType);

  auto item = _pool->Single();
  item->Init(type, element, _resistPercent);
  item->ShowName(isFirst);
  item->object().moveLast();
  _activeFeatures.push_back(item);
}

void BossFeatures::DeactivateAll() {
  for (const auto& item : _activeFeatures) _pool->Despawn(item);
  _activeFeatures.clear();
}

// Hides the tags of the boss's resistances for this number of turns, because the resistances don't work then.
void BossFeatures::LockBossResist(int turns) {
  _turnLock = turns;
  LockResists(turns > 0);
}

// Counts the turns in which the boss's resistances don't work. After the last of them, shows the resistances again.
void BossFeatures::OnTurn() {
  if (_turnLock <= 0) return;

  --_turnLock;
  if (_turnLock == 0) LockResists(false);
}

void BossFeatures::LockResists(bool state) {
  for (const auto& item : _activeFeatures)
    if (item->FeaturesType() == BossFeaturesType::resist) item->Lock(state);
}

void BossFeatures::Hit(FigureType element) {
  for (const auto& item : _activeFeatures) item->Hit(element);
}

double BossFeatures::DamageFactor(FigureType element) const {
  double factor = 1;
  for (const auto& item : _activeFeatures) {
    if (!item->WorksFor(element)) continue;
    bool isResist = item->FeaturesType() == BossFeaturesType::resist;
    factor *= isResist ? 1 - _resistPercent / 100.0 : 2;
  }
  return factor;
}
