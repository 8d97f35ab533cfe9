#include "game/dev/auto_player.h"

#include <sstream>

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
constexpr double patience = 90;  // seconds of game time: a rival's two moves, an advertisement, the next opponent
constexpr double dialogSeconds = 0.6;
constexpr int mostMoves = 1000;
constexpr int boosterOneIn = 5, gadgetOneIn = 2, rocketOneIn = 2, stopOneIn = 8;

struct Listener : Object {};
Vec2 finger;  // where it has last been, also between two orders

SceneObject& Canvas() { return Screen::current().canvas(); }
Vec2 PixelsOf(const SceneObject& object) { return Screen::current().toPixels(object.worldBox().centre()); }
Vec2 PixelsOf(const Ref<Figure>& figure) { return PixelsOf(figure->Cell->object()); }
bool IsTouchable(const Ref<SceneObject>& object) {
  return object && object->isActive() && input.at(PixelsOf(*object)) == object;
}

bool IsAffordable(const SceneObject& button) {
  auto price = button.first<ResourcePad>();
  return !price || MainServerData::Own()->GetResource(price->ResourceType()) >= price->Count();
}

// Those of these buttons that a finger can reach and the purse can pay.
List<Ref<SceneObject>> Offered(const SceneObject& place, std::initializer_list<const char*> names) {
  List<Ref<SceneObject>> buttons;
  for (const auto& button : place.all<Button>())
    for (const char* name : names)
      if (button->object().name == name && IsTouchable(button->object()) && IsAffordable(button->object()))
        buttons.push_back(button->object());
  return buttons;
}

bool CanTouch(const Board& board, const Ref<Figure>& figure) {
  return figure && figure->IsSelect() && !board.IsCovered(figure->Cell->Position);
}

FigureChain Followers(const Board& board, const FigureChain& chain) {
  auto fits = [&](FigureType type) {
    return std::ranges::all_of(
        chain, [&](const Ref<Figure>& other) { return FigureKind::CanShareChain(type, other->ItemType); });
  };
  FigureChain next;
  for (auto step : neighborSteps) {
    auto cell = board.GetCell(chain.back()->Cell->Position + step);
    auto figure = cell ? cell->OpenFigure() : nullptr;
    if (!CanTouch(board, figure) || !fits(figure->ItemType) || chain.has(figure)) continue;
    if (!board.IsLockForceField(chain.back(), figure)) next.push_back(figure);
  }
  return next;
}

FigureChain Starts(const Board& board) {
  auto figures = board.Figures();
  std::erase_if(figures, [&](const Ref<Figure>& figure) {
    return !CanTouch(board, figure) || Followers(board, {figure}).empty();
  });
  return figures;
}

void Search(const Board& board, FigureChain& chain, FigureChain& best, int& steps) {
  if (chain.size() > 1 && GameHelper::CountHits(chain) > GameHelper::CountHits(best)) best = chain;
  for (const auto& next : Followers(board, chain)) {
    if (--steps < 0) return;
    chain.push_back(next);
    Search(board, chain, best, steps);
    chain.pop_back();
  }
}
}  // namespace

void AutoPlayer::Order(Journey& journey, const Text& order) {
  Style style;
  int moves = 1;
  bool isToEnd = false;
  std::istringstream words(order == "hold" || order == "lift" ? "0" : order);
  for (Text word; words >> word;) {
    if (word == "end") isToEnd = true;
    else if (word == "gadgets") style.firesGadgets = true;
    else if (unsigned seed = 0; word == "random" && words >> seed) style.seed = seed;
    else if (auto count = numberOf<int>(word)) moves = *count;
    else throw std::runtime_error("nobody can play " + word);
  }
  AutoPlayer player(journey, style);
  if (order == "lift") return player.Lift();
  isToEnd ? player.PlayToEnd() : player.Play(moves);
  if (order == "hold") player.Hold(BestChain(*player._board));
}

FigureChain AutoPlayer::BestChain(const Board& board, int sight) {
  FigureChain best;
  for (const auto& first : Starts(board)) {
    FigureChain chain{first};
    int steps = sight;
    Search(board, chain, best, steps);
  }
  return best;
}

FigureChain AutoPlayer::RandomChain() {
  auto starts = Starts(*_board);
  if (starts.empty()) return {};
  FigureChain chain{AnyOf(starts)};
  for (auto next = Followers(*_board, chain); !next.empty() && (chain.size() < 2 || !OneIn(stopOneIn));
       next = Followers(*_board, chain))
    chain.push_back(AnyOf(next));
  return chain;
}

bool AutoPlayer::IsOver() {
  auto battle = BattleController::Instance;
  if (_board.isGone() || (battle && battle->IsClosing())) return true;
  if (!_board) _board = Canvas().first<Board>(true);
  auto screen = _board ? _board->object().above<Popup>() : nullptr;
  if (!screen) return false;
  return std::ranges::any_of(List<Text>{"winPanel", "losePanel"},
                             [&](const Text& name) { return isShown(screen->object().find(name)); });
}

