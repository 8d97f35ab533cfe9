// From the server's answer to the player's first move.
#include "game/battle/battle_controller.h"

#include "engine/app/paint_ahead.h"
#include "game/battle/battle_anomalies.h"
#include "game/battle/battle_merges.h"
#include "game/battle/battle_requests.h"
#include "game/battle/board_playback.h"
#include "game/battle/gadgets/ability_controller.h"
#include "game/battle/match/battle_camera.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/match/location_test.h"
#include "game/battle/screen/battle_match_popup.h"
#include "game/board/chain/chain_controller.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/grid/board.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/core/content/addressables_utility.h"
#include "game/core/content/load_path.h"
#include "game/core/sound_manager.h"
#include "game/events/hunt/hunt_server_data.h"
#include "game/hero/items/item_controller.h"
#include "game/net/server_hooks.h"
#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "game/progress/guide/battle_guide_controller.h"
#include "game/progress/guide/guide_controller.h"
#include "game/services/account/game_center.h"
#include "game/services/ads/ads_manager.h"
#include "game/shell/main_controller.h"
#include "game/ui/loading/screen_loading.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar_toggle.h"

namespace {
constexpr float musicFade = 2;
constexpr double firstMoveSeconds = 1;
}  // namespace

BattleController::BattleController() {
  ServerHooks::PartyExpired.add(this, [this] { PartyExpired(); });
}

BattleController::~BattleController() = default;

void BattleController::Start(Task<> flow) {
  Routine routine(std::move(flow));
  if (_isClosing) return routine.stop();
  std::erase_if(_flows, [](const Routine& other) { return !other.isRunning(); });
  _flows.push_back(routine);
}

Task<> BattleController::Initialization(Ptr<BattlePack> data) {
  Abandon();
  Instance = this;
  MainController::IsBattle = true;
  _data = data;
  _battleData = data->battle_data;
  _lastData = make<BattleStepPack>();
  _mainData = MainServerData::Own();
  _report = BattleReport(data);
  _cancellationToken = {};
  _autoVortexCount = 0;
  _isClosing = false;
  ++_battleNumber;

  Command isSetUp;
  Start([](this auto, Task<> setUp, Command isSetUp) -> Task<> {
    AtScopeExit tell([isSetUp] { isSetUp.execute(); });
    co_await setUp;
  }(SetUpOrGiveUp(), isSetUp));
  co_await isSetUp;
}

Task<> BattleController::SetUpOrGiveUp() {
  try {
    co_await SetUp();
  } catch (...) {
    logException(std::current_exception(), "battle");
    if (_isClosing) co_return;
    StopFlows();
    co_return ReturnToMenu();
  }
  Start(StartBattle());
}

Task<> BattleController::SetUp() {
  BattleStepSendServerData::Reset();
  BattleStepPVPSendServerData::Reset();
  SoundManager::StopMusic(musicFade);
  GameCenter::MessageReceived = nullptr;
  ::StartBattle(*_mainData);                               // the one in battle_merges.h
  auto handler = make<AddressableHandler>();
  ScreenLoading::SetHandler(handler);
  AdsManager::LoadInterstitial("start_battle");

  // The screen, the board, the ring and the search for what they will show each take much of a frame, so each gets its
  // own.
  InitCharge();
  InitPopup();
  co_await untilPainted();
  InitBoard();
  co_await nextFrame();
  co_await InitRing(handler);
  auto player = _battleMatch->Player();
  auto enemy = _battleMatch->GetEnemy(*_battleData);
  if (!player->HasCharacter() || !enemy || !enemy->HasCharacter()) throw std::runtime_error("a fighter is missing");
  _report.StatLevelStart();
  _report.StatStageStart();
  _popup->InitCharacters(player, enemy);
  _popup->SetEnemy(enemy);
  BattleCamera::Instance().InitBattle(player, enemy, _location, _battleData->BattleType);
  if (auto bar = ResourceBarToggle::Instance) bar->SetState(ResourceBarToggle::BarState::battle);
  CreateChainController(player, enemy);
  _gadgetController = makeObject<AbilityController>();
  co_await InitGadgetsTask(player, enemy, handler);
  BattleGuideController::Instance().Initialization(this);
  BattleCamera::Instance().BattleMode(false);
  SoundManager::PlayMusic(AppSounds::BattleMusic, musicFade);

  _anomalies = makeObject<BattleAnomalies>(AnomalyScene{.pack = _data,
                                                        .match = _battleMatch,
                                                        .popup = _popup,
                                                        .board = _board,
                                                        .playback = _boardPlayback,
                                                        .gadgets = _gadgetController});
  co_await _anomalies->InitAnomaly();
  _anomalies->InitArtifacts();
  _location->setActive(true);
  co_await nextFrame();
  co_await paintAhead(_battleMatch->object());
  co_await paintAhead(_popup->object());
  co_await _board->PaintAhead();
  _data->StartBattleTime();
}

