// The functions of Board for chains that the player hasn't drawn: the search for a possible chain, the hints, the
// hand of the guide, and the chains of opponents.
#include <algorithm>

#include "engine/core/scope.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/grid/board.h"
#include "game/config/text/localized_text.h"

namespace {
constexpr float hintShakeSeconds = 0.4f;
constexpr float hintSecondsPerFigure = 0.2f;
constexpr float handSecondsPerCell = 0.4f;
constexpr float handRestSeconds = 0.4f;  // at each end of the chain

// Returns a place on the line through the figures. The index 1.5 is halfway between figures[1] and figures[2].
Vec2 PlaceOnChain(const FigureChain& figures, float index) {
  size_t lastPiece = figures.size() - 2;  // for example, the line through 3 figures has the pieces 0 and 1
  size_t piece = std::min(static_cast<size_t>(index), lastPiece);
  Vec2 from = figures[piece]->Cell->Place();
  Vec2 to = figures[piece + 1]->Cell->Place();
  return mix(from, to, index - piece);
}

// Returns where the guide's hand is after `time` seconds, as an index for PlaceOnChain. The hand rests at the
// first figure, moves to the last one, rests there, and begins again.
float HandIndex(double time, size_t figureCount) {
  auto lastIndex = static_cast<float>(figureCount - 1);
  float cycleSeconds = handRestSeconds + lastIndex * handSecondsPerCell + handRestSeconds;
  auto timeInCycle = static_cast<float>(std::fmod(time, cycleSeconds));

  float index = (timeInCycle - handRestSeconds) / handSecondsPerCell;
  return std::clamp(index, 0.f, lastIndex);  // while the hand rests, `index` is outside the chain
}
}  // namespace

bool Board::HasChain() const {
  FigureChain found = FindChainCount(shortestChain);  // has fewer figures if no chain is possible
  return std::ssize(found) == shortestChain;
}

// Makes sure that the player can draw a chain. If none is possible, makes some of the dark cells light, because
// figures there can't be selected. If this doesn't help, has the board shuffled.
void Board::CheckMinChain() {
  if (HasChain()) return;

  bool canHaveDarkCells = _anomalyType == AnomalyType::flashlight;
  bool hasNewChain = canHaveDarkCells && LightUpChain();
  if (!hasNewChain) AutoVortexAction();
}

// Finds a chain that also uses dark cells, and makes its cells light, so that the player can draw it. Returns false
// if there is no such chain.
bool Board::LightUpChain() {
  // FindChainCountFixFlashlight() also searches the dark cells. In spite of its name, it doesn't change them.
  FigureChain chain = FindChainCountFixFlashlight(shortestChain);
  if (std::ssize(chain) < shortestChain) return false;

  for (const Ref<Figure>& figure : chain) {
    figure->Cell->SetOff(false);  // makes the cell light
    figure->ResetView(/*punch=*/false, /*animate=*/false);
  }
  return true;
}

FigureChain Board::FindChainCount(int findCount) const { return FindChain(findCount, /*alsoHidden=*/false); }

// Returns a chain of `findCount` figures, which may also be in dark cells. The player can't select figures there
// until the cells are light.
FigureChain Board::FindChainCountFixFlashlight(int findCount) const {
  return FindChain(findCount, /*alsoHidden=*/true);
}

// Returns the figure in this cell if it can be part of a chain, and null otherwise. With `alsoHidden`, also
// returns figures that the player can't select now, because their cell is dark or covered.
Ref<Figure> Board::EligibleFigure(CellPosition at, bool alsoHidden) const {
  Ref<Figure> figure = OpenFigureAt(at);
  if (!figure || !figure->CanBeChained()) return nullptr;

  bool isHidden = _cells[at]->IsOff() || IsCovered(at);
  if (isHidden && !alsoHidden) return nullptr;
  return figure;
}

// Returns whether `next` can be added at the end of the chain.
bool Board::CanFollow(const FigureChain& chain, const Ref<Figure>& next) {
  bool isNeighbor = next->IsNeighbor(*chain.back(), /*diagonal=*/true);
  if (!isNeighbor) return false;

  // Compare `next` with all figures, because the last one may be a bonus figure, which fits every colour.
  for (const Ref<Figure>& figure : chain) {
    if (figure == next) return false;  // a chain contains each figure only once
    if (!FigureKind::CanShareChain(figure->ItemType, next->ItemType)) return false;
  }
  return true;
}

// Returns a figure that can be added to the chain, or null if there is none. With `alsoHidden`, the figure may be
// in a dark or covered cell, where the player can't select it.
Ref<Figure> Board::FindNextFigure(const FigureChain& chain, bool alsoHidden) const {
  const Ref<Figure>& last = chain.back();
  for (CellPosition step : neighborSteps) {
    Ref<Figure> figure = EligibleFigure(last->Cell->Position + step, alsoHidden);
    if (!figure || !CanFollow(chain, figure)) continue;

    bool isBehindNet = IsLockForceField(last, figure);  // no chain can cross the net
    if (!isBehindNet) return figure;
  }
  return nullptr;
}

