#include "game/dev/auto_player.h"

#include <sstream>

#include "engine/app/app.h"
#include "engine/core/text.h"
#include "engine/draw/screen.h"
#include "engine/ui/input.h"
#include "game/battle/battle_controller.h"
#include "game/battle/boosters/booster_hints.h"
#include "game/battle/boosters/figure_pickers.h"
#include "game/battle/boosters/figure_select_box.h"
#include "game/board/grid/board.h"
#include "game/board/grid/board_clicker.h"
#include "game/hero/items/slot_containers.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/progress_bar.h"

namespace {
constexpr double frame = 1 / 60.0;
constexpr double longestWait = 90;  // seconds of game time; enough for an opponent's two moves or an advertisement
constexpr double dialogSeconds = 0.6;
constexpr int mostMoves = 1000;
constexpr size_t shortestChain = 2;  // the board doesn't accept a single figure
// How often the auto player does something when it plays at random. For example, 5 means: in one of 5 turns.
constexpr int boosterOneIn = 5, gadgetOneIn = 2, rocketOneIn = 2, stopOneIn = 8;

// Figures in no order. A FigureChain contains them in the order in which the player draws them.
using Figures = List<Ref<Figure>>;

struct Listener : Object {};
// The last position of the finger. This isn't a member of AutoPlayer, because the orders "hold" and "lift", which
// belong together, are carried out by two different AutoPlayers.
Vec2 finger;

SceneObject& Canvas() { return Screen::current().canvas(); }
Vec2 PixelsOf(const SceneObject& object) { return Screen::current().toPixels(object.worldBox().centre()); }
Vec2 PixelsOf(const Ref<Figure>& figure) { return PixelsOf(figure->Cell->object()); }
// Returns whether the object is visible, and nothing else would get a touch at its centre.
bool IsTouchable(const Ref<SceneObject>& object) {
  return object && object->isActive() && input.at(PixelsOf(*object)) == object;
}

bool IsAffordable(const SceneObject& button) {
  auto price = button.first<ResourcePad>();
  return !price || MainServerData::Own()->GetResource(price->ResourceType()) >= price->Count();
}

// Returns the buttons inside `parent` that have one of these names, and that the player can touch and afford.
List<Ref<SceneObject>> UsableButtons(const SceneObject& parent, const List<Text>& names) {
  List<Ref<SceneObject>> buttons;
  for (const auto& button : parent.all<Button>()) {
    auto& object = button->object();
    bool isUsable = names.has(object.name) && IsTouchable(object) && IsAffordable(object);
    if (isUsable) buttons.push_back(object);
  }
  return buttons;
}

bool CanSelect(const Board& board, const Ref<Figure>& figure) {
  return figure->IsSelect() && !board.IsCovered(figure->Cell->Position);
}

// Returns true if the figure can be added to the chain: the chain doesn't contain the figure yet, and consists of
// figures of a fitting kind.
bool FitsChain(const FigureChain& chain, const Ref<Figure>& figure) {
  auto fitsTo = [&](const Ref<Figure>& other) { return FigureKind::CanShareChain(figure->ItemType, other->ItemType); };
  return !chain.has(figure) && std::ranges::all_of(chain, fitsTo);
}

// Returns all figures that can follow the last figure of the chain.
Figures NextFigures(const Board& board, const FigureChain& chain) {
  const auto& last = chain.back();
  Figures candidates;
  for (auto step : neighborSteps) {
    auto cell = board.GetCell(last->Cell->Position + step);
    auto figure = cell ? cell->OpenFigure() : nullptr;
    if (!figure) continue;
    if (!CanSelect(board, figure) || !FitsChain(chain, figure)) continue;

    bool isNetBetween = board.IsLockForceField(last, figure);  // no chain can cross the net of a force field
    if (!isNetBetween) candidates.push_back(figure);
  }
  return candidates;
}

// Returns all figures with which a chain can begin. Each of them has at least one neighbour that can follow.
Figures FirstFigures(const Board& board) {
  auto figures = board.Figures();
  std::erase_if(figures, [&](const Ref<Figure>& figure) {
    return !CanSelect(board, figure) || NextFigures(board, {figure}).empty();
  });
  return figures;
}

// Searches for the chain with the most hits.
struct ChainSearch {
  const Board& board;
  FigureChain best;
  FigureChain chain;  // the chain that is tried now
  int stepsLeft = 0;