// How many figures each gadget needs.
void BattleController::InitCharge() {
  auto& load = *_data->gadgets_load;
  auto talent = _mainData->TalentData.GetTalentData(AppSettings::Talents()->GetIdBattleGadgetBonus());
  load.SetMaxCharget(AppSettings::Global()->gadget_load_count,
                     talent ? enumOf(talent->type, FigureType::none) : FigureType::none);
  if (auto clan = _mainData->clan)
    load.AddClanBonuses(
        AppSettings::Forts()->GetGadgetBonuses([clan](ClanBuildType room) { return clan->GetRoomIndex(room); }));
  load.SetReloadBuff(_data->HasPlayerBuff(PlayerBuffType::gadget_reload_all),
                     HuntServerData::Own()->CountBuff(PlayerBuffType::gadget_reload_all));
  constexpr auto slow = BossBuffType::gadget_slow_recovery;
  load.SetSlowRecovery(_data->GetCountBossBuff(slow), _data->GetValueBossBuff(slow));
}

void BattleController::InitPopup() {
  _popup = PopupManager::Open<::BattleMatchPopup>();
  // When the game is quit, fighters and banners end what they play: nothing may go on from there.
  _popup->GoneAction.add(this, [this, battle = _battleNumber] {
    if (IsFought(battle)) StopFlows();
  });
  auto exit = [this] { OnExit(); };
  _popup->Init(_data, exit);
  _popup->SetClickExit(exit);
  _popup->ShowExitButton(false);
  _popup->SetBoosterOnClick(Flow(&BattleController::BoosterOnClick));
  _popup->InitGadgetSelect(_data, Flow(&BattleController::OnSelectGadget));
  _popup->InitAidKitHint(_mainData, Flow(&BattleController::UseBooster));
  if (Mode() == BattleType::none)
    _popup->InitAirstrikeHint(_mainData, _data, Flow(&BattleController::OnClickAirstrike));
}

void BattleController::InitBoard() {
  _board = _popup->board;
  _board->Initialize(_data, GameSetting::Board(), Flow(&BattleController::OnChainSended));
  _board->SetColors(_battleData->location);
  _board->AutoVortexAction.set(Flow(&BattleController::OnAutoVortex));
  _board->SetLockFieldRandom(false);
  _boardPlayback = makeObject<BoardPlayback>(_board, _battleData->Board);
}

Task<> BattleController::InitRing(Handler handler) {
  _battleMatch = AddressablesUtility::InstantiateResource<::BattleMatch>(LoadPath::BATTLE_MATCH_PREF);
  _battleMatch->Init(_data);
  co_await all(ItemController::InitEquipmentsTask(_data->equipment, false, _cancellationToken, handler),
               ItemController::InitEquipmentsTask(_data->equipment_opp, false, _cancellationToken, handler));
  co_await all(Getlocation(handler), _battleMatch->GetPlayer(_battleData->Player, _data->equipment, handler),
               _battleMatch->InitEnemy(_battleData, _data->equipment_opp, handler));
}

Task<> BattleController::Getlocation(Handler handler) {
  Template location;
  if (LocationTest::IsUsed()) location = LocationTest::Instance->locationPrefab;
  else location = co_await AddressablesUtility::GetLocation(_battleData->location, _cancellationToken, handler);
  _location = _battleMatch->SetLocation(location ? location : GameSetting::LocationDefaultPrefab());
  _location->setActive(false);
}

void BattleController::CreateChainController(const Fighter& player, const Fighter& /*enemy*/) {
  _chainController = NewChainController(player);
  _chainController->RemoveFlyFigure.add(_popup.get(), &::BattleMatchPopup::AddFigureToGadget);
}

Keep<ChainController> BattleController::NewChainController(const Fighter& fighter) const {
  return makeObject<ChainController>(fighter, _board, GameSetting::Chain(), fighter->GetGlove(),
                                     _board->FlyContainer());
}

Task<> BattleController::InitGadgetsTask(Fighter player, Fighter enemy, Handler handler) {
  const auto& box = _battleMatch->GadgetContainer();
  co_await all(InitOwnGadgets(player, handler),
               _gadgetController->InitGadgetBonusTask(player, box, _cancellationToken, handler),
               _gadgetController->InitGadgetAnomalyTask(_data, enemy, box, _cancellationToken, handler));
}

Task<> BattleController::InitOwnGadgets(Fighter player, Handler handler) {
  co_await ItemController::InitGadgetsTask(_data->gadgets, true, _cancellationToken, handler);
  _gadgetController->Initialize(_data->gadgets, player, _battleMatch->GadgetContainer(), true);
  _gadgetController->LockAction.add(_popup.get(), &::BattleMatchPopup::SetLockGadgets);
}

Task<> BattleController::StartBattle() {
  _gadgetController->SetLock(true);
  co_await _battleMatch->StartBattleTask();
  co_await _anomalies->StartArtifactsTask();
  _popup->ShowExitButton(true);
  ShowForceField(true);
  ReturnInput();
  GuideController::Instance().OnTrigger(GuideTrigger::start_fight, nullptr);
}

// The board is free at once, the gadgets after a moment. False when the player hasn't waited for that.
Task<bool> BattleController::FirstMove() {
  _popup->ShowExitButton(true);
  int moves = _moveCount;
  ReturnInput();
  _gadgetController->SetLock(true);
  co_await seconds(firstMoveSeconds);
  if (moves != _moveCount) co_return false;
  _gadgetController->SetLock(false);
  co_return true;
}
