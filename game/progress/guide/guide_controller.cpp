#include "game/progress/guide/guide_controller.h"

#include "engine/scene/scene.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/guide_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/call.h"
#include "game/hero/skins/select_character_block.h"
#include "game/map/main_map_page.h"
#include "game/player/booster.h"
#include "game/player/main_pack.h"
#include "game/progress/guide/battle_guide_controller.h"
#include "game/progress/guide/guide_arrow_popup.h"
#include "game/progress/guide/guide_requests.h"
#include "game/progress/guide/guide_target_arrow.h"
#include "game/progress/guide/intro_popup.h"
#include "game/settings/setting_controller.h"
#include "game/shell/main_controller.h"
#include "game/shell/menu/main_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/popups/popup_scena_data.h"

DESCRIBE(SaveGuidePost);

using namespace GuideData;

namespace {
constexpr int firstBaseId = 3;             // the place on the map that the player wins first
constexpr std::string_view mapTarget = "button_map", eventTarget = "event_banner";

void ReportFunnel(const Text& step) {
  EventController::TechnicalAction.report(step, GlobalSettingData::IsFirstLaunch());
}

Ref<Popup> OpenIntro() {
  ReportFunnel("07_IntroStart");
  auto popup = PopupManager::Open<IntroPopup>();
  if (popup) popup->Init();
  return popup;
}

// Hides the close button of the popup on top. `useCloseButton` keeps it hidden when the popup comes to the front
// again.
void HideCloseButton(Popup& popup) {
  popup.useCloseButton = false;
  PopupScenaData::Instance()->ShowCloseButton(false);
}

// Lets the player choose his character. He can't close this popup without a choice.
Ref<Popup> OpenCharacterChoice() {
  ReportFunnel("08_PlayerChoice");
  auto popup = PopupManager::Open<SelectCharacterPopup>();
  if (!popup) return nullptr;

  HideCloseButton(*popup);

  auto close = [popup] {
    if (popup) popup->Close();
  };
  // The second parameter would update the popup after the choice. It isn't needed, because the popup closes.
  auto choose = [close](const Text& skin, const std::function<void()>& /*complete*/) {
    MainController::Instance().SettingController().OnSelectSkin(skin, close);
  };
  popup->Init(choose, /*isGuide=*/true);
  return popup;
}

// Returns null if the popup couldn't be opened.
Ref<Popup> OpenGuidePopup(GuidePopupType type) {
  switch (type) {
    case GuidePopupType::intro: return OpenIntro();
    case GuidePopupType::select_character: return OpenCharacterChoice();
    default: return nullptr;
  }
}

// Waits until `opened` reports that the map is open.
Task<> WaitForMap(Command opened) {
  // The player has pressed the button of the map. If that hasn't opened the map, open it now.
  auto menu = PopupManager::Get<MainPopup>();
  if (menu) menu->ShowPage<MainMapPage>();
  co_await opened;
}

// Returns whether the player's level is in the range for which the step is meant.
bool IsLevelAllowed(const ArrowNodeData& arrow, int level) {
  if (!arrow.isLevel) return true;
  return arrow.isMoreLevel ? level >= arrow.level : level == arrow.level;
}

// Returns whether the player has the level and the booster that this step requires.
bool CanStart(const StartNodeData& start, const MainPack& main) {
  if (start.booster == BoosterType::none) return false;

  auto booster = main.GetBooster(nameOf(start.booster));
  bool hasBooster = booster && booster->count > 0;
  return hasBooster && main.profile->level == start.level;
}

// Returns whether the last step of the chain is completed. `step` is any step of the chain.
bool IsChainFinished(const Ptr<GuideNode>& step) { return GuideSettingData::GetLastChildNode(step)->IsComplete; }

// Returns the marked object with this key, or null if the player can't see it. Some objects exist only for the
// guide. They are hidden until the guide shows them, so this function returns them in any case.
Ref<GuideTargetArrow> FindTarget(const Text& key) {
  for (const auto& marker : Scene::current().root().all<GuideTargetArrow>(/*alsoHidden=*/true)) {
    if (marker->Key() != key) continue;

    bool isOnlyForGuide = marker->IsCopy();
    bool isUsable = isOnlyForGuide || marker->object().isActive();
    return isUsable ? marker : nullptr;
  }
  return nullptr;
}
}  // namespace

// Collects the first step of each chain of steps that this player hasn't finished.
void GuideController::InitNodes(const Ptr<MainPack>& main) {
  _run.stop();
  _mainData = main;
  _lastChildNode = nullptr;

  AppSettings::Guide()->InitNodes(main->profile->guide_ids);
  _activeNodes = AppSettings::Guide()->items;
  std::erase_if(_activeNodes, [](const Node& node) {
    bool isFirstStep = node->IsSave() && !node->IsChild;
    return !isFirstStep || node->IsComplete;
  });
}

