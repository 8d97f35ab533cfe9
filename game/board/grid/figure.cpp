#include "game/board/grid/figure.h"

#include "engine/draw/label.h"
#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/grid/board.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(Figure);

namespace {
constexpr float shakeStrength = 20;
constexpr Vec2 squashed{1.08f, 0.9f};
constexpr float squashSeconds = 0.08f;

// Returns how many steps of `timeStep` seconds have passed since the start of a fall, for example 2.5. The first
// step begins slowly, so that the figure speeds up.
float StepsSince(double startTime, float timeStep) {
  auto steps = static_cast<float>((gameClock.game - startTime) / timeStep);
  return steps < 1 ? eased(Ease::quad_in, steps) : steps;
}
}  // namespace

void Figure::Initialize(Board& board) {
  _board = board;
  _settings = &board.GetSettings().FigureSettings;
  _selectorController = nullptr;
  object().setSize(board.GetSettings().ItemSize);
}

void Figure::SetSelectorController(IFigureSelectorController& selector) { _selectorController = selector; }

// Gives the figure the picture and the colours of `type`, without the marks of anomalies.
void Figure::SetType(FigureType type) {
  const auto& icons = IconSetting::Icons().figures;
  ItemType = type;
  object().name = nameOf(type);
  SetSprite(icons.GetSprite(type));

  _isBonus = FigureKind::IsBonusFigure(type);
  show(_bonusEffect, _isBonus);
  show(List<Ref<SceneObject>>{_radiationSwitch, _mutantSwitch, _mineExplotionSwitch, _stoneFallEffect}, false);

  _glow->setColor(icons.GlowColors.Get(type).withAlpha(0));
  showSprite(_border, icons.borders.Get(type));
  ShowUseInChain();
}

// Shows a green floor if the figure helps the player when he chains it. Some of these figures also have a plate that
// says how, for example "Heals 3%".
void Figure::ShowUseInChain() {
  Text use = JsonLocalization::Extra("Anomaly.piece." + Text(nameOf(ItemType)));
  _useText->setText(use);
  show(_usePlate, !use.empty());
  show(_useSwitch, !use.empty() || FigureKind::IsRemedy(ItemType));

  // The picture of a bonus figure fills the whole cell. So it is made smaller. Its upper edge stays in place, so that
  // there is room for the plate below it.
  constexpr float bonusScale = 0.87f;
  _image->object().setScale(_isBonus ? bonusScale : 1);
}

// Shows a mark on the figure, such as a mine or fire.
void Figure::SetBlockType(ExtBlockType extType) {
  ExtItemType = extType;
  show(_mineSwitch, extType == ExtBlockType::mine);
  show(_radiationSwitch, extType == ExtBlockType::radiation);
  show(_mutantSwitch, extType == ExtBlockType::zombie_crystal);
  show(_ammoSwitch, extType == ExtBlockType::ammo);
  ShowFire(extType == ExtBlockType::lava_crater || extType == ExtBlockType::fire);
  if (extType == ExtBlockType::freeze) ShowFreeze(true);  // later, Board::ShowFreze thaws the figure
}

void Figure::SetPosition(Vec2 position) {
  BoardItem::SetPosition(position);
  _signalsActive = true;
}

// Changes the size of the figure, and dims or undims it, by an animation or at once.
void Figure::SetLook(float scale, bool isDimmed, bool animate, const Curve& curve) {
  _isDimmed = isDimmed;
  float alpha = isDimmed ? _settings->ColorDeselectedAlpha : 1;
  Color tint = _board->DimColor(isDimmed);
  _doScale.kill();
  _doFade.kill();
  _doTint.kill();

  if (!animate) {
    object().setScale(scale);
    _image->setAlpha(alpha);
    _body->setColor(tint);
    return;
  }

  float time = _settings->SelectAnimationTime;
  if (object().scale().x != scale) _doScale = scaleTo(object(), scale, time).ease(curve);
  if (_image->alpha() != alpha) _doFade = fadeTo(_image, alpha, time);
  if (_body->color() != tint) _doTint = tintTo(_body, tint, time);
}

// Sets the opacity of the glow around the figure and of its border.
void Figure::SetHighlight(float glow, float border, bool animate) {
  _doGlow.kill();
  _doGlow = ChangeAlpha(_glow, glow, animate);

  _doBorder.kill();
  _doBorder = ChangeAlpha(_border, border, animate);
}

// Changes the opacity of a picture. Returns the animation, or an empty tween if the opacity changes at once.
Tween Figure::ChangeAlpha(const Ref<Image>& image, float alpha, bool animate) const {
  bool isAnimated = animate && image->alpha() != alpha;
  if (isAnimated) return fadeTo(image, alpha, _settings->SelectAnimationTime);

  image->setAlpha(alpha);
  return {};
}

// Shows the figure as usual again: not selected, not dimmed, and without the sparks of its flight to a fighter.
// With `punch`, the figure also bounces.
void Figure::ResetView(bool punch, bool animate) {
  StopSelectedAnimation(animate);
  show(List<Ref<SceneObject>>{_trailEffect, _explosionEffect}, false);

  Curve curve = punch ? _settings->EnabledAnimationCurve : Curve(Ease::quad_out);
  SetLook(/*scale=*/1, /*isDimmed=*/false, animate, curve);
  show(_bonusEffect, _isBonus);
  _signalsActive = true;  // Dissable() may have made it ignore touches
}

