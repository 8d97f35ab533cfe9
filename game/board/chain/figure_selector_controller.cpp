#include "game/board/chain/figure_selector_controller.h"

#include <algorithm>

#include "game/board/grid/board.h"
#include "game/board/grid/board_clicker.h"
#include "game/core/sound_manager.h"

namespace {
constexpr const char* selectSounds[] = {"Crystal_Fall_Sequence_01", "Crystal_Fall_Sequence_02",
                                        "Crystal_Fall_Sequence_03", "Crystal_Fall_Sequence_04"};
}  // namespace

FigureSelectorController::FigureSelectorController(Board& board) : _board(board) {
  board.Clicker().OnPointerDownAction.add(this, [this] { OnBoardClicked(); });
  board.Clicker().OnPointerUpAction.add(this, [this] { OnBoardUp(); });
  board.Clicker().OnPointerLostAction.add(this, [this] { Drop(); });
  board.InputOffAction.add(this, [this] { Drop(); });
}

Ref<Figure> FigureSelectorController::LastFigure() const {
  return _figureChain.empty() ? nullptr : _figureChain.back();
}

bool FigureSelectorController::IsBonus(FigureType type) const { return _board->BonusTypes.has(type); }

bool FigureSelectorController::IsWalledOff(const Ref<Figure>& figure) const {
  return _board->IsLockForceField(LastFigure(), figure);
}

void FigureSelectorController::RestoreColors() { _board->ResetColors(false); }

void FigureSelectorController::OnBoardClicked() {
  OnBoardUp();
  _isDragged = !_board->DisableInputs;
}

void FigureSelectorController::OnFigureClicked(const Ref<Figure>& figure) {
  OnBoardUp();
  if (_board->DisableInputs || !MayStart(figure)) return;
  _isDragged = true;
  _selectedType = figure->ItemType;
  _board->SelectColor(figure);
  Join(figure);
}

void FigureSelectorController::OnFigureEnter(const Ref<Figure>& figure) {
  if (!_isDragged) return;
  if (_figureChain.empty()) return OnFigureClicked(figure);
  if (_figureChain.size() > 1 && _figureChain[_figureChain.size() - 2] == figure) return StepBack();
  if (IsWalledOff(figure)) return;
  if (IsBonus(_selectedType) &&
      !IsBonus(figure->ItemType)) {      // the first plain figure gives the chain its colour, near or far
    _selectedType = figure->ItemType;
    _board->SelectColor(figure);
  }
  if (FigureKind::CanShareChain(_selectedType, figure->ItemType) && Board::CanFollow(_figureChain, figure))
    Join(figure);
}

void FigureSelectorController::Join(const Ref<Figure>& figure) {
  _figureChain.push_back(figure);
  figure->Select();
  _board->AddPointToLine(figure->object().worldPosition());
  if (IsBonus(figure->ItemType)) _board->DisableBonuses(figure);
  ShowChain();
  _board->SelectedFigureAction(_selectedType, static_cast<int>(_figureChain.size()), false);
}

void FigureSelectorController::StepBack() {
  auto left = _figureChain.back();
  _figureChain.pop_back();
  left->ResetView(false, true);
  if (IsBonus(left->ItemType)) _board->ResetBonuses();
  _board->CleanLastLinePoint();
  ShowChain();

  auto head = LastFigure();
  if (_figureChain.size() > 1 || !IsBonus(head->ItemType))
    return _board->SelectedFigureAction(_selectedType, static_cast<int>(_figureChain.size()), false);
  // A lone Wild is open to every colour again.
  RestoreColors();
  _board->SelectColor(head);
  _selectedType = head->ItemType;
  head->Select();
  _board->SelectedFigureAction(_selectedType, 0, true);
}

void FigureSelectorController::ShowChain() {
  _board->ShowChainHits(_figureChain);
  OnSoundFigure();
}

void FigureSelectorController::OnSoundFigure() const {
  SoundManager::PlaySound(selectSounds[std::min(_figureChain.size(), std::size(selectSounds)) - 1]);
}

void FigureSelectorController::OnPathEnded() {
  if (!_board || !MaySend(_figureChain)) return Drop();
  auto type = _selectedType;
  auto chain = EndDrawing();
  std::ranges::reverse(chain);
  _board->OnChainSended(chain);
  _board->SelectedFigureAction(type, static_cast<int>(chain.size()), true);
}

void FigureSelectorController::Drop() {
  if (!_board || _figureChain.empty()) {
    _isDragged = false;
    return;
  }
  EndDrawing();
  RestoreColors();
  _board->SelectedFigureAction(FigureType::none, 0, true);
}

FigureChain FigureSelectorController::EndDrawing() {
  _isDragged = false;
  _selectedType = FigureType::none;
  _board->CleanAllLinePoints();
  _board->ShowChainHits({});
  return std::exchange(_figureChain, {});
}

// All other figures stay dimmed and deaf.
void GuideFigureSelectorController::RestoreColors() {
  for (const auto& figure : _figures)
    if (figure) figure->ResetView(false, true);
}
