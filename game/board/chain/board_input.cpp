// The functions of Board for the time in which the player draws a chain. They dim the figures that don't fit, and
// show the line through the chain and the number of its hits.
#include <algorithm>

#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/chain/chain_views.h"
#include "game/board/grid/board.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/core/big_digit_format.h"

namespace {
constexpr float badgePopScale = 1.3f;
constexpr float badgePopSeconds = 0.16f;

Color GlowColorOf(const Figure& figure) { return IconSetting::Icons().figures.GlowColors.Get(figure.ItemType); }

int HitsOf(FigureType type) {
  switch (type) {
    case FigureType::X9: return 9;
    case FigureType::X5: return 5;
    case FigureType::X3: return 3;
    default: return 1;
  }
}
}  // namespace

// ---- GameHelper. The server has no class Figure, so the functions that need it are defined here.

Text GameHelper::FromChainToString(const FigureChain& figures) {
  List<CellPosition> cells;
  for (const Ref<Figure>& figure : figures) cells.insert(cells.begin(), figure->Cell->Position);
  return FromVectorToString(cells);
}

List<FigureType> GameHelper::ToFigureTypeArray(const FigureChain& figures) {
  List<FigureType> types;
  for (const Ref<Figure>& figure : figures) types.insert(types.begin(), figure->ItemType);
  return types;
}

int GameHelper::CountHits(const FigureChain& figures) {
  int hits = 0;
  for (const Ref<Figure>& figure : figures) hits += HitsOf(figure->ItemType);
  return hits;
}

// ---- Input

// The player's turn begins, so he can draw a chain.
void Board::StartPlayerInput() {
  EndGuide();
  AllowDrawing();
  StartHelpChain();
  CheckMinChain();  // shuffles the board if no chain is possible
}

// Allows hints again after SetGuideFigure, and sends the touches of all figures to the normal controller.
void Board::EndGuide() {
  _isHelpChain = true;
  for (const Ref<Figure>& figure : Figures()) figure->SetSelectorController(*_figureSelector);
}

// Switches the drawing of chains off or on. Also dims or undims the figures, unless `dontReset` is true.
void Board::SetInputsDisabled(bool disabled, bool dontReset) {
  if (disabled) InputOffAction();  // cancels the chain that the player is drawing
  DisableInputs = disabled;
  DontReset = dontReset;  // figures that are created later are dimmed accordingly

  if (dontReset) return;
  if (disabled) DimAllFigures();
  else UndimForNextChain();
}

void Board::UndimForNextChain() {
  HideChainHits();  // those of the last chain
  ResetColors(/*punch=*/true);
}

void Board::StopInput() {
  StopHelpChain();
  ForbidDrawing();
}

void Board::OnGadget() {
  StopHelpChain();
  ForbidDrawingAndDim();
}

void Board::PointerDown() {
  StopHelpChain();
  ClickDownAction();
}

void Board::PointerUp() {
  if (!DisableInputs) StartHelpChain();
  ClickUpAction();
}

// Called when the player has drawn a chain. Passes the chain to the battle. Until the battle calls
// StartPlayerInput, the player can't draw another one.
void Board::OnChainSended(FigureChain figures) {
  StopHelpChain();
  show(_letGoSwitch, false);
  DisableInputs = true;
  DontReset = true;
  SendChainAction(figures);
}

// ---- The look of the figures

void Board::DimAllFigures() {
  for (const Ref<Figure>& figure : Figures()) figure->Deselect();
  DimGround(true);
}

// Dims or undims the cells and the blocks, so that they match dimmed figures.
void Board::DimGround(bool dimmed) {
  _cellsTint.kill();
  _cellsTint = tintTo(_cellsContainer, DimColor(dimmed), _settings.FigureSettings.SelectAnimationTime);
  _blocksTint.kill();
  _blocksTint = tintTo(_blocksContainer, DimColor(dimmed), _settings.FigureSettings.SelectAnimationTime);
}

// Called when the player has selected a figure. Dims the board, and all figures that can't follow it in a chain.
void Board::SelectColor(const Ref<Figure>& selectFigure) {
  for (const Ref<Figure>& figure : Figures()) {
    if (figure == selectFigure) continue;

    bool isSuitable = FigureKind::CanShareChain(selectFigure->ItemType, figure->ItemType);
    bool isBehindNet = IsLockForceField(selectFigure, figure);  // no chain can cross the net
    bool canFollow = isSuitable && !isBehindNet;
    if (!canFollow) figure->Deselect();  // dims the figure
  }
  DimGround(true);
}

// Undims the board and all figures, except those in dark cells. With `punch`, the figures also bounce.
void Board::ResetColors(bool punch) {
  for (const Ref<Figure>& figure : Figures()) {
    if (figure->Cell->IsOff()) figure->Deselect();
    else figure->ResetView(punch, /*animate=*/true);
  }
  DimGround(false);
}

// Dims all bonus figures except `bonus`, which the player has selected. A chain can contain only one of them.
void Board::DisableBonuses(const Ref<Figure>& bonus) {
  for (const Ref<Figure>& figure : Figures()) {
    bool isOtherBonus = BonusTypes.has(figure->ItemType) && figure != bonus;
    if (isOtherBonus) figure->Deselect();
  }
}

// Undims the bonus figures that the player can select again.
void Board::ResetBonuses() {
  for (const Ref<Figure>& figure : Figures()) {
    bool isUsableBonus = BonusTypes.has(figure->ItemType) && figure->IsSelect();
    if (isUsableBonus) figure->ResetView(/*punch=*/false, /*animate=*/true);
  }
}

// ---- The line and the number of hits

// Extends the line through the chain to this point. The new piece has the colour of the figure there.
void Board::AddPointToLine(Vec2 worldPosition) {
  Vec2 localPosition = _itemsContainer->toWorld().inverse() * worldPosition;
  Ref<Figure> figure = FigureAt(localPosition, /*reach=*/1);
  if (figure) _lineRenderer->SetColors({.edge = _lineColor, .floor = GlowColorOf(*figure)});
  _lineRenderer->Add(localPosition);
}
void Board::CleanLastLinePoint() { _lineRenderer->RemoveLastLine(); }
void Board::CleanAllLinePoints() { _lineRenderer->RemoveAllLines(); }

// Shows how many hits the chain has. A single figure is no chain, and hides the number.
void Board::ShowChainHits(const FigureChain& drawn) {
  // The damage isn't known yet. AddChainDamage shows it during the attack.
  _chainDamage = 0;
  _landedHits = 0;
  show(_damageSwitch, false);

  bool isChain = drawn.size() > 1;
  show(_hitsBadge, isChain);
  show(_letGoSwitch, true);  // OnChainSended hides this part when the player lifts his finger
  if (!isChain) return;

  _hitsText->setText(std::to_string(GameHelper::CountHits(drawn)));
  _doBadge.kill();
  _doBadge = scaleTo(_hitsText, 1, badgePopSeconds).from(badgePopScale);
}

// Called for each hit of a chain. Shows how many hits have landed, and the damage of all of them: "2 hits: -56".
void Board::AddChainDamage(uint64_t damage) {
  bool isAttackShown = isShown(_hitsBadge);
  if (damage == 0 || !isAttackShown) return;

  _chainDamage += damage;
  ++_landedHits;
  bool isFirst = _landedHits == 1;
  _landedHitsText->setText(isFirst ? JsonLocalization::Localize("Battle.Hint.damage_total_1")
                                   : JsonLocalization::Localize("Battle.Hint.damage_total", {_landedHits}));
  show(_damageSwitch, true);
  _damageText->setText("-" + BigDigitFormat::Get(_chainDamage));
}