void Figure::StopSelectedAnimation(bool animate) {
  show(_selectedEffect, false);
  SetHighlight(/*glow=*/0, /*border=*/0, animate);
  if (!animate) object().setRotation(0);
}

// Shows the figure as a part of the chain that is being drawn.
void Figure::Select() {
  if (!CanBeChained()) return;

  _doShake.reset();

  // Undim the figure at once. SetLook() below would do it gradually.
  _image->setAlpha(1);
  _body->setColor({});

  show(_selectedEffect, true);
  _border->setColor(_board->LineColor().withAlpha(_border->alpha()));
  SetHighlight(_settings->GlowSelectedAlpha, /*border=*/1, /*animate=*/true);
  SetLook(_settings->SelectedScale, /*isDimmed=*/false, /*animate=*/true, Ease::back_out);
}

// Dims the figure. The player can still select it.
void Figure::Deselect() {
  if (!CanBeChained()) return;

  StopSelectedAnimation(/*animate=*/true);
  SetLook(_settings->ColorDeselectedScale, /*isDimmed=*/true, /*animate=*/true, Ease::quad_out);
  show(_bonusEffect, false);
}

// Dims the figure, and makes it ignore touches.
void Figure::Dissable() {
  if (!CanBeChained()) return;

  _signalsActive = false;
  Deselect();
}

void Figure::ShakePosition(float duration) {
  _doShake.reset();
  _doShake = shake(_body, shakeStrength, duration);
}

void Figure::ShowFire(bool state) { show(_fireSwitch, state); }

bool Figure::IsMine() const { return isShown(_mineSwitch); }

void Figure::SetMineExplotion(bool state) {
  show(_mineExplotionSwitch, state && IsMine());
  show(_mineSwitch, false);
}

bool Figure::IsSelect() const {
  if (!CanBeChained()) return false;

  bool isFalling = static_cast<bool>(_endDropAction);
  return _signalsActive && !isFalling && !_board->DisableInputs && !Cell->IsOff();
}

IFigureSelectorController& Figure::Selector() const {
  return _selectorController ? *_selectorController : _board->FigureSelector();
}

void Figure::OnPointerDown() {
  _board->PointerDown();
  if (IsSelect()) Selector().OnFigureClicked(this);
}

void Figure::OnPointerEnter() {
  if (IsSelect()) Selector().OnFigureEnter(this);
}

void Figure::DropTo(const List<Vec2>& path, EndDrop endDropAction) {
  _pathTarget.insert(_pathTarget.end(), path.begin(), path.end());
  StartMovePath(std::move(endDropAction));
}

// Starts the fall along the points in `_pathTarget`, and calls `endDropAction` when the figure has landed. Does
// nothing if the figure is falling already: it continues to the new points by itself, and keeps its first callback.
void Figure::StartMovePath(EndDrop endDropAction) {
  if (_endDropAction) return;

  _endDropAction = std::move(endDropAction);
  bool isAnimated = isActive() && _settings->DropAnimationTime > 0;
  if (isAnimated) _moveTask = start(MoveTimeToPath(_settings->DropAnimationTime));
  else Land();
}

// Moves the figure along its path, and reaches a point every `timeStep` seconds. Its position depends only on the
// time since the start, so that figures that start together stay together.
Task<> Figure::MoveTimeToPath(float timeStep) {
  double startTime = gameClock.game;
  Vec2 from = object().localPosition();

  for (int pointsReached = 0; !_pathTarget.empty(); ++pointsReached) {
    Vec2 to = _pathTarget.front();

    while (true) {
      float share = StepsSince(startTime, timeStep) - pointsReached;  // of the way between the two points
      if (share >= 1) break;
      object().setLocalPosition(mix(from, to, share));
      co_await nextFrame();
    }

    from = to;
    _pathTarget.erase(_pathTarget.begin());
  }
  object().setLocalPosition(from);
  Land();
}

void Figure::Land() {
  SoundManager::PlaySound(_figureFall);
  _doSquash.complete();
  _doSquash = scaleTo(_body, 1, squashSeconds).from(squashed);
  if (IsStone()) show(_stoneFallEffect, true);
  EndFall();
}

// Ends the fall, and tells the board. A figure that is still on its way jumps to the end of its path.
void Figure::EndFall() {
  if (!_pathTarget.empty()) object().setLocalPosition(_pathTarget.back());
  _pathTarget.clear();
  _signalsActive = true;

  EndDrop endDrop = std::exchange(_endDropAction, nullptr);
  if (endDrop) endDrop(this);
}

void Figure::TakeOff(SceneObject& flyBox) {
  StopSelectedAnimation(/*animate=*/false);

  // Undim the figure, but keep its size, because the flight begins with this size.
  float presentScale = object().scale().x;
  SetLook(presentScale, /*isDimmed=*/false, /*animate=*/false, /*curve=*/{});

  LeaveCell();
  object().setParent(flyBox, /*keepWorldPlace=*/true);
}

void Figure::ShowTrail() { show(_trailEffect, true); }

void Figure::OnAnimationDestroy() {
  show(_explosionEffect, true);
  SoundManager::PlaySound(_figureFly);
}

// Called when the figure returns to its pool or is destroyed. Ends its fall, because the board waits until all
// figures have landed.
void Figure::deactivated() {
  _doShake.reset();
  _doSquash.complete();
  if (_endDropAction) EndFall();
}
