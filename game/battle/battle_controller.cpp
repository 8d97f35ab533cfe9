// The functions of BattleController that set a battle up, until the player's first move.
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
constexpr float musicFade = 2;  // seconds
constexpr double gadgetsLockedSeconds = 1;  // at the start of some battles

// Runs `task`, and executes `ended` when it has finished, failed or been stopped.
Task<> ReportEnd(Task<> task, Command ended) {
  AtScopeExit report([ended] { ended.execute(); });
  co_await task;
}

// Returns the colour of the gadget that is charged faster by a talent of the player, or `none` without such a talent.
FigureType ColourOfGadgetTalent(const MainPack& main) {
  auto talent = main.TalentData.GetTalentData(AppSettings::Talents()->GetIdBattleGadgetBonus());
  return talent ? enumOf(talent->type, FigureType::none) : FigureType::none;
}

// Returns the bonuses for gadgets that the rooms of a clan's fort give.
List<BonusesType> GadgetBonusesOf(const Clan& clan) {
  auto levelOfRoom = [&](ClanBuildType room) { return clan.GetRoomIndex(room); };  // this "index" is the level
  return AppSettings::Forts()->GetGadgetBonuses(levelOfRoom);
}
}  // namespace

BattleController::BattleController() {
  ServerHooks::PartyExpired.add(this, [this] { PartyExpired(); });
  ServerHooks::AnswerIsLost.add(this, [this] { _isAnswerLost = true; });
}

BattleController::~BattleController() = default;

void BattleController::Start(Task<> task) {
  Routine routine(std::move(task));

  // Tasks start when they are created. So this one is running already, and must be stopped if the battle is over.
  if (_isClosing) {
    routine.stop();
    return;
  }

  std::erase_if(_tasks, [](const Routine& other) { return !other.isRunning(); });
  _tasks.push_back(routine);
}

// Ends a battle that is still running, and starts a new one. Returns when the new battle has
// been set up or has failed.
Task<> BattleController::Initialization(Ptr<BattlePack> data) {
  Abandon();
  Instance = this;
  MainController::IsBattle = true;
  StartNew(data);

  Command isSetUp;
  Start(ReportEnd(SetUpOrGiveUp(), isSetUp));
  co_await isSetUp;
}

// Sets all members to their values for a new battle.
void BattleController::StartNew(Ptr<BattlePack> data) {
  _data = data;
  _battleData = data->battle_data;
  _lastData = make<BattleStepPack>();
  _mainData = MainServerData::Own();
  _report = BattleReport(data);
  _cancellationToken = {};
  _unansweredMove = nullptr;
  _autoVortexCount = 0;
  _isClosing = false;
  ++_battleNumber;
}

// Sets the battle up and starts it. If something fails, such as a download, the player gets back to the menu.
Task<> BattleController::SetUpOrGiveUp() {
  try {
    co_await SetUp();
  } catch (...) {
    logException(std::current_exception(), "battle");

    bool hasBeenLeft = _isClosing;  // then the player is on his way to the menu already
    if (hasBeenLeft) co_return;

    StopTasks();  // also stops this task, but only at its next co_await
    ReturnToMenu();
    co_return;
  }
  Start(StartBattle());
}

// Creates the screen, the board, the fighters and their gadgets, behind the loading overlay.
Task<> BattleController::SetUp() {
  EndMenu();
  auto handler = make<AddressableHandler>();  // counts the downloads for the overlay's progress bar
  ScreenLoading::SetHandler(handler);
  AdsManager::LoadInterstitial("start_battle");

  // The screen, the board and the fighters are created in separate frames, so that the loading overlay doesn't
  // stutter. Each of them takes most of a frame.
  InitCharge();
  InitPopup();
  co_await untilPainted();  // waits some frames, until the sprites of the screen are ready
  InitBoard();
  co_await nextFrame();
  co_await InitRing(handler);
  co_await InitFighters(handler);

  BattleGuideController::Instance().Initialization(this);
  BattleCamera::Instance().JumpToFighters();
  SoundManager::PlayMusic(AppSounds::BattleMusic, musicFade);

  co_await InitAnomalies();
  _location->setActive(true);
  co_await nextFrame();
  co_await PaintAhead();
  _data->StartBattleTime();
}

