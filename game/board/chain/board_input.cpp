// The board's side of drawing a chain: whether it listens, which figures are dimmed, the line and its number.
#include <algorithm>

#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/chain/chain_views.h"
#include "game/board/grid/board.h"

namespace {
constexpr float badgePop = 1.3f, badgePopSeconds = 0.16f;

int HitsOf(FigureType type) {
  return type == FigureType::X9 ? 9 : type == FigureType::X5 ? 5 : type == FigureType::X3 ? 3 : 1;
}
}  // namespace

Text GameHelper::FromChainToString(const FigureChain& figures) {
  List<CellPosition> cells;
  for (const auto& figure : figures) cells.insert(cells.begin(), figure->Cell->Position);
  return FromVectorToString(cells);
}

List<FigureType> GameHelper::ToFigureTypeArray(const FigureChain& figures) {
  List<FigureType> types;
  for (const auto& figure : figures) types.insert(types.begin(), figure->ItemType);
  return types;
}

int GameHelper::CountHits(const FigureChain& figures) {
  int hits = 0;
  for (const auto& figure : figures) hits += HitsOf(figure->ItemType);
  return hits;
}

void Board::StartPlayerInput() {
  _isHelpChain = true;
  for (const auto& figure : Figures())
    figure->SetSelectorController(*_figureSelector);      // the guide's may have had some
  SetInputsDisabled(false, false);
  StartHelpChain();
  CheckMinChain();
}

void Board::SetInputsDisabled(bool disabled, bool dontReset) {
  if (disabled) InputOffAction();
  DisableInputs = disabled;
  DontReset = dontReset;
  if (dontReset) return;
  if (!disabled) return ResetColors(true);
  for (const auto& figure : Figures()) figure->Deselect();
}

void Board::OnGadget() {
  StopHelpChain();
  SetInputsDisabled(true, false);
}

void Board::OnBooster() {
  StopHelpChain();
  SetInputsDisabled(true, true);
}

void Board::PointerDown() {
  StopHelpChain();
  ClickDownAction();
}

void Board::PointerUp() {
  if (!DisableInputs) StartHelpChain();
  ClickUpAction();
}

void Board::OnChainSended(FigureChain figures) {
  StopHelpChain();
  DisableInputs = DontReset = true;
  SendChainAction(figures);
}

void Board::SelectColor(const Ref<Figure>& selectFigure) {
  for (const auto& figure : Figures()) {
    if (figure == selectFigure) continue;
    bool fits = FigureKind::CanShareChain(selectFigure->ItemType, figure->ItemType);
    if (!fits || IsLockForceField(selectFigure, figure)) figure->Deselect();
  }
}

void Board::ResetColors(bool punch) {
  for (const auto& figure : Figures())
    if (figure->Cell->IsOff()) figure->Deselect();
    else figure->ResetView(punch, true);
}

void Board::DisableBonuses(const Ref<Figure>& bonus) {
  for (const auto& figure : Figures())
    if (figure != bonus && BonusTypes.has(figure->ItemType)) figure->Deselect();
}

void Board::ResetBonuses() {
  for (const auto& figure : Figures())
    if (BonusTypes.has(figure->ItemType) && figure->IsSelect()) figure->ResetView(false, true);
}

void Board::AddPointToLine(Vec2 worldPosition) {
  _lineRenderer->Add(_itemsContainer->toWorld().inverse() * worldPosition);
}
void Board::CleanLastLinePoint() { _lineRenderer->RemoveLastLine(); }
void Board::CleanAllLinePoints() { _lineRenderer->RemoveAllLines(); }

void Board::ShowChainHits(const FigureChain& drawn) {
  show(_hitsBadge, drawn.size() > 1);
  if (drawn.size() < 2) return;
  _hitsText->setText(std::to_string(GameHelper::CountHits(drawn)));
  _hitsBadge->setLocalPosition(drawn.back()->Cell->Place());
  _doBadge.kill();
  _doBadge = scaleTo(_hitsBadge, 1, badgePopSeconds).from(badgePop);
}