  void StartAt(const Ref<Figure>& first, int steps) {
    chain = {first};
    stepsLeft = steps;
    TryChain();
  }

  // Compares the present chain with the best one. Then tries all ways in which the present chain can go on.
  void TryChain() {
    bool isBest = chain.size() >= shortestChain && GameHelper::CountHits(chain) > GameHelper::CountHits(best);
    if (isBest) best = chain;

    for (const auto& next : NextFigures(board, chain)) {
      --stepsLeft;
      if (stepsLeft < 0) return;

      chain.push_back(next);
      TryChain();
      chain.pop_back();
    }
  }
};

struct MoveOrder {
  AutoPlayer::Style style;
  int moves = 1;
  bool isToEnd = false;  // if true, play until the battle is over, and ignore `moves`
};

// Reads the number that follows the word "random".
unsigned SeedIn(std::istream& words) {
  unsigned seed = 0;
  words >> seed;
  if (words.fail()) throw std::runtime_error("nobody can play random");
  return seed;
}

// Reads an order. "3" plays three moves, and "end" plays until the battle is over. "end gadgets" also uses gadgets.
// "end random 7" makes random moves, with 7 as the seed.
MoveOrder ReadMoves(const Text& order) {
  MoveOrder result;
  std::istringstream words(order);
  Text word;
  while (words >> word) {
    auto moves = numberOf<int>(word);
    if (moves) result.moves = *moves;
    else if (word == "end") result.isToEnd = true;
    else if (word == "gadgets") result.style.firesGadgets = true;
    else if (word == "random") result.style.seed = SeedIn(words);
    else throw std::runtime_error("nobody can play " + word);
  }
  return result;
}
}  // namespace

// Carries out an order from a journey, which is a scripted run of the game: "3", "end gadgets", "random 7",
// "hold" or "lift". auto_player.h explains the orders.
void AutoPlayer::Order(Journey& journey, const Text& order) {
  // "hold" leaves the finger on the board, so that the journey can do something else before "lift". Meanwhile,
  // the global variable `finger` remembers the position.
  if (order == "hold") {
    AutoPlayer player(journey, Style());
    if (!player.WaitForMove()) throw std::runtime_error("the battle is over");
    return player.Hold(BestChain(*player._board));
  }
  if (order == "lift") return AutoPlayer(journey, Style()).Lift();

  auto request = ReadMoves(order);
  AutoPlayer player(journey, request.style);
  if (request.isToEnd) player.PlayToEnd();
  else player.Play(request.moves);
}

FigureChain AutoPlayer::BestChain(const Board& board, int searchSteps) {
  ChainSearch search{.board = board};
  for (const auto& first : FirstFigures(board)) search.StartAt(first, searchSteps);
  return search.best;
}

// Returns a chain of at least two random figures. Returns an empty chain if none is possible on the board.
FigureChain AutoPlayer::RandomChain() {
  auto firstFigures = FirstFigures(*_board);
  if (firstFigures.empty()) return {};

  FigureChain chain{AnyOf(firstFigures)};
  auto next = NextFigures(*_board, chain);
  while (!next.empty()) {
    bool isLongEnough = chain.size() >= shortestChain;
    bool stopsHere = isLongEnough && OneIn(stopOneIn);
    if (stopsHere) break;

    chain.push_back(AnyOf(next));
    next = NextFigures(*_board, chain);
  }
  return chain;
}

// Looks for the board of the battle until there is one. After the battle, when the board has been destroyed, takes
// no other board.
void AutoPlayer::FindBoard() {
  bool wasFound = _board || _board.isGone();
  if (!wasFound) _board = Canvas().first<Board>(/*alsoHidden=*/true);
}