// Returns a chain that starts at `first`, with at most `findCount` figures. Always continues with the first
// neighbour that fits, so a longer chain may be possible.
FigureChain Board::GetNearFigure(const Ref<Figure>& first, int findCount, bool alsoHidden) const {
  FigureChain chain{first};
  while (std::ssize(chain) < findCount) {
    Ref<Figure> next = FindNextFigure(chain, alsoHidden);
    if (!next) break;
    chain.push_back(next);
  }
  return chain;
}

// Returns a chain of `findCount` figures. If it finds none, returns the longest chain that it has found. With
// `alsoHidden`, also uses figures in dark and covered cells, which the player can't select.
FigureChain Board::FindChain(int findCount, bool alsoHidden) const {
  FigureChain longest;
  for (int x = 0; x < boardSide; ++x) {
    for (int y = 0; y < boardSide; ++y) {
      Ref<Figure> first = EligibleFigure({x, y}, alsoHidden);
      if (!first) continue;

      FigureChain chain = GetNearFigure(first, findCount, alsoHidden);  // the whole chain that starts at `first`
      if (chain.size() > longest.size()) longest = chain;
      if (std::ssize(longest) >= findCount) return longest;
    }
  }
  return longest;
}

void Board::StartHelpChain() {
  if (!_isHelpChain) return;

  StopHelpChain();
  FigureChain chain = FindChainCount(_settings.HelpMaxChainLength);
  if (chain.size() > 1) _helpChainCoroutine = start(ShowHelpChain(chain));
}

void Board::StopHelpChain() { _helpChainCoroutine.stop(); }

// Shakes the figures of a possible chain as a hint, one after the other. Repeats this every RetryHelpChainDelay
// seconds, until StopHelpChain() stops this task because the player touches the board.
Task<> Board::ShowHelpChain(FigureChain chain) {
  co_await seconds(_settings.HelpChainDelay);  // only before the first hint, which waits for both delays
  while (true) {
    co_await seconds(_settings.RetryHelpChainDelay);
    for (const Ref<Figure>& figure : chain) {
      figure->ShakePosition(hintShakeSeconds);
      co_await seconds(hintSecondsPerFigure);
    }
  }
}

// Lets the player select only these figures, and dims all others. The guide uses this to explain how to draw a
// chain.
void Board::SetGuideFigure(const FigureChain& figures, GuideFigureSelectorController& selectorController) {
  _isHelpChain = false;  // no hints, which would show other chains
  for (const Ref<Figure>& figure : Figures()) {
    if (figures.has(figure)) figure->SetSelectorController(selectorController);
    else figure->Dissable();
  }
  DimGround(true);
}

// Shows the player how to draw this chain: a hand moves from its first figure to its last one.
void Board::StartGuideHand(const FigureChain& figures) {
  StopGuideHand();
  if (figures.size() < 2) return;

  show(_guideHand, true);
  show(_guideWords, true);
  _guideHitsText->SetValue(GameHelper::CountHits(figures));
  show(_guideStart, true);
  _guideStart->setLocalPosition(figures[0]->Cell->Place());
  SetLineColor(styleColor("spark_base"));
  _handChainCoroutine = start(ShowHandChain(figures));
}

void Board::StopGuideHand() {
  bool isLineOfGuide = _guideHand->isActiveSelf();  // otherwise, a line on the board belongs to the player's chain
  show(_guideHand, false);
  show(_guideWords, false);
  show(_guideStart, false);
  _handChainCoroutine.stop();

  if (isLineOfGuide) {
    CleanAllLinePoints();
    SetLineColor(Color());
  }
}

// Shows the player a chain: a line joins its figures, and a hand moves along it again and again. This task never
// ends by itself. StopGuideHand() stops it.
Task<> Board::ShowHandChain(FigureChain figures) {
  _guideHand->setLocalPosition(figures[0]->Cell->Place());
  co_await nextFrame();  // in the next frame, the line of the player's own chain is gone
  for (const Ref<Figure>& figure : figures) AddPointToLine(figure->object().worldPosition());

  double startTime = gameClock.game;
  while (true) {
    float index = HandIndex(gameClock.game - startTime, figures.size());
    _guideHand->setLocalPosition(PlaceOnChain(figures, index));
    co_await nextFrame();
  }
}

// In a battle against another player, shows how this other player draws a chain. The line has another colour than
// for the player's own chains.
Task<FigureChain> Board::SelectedRivalChain(List<CellPosition> chainPos) {
  SetLineColor(styleColor("ember_base"));
  AtScopeExit reset([board = Ref(this)] {
    if (board) board->SetLineColor(Color());  // white again, for the player's next chain
  });
  co_return co_await SelectedChainEnemy(std::move(chainPos));
}

// Shows how a chain through these cells is drawn, figure by figure. Returns its figures, the last one first.
Task<FigureChain> Board::SelectedChainEnemy(List<CellPosition> chainPos) {
  FigureChain chain;
  for (CellPosition at : chainPos) {
    bool isBoardThere = co_await Wait(_settings.delaySelectFigureEnemy);
    if (!isBoardThere) co_return FigureChain();

    Ref<Figure> figure = OpenFigureAt(at);
    if (!figure || chain.has(figure)) continue;

    figure->Select();
    AddPointToLine(figure->object().worldPosition());
    chain.insert(chain.begin(), figure);  // the board passes chains in reverse order
  }
  CleanAllLinePoints();  // the figures fly to the fighter's glove next
  co_return chain;
}