// Ends what belongs to the menu or to an earlier battle, such as the music and the server's last answers.
void BattleController::EndMenu() {
  BattleStepSendServerData::Reset();
  BattleStepPVPSendServerData::Reset();
  SoundManager::StopMusic(musicFade);
  GameCenter::MessageReceived = nullptr;
  ::StartBattle(*_mainData);  // remembers how many coins the player has
}

// Connects the two fighters with the screen and the camera, and creates their gadgets.
Task<> BattleController::InitFighters(Handler handler) {
  auto player = _battleMatch->Player();
  auto enemy = _battleMatch->GetEnemy(*_battleData);
  bool hasBothFighters = player->HasCharacter() && enemy && enemy->HasCharacter();
  if (!hasBothFighters) throw std::runtime_error("a fighter is missing");

  _report.StatLevelStart();
  _report.StatStageStart();

  _popup->InitCharacters(player, enemy);
  _popup->SetEnemy(enemy);
  BattleCamera::Instance().InitBattle(player, enemy, _location, _battleData->BattleType);
  if (auto bar = ResourceBarToggle::Instance()) bar->SetState(ResourceBarToggle::BarState::battle);

  CreateChainController(player, enemy);
  _gadgetController = makeObject<AbilityController>();
  co_await InitGadgetsTask(player, enemy, handler);
}

// Shows the board as the battle's anomaly and the player's artifacts have changed it.
Task<> BattleController::InitAnomalies() {
  _anomalies = makeObject<BattleAnomalies>(AnomalyScene{.pack = _data,
                                                        .match = _battleMatch,
                                                        .popup = _popup,
                                                        .board = _board,
                                                        .playback = _boardPlayback,
                                                        .gadgets = _gadgetController});
  co_await _anomalies->InitAnomaly();
  _anomalies->InitArtifacts();
}

// Paints everything once while the loading overlay hides it, because the first painting of a picture is slow.
Task<> BattleController::PaintAhead() {
  co_await paintAhead(_battleMatch->object());
  co_await paintAhead(_popup->object());
  co_await _board->PaintAhead();
}

// Calculates how many figures each gadget needs until the player can use it. Talents, the clan's fort and buffs
// change this number.
void BattleController::InitCharge() {
  auto& load = *_data->gadgets_load;
  load.SetMaxCharget(AppSettings::Global()->gadget_load_count, ColourOfGadgetTalent(*_mainData));
  if (_mainData->clan) load.AddClanBonuses(GadgetBonusesOf(*_mainData->clan));

  // With the player's buff gadget_reload_all, each gadget needs one figure less. The player can choose this buff
  // several times.
  bool hasFastReload = _data->HasPlayerBuff(PlayerBuffType::gadget_reload_all);
  int timesChosen = HuntServerData::Own()->CountBuff(PlayerBuffType::gadget_reload_all);
  load.SetReloadBuff(hasFastReload, timesChosen);

  // With the boss's buff gadget_slow_recovery, each gadget needs several times as many figures.
  int slowReloadCount = _data->GetCountBossBuff(BossBuffType::gadget_slow_recovery);
  int slowReloadFactor = _data->GetValueBossBuff(BossBuffType::gadget_slow_recovery);
  load.SetSlowRecovery(slowReloadCount, slowReloadFactor);
}

// Opens the battle's screen, and sets what it calls when the player uses its buttons.
void BattleController::InitPopup() {
  _popup = PopupManager::Open<::BattleMatchPopup>();
  StopTasksWithScreen();

  auto exit = [this] { OnExit(); };
  _popup->Init(_data, /*exitAction=*/exit);  // for the panels of victory and defeat
  _popup->SetClickExit(exit);                // for the exit button
  _popup->ShowExitButton(false);  // StartBattle() shows it when the fighters have met
  SetButtons();
}

