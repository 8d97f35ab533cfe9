// Chains that the board shows by itself: the hint after a pause, the guide's hand, a rival's move.
#include <algorithm>

#include "engine/ui/ref_helpers.h"
#include "game/board/grid/board.h"

namespace {
constexpr float hintShakeSeconds = 0.4f, hintStepSeconds = 0.2f;
constexpr float handSecondsPerCell = 0.4f, handRestSeconds = 0.4f;
}  // namespace

void Board::CheckMinChain() {
  if (FindChainCount(2).size() > 1) return;
  auto inTheDark = _anomalyType == AnomalyType::flashlight ? FindChainCountFixFlashlight(2) : FigureChain();
  if (inTheDark.size() < 2) return AutoVortexAction();
  for (const auto& figure : inTheDark) {
    figure->Cell->SetOff(false);
    figure->ResetView(false, false);
  }
}

FigureChain Board::FindChainCount(int findCount) const { return FindChain(findCount, false); }
FigureChain Board::FindChainCountFixFlashlight(int findCount) const { return FindChain(findCount, true); }

Ref<Figure> Board::EligibleFigure(CellPosition at, bool inTheDark) const {
  auto figure = at.IsOnBoard() ? _cells[at]->OpenFigure() : nullptr;
  if (!figure || figure->IsFreeze || figure->IsStone()) return nullptr;
  return inTheDark || (!_cells[at]->IsOff() && !IsCovered(at)) ? figure : nullptr;
}

bool Board::CanFollow(const FigureChain& chain, const Ref<Figure>& next) {
  auto sharesWith = [&](const Ref<Figure>& figure) {
    return figure != next && FigureKind::CanShareChain(figure->ItemType, next->ItemType);
  };
  return next->IsNeighbor(*chain.back(), true) && std::ranges::all_of(chain, sharesWith);
}

// Always follows the first neighbour that fits, and never turns back.
FigureChain Board::GetNearFigure(const Ref<Figure>& first, int findCount, bool inTheDark) const {
  FigureChain chain{first};
  auto next = [&]() -> Ref<Figure> {
    for (auto step : neighborSteps) {
      auto figure = EligibleFigure(chain.back()->Cell->Position + step, inTheDark);
      if (figure && CanFollow(chain, figure) && !IsLockForceField(chain.back(), figure)) return figure;
    }
    return nullptr;
  };
  while (std::ssize(chain) < findCount) {
    auto figure = next();
    if (!figure) break;
    chain.push_back(figure);
  }
  return chain;
}

FigureChain Board::FindChain(int findCount, bool inTheDark) const {
  FigureChain longest;
  for (int x = 0; x < boardSide; ++x)
    for (int y = 0; y < boardSide && std::ssize(longest) < findCount; ++y)
      if (auto first = EligibleFigure({x, y}, inTheDark))
        if (auto chain = GetNearFigure(first, findCount, inTheDark); chain.size() > longest.size()) longest = chain;
  return longest;
}

void Board::StartHelpChain() {
  if (!_isHelpChain) return;
  StopHelpChain();
  auto chain = FindChainCount(_settings.HelpMaxChainLength);
  if (chain.size() > 1) _helpChainCoroutine = start(ShowHelpChain(chain));
}

void Board::StopHelpChain() { _helpChainCoroutine.stop(); }

Task<> Board::ShowHelpChain(FigureChain chain) {
  co_await seconds(_settings.HelpChainDelay);
  while (true) {
    co_await seconds(_settings.RetryHelpChainDelay);
    for (const auto& figure : chain) {
      figure->ShakePosition(hintShakeSeconds);
      co_await seconds(hintStepSeconds);
    }
  }
}

void Board::SetGuideFigure(const FigureChain& figures, GuideFigureSelectorController& selectorController) {
  _isHelpChain = false;
  for (const auto& figure : Figures())
    if (figures.has(figure)) figure->SetSelectorController(selectorController);
    else figure->Dissable();
}

void Board::StartGuideHand(const FigureChain& figures) {
  StopGuideHand();
  if (figures.size() < 2) return;
  show(_guideHand, true);
  _handChainCoroutine = start(ShowHandChain(figures));
}

void Board::StopGuideHand() {
  show(_guideHand, false);
  _handChainCoroutine.stop();
}

Task<> Board::ShowHandChain(FigureChain figures) {
  auto last = static_cast<float>(figures.size() - 1);
  for (double began = gameClock.game;; co_await nextFrame()) {
    auto time = static_cast<float>(std::fmod(gameClock.game - began, last * handSecondsPerCell + 2 * handRestSeconds));
    float way = std::clamp((time - handRestSeconds) / handSecondsPerCell, 0.f, last);
    auto from = static_cast<size_t>(std::min(way, last - 1));
    _guideHand->setLocalPosition(mix(figures[from]->Cell->Place(), figures[from + 1]->Cell->Place(), way - from));
  }
}

Task<FigureChain> Board::SelectedChainEnemy(List<CellPosition> chainPos) {
  FigureChain chain;
  for (auto at : chainPos) {
    if (!co_await Wait(_settings.delaySelectFigureEnemy)) co_return FigureChain();
    auto figure = at.IsOnBoard() ? _cells[at]->OpenFigure() : nullptr;
    if (!figure || chain.has(figure)) continue;
    figure->Select();
    AddPointToLine(figure->object().worldPosition());
    chain.insert(chain.begin(), figure);
  }
  CleanAllLinePoints();
  co_return chain;
}