// Starts a new run of the guide, which performs all steps for this trigger. It replaces the current run, unless
// that one waits until the player presses a button or closes a popup.
void GuideController::OnTrigger(GuideTrigger trigger, const std::function<void()>& complete) {
  if (_isWaiting) return CallIfSet(complete);

  _run.stop();
  Routine newRun(Run(trigger, complete));  // if there are no steps, this calls `complete` and ends at once

  // `complete` may have started another run, which is in `_run` now. An ended run must not replace it.
  if (newRun.isRunning()) _run = newRun;
}

// Runs all steps for a trigger, one after the other, and then calls `complete`.
Task<> GuideController::Run(GuideTrigger trigger, std::function<void()> complete) {
  std::erase_if(_activeNodes, [](const Node& node) { return node->IsComplete; });
  _findNodes = _activeNodes;  // each chain can begin once in this run

  auto then = co_await RunSteps(trigger);
  if (complete && MustCallComplete(then, trigger)) complete();
}

// Performs the steps for this trigger one after the other, until there are no more or a step ends the run. Several
// steps form a chain. A finished chain is saved, so that it never runs again.
Task<GuideController::Then> GuideController::RunSteps(GuideTrigger trigger) {
  Node step = FirstStep(trigger);
  while (step) {
    auto then = co_await PerformStep(step);
    if (IsChainFinished(step)) SaveGuideAsync(step);
    if (then != Then::goOn) co_return then;

    step = StepAfter(step, trigger);
  }
  co_return Then::goOn;
}

// Returns whether a run must call `complete` at its end. `then` is what the last step has returned.
bool GuideController::MustCallComplete(Then then, GuideTrigger trigger) {
  if (then == Then::goOn) return true;
  if (then == Then::battle) return false;  // `complete` would open the main menu over the battle

  // A step has stopped the run. Only for the trigger start_main, `complete` must run anyway, because it opens the
  // main menu.
  return trigger == GuideTrigger::start_main;
}

// Returns the next step of the same chain, or the first one of another chain. Returns null if there is none.
GuideController::Node GuideController::NextTriget(const Node& performed, GuideTrigger trigger) {
  auto next = AdvanceInChain(performed);
  return next ? next : TakeFindNode(trigger);
}

// Returns the step with which the guide begins after a trigger. If the last chain was interrupted, the guide first
// continues this chain, whatever the trigger is.
GuideController::Node GuideController::FirstStep(GuideTrigger trigger) {
  if (!_lastChildNode) return TakeFindNode(trigger);

  auto next = AdvanceInChain(_lastChildNode);
  return next ? next : _lastChildNode;
}

// Returns the step that follows in the same chain, and remembers it. If the chain is interrupted now, the next run
// continues at this step. Returns null if `step` isn't completed, or if it is the last one.
GuideController::Node GuideController::AdvanceInChain(Node step) {
  bool hasNext = step->IsComplete && step->ChildNode;
  if (!hasNext) return nullptr;

  _lastChildNode = step->ChildNode;
  return _lastChildNode;
}

// Returns the first step of a chain that begins with this trigger, or null if there is none. Removes the chain from
// `_findNodes`, so that the guide tries it only once after each trigger.
GuideController::Node GuideController::TakeFindNode(GuideTrigger trigger) {
  auto found = std::ranges::find(_findNodes, trigger, &GuideNode::GuideTrigger);
  if (found == _findNodes.end()) return nullptr;

  auto root = *found;
  _findNodes.erase(found);
  return root;
}

// Saves that the player has finished a chain. `element` is any step of the chain.
void GuideController::SaveGuideAsync(const Node& element) {
  auto root = GuideSettingData::GetRootNode(element);
  if (!root->IsSave()) return;

  root->IsComplete = true;
  _lastChildNode = nullptr;  // the next run begins with another chain
  auto form = make<SaveGuidePost>(SaveGuidePost{.id = root->Id});
  run(SaveGuideSendServerData::Request(form, /*isSilent=*/true));
}

// Performs this step of the guide, for example opens a popup or points at a button.
Task<GuideController::Then> GuideController::NextGuide(Node node) {
  if (node->GuideType == GuideType::start_battle) co_return DoStartBattleType(node);  // has no NodeData

  auto popup = std::dynamic_pointer_cast<PopupNodeData>(node->NodeData);
  if (popup) co_return co_await DoPopupType(node, popup->GetPopupType());

  auto arrow = std::dynamic_pointer_cast<ArrowNodeData>(node->NodeData);
  if (arrow) co_return co_await DoArrowType(node, arrow);

  auto battleArrow = std::dynamic_pointer_cast<BattleArrowNodeData>(node->NodeData);
  if (battleArrow) co_return co_await DoBattleArrowType(node, battleArrow);

  // All other steps show nothing. They only let the chain continue when their condition is met.
  auto condition = std::dynamic_pointer_cast<StartNodeData>(node->NodeData);
  bool isMet = condition && CanStart(*condition, *_mainData);
  if (isMet) node->IsComplete = true;
  co_return Then::goOn;
}

