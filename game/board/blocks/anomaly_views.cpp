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
constexpr int colors = 5;
constexpr int lastBeforeMiddle = boardSide / 2 - 1;  // 2: the board's middle is between the columns 2 and 3
constexpr float countPopScale = 1.4f, countPopSeconds = 0.3f;
}  // namespace

void PlayFromStart(SceneObject& effect) {
  effect.setActive(false);
  show(effect.all<Particles>(/*alsoHidden=*/true), true);
  effect.setActive(true);
}

// Covers the top left corner of the board with a sail. Chooses the colour of the figures that the player must
// chain to lift the sail.
void BoardBlockageAnomaly::Init(const CellGrid<Ref<Cell>>& cells, Vec2 cellSize) {
  const auto& settings = *AppSettings::Global();
  _isActive = true;
  int columns = std::clamp(settings.anomaly_blockage_weight, 1, boardSide);
  int rows = std::clamp(settings.anomaly_blockage_height, 1, boardSide);
  _width = columns - 1;  // the last column, counted from 0
  _height = rows - 1;
  _max = settings.anomaly_blockage_limit;
  _figureType = static_cast<FigureType>(RollDice(colors));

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

// In the anomaly "blockage", a sail covers a corner of the board until the player has chained `_max` figures of
// one colour. Counts the figures of a new chain.
void BoardBlockageAnomaly::SetChainSended(FigureType type, int count) {
  if (!_isActive || type != _figureType) return;

  _countdown = std::min(_countdown + count, _max);
  _countdownText->setText(std::to_string(_countdown));
  scaleTo(_figureImage, 1, countPopSeconds).from(countPopScale);

  bool isReadyToRemove = _countdown == _max;
  _isExplosive = isReadyToRemove;
  _isActive = !isReadyToRemove;
}

// Shows or hides the net, which no chain can cross. A vertical net is `num` cells to the right of the board's
// middle, and a horizontal one `num` cells above it.
void BoardLockField::Init(bool state, bool isVertical, int num, Vec2 cellSize) {
  _state = state;
  _isVertical = isVertical;
  _num = num;

  const Ref<SceneObject>& net = _fieldSwitch;
  show(net, state);

  auto distance = static_cast<float>(num);
  Vec2 cellsFromMiddle = isVertical ? Vec2{distance, 0} : Vec2{0, distance};
  net->setLocalPosition(cellsFromMiddle * cellSize);
  net->setRotation(isVertical ? 0 : -90);  // degrees; the picture shows a vertical net
}

bool BoardLockField::IsLock(CellPosition selected, CellPosition check) const {
  return _state && IsBeyond(selected) != IsBeyond(check);
}

// Returns whether the cell is to the right of the net, or below it. Example: if a vertical net has `_num` 1, it
// is between the columns 3 and 4, so this returns true for the columns 4 and 5.
bool BoardLockField::IsBeyond(CellPosition at) const {
  if (_isVertical) return at.x > lastBeforeMiddle + _num;
  return at.y > lastBeforeMiddle - _num;
}

void BoardVolcanoAnomaly::Eruption() {
  PlayFromStart(*_eruptionSwitch);
  SoundManager::PlaySound("Blast");
}
