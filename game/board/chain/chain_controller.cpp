#include "game/board/chain/chain_controller.h"

#include <algorithm>
#include <ranges>

#include "engine/motion/changes.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/grid/board.h"

namespace {
// When the player has drawn a chain, its figures turn and grow, all at the same time.
constexpr float firstTurnDegrees = -90;
constexpr double firstTurnSeconds = 0.35;
constexpr double damageBlocksAfter = firstTurnSeconds;
constexpr float grownScale = 2.2f;
constexpr double growSeconds = 0.3;

// The figures fly to the fighter's glove one after the other. These times are in seconds.
constexpr double beforeFlights = 0.15;
constexpr double betweenFigures = 0.11;
constexpr double flightSeconds = 0.35;
constexpr float flightTurnDegrees = -100;
constexpr double flightTurnSeconds = 0.3;
constexpr double trailAfter = 0.2;
constexpr double vanishSeconds = 0.2;

// Returns the time from the start of the animation until a figure begins to fly. The figure that the player has
// selected first has the number 1.
double LeavesAfter(int number) { return beforeFlights + betweenFigures * number; }
}  // namespace

ChainController::ChainController(const Ref<CharacterController>& player, const Ref<Board>& board,
                                 const Settings& settings, Ref<SceneObject> heroSpawnPoint, Ref<SceneObject> flyBox)
    : _player(player),
      _board(board),
      _settings(settings),
      _heroSpawnPoint(std::move(heroSpawnPoint)),
      _flyBox(std::move(flyBox)) {}

// Shows how the figures of the chain fly into the fighter's glove. Meanwhile, the player can't draw another chain.
Task<> ChainController::OnChainSendedTask(FigureChain figuresChain, FigureType type) {
  if (!_board) co_return;

  _board->ForbidDrawing();
  Sequence flight = CreateFlight(figuresChain, type);
  _flySequence = flight;  // so that Dispose can end it
  bool hasArrived = co_await flight;

  // Now the fighter attacks, and the player still can't draw.
  if (hasArrived && _board) _board->ForbidDrawingAndDim();
}

// Creates the animation in which the figures fly to the glove. During the flight, the blocks beside the chain are
// damaged, and a long chain leaves a bonus figure.
Sequence ChainController::CreateFlight(const FigureChain& figuresChain, FigureType type) {
  Sequence flight(_board.get());
  int number = 1;

  // The board passes chains in reverse order. The figure that the player has selected first must fly first.
  for (const Ref<Figure>& figure : std::views::reverse(figuresChain)) {
    AddFlight(flight, figure, number, type);
    ++number;
  }

  auto damageBlocks = [self = Ref(this), figuresChain] {
    if (self) self->DamageBlocksAndAddBonus(figuresChain);
  };
  flight.callAt(damageBlocksAfter, damageBlocks);

  // The line through the figures disappears when the first figure leaves it.
  flight.callAt(LeavesAfter(/*number=*/1), [board = _board] { board->CleanAllLinePoints(); });
  return flight;
}

// Damages the blocks beside the chain. If the chain was long, creates a bonus figure.
void ChainController::DamageBlocksAndAddBonus(const FigureChain& figuresChain) {
  for (const Ref<Figure>& figure : figuresChain) _board->DamageBlocksForCell(*figure->Cell);

  bool hasBonusFigure = std::ranges::any_of(figuresChain, FigureKind::IsBonusFigure, &Figure::ItemType);
  BonusFigureAdd(/*isBonusEnabled=*/!hasBonusFigure, figuresChain);
}

// Adds the flight of one figure to the animation. All figures turn and grow at the same time. Then they fly to the
// glove one after the other, in the order in which the player has selected them. `number` is 1 for the first
// figure.
void ChainController::AddFlight(const Sequence& flight, const Ref<Figure>& figure, int number, FigureType type) {
  figure->SetMineExplotion(false);  // removes the figure's mine without an explosion
  figure->TakeOff(*_flyBox);
  flight.insert(0, turnTo(figure, firstTurnDegrees, firstTurnSeconds).ease(Ease::back_in_out));
  flight.insert(0, scaleTo(figure, grownScale, growSeconds).ease(Ease::back_in));

  double startTime = LeavesAfter(number);
  AddWayToGlove(flight, figure, startTime);
  AddArrival(flight, figure, /*arrivalTime=*/startTime + flightSeconds, type);
}

// Lets a figure fly to the glove. The glove moves, too, so its position is calculated again in each frame.
void ChainController::AddWayToGlove(const Sequence& flight, const Ref<Figure>& figure, double startTime) {
  Vec2 start = figure->object().localPosition();
  auto moveToGlove = [figure, start, glove = _heroSpawnPoint, flyBox = _flyBox](float share) {
    if (!glove) return;
    Vec2 glovePlace = flyBox->toWorld().inverse() * glove->worldPosition();
    figure->object().setLocalPosition(mix(start, glovePlace, share));
  };

  Tween way = animateNumber(figure.get(), /*start=*/0, /*goal=*/1, flightSeconds, moveToGlove).ease(Ease::sine_in);
  flight.insert(startTime, way);
  flight.insert(startTime, spinTo(figure, flightTurnDegrees, flightTurnSeconds));
  flight.callAt(startTime + trailAfter, [figure] { figure->ShowTrail(); });
}

// Shows the arrival of a figure at the glove: sparks fly, the glove glows in the colour of the chain, and the
// figure shrinks and disappears.
void ChainController::AddArrival(const Sequence& flight, const Ref<Figure>& figure, double arrivalTime,
                                 FigureType type) {
  auto showArrival = [figure, player = _player, type] {
    figure->OnAnimationDestroy();  // lets sparks fly, with a sound
    if (player) player->SetCharged(true, type);  // lets the glove glow
  };
  flight.callAt(arrivalTime, showArrival);
  flight.insert(arrivalTime, scaleTo(figure, 0, vanishSeconds));

  auto endFlight = [self = Ref(this), figure, type] {
    if (self) self->EndFlight(figure, type);
  };
  flight.callAt(arrivalTime + vanishSeconds, endFlight);
}

void ChainController::EndFlight(const Ref<Figure>& figure, FigureType type) {
  RemoveFlyFigure(type);  // the battle screen adds this figure to the charge of the gadget with its colour
  if (_board) _board->RemoveFigure(figure, /*resetCellContained=*/false);
}

// If the chain is long enough, puts a bonus figure into the cell of its last figure. `isBonusEnabled` is false if
// the chain itself contains a bonus figure, because such a chain never brings a new one.
void ChainController::BonusFigureAdd(bool isBonusEnabled, const FigureChain& figuresChain) {
  if (!isBonusEnabled || figuresChain.empty()) return;

  FigureType bonus = _settings.GetBonusByLength(static_cast<int>(figuresChain.size()));
  if (bonus == FigureType::none) return;

  const Ref<Figure>& lastSelected = figuresChain.front();  // the board passes chains in reverse order
  Cell& cell = *lastSelected->Cell;
  _board->ChangeBoardType(cell.Position.x, cell.Position.y, bonus);
  _board->ChangeBoardExtType(cell.Position.x, cell.Position.y, ExtBlockType::none);  // removes a mine or a fire
  _board->CreateItemForCell(bonus, cell);
}
