#include "game/board/chain/figure_selector_controller.h"

#include <algorithm>

#include "game/board/grid/board.h"
#include "game/board/grid/board_clicker.h"
#include "game/core/sound_manager.h"

namespace {
// The sounds of the first, second, third and all further figures of a chain.
constexpr const char* selectSounds[] = {"Crystal_Fall_Sequence_01", "Crystal_Fall_Sequence_02",
                                        "Crystal_Fall_Sequence_03", "Crystal_Fall_Sequence_04"};
}  // namespace

FigureSelectorController::FigureSelectorController(Board& board) : _board(board) {
  board.Clicker().OnPointerDownAction.add(this, [this] { OnBoardClicked(); });
  board.Clicker().OnPointerUpAction.add(this, [this] { OnBoardUp(); });
  board.Clicker().OnPointerLostAction.add(this, [this] { DropChain(); });
  board.InputOffAction.add(this, [this] { DropChain(); });
}

Ref<Figure> FigureSelectorController::LastFigure() const {
  return _figureChain.empty() ? nullptr : _figureChain.back();
}

bool FigureSelectorController::IsBonus(FigureType type) const { return _board->BonusTypes.has(type); }

bool FigureSelectorController::IsBehindNet(const Ref<Figure>& figure) const {
  return _board->IsLockForceField(LastFigure(), figure);
}

void FigureSelectorController::RestoreColors() { _board->ResetColors(/*punch=*/false); }

// ---- Touches

void FigureSelectorController::OnBoardClicked() {
  OnBoardUp();  // ends a chain that is still being drawn
  _isDragged = !_board->DisableInputs;  // the chain begins with the first figure that the finger reaches
}

// Begins a chain with the figure that the player has touched.
void FigureSelectorController::OnFigureClicked(const Ref<Figure>& figure) {
  OnBoardUp();  // ends a chain that is still being drawn
  if (_board->DisableInputs || !MayStart(figure)) return;

  _isDragged = true;
  _selectedType = figure->ItemType;
  _board->SelectColor(figure);
  AddFigure(figure);
}

// Called when the finger moves onto a figure. Adds the figure to the chain if it fits. If the finger has moved back
// to the second last figure, removes the last one instead.
void FigureSelectorController::OnFigureEnter(const Ref<Figure>& figure) {
  if (!_isDragged) return;
  if (_figureChain.empty()) return OnFigureClicked(figure);  // the first figure that the finger reaches
  if (IsSecondLastFigure(figure)) return RemoveLastFigure();
  if (IsBehindNet(figure)) return;  // in some battles, a net lies on the board that no chain can cross

  // A chain that has only a bonus figure has no colour yet. It takes the colour of the next coloured figure that
  // the finger touches, even if this figure is too far away to be added.
  bool hasColour = !IsBonus(_selectedType);
  if (!hasColour) TakeColour(figure);

  bool isSuitable = FigureKind::CanShareChain(_selectedType, figure->ItemType);
  if (isSuitable && Board::CanFollow(_figureChain, figure)) AddFigure(figure);
}

// Gives the chain the colour of this figure, and dims the figures of all other colours. Does nothing for a bonus
// figure, which has no colour.
void FigureSelectorController::TakeColour(const Ref<Figure>& figure) {
  if (IsBonus(figure->ItemType)) return;

  _selectedType = figure->ItemType;
  _board->SelectColor(figure);
}

bool FigureSelectorController::IsSecondLastFigure(const Ref<Figure>& figure) const {
  return _figureChain.size() > 1 && _figureChain[_figureChain.size() - 2] == figure;
}

// ---- The chain

void FigureSelectorController::AddFigure(const Ref<Figure>& figure) {
  _figureChain.push_back(figure);
  figure->Select();
  _board->AddPointToLine(figure->object().worldPosition());
  if (IsBonus(figure->ItemType)) _board->DisableBonuses(figure);  // a chain can contain only one bonus figure
  ShowChain();
  PreviewGadgetCharge();
}

// Removes the last figure from the chain, because the player has moved the finger back by one figure.
void FigureSelectorController::RemoveLastFigure() {
  Ref<Figure> removed = _figureChain.back();
  _figureChain.pop_back();
  removed->ResetView(/*punch=*/false, /*animate=*/true);
  if (IsBonus(removed->ItemType)) _board->ResetBonuses();  // the player can choose another bonus figure now
  _board->CleanLastLinePoint();
  ShowChain();

  bool isOnlyBonusLeft = _figureChain.size() == 1 && IsBonus(LastFigure()->ItemType);
  if (isOnlyBonusLeft) ForgetColour();  // also hides the preview, because the chain charges no gadget now
  else PreviewGadgetCharge();
}

// Lets the battle show how much this chain will charge the gadget of its colour.
void FigureSelectorController::PreviewGadgetCharge() {
  _board->SelectedFigureAction(_selectedType, static_cast<int>(_figureChain.size()), /*isEnd=*/false);
}

// Called when the player has taken back all figures except a bonus figure. Figures of every colour can follow it,
// so they are no longer dimmed.
void FigureSelectorController::ForgetColour() {
  Ref<Figure> bonus = LastFigure();
  RestoreColors();
  _board->SelectColor(bonus);
  _selectedType = bonus->ItemType;
  bonus->Select();

  // The battle screen shows how much the chain will charge a gadget. Hide this, because a chain without a colour
  // charges none.
  _board->SelectedFigureAction(_selectedType, /*length=*/0, /*isEnd=*/true);
}

void FigureSelectorController::ShowChain() {
  _board->ShowChainHits(_figureChain);
  OnSoundFigure();
}

void FigureSelectorController::OnSoundFigure() const {
  size_t number = std::min(_figureChain.size(), std::size(selectSounds));
  SoundManager::PlaySound(selectSounds[number - 1]);
}

// Called when the finger is lifted. Passes the chain to the board, or cancels it if it is too short.
void FigureSelectorController::OnPathEnded() {
  if (!_board || !MaySend(_figureChain)) return DropChain();

  FigureType type = _selectedType;
  FigureChain chain = EndDrawing();
  _board->ShowChainHits(chain);  // this number stays until the fighter has attacked
  std::ranges::reverse(chain);  // the board passes chains with the last figure first
  _board->OnChainSended(chain);

  // The battle screen shows how much this chain will charge a gadget. Now this preview stays until the figures have
  // reached the gadget.
  _board->SelectedFigureAction(type, static_cast<int>(chain.size()), /*isEnd=*/true);
}

// Cancels the chain that the player is drawing. Its figures are no longer shown as selected.
void FigureSelectorController::DropChain() {
  bool hasChain = _board && !_figureChain.empty();
  if (!hasChain) {
    _isDragged = false;
    return;
  }

  EndDrawing();
  _board->HideChainHits();
  RestoreColors();
  _board->SelectedFigureAction(FigureType::none, /*length=*/0, /*isEnd=*/true);
}

// Ends the chain that the player is drawing, and returns its figures in the order in which they were selected.
// Hides the line through them.
FigureChain FigureSelectorController::EndDrawing() {
  _isDragged = false;
  _selectedType = FigureType::none;
  _board->CleanAllLinePoints();
  return std::exchange(_figureChain, {});
}

// Undims only the figures of the chain that the guide shows.
void GuideFigureSelectorController::RestoreColors() {
  for (const Ref<Figure>& figure : _figures)
    if (figure) figure->ResetView(/*punch=*/false, /*animate=*/true);
}