// Returns whether the battle is over: its board has been destroyed, or BattleController is closing the battle, or
// the panel for a victory or a defeat is shown.
bool AutoPlayer::IsOver() const {
  bool wasBoardDestroyed = _board.isGone();
  if (wasBoardDestroyed) return true;

  auto battle = BattleController::Instance;
  if (battle && battle->IsClosing()) return true;

  bool hasBattleBegun = static_cast<bool>(_board);
  if (!hasBattleBegun) return false;
  auto screen = _board->object().above<Popup>();
  if (!screen) return false;

  return isShown(screen->object().find("winPanel")) || isShown(screen->object().find("losePanel"));
}

bool AutoPlayer::CanMove() const {
  return _board && !_board->DisableInputs && !_board->IsFalling() && IsTouchable(_board->Clicker().object());
}

bool AutoPlayer::WaitForMove() {
  double waited = 0;
  while (true) {
    FindBoard();
    if (IsOver()) return false;
    if (CanMove()) return true;
    if (waited > longestWait) throw std::runtime_error(_board ? "the player's turn doesn't come" : "there is no board");

    _journey.pass(frame);  // runs the game for one frame
    waited += frame;
  }
}

// Makes the moves. Then waits once more for the player's turn, so that the opponent has finished his move. Also
// calls BeforeMove for this last turn, so that tests can check the board after the last move.
int AutoPlayer::Play(int moves) {
  int made = 0;
  while (WaitForMove()) {
    if (BeforeMove) BeforeMove(*_board);
    if (made == moves) break;

    Move();
    ++made;
  }
  return made;
}

int AutoPlayer::PlayToEnd() {
  int made = Play(mostMoves);
  if (!IsOver()) throw std::runtime_error("the battle doesn't end");
  return made;
}

bool AutoPlayer::TryMove() {
  FindBoard();
  if (IsOver() || !CanMove()) return false;
  Move();
  return true;
}

// Makes one move: uses a gadget, a rocket or a booster, or else draws a chain.
void AutoPlayer::Move() {
  if (_style.seed) MoveAtRandom();
  else MoveWell();
}

void AutoPlayer::MoveAtRandom() {
  if (TryRandomItem()) return;
  if (OneIn(gadgetOneIn) && FireGadget()) return;
  DrawChain(RandomChain());
}

void AutoPlayer::MoveWell() {
  if (_style.firesGadgets && FireGadget()) return;
  DrawChain(BestChain(*_board, _style.searchSteps));
}

// Draws a chain with the finger. Throws if there is no chain, or if the board doesn't accept the whole chain
// although it should.
void AutoPlayer::DrawChain(const FigureChain& chain) {
  if (chain.empty()) throw std::runtime_error("there is no chain on " + _board->Data().Map());

  // The board reports the figures that it has accepted.
  bool isWholeChainAccepted = false;
  auto listener = makeObject<Listener>();
  _board->SendChainAction.add(listener.get(),
                              [&](FigureChain accepted) { isWholeChainAccepted = accepted.size() == chain.size(); });
  bool wasTouchCancelled = false;  // a pause of the game cancels the touch
  app::paused.add(listener.get(), [&](bool) { wasTouchCancelled = true; });

  Hold(chain);
  bool isPlayersTurn = _board && !_board->DisableInputs;  // his turn can end while he draws
  Lift();  // the board takes the chain now, which ends the turn

  bool mustAcceptChain = isPlayersTurn && !wasTouchCancelled;
  if (mustAcceptChain && !isWholeChainAccepted)
    throw std::runtime_error("the board doesn't take a chain on " + _board->Data().Map());
}

// Sometimes uses a rocket or a booster. Returns true if this was the move of this turn.
bool AutoPlayer::TryRandomItem() {
  if (OneIn(rocketOneIn) && FireRocket()) return true;
  return OneIn(boosterOneIn) && UseBooster();
}