// If the game is closed during a battle, the screen is destroyed piece by piece. Stops the battle's tasks before
// that. Otherwise, a task that waits for an animation would continue when the animation is destroyed, and use a
// screen that is no longer complete.
void BattleController::StopTasksWithScreen() {
  _popup->GoneAction.add(this, [this, battle = _battleNumber] {
    bool isBattleRunning = IsCurrent(battle);
    if (isBattleRunning) StopTasks();
  });
}

// Tells the screen what to call when the player presses a gadget, a booster or the rocket.
void BattleController::SetButtons() {
  _popup->SetBoosterOnClick(Callback(&BattleController::BoosterOnClick));
  _popup->InitGadgetSelect(_data, Callback(&BattleController::OnSelectGadget));
  _popup->InitAidKitHint(_mainData, Callback(&BattleController::UseBooster));
  if (IsOrdinaryBattle()) _popup->InitAirstrikeHint(_mainData, _data, Callback(&BattleController::OnClickAirstrike));
}

void BattleController::InitBoard() {
  _board = _popup->board;
  _board->Initialize(_data, GameSetting::Board(), Callback(&BattleController::OnChainDrawn));
  _board->SetColors(_battleData->location);
  _board->AutoVortexAction.set(Callback(&BattleController::OnAutoVortex));
  _board->SetLockFieldRandom(false);
  _boardPlayback = makeObject<BoardPlayback>(_board, _battleData->Board);
}

// Loads the location and both fighters with their equipment.
Task<> BattleController::InitRing(Handler handler) {
  _battleMatch = AddressablesUtility::InstantiateResource<::BattleMatch>(LoadPath::BATTLE_MATCH_PREF);
  _battleMatch->Init(_data);

  co_await all(ItemController::InitEquipmentsTask(_data->equipment, /*isInit=*/false, _cancellationToken, handler),
               ItemController::InitEquipmentsTask(_data->equipment_opp, /*isInit=*/false, _cancellationToken, handler));
  co_await all(Getlocation(handler), _battleMatch->GetPlayer(_battleData->Player, _data->equipment, handler),
               _battleMatch->InitEnemy(_battleData, _data->equipment_opp, handler));
}

Task<> BattleController::Getlocation(Handler handler) {
  Template location;
  if (LocationTest::IsUsed()) location = LocationTest::Instance->locationPrefab;
  else location = co_await AddressablesUtility::GetLocation(_battleData->location, _cancellationToken, handler);

  _location = _battleMatch->SetLocation(location ? location : GameSetting::LocationDefaultPrefab());
  _location->setActive(false);  // hidden until the set-up has finished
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
  const auto& container = _battleMatch->GadgetContainer();
  co_await all(InitOwnGadgets(player, handler),
               _gadgetController->InitGadgetBonusTask(player, container, _cancellationToken, handler),
               _gadgetController->InitGadgetAnomalyTask(_data, enemy, container, _cancellationToken, handler));
}

Task<> BattleController::InitOwnGadgets(Fighter player, Handler handler) {
  co_await ItemController::InitGadgetsTask(_data->gadgets, /*isInit=*/true, _cancellationToken, handler);
  _gadgetController->Initialize(_data->gadgets, player, _battleMatch->GadgetContainer(), /*isLock=*/true);
  _gadgetController->LockAction.add(_popup.get(), &::BattleMatchPopup::SetLockGadgets);
}

Task<> BattleController::StartBattle() {
  _gadgetController->SetLock(true);
  co_await _battleMatch->StartBattleTask();
  co_await _anomalies->StartArtifactsTask();

  _popup->ShowExitButton(true);
  ShowForceField(true);
  UnlockInput();
  GuideController::Instance().OnTrigger(GuideTrigger::start_fight, /*complete=*/nullptr);
}

// Lets the player draw a chain at once, but keeps his gadgets locked for a moment. Returns true if he has made his
// first move before that moment was over.
Task<bool> BattleController::UnlockBoardThenGadgets() {
  _popup->ShowExitButton(true);
  int movesBefore = _moveCount;
  UnlockInput();
  _gadgetController->SetLock(true);

  co_await seconds(gadgetsLockedSeconds);
  bool hasMoved = _moveCount != movesBefore;
  if (!hasMoved) _gadgetController->SetLock(false);
  co_return hasMoved;
}
