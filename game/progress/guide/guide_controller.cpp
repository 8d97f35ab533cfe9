#include "game/progress/guide/guide_controller.h"

#include "engine/scene/scene.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/guide_setting_data.h"
#include "game/core/analytics/event_controller.h"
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
constexpr int firstWindmill = 3;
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

Ref<Popup> OpenChooser() {
  ReportFunnel("08_PlayerChoice");
  auto popup = PopupManager::Open<SelectCharacterPopup>();
  if (!popup) return nullptr;
  popup->useCloseButton = false;
  PopupScenaData::Instance->ShowCloseButton(false);
  auto choose = [popup](const Text& skin, const std::function<void()>&) {
    MainController::Instance().SettingController().OnSelectSkin(skin, [popup] {
      if (popup) popup->Close();
    });
  };
  popup->Init(choose, true);
  return popup;
}

bool IsGateOpen(const ArrowNodeData& arrow, int level) {
  return !arrow.isLevel || (arrow.isMoreLevel ? level >= arrow.level : level == arrow.level);
}

bool HasBooster(const StartNodeData& start, const MainPack& main) {
  auto booster = start.booster != BoosterType::none ? main.GetBooster(nameOf(start.booster)) : nullptr;
  return booster && booster->count > 0 && main.profile->level == start.level;
}

// None when it is hidden, unless it is there for the guide alone.
Ref<GuideTargetArrow> FindTarget(const Text& key) {
  for (const auto& marker : Scene::current().root().all<GuideTargetArrow>(true))
    if (marker->Key() == key) return marker->IsCopy() || marker->object().isActive() ? marker : nullptr;
  return nullptr;
}
}  // namespace

void GuideController::InitNodes(const Ptr<MainPack>& main) {
  _run.stop();
  _mainData = main;
  _lastChildNode = nullptr;
  AppSettings::Guide()->InitNodes(main->profile->guide_ids);
  _activeNodes = AppSettings::Guide()->items;
  std::erase_if(_activeNodes, [](const Node& node) { return !node->IsSave() || node->IsChild || node->IsComplete; });
}

void GuideController::OnTrigger(GuideTrigger trigger, const std::function<void()>& complete) {
  if (!_isWaiting) {
    _run.stop();
    // A run that ends at once may have begun another one, through `complete`.
    if (Routine begun(Run(trigger, complete)); begun.isRunning()) _run = begun;
  } else if (complete) {
    complete();
  }
}

Task<> GuideController::Run(GuideTrigger trigger, std::function<void()> complete) {
  std::erase_if(_activeNodes, [](const Node& node) { return node->IsComplete; });
  _findNodes = _activeNodes;
  auto then = Then::goOn;
  for (Node node; then == Then::goOn && (node = NextTriget(node, trigger));) {
    then = co_await NextGuide(node);
    SaveGuideAsync(node);
  }
  // Nothing but a battle keeps the main menu shut.
  bool isOver = then == Then::goOn || (then == Then::stop && trigger == GuideTrigger::start_main);
  if (isOver && complete) complete();
}

// `performed`: none at the start of a run, when an interrupted chain goes on whatever the trigger.
GuideController::Node GuideController::NextTriget(const Node& performed, GuideTrigger trigger) {
  auto before = performed ? performed : _lastChildNode;
  if (before && before->IsComplete && before->ChildNode) return _lastChildNode = before->ChildNode;
  return before && !performed ? before : TakeFindNode(trigger);
}

GuideController::Node GuideController::TakeFindNode(GuideTrigger trigger) {
  auto found = std::ranges::find(_findNodes, trigger, &GuideNode::GuideTrigger);
  if (found == _findNodes.end()) return nullptr;
  auto root = *found;
  _findNodes.erase(found);
  return root;
}

void GuideController::SaveGuideAsync(const Node& element) {
  auto root = GuideSettingData::GetRootNode(element);
  if (element->IsChildNode() || !element->IsComplete || !root->IsSave()) return;
  root->IsComplete = true;
  _lastChildNode = nullptr;
  run(SaveGuideSendServerData::Request(make<SaveGuidePost>(SaveGuidePost{.id = root->Id}), true));
}

Task<GuideController::Then> GuideController::NextGuide(Node node) {
  if (node->GuideType == GuideType::start_battle) co_return DoStartBattleType(node);
  if (auto popup = std::dynamic_pointer_cast<PopupNodeData>(node->NodeData))
    co_return co_await DoPopupType(node, popup->GetPopupType());
  if (auto arrow = std::dynamic_pointer_cast<ArrowNodeData>(node->NodeData))
    co_return co_await DoArrowType(node, arrow);
  if (auto steps = std::dynamic_pointer_cast<BattleArrowNodeData>(node->NodeData))
    co_return steps->IsStep(BattleGuideController::Instance().Step) ? co_await DoBattleArrowType(node) : Then::stop;
  if (auto start = std::dynamic_pointer_cast<StartNodeData>(node->NodeData); start && HasBooster(*start, *_mainData))
    node->IsComplete = true;
  co_return Then::goOn;
}

Task<GuideController::Then> GuideController::DoPopupType(Node node, GuidePopupType type) {
  if (type == GuidePopupType::privacy_policy) node->IsComplete = true;
  auto popup = type == GuidePopupType::intro              ? OpenIntro()
               : type == GuidePopupType::select_character ? OpenChooser()
                                                          : nullptr;
  if (!popup) co_return Then::goOn;
  Scoped waiting(_isWaiting, true);
  co_await popup->CloseTask();
  node->IsComplete = true;
  co_return Then::goOn;
}

Task<GuideController::Then> GuideController::DoBattleArrowType(Node node) {
  Command sent;
  if (!BattleGuideController::Instance().ShowGuideArrow([sent] { sent.execute(); })) co_return Then::stop;
  co_await sent;
  node->IsComplete = true;
  co_return Then::goOn;
}

GuideController::Then GuideController::DoStartBattleType(const Node& node) {
  node->IsComplete = true;
  run(MainController::Instance().OnClickBattle());
  return Then::battle;
}

Task<GuideController::Then> GuideController::DoArrowType(Node node, Ptr<ArrowNodeData> arrow) {
  if (!IsGateOpen(*arrow, _mainData->profile->level)) co_return Then::goOn;
  Command mapOpened;
  MainController::Instance().MapPageOpenedAction.replace(this, [mapOpened] { mapOpened.execute(); });
  {
    Scoped waiting(_isWaiting, true);
    co_await nextFrame();
    auto overlay = GuideArrowPopup::Instance;
    if (!overlay || !co_await overlay->Init(FindTarget(arrow->target))) co_return Then::stop;
  }
  if (arrow->target == eventTarget) co_return FinishChain(node);
  if (arrow->target == mapTarget) {
    if (_mainData->GetGmDatumById(firstWindmill)) co_return FinishChain(node);
    if (auto menu = PopupManager::Get<MainPopup>()) menu->ShowPage<MainMapPage>();
    co_await mapOpened;
  }
  node->IsComplete = true;
  co_return Then::goOn;
}

GuideController::Then GuideController::FinishChain(const Node& node) {
  auto last = GuideSettingData::GetLastChildNode(node);
  node->IsComplete = last->IsComplete = true;
  if (last != node) SaveGuideAsync(last);
  return Then::stop;
}