// Puts the finger on the first figure and moves it along the chain, without lifting it at the end. The finger
// stays on each figure for one frame, also on the first.
void AutoPlayer::Hold(const FigureChain& chain) {
  List<Vec2> path;
  for (const auto& figure : chain) path.push_back(PixelsOf(figure));

  input.press(path[0]);
  for (auto place : path) {
    finger = place;
    input.move(finger);
    _journey.pass(frame);
  }
}

void AutoPlayer::Lift() {
  input.release(finger);
  _journey.pass(frame);
}

void AutoPlayer::Tap(const SceneObject& object) {
  finger = PixelsOf(object);
  input.press(finger);
  _journey.pass(frame);
  Lift();
}

// Taps one charged gadget after the other, until one of them is used. Returns false if none can be used, for
// example because the gadgets are still locked at the beginning of the battle.
bool AutoPlayer::FireGadget() {
  auto gadgets = Canvas().first<GadgetSlotContainer>();
  if (!gadgets) return false;

  for (const auto& [colour, slot] : gadgets->GadgetSlots()) {
    bool isCharged = !slot->IsEmpty() && slot->ProgressBar()->IsFullUpSlider();
    if (!isCharged) continue;

    Tap(slot->object());
    bool wasUsed = !CanMove();  // the player can't move while the gadget acts
    if (wasUsed) return true;
  }
  return false;
}

// Opens the panel that offers a rocket, if the panel is closed. To do this, taps the small button beside the panel.
void AutoPlayer::OpenRocketOffer(const SceneObject& offer) {
  for (const auto& openButton : UsableButtons(offer, {"_padButton"})) {
    Tap(*openButton);
    _journey.pass(dialogSeconds);
  }
}

// Fires the rocket, if the player has one or can buy one. Returns true if the player can't move afterwards,
// because the rocket is flying or the battle has ended.
bool AutoPlayer::FireRocket() {
  auto offer = Canvas().first<AirstrikeBoosterHint>();
  if (!offer) return false;

  OpenRocketOffer(offer->object());
  if (offer) {  // the battle may have ended meanwhile
    auto buttons = UsableButtons(offer->object(), {"_useButton", "_buyButton"});
    if (!buttons.empty()) Tap(*buttons.front());
  }

  return !CanMove();
}

// Opens the list of boosters and uses one that the player can afford. Returns true if no other move must follow
// now, because a booster may be at work or the player can't move any more.
bool AutoPlayer::UseBooster() {
  for (const auto& button : UsableButtons(Canvas(), {"boostersButton"})) Tap(*button);
  auto list = Canvas().first<BoosterUsePopup>();
  if (!list) return !CanMove();

  _journey.pass(dialogSeconds);
  if (list) ChooseBooster(*list);
  return true;
}

void AutoPlayer::ChooseBooster(BoosterUsePopup& list) {
  auto buttons = UsableButtons(list.object(), {"useButton", "buyButton"});
  if (!buttons.empty()) Tap(*AnyOf(buttons));
  _journey.pass(dialogSeconds);
  AnswerPicker();  // some boosters now ask for a colour or a gadget

  // If no booster was used, the list of boosters is still open, and another dialog may cover it. So close one
  // dialog after the other, until the list is closed.
  while (Canvas().first<BoosterUsePopup>(/*alsoHidden=*/true)) {
    _journey.step("tap closeButton");
    _journey.pass(dialogSeconds);
  }
}

// Two boosters open a dialog: "paint" asks for a colour, and "battery" for a gadget. Chooses a random colour, or
// keeps the gadget that is selected already, and presses the button that uses the booster.
void AutoPlayer::AnswerPicker() {
  auto paint = Canvas().first<BoosterUsePaintPopup>();
  if (paint) {
    auto colors = paint->object().all<FigureSelectItem>();
    Tap(AnyOf(colors)->object());
    _journey.step("tap changeButton");
  } else if (Canvas().first<BoosterUseBatteryPopup>()) {
    _journey.step("tap chargeButton");
  }
  _journey.pass(dialogSeconds);
}
