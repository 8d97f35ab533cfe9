#include "game/progress/guide/battle_guide_controller.h"

#include "game/battle/battle_controller.h"
#include "game/battle/battle_requests.h"
#include "game/battle/boosters/booster_use_popup.h"
#include "game/battle/boosters/figure_pickers.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/chain/figure_selector_controller.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/ui/popups/popup_manager.h"

namespace {
constexpr int maxChainLength = 10;
constexpr uint64_t priceOfBattery = 1;
constexpr auto gadgetToCharge = FigureType::fire;

// Reports a step to analytics, which counts how many new players complete their first two turns.
void ReportFunnel(int step) {
  if (step != 1 && step != 2) return;

  Text event = step == 1 ? "09_TutorialDoFirstLine" : "10_TutorialDoSecondLine";
  EventController::TechnicalAction.report(event, GlobalSettingData::IsFirstLaunch());
}

// Closes the popups for using boosters, if the player has opened one. The guide doesn't need them.
void CloseBoosterPopups() {
  PopupManager::Close<BoosterUseBatteryPopup>();
  PopupManager::Close<BoosterUsePopup>();
}
}  // namespace

BattleGuideController::BattleGuideController() = default;
BattleGuideController::~BattleGuideController() = default;

void BattleGuideController::Initialization(BattleController* battle) {
  _battleController = battle;
  _board = battle->Board();
  _selectorController = _board ? makeObject<GuideFigureSelectorController>(*_board) : nullptr;
  _completeArrowAction = nullptr;
  _step = 1;
}

// Counts the attacks of the player, also those with a gadget. If the guide still shows him which figures to
// connect, this help ends.
void BattleGuideController::AddStep() {
  ++_step;

  bool isHelping = _completeArrowAction != nullptr;
  _completeArrowAction = nullptr;
  if (isHelping) EndGuidedMove();
}

// Chooses a chain on the board and shows how to draw it. Until the player has drawn it, he can select no other
// figures. Returns false if the board has no chain.
bool BattleGuideController::ShowGuideArrow(std::function<void()> complete) {
  if (!_board) return false;

  // FindChainCount() returns a chain of this length. If there is none, it returns the longest chain that it has
  // found.
  FigureChain chain = _board->FindChainCount(maxChainLength);
  if (chain.size() < 2) return false;

  ReportFunnel(_step);
  _completeArrowAction = std::move(complete);
  AllowOnly(chain);
  ShowHand(chain);

  // The help ends when the player has drawn the chain. It also ends when he uses a booster or a gadget instead,
  // because the board then switches its input off.
  _board->SendChainAction.add(this, &BattleGuideController::SendChain);
  _board->InputOffAction.add(this, &BattleGuideController::HideHelp);
  return true;
}

// While the guide shows this chain, the player can select only its figures.
void BattleGuideController::AllowOnly(const FigureChain& chain) {
  _board->StopHelpChain();  // otherwise the figures of another possible chain would shake
  _board->SetGuideFigure(chain, *_selectorController);
  _selectorController->SetFigures(chain);
}

// Shows a hand that draws the chain. The hand disappears while the player draws a chain.
void BattleGuideController::ShowHand(const FigureChain& chain) {
  _board->StartGuideHand(chain);
  _board->ClickDownAction.replace(this, [this] { _board->StopGuideHand(); });
  _board->ClickUpAction.replace(this, [this, chain] { _board->StartGuideHand(chain); });
}

void BattleGuideController::SendChain(FigureChain /*figures*/) {
  EndGuidedMove();
  auto complete = std::exchange(_completeArrowAction, nullptr);
  if (complete) complete();
}

void BattleGuideController::EndGuidedMove() {
  if (!_board) return;

  HideHelp();
  _board->SendChainAction.remove(this);
}

// Removes the hand for good, so that it doesn't come back after the next touch. Called when the player has drawn
// the chain, and when he uses a booster or a gadget, because the board has changed then.
void BattleGuideController::HideHelp() {
  _board->InputOffAction.remove(this);
  _board->ClickUpAction.remove(this);
  _board->ClickDownAction.remove(this);
  _board->StopGuideHand();
}

// Uses a booster that charges a gadget, so that the guide can show how to use a gadget.
Task<> BattleGuideController::UseBoosterBattery() {
  auto battle = _battleController;
  auto screen = battle ? battle->BattleMatchPopup() : nullptr;
  if (!screen) co_return;

  CloseBoosterPopups();
  screen->BoosterButtonActive(false);  // EndUseBooster() or the next turn unlocks it

  constexpr auto ordinaryBattle = BattleType::none;
  auto form = make<BattleBoosterPost>(nameOf(BoosterType::battery), gadgetToCharge, ordinaryBattle);
  auto answer = co_await BattleBoosterSendServerData::Request(form);
  if (!answer || !screen) co_return;

  battle->Pack()->UpdateCharge(answer->gadgets_load);
  battle->GadgetController()->SetLock(false);  // the player can use the charged gadget now
  battle->EndUseBooster(answer, priceOfBattery, BoosterType::battery, BoosterUseType::use);
}
