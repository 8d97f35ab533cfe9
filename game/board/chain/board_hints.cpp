// Chains that the player doesn't draw: the search for possible chains, the hints, the hand of the guide, and the
// moves of an opponent.
#include <algorithm>

#include "engine/ui/ref_helpers.h"
#include "game/board/grid/board.h"

namespace {
constexpr float hintShakeSeconds = 0.4f;
constexpr float hintSecondsPerFigure = 0.2f;
constexpr float handSecondsPerCell = 0.4f;
constexpr float handRestSeconds = 0.4f;  // at each end of the chain

// Returns a place on the line through the figures. The index 1.5 is halfway between figures[1] and figures[2].
Vec2 PlaceOnChain(const FigureChain& figures, float index) {
  auto lastIndex = static_cast<float>(figures.size() - 1);
  auto previous = static_cast<size_t>(std::min(index, lastIndex - 1));
  Vec2 from = figures[previous]->Cell->Place();
  Vec2 to = figures[previous + 1]->Cell->Place();
  return mix(from, to, index - previous);
}
}  // namespace

// Makes sure that the player can draw a chain. If none is possible, requests a shuffle of the board.
void Board::CheckMinChain() {
  bool hasChain = FindChainCount(2).size() > 1;
  if (hasChain) return;

  bool canHaveDarkCells = _anomalyType == AnomalyType::flashlight;
  bool hasNewChain = canHaveDarkCells && LightUpChain();
  if (!hasNewChain) AutoVortexAction();
}

// The player can't select figures in dark cells. If these figures could form a chain, makes the cells of this
// chain light, and returns true.
bool Board::LightUpChain() {
  auto darkChain = FindChainCountFixFlashlight(2);
  if (darkChain.size() < 2) return false;

  for (const auto& figure : darkChain) {
    figure->Cell->SetOff(false);
    figure->ResetView(/*punch=*/false, /*animate=*/false);
  }
  return true;
}

FigureChain Board::FindChainCount(int findCount) const { return FindChain(findCount, /*alsoHidden=*/false); }

// Also finds chains in dark cells. The player can't draw these chains until CheckMinChain makes the cells light.
FigureChain Board::FindChainCountFixFlashlight(int findCount) const {
  return FindChain(findCount, /*alsoHidden=*/true);
}

// Returns the figure in this cell if it can be part of a chain, and null otherwise. With `alsoHidden`, also
// returns figures that the player can't select now, because their cell is dark or covered.
Ref<Figure> Board::EligibleFigure(CellPosition at, bool alsoHidden) const {
  auto figure = OpenFigureAt(at);
  if (!figure || figure->IsFreeze || figure->IsStone()) return nullptr;

  bool isHidden = _cells[at]->IsOff() || IsCovered(at);
  if (isHidden && !alsoHidden) return nullptr;
  return figure;
}

bool Board::CanFollow(const FigureChain& chain, const Ref<Figure>& next) {
  bool isNeighbor = next->IsNeighbor(*chain.back(), /*diagonal=*/true);
  if (!isNeighbor) return false;

  return std::ranges::all_of(chain, [&](const Ref<Figure>& figure) {
    return figure != next && FigureKind::CanShareChain(figure->ItemType, next->ItemType);
  });
}

// Returns a figure that can be added to the chain, or null if there is none.
Ref<Figure> Board::FindNextFigure(const FigureChain& chain, bool alsoHidden) const {
  const auto& last = chain.back();
  for (auto step : neighborSteps) {
    auto figure = EligibleFigure(last->Cell->Position + step, alsoHidden);
    if (figure && CanFollow(chain, figure) && !IsLockForceField(last, figure)) return figure;
  }
  return nullptr;
}

// Returns a chain of at most `findCount` figures that starts at `first`. It continues with the first neighbour
// that fits, so a longer chain may be possible.
FigureChain Board::GetNearFigure(const Ref<Figure>& first, int findCount, bool alsoHidden) const {
  FigureChain chain{first};
  while (std::ssize(chain) < findCount) {
    auto next = FindNextFigure(chain, alsoHidden);
    if (!next) break;
    chain.push_back(next);
  }
  return chain;
}

// Tries each figure as the start of a chain, until a chain has `findCount` figures. Returns the longest chain.
FigureChain Board::FindChain(int findCount, bool alsoHidden) const {
  FigureChain longest;
  for (int x = 0; x < boardSide; ++x) {
    for (int y = 0; y < boardSide; ++y) {
      if (std::ssize(longest) >= findCount) return longest;

      auto first = EligibleFigure({x, y}, alsoHidden);
      if (!first) continue;

      auto chain = GetNearFigure(first, findCount, alsoHidden);
      if (chain.size() > longest.size()) longest = chain;
    }
  }
  return longest;
}

void Board::StartHelpChain() {
  if (!_isHelpChain) return;

  StopHelpChain();
  auto chain = FindChainCount(_settings.HelpMaxChainLength);
  if (chain.size() > 1) _helpChainCoroutine = start(ShowHelpChain(chain));
}

void Board::StopHelpChain() { _helpChainCoroutine.stop(); }

// Shakes the figures of a possible chain, one after the other, every RetryHelpChainDelay
// seconds until the player touches the board.
Task<> Board::ShowHelpChain(FigureChain chain) {
  co_await seconds(_settings.HelpChainDelay);  // before the first hint, the player gets this additional time
  while (true) {
    co_await seconds(_settings.RetryHelpChainDelay);
    for (const auto& figure : chain) {
      figure->ShakePosition(hintShakeSeconds);
      co_await seconds(hintSecondsPerFigure);
    }
  }
}

// Lets the player select only the figures in `figures`, and dims all others.
void Board::SetGuideFigure(const FigureChain& figures, GuideFigureSelectorController& selectorController) {
  _isHelpChain = false;
  for (const auto& figure : Figures()) {
    if (figures.has(figure)) figure->SetSelectorController(selectorController);
    else figure->Dissable();
  }
  DimBlocks(true);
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

// Shows the player a chain: a hand moves along its figures, again and again.
Task<> Board::ShowHandChain(FigureChain figures) {
  auto lastIndex = static_cast<float>(figures.size() - 1);
  float roundSeconds = lastIndex * handSecondsPerCell + 2 * handRestSeconds;
  double startTime = gameClock.game;

  while (true) {
    auto timeInRound = static_cast<float>(std::fmod(gameClock.game - startTime, roundSeconds));
    float figuresPassed = std::clamp((timeInRound - handRestSeconds) / handSecondsPerCell, 0.f, lastIndex);
    _guideHand->setLocalPosition(PlaceOnChain(figures, figuresPassed));
    co_await nextFrame();
  }
}

// Draws a chain without the player, for example that of an opponent. Returns its figures, the last one first.
Task<FigureChain> Board::SelectedChainEnemy(List<CellPosition> chainPos) {
  FigureChain chain;
  for (auto at : chainPos) {
    bool isBoardThere = co_await Wait(_settings.delaySelectFigureEnemy);
    if (!isBoardThere) co_return FigureChain();

    auto figure = OpenFigureAt(at);
    if (!figure || chain.has(figure)) continue;

    figure->Select();
    AddPointToLine(figure->object().worldPosition());
    chain.insert(chain.begin(), figure);
  }
  CleanAllLinePoints();
  co_return chain;
}