// Opens a popup, and waits until the player has closed it.
Task<GuideController::Then> GuideController::DoPopupType(Node node, GuidePopupType type) {
  if (type == GuidePopupType::privacy_policy) {
    node->IsComplete = true;  // there is no popup for the privacy policy, so this step counts as done
    co_return Then::goOn;
  }

  Ref<Popup> popup = OpenGuidePopup(type);
  if (!popup) co_return Then::goOn;  // the step isn't completed, so a later run tries it again

  Scoped waiting(_isWaiting, true);
  co_await popup->CloseTask();
  node->IsComplete = true;
  co_return Then::goOn;
}

// Shows a chain of figures on the board, and waits until the player has drawn it.
Task<GuideController::Then> GuideController::DoBattleArrowType(Node node, Ptr<BattleArrowNodeData> arrow) {
  // A hint for a later turn must wait. Each turn starts a new run of the guide, which comes here again.
  int turn = BattleGuideController::Instance().Step();
  bool isForThisTurn = arrow->IsStep(turn);
  if (!isForThisTurn) co_return Then::stop;

  Command chainDrawn;
  bool isShown = BattleGuideController::Instance().ShowGuideArrow([chainDrawn] { chainDrawn.execute(); });
  if (!isShown) co_return Then::stop;

  // The player may never draw this chain, because he uses a booster or a gadget instead. So at his next turn,
  // OnTrigger() stops this run of the guide, and starts a new one.
  co_await chainDrawn;
  node->IsComplete = true;
  co_return Then::goOn;
}

GuideController::Then GuideController::DoStartBattleType(const Node& node) {
  node->IsComplete = true;
  run(MainController::Instance().OnClickBattle());
  return Then::battle;
}

// Points at a button until the player has pressed it.
Task<GuideController::Then> GuideController::DoArrowType(Node node, Ptr<ArrowNodeData> arrow) {
  bool isForThisLevel = IsLevelAllowed(*arrow, _mainData->profile->level);

  // `IsComplete` stays false for this step. So the guide doesn't go on with the next step of this chain, but with
  // another chain.
  if (!isForThisLevel) co_return Then::goOn;

  if (arrow->target == mapTarget) co_return co_await DoMapArrow(node);

  bool isPressed = co_await WaitForPress(arrow->target);
  if (!isPressed) co_return Then::stop;

  // The press has opened the page of an event. The guide doesn't disturb the player there, so this is the last step
  // of the chain, even if the settings list more.
  if (arrow->target == eventTarget) co_return FinishChain(node);

  node->IsComplete = true;
  co_return Then::goOn;
}

// Points at the button of the map until the player has pressed it, and waits until the map is open.
Task<GuideController::Then> GuideController::DoMapArrow(Node node) {
  Command mapOpened = NextOpeningOfMap();  // before the press, because the press can open the map
  bool isPressed = co_await WaitForPress(Text(mapTarget));
  if (!isPressed) co_return Then::stop;

  // The next steps lead the player to his first base. If he owns it already, they aren't needed.
  bool ownsFirstBase = _mainData->GetGmDatumById(firstBaseId) != nullptr;
  if (ownsFirstBase) co_return FinishChain(node);

  co_await WaitForMap(mapOpened);
  node->IsComplete = true;
  co_return Then::goOn;
}

// Returns a Command that is executed when the map opens next.
Command GuideController::NextOpeningOfMap() {
  Command opened;  // its copies refer to the same event
  MainController::Instance().MapPageOpenedAction.replace(this, [opened] { opened.execute(); });
  return opened;
}

// Points at a button until the player has pressed it, and then returns true. Returns false if there is no such
// button.
Task<bool> GuideController::WaitForPress(Text target) {
  Scoped waiting(_isWaiting, true);
  co_await nextFrame();

  auto arrowPopup = GuideArrowPopup::Instance;
  if (!arrowPopup) co_return false;
  co_return co_await arrowPopup->Init(FindTarget(target));
}

// Ends the chain after the step `node`. A chain counts as finished when its last step is completed, so this marks
// the last step, too. RunSteps() then saves the chain.
GuideController::Then GuideController::FinishChain(const Node& node) {
  node->IsComplete = true;
  GuideSettingData::GetLastChildNode(node)->IsComplete = true;
  return Then::stop;
}