bool AutoPlayer::IsMove() const {
  return _board && !_board->DisableInputs && !_board->IsFalling() && IsTouchable(_board->Clicker().object());
}

bool AutoPlayer::WaitForMove() {
  for (double waited = 0; !IsOver(); waited += frame) {
    if (IsMove()) return true;
    if (waited > patience) throw std::runtime_error(_board ? "the move doesn't come back" : "there is no board");
    _journey.pass(frame);
  }
  return false;
}

int AutoPlayer::Play(int moves) {
  int made = 0;
  for (; WaitForMove(); ++made) {
    if (BeforeMove) BeforeMove(*_board);
    if (made == moves) break;
    Move();
  }
  return made;
}

int AutoPlayer::PlayToEnd() {
  int made = Play(mostMoves);
  if (!IsOver()) throw std::runtime_error("the battle doesn't end");
  return made;
}

bool AutoPlayer::TryMove() {
  if (IsOver() || !IsMove()) return false;
  Move();
  return true;
}

void AutoPlayer::Move() {
  bool isRandom = _style.seed.has_value();
  if (isRandom && ((OneIn(rocketOneIn) && FireRocket()) || (OneIn(boosterOneIn) && UseBooster()))) return;
  if ((isRandom ? OneIn(gadgetOneIn) : _style.firesGadgets) && FireGadget()) return;
  auto chain = isRandom ? RandomChain() : BestChain(*_board, _style.sight);
  if (chain.empty()) throw std::runtime_error("there is no chain on " + _board->Data().Map());

  bool isSent = false;
  auto listener = makeObject<Listener>();
  _board->SendChainAction.add(listener.get(), [&](FigureChain sent) { isSent = sent.size() == chain.size(); });
  Hold(chain);
  bool wasInterrupted = !_board || _board->DisableInputs;
  Lift();
  if (!isSent && !wasInterrupted) throw std::runtime_error("the board doesn't take a chain on " + _board->Data().Map());
}

void AutoPlayer::Hold(const FigureChain& chain) {
  List<Vec2> way;
  for (const auto& figure : chain) way.push_back(PixelsOf(figure));
  input.press(way[0]);
  for (auto place : way) {
    input.move(finger = place);
    _journey.pass(frame);
  }
}

void AutoPlayer::Lift() {
  input.release(finger);
  _journey.pass(frame);
}

void AutoPlayer::Tap(const SceneObject& object) {
  input.press(finger = PixelsOf(object));
  _journey.pass(frame);
  Lift();
}

bool AutoPlayer::FireGadget() {
  auto gadgets = Canvas().first<GadgetSlotContainer>();
  if (!gadgets) return false;
  for (const auto& [colour, slot] : gadgets->GadgetSlots()) {
    if (slot->IsEmpty() || !slot->ProgressBar()->IsFullUpSlider()) continue;
    Tap(slot->object());
    if (!IsMove()) return true;
  }
  return false;
}

bool AutoPlayer::FireRocket() {
  auto rocket = Canvas().first<AirstrikeBoosterHint>();
  if (!rocket) return false;
  for (const auto& pad : Offered(rocket->object(), {"_padButton"})) Tap(*pad), _journey.pass(dialogSeconds);
  auto buttons = rocket ? Offered(rocket->object(), {"_useButton", "_buyButton"}) : List<Ref<SceneObject>>();
  if (!buttons.empty()) Tap(*buttons.front());
  return !IsMove();
}

// A booster that has nothing to do only says so; then its popup is closed again.
bool AutoPlayer::UseBooster() {
  for (const auto& button : Offered(Canvas(), {"boostersButton"})) Tap(*button);
  auto list = Canvas().first<BoosterUsePopup>();
  if (!list) return !IsMove();
  _journey.pass(dialogSeconds);
  if (!list) return true;
  if (auto buttons = Offered(list->object(), {"useButton", "buyButton"}); !buttons.empty()) Tap(*AnyOf(buttons));
  _journey.pass(dialogSeconds);
  AnswerPicker();
  while (Canvas().first<BoosterUsePopup>(true)) {
    _journey.step("tap closeButton");
    _journey.pass(dialogSeconds);
  }
  return true;
}

void AutoPlayer::AnswerPicker() {
  if (auto paint = Canvas().first<BoosterUsePaintPopup>()) {
    Tap(AnyOf(paint->object().all<FigureSelectItem>())->object());
    _journey.step("tap changeButton");
  } else if (Canvas().first<BoosterUseBatteryPopup>()) {
    _journey.step("tap chargeButton");
  }
  _journey.pass(dialogSeconds);
}
