#include "game/board/blocks/anomaly_views.h"

#include "engine/motion/changes.h"
#include "engine/motion/particles.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/grid/cell.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/roll_dice.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(BoardBlockageAnomaly);
DESCRIBE_COMPONENT(BoardLockField);
DESCRIBE_COMPONENT(BoardVolcanoAnomaly);

namespace {
constexpr int colorCount = 5;  // FigureType begins with the five colours
constexpr int lastBeforeMiddle = boardSide / 2 - 1;  // 2: the board's middle is between the columns 2 and 3
constexpr float countPopScale = 1.4f, countPopSeconds = 0.3f;
}  // namespace

void PlayFromStart(SceneObject& effect) {
  effect.setActive(false);
  show(effect.all<Particles>(/*alsoHidden=*/true), true);
  effect.setActive(true);
}

// Covers the top left corner of the board with a sail, and chooses a colour at random. To remove the sail, the
// player must chain `_max` figures of this colour.
void BoardBlockageAnomaly::Init(const CellGrid<Ref<Cell>>& cells, Vec2 cellSize) {
  const auto& settings = *AppSettings::Global();
  _isActive = true;
  int columns = std::clamp(settings.anomaly_blockage_weight, 1, boardSide);
  int rows = std::clamp(settings.anomaly_blockage_height, 1, boardSide);
  _width = columns - 1;  // in spite of its name, the index of the last column
  _height = rows - 1;
  _max = settings.anomaly_blockage_limit;
  _figureType = static_cast<FigureType>(RollDice(colorCount));

  _figureImage->setSprite(IconSetting::Icons().figures.GetSprite(_figureType));
  _countdownText->setText(std::to_string(_countdown));
  _maxText->setText(std::to_string(_max));

  CoverCells(cells[0, 0]->Place(), cells[_width, _height]->Place(), cellSize);
  object().setActive(true);
  ShowLockField(true);
}

// Stretches the picture of the sail over a rectangle of cells. `first` is the middle of its top left cell, and
// `last` the middle of its bottom right cell.
void BoardBlockageAnomaly::CoverCells(Vec2 first, Vec2 last, Vec2 cellSize) {
  Vec2 betweenMiddles{last.x - first.x, first.y - last.y};
  _fieldRect->setSize(betweenMiddles + cellSize);
  _fieldRect->setLocalPosition(mix(first, last, 0.5f));
}

void BoardBlockageAnomaly::DeInit() {
  ShowLockField(false);
  _isActive = false;
  _isExplosive = false;
  _width = -1;
  _height = -1;
}

void BoardBlockageAnomaly::ShowLockField(bool state) {
  show(_switchView, state);
  show(_tornSwitch, !state);
}

// Counts the figures of a new chain. A sail covers a corner of the board until the player has chained `_max`
// figures of the colour `_figureType`.
void BoardBlockageAnomaly::SetChainSended(FigureType type, int count) {
  if (!_isActive || type != _figureType) return;

  _countdown = std::min(_countdown + count, _max);
  _countdownText->setText(std::to_string(_countdown));
  scaleTo(_figureImage, 1, countPopSeconds).from(countPopScale);

  bool isReadyToRemove = _countdown == _max;
  _isExplosive = isReadyToRemove;
  _isActive = !isReadyToRemove;
}

// Places a net between two columns or two rows of the board, or hides it. A vertical net lies `num` cells to the
// right of the board's middle, and a horizontal net lies this number of cells above the middle.
void BoardLockField::Init(bool state, bool isVertical, int num, Vec2 cellSize) {
  _state = state;
  _isVertical = isVertical;
  _num = num;

  const Ref<SceneObject>& net = _fieldSwitch;
  show(net, state);

  auto distance = static_cast<float>(num);
  Vec2 offsetInCells = isVertical ? Vec2{distance, 0} : Vec2{0, distance};
  net->setLocalPosition(offsetInCells * cellSize);
  float degrees = isVertical ? 0 : -90;  // the picture shows a vertical net
  net->setRotation(degrees);
}

// Returns whether the net is between these two cells, so that no chain can join them.
bool BoardLockField::IsLock(CellPosition selected, CellPosition check) const {
  bool isShown = _state;
  bool areOnBothSides = IsRightOrBelow(selected) != IsRightOrBelow(check);
  return isShown && areOnBothSides;
}

// Returns whether the cell is to the right of a vertical net, or below a horizontal one.
bool BoardLockField::IsRightOrBelow(CellPosition at) const {
  int lastColumnLeftOfNet = lastBeforeMiddle + _num;
  int lastRowAboveNet = lastBeforeMiddle - _num;
  return _isVertical ? at.x > lastColumnLeftOfNet : at.y > lastRowAboveNet;
}

void BoardVolcanoAnomaly::Eruption() {
  PlayFromStart(*_eruptionSwitch);
  SoundManager::PlaySound("Blast");
}
