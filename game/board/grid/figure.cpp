#include "game/board/grid/figure.h"

#include "engine/motion/changes.h"
#include "engine/motion/particles.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/grid/board.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(Figure);

namespace {
constexpr float shakeStrength = 20;
constexpr Vec2 squashed{1.08f, 0.9f};
constexpr float squashSeconds = 0.08f;
}  // namespace

void Figure::Initialize(Board& board) {
  _board = board;
  _settings = &board.GetSettings().FigureSettings;
  _selectorController = nullptr;
  object().setSize(board.GetSettings().ItemSize);
}

void Figure::SetSelectorController(IFigureSelectorController& selector) { _selectorController = selector; }

void Figure::SetType(FigureType type) {
  const auto& icons = IconSetting::Icons().figures;
  ItemType = type;
  object().name = nameOf(type);
  SetSprite(icons.GetSprite(type));
  _isBonus = FigureKind::IsWild(type);
  show(_bonusEffect, _isBonus);
  show(List<Ref<SceneObject>>{_radiationSwitch, _mutantSwitch, _mineExplotionSwitch, _stoneFallEffect}, false);
  _glow->setColor(icons.GlowColors.Get(type).withAlpha(0));
  showSprite(_border, icons.borders.Get(type));
}

void Figure::SetBlockType(ExtBlockType mark) {
  ExtItemType = mark;
  show(_mineSwitch, mark == ExtBlockType::mine);
  show(_radiationSwitch, mark == ExtBlockType::radiation);
  show(_mutantSwitch, mark == ExtBlockType::zombie_crystal);
  show(_ammoSwitch, mark == ExtBlockType::ammo);
  ShowFire(mark == ExtBlockType::lava_crater || mark == ExtBlockType::fire);
  if (mark == ExtBlockType::freeze) ShowFreeze(true);
}

void Figure::SetPosition(Vec2 position) {
  BoardItem::SetPosition(position);
  _signalsActive = true;
}

void Figure::SetLook(float scale, float alpha, bool animate, const Curve& curve) {
  _isDimmed = alpha < 1;
  _doScale.kill();
  _doColor.kill();
  if (!animate) {
    object().setScale(scale);
    return _image->setAlpha(alpha);
  }
  if (object().scale().x != scale) _doScale = scaleTo(object(), scale, _settings->SelectAnimationTime).ease(curve);
  if (_image->alpha() != alpha) _doColor = fadeTo(_image, alpha, _settings->SelectAnimationTime);
}

void Figure::SetHighlight(float glow, float border, bool animate) {
  auto fade = [&](Tween& tween, const Ref<Image>& image, float alpha) {
    tween.kill();
    if (animate && image->alpha() != alpha) tween = fadeTo(image, alpha, _settings->SelectAnimationTime);
    else image->setAlpha(alpha);
  };
  fade(_doGlow, _glow, glow);
  fade(_doBorder, _border, border);
}

void Figure::ResetView(bool punch, bool animate) {
  StopSelectedAnimation(animate);
  show(List<Ref<SceneObject>>{_trailEffect, _explosionEffect}, false);
  SetLook(1, 1, animate, punch ? _settings->EnabledAnimationCurve : Curve(Ease::quad_out));
  show(_bonusEffect, _isBonus);
  _signalsActive = true;
}

void Figure::StopSelectedAnimation(bool animate) {
  show(_selectedEffect, false);
  SetHighlight(0, 0, animate);
  if (!animate) object().setRotation(0);
}

void Figure::Select() {
  if (IsFreeze || IsStone()) return;
  _doShake.reset();
  _image->setAlpha(1);
  show(_selectedEffect, true);
  SetHighlight(_settings->GlowSelectedAlpha, 1, true);
  SetLook(_settings->SelectedScale, 1, true, Ease::back_out);
}

void Figure::Deselect() {
  if (IsFreeze || IsStone()) return;
  StopSelectedAnimation(true);
  SetLook(_settings->ColorDeselectedScale, _settings->ColorDeselectedAlpha, true, Ease::quad_out);
  show(_bonusEffect, false);
}

void Figure::Dissable() {
  if (IsFreeze || IsStone()) return;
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
  return _signalsActive && !_endDropAction && !_board->DisableInputs && !IsFreeze && !IsStone() && !Cell->IsOff();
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

// A fall that is under way goes on through the new points.
void Figure::StartMovePath(EndDrop endDropAction) {
  if (_endDropAction) return;
  _endDropAction = std::move(endDropAction);
  if (isActive() && _settings->DropAnimationTime > 0) _moveTask = start(MoveTimeToPath(_settings->DropAnimationTime));
  else Land();
}

// All figures count their steps on one clock, so they keep their distance whatever the frames' lengths.
Task<> Figure::MoveTimeToPath(float timeStep) {
  double began = gameClock.game;
  Vec2 from = object().localPosition();
  for (int stepsDone = 0; !_pathTarget.empty();) {
    co_await nextFrame();
    auto steps = static_cast<float>((gameClock.game - began) / timeStep);
    if (steps < 1) steps = eased(Ease::quad_in, steps);
    for (; !_pathTarget.empty() && steps >= stepsDone + 1; ++stepsDone) {
      from = _pathTarget.front();
      _pathTarget.erase(_pathTarget.begin());
    }
    object().setLocalPosition(_pathTarget.empty() ? from : mix(from, _pathTarget.front(), steps - stepsDone));
  }
  Land();
}

void Figure::Land() {
  SoundManager::PlaySound(_figureFall);
  _doSquash.complete();
  _doSquash = scaleTo(_body, 1, squashSeconds).from(squashed);
  if (IsStone()) show(_stoneFallEffect, true);
  EndFall();
}

void Figure::EndFall() {
  if (!_pathTarget.empty()) object().setLocalPosition(_pathTarget.back());
  _pathTarget.clear();
  _signalsActive = true;
  if (auto endDrop = std::exchange(_endDropAction, nullptr)) endDrop(this);
}

void Figure::TakeOff(SceneObject& flyBox) {
  StopSelectedAnimation(false);
  SetLook(object().scale().x, 1, false, {});
  if (Cell->ContainedItem == this) Cell->ClearContained();
  object().setParent(flyBox, true);
}

void Figure::ShowTrail() {
  _trailEffect->get<Particles>()->setSprite(_image->sprite());
  show(_trailEffect, true);
}

void Figure::OnAnimationDestroy() {
  show(_explosionEffect, true);
  SoundManager::PlaySound(_figureFly);
}

// Back in the pool, or gone with the board: whoever waits for its fall goes on.
void Figure::deactivated() {
  _doShake.reset();
  _doSquash.complete();
  if (_endDropAction) EndFall();
}
