#include "game/board/chain/chain_controller.h"

#include <algorithm>

#include "engine/motion/changes.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/grid/board.h"

namespace {
constexpr float spinDegrees = -90, flightDegrees = -100, raisedScale = 2.2f;
constexpr double spinSeconds = 0.35, raiseSeconds = 0.3;
constexpr double firstLeaves = 0.15, betweenFigures = 0.11;
constexpr double flightSeconds = 0.35, turnSeconds = 0.3, trailAfter = 0.2, vanishSeconds = 0.2;
}  // namespace

ChainController::ChainController(const Ref<CharacterController>& player, const Ref<Board>& board,
                                 const Settings& settings, Ref<SceneObject> heroSpawnPoint, Ref<SceneObject> flyBox)
    : _player(player),
      _board(board),
      _settings(settings),
      _heroSpawnPoint(std::move(heroSpawnPoint)),
      _flyBox(std::move(flyBox)) {}

Task<> ChainController::OnChainSendedTask(FigureChain figuresChain, FigureType type) {
  if (!_board) co_return;
  _board->SetInputsDisabled(true, true);
  bool isBonusEnabled = std::ranges::none_of(GameHelper::ToFigureTypeArray(figuresChain), FigureKind::IsWild);

  Sequence flight(_board.get());
  for (size_t number = 1; number <= figuresChain.size(); ++number)
    AddFlight(flight, figuresChain[figuresChain.size() - number], static_cast<int>(number), type);
  flight.callAt(spinSeconds, [self = Ref(this), figuresChain, isBonusEnabled] {
    if (!self) return;
    for (const auto& figure : figuresChain) self->_board->DamageBlocksForCell(*figure->Cell);
    self->BonusFigureAdd(isBonusEnabled, figuresChain);
  });
  _flySequence = flight;
  bool hasArrived = co_await flight;
  if (hasArrived && _board) _board->SetInputsDisabled(true, false);
}

void ChainController::AddFlight(const Sequence& flight, const Ref<Figure>& figure, int number, FigureType type) {
  figure->SetMineExplotion(false);
  figure->TakeOff(*_flyBox);
  flight.insert(0, turnTo(figure, spinDegrees, spinSeconds).ease(Ease::back_in_out));
  flight.insert(0, scaleTo(figure, raisedScale, raiseSeconds).ease(Ease::back_in));

  double leaves = firstLeaves + betweenFigures * number, arrives = leaves + flightSeconds;
  // The glove moves while the fighter charges.
  auto approach = [figure, from = figure->object().localPosition(), glove = _heroSpawnPoint,
                   flyBox = _flyBox](float share) {
    if (glove)
      figure->object().setLocalPosition(mix(from, flyBox->toWorld().inverse() * glove->worldPosition(), share));
  };
  flight.insert(leaves, animateNumber(figure.get(), 0, 1, flightSeconds, approach).ease(Ease::sine_in));
  flight.insert(leaves, spinTo(figure, flightDegrees, turnSeconds));
  flight.callAt(leaves + trailAfter, [figure] { figure->ShowTrail(); });
  flight.callAt(arrives, [figure, player = _player, type] {
    figure->OnAnimationDestroy();
    if (player) player->SetCharged(true, type);
  });
  flight.insert(arrives, scaleTo(figure, 0, vanishSeconds));
  flight.callAt(arrives + vanishSeconds, [self = Ref(this), figure, type] {
    if (!self) return;
    self->RemoveFlyFigure(type);
    if (self->_board) self->_board->RemoveFigure(figure, false);
  });
}

void ChainController::BonusFigureAdd(bool isBonusEnabled, const FigureChain& figuresChain) {
  auto bonus = _settings.GetBonusByLength(static_cast<int>(figuresChain.size()));
  if (!isBonusEnabled || bonus == FigureType::none || figuresChain.empty()) return;
  auto& cell = *figuresChain.front()->Cell;
  _board->ChangeBoardType(cell.Position.x, cell.Position.y, bonus);
  _board->ChangeBoardExtType(cell.Position.x, cell.Position.y, ExtBlockType::none);
  _board->CreateItemForCell(bonus, cell);
}
