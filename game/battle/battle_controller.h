// Runs a battle from its start to its result, and then opens the main menu again.
//
//   auto battle = co_await BattleSendServerData::Request();
//   if (!HasBattle(battle)) co_return;
//   battle->battle_data->SetBattleType(BattleType::campaign, "home", level);
//   co_await battleController->Initialization(battle);      // returns when the fighters walk in
//
// When the player draws a chain, or uses a gadget or a booster, the controller sends a request to the server. The
// answer is a list of actions, such as hits. The controller plays them one after the other. For this, it calls
// BattleMatch (the fighters), Board, and BattleMatchPopup (the screen). Then the player can move again.
//
// This class fights against bots: in the campaign, on the map, in the tower and on an event's map. Derived
// classes fight against other players and against the boss of a hunt. The code is divided by subject:
//
//   battle_controller.cpp             sets the battle up
//   battle_controller_turn.cpp        sends a chain, and plays the answer
//   battle_controller_boosters.cpp    boosters, gadgets, the rocket, and getting up after a defeat
//   battle_controller_result.cpp      the next opponent, victory and defeat, and the way back to the menu
#pragma once
#include "game/battle/battle_report.h"
#include "game/board/grid/game_helper.h"

class AbilityController;
class AddressableHandler;
class BattleAnomalies;
class BattleMatch;
class BattleMatchPopup;
class Board;
class BoardPlayback;
class ChainController;
class CharacterController;
class Gadget;
class Popup;
class SceneObject;
struct MainPack;

class BattleController : public Object {
 public:
  static inline Ref<BattleController> Instance;  // the controller of the running battle, if there is one

  BattleController();
  ~BattleController() override;

  // Sets the battle up while the loading overlay covers the screen, and returns when the fighters walk in. If that
  // fails, opens the menu again.
  Task<> Initialization(Ptr<BattlePack> data);
  // Leaves the battle, whether it is won, lost or undecided.
  void OnExit();
  // Returns to the menu because the server no longer knows this battle.
  void PartyExpired();
  // Removes the running battle at once, without telling the server. Called when the game restarts.
  static void Abandon();

  bool IsPlayersMove() const { return _isPlayersMove; }
  bool IsClosing() const { return _isClosing; }  // the fight is over, and only its last screens may still be open
  const Ptr<BattlePack>& Pack() const { return _data; }
  const Ptr<::BattleData>& BattleData() const { return _battleData; }
  const Ref<::BattleMatch>& BattleMatch() const { return _battleMatch; }
  const Ref<::BattleMatchPopup>& BattleMatchPopup() const { return _popup; }
  const Ref<::Board>& Board() const { return _board; }
  const Keep<AbilityController>& GadgetController() const { return _gadgetController; }

  // Called after the player has used a booster. Updates how many boosters he owns, and lets him move again. If
  // `answer` is null, the request has failed, and the player keeps the booster.
  void EndUseBooster(const Ptr<BattleBoosterPack>& answer, uint64_t price, BoosterType type, BoosterUseType useType);

 protected:
  using Answer = Ptr<BattleStepPack>;
  using Step = Ptr<BattleArr>;             // one action of an answer
  using Fighter = Ref<CharacterController>;
  using Handler = Ptr<AddressableHandler>;
  enum class Playback { goesOn, isOver };  // isOver: the remaining actions of the answer aren't played

  // ---- What the kinds of battle do in different ways

  // Returns the kind of this battle, which the requests to the server contain. `none` is an ordinary battle: in the
  // campaign, on the map, in the tower or on an event's map. Only ordinary battles have anomalies and the rocket.
  virtual BattleType Mode() const { return BattleType::none; }
  bool IsOrdinaryBattle() const { return Mode() == BattleType::none; }

  // These functions are called once, in this order, when a battle begins.
  virtual void InitPopup();
  virtual void CreateChainController(const Fighter& player, const Fighter& enemy);
  virtual Task<> InitGadgetsTask(Fighter player, Fighter enemy, Handler handler);
  virtual Task<> StartBattle();

  // These functions are called in this order when the player has drawn a chain.
  virtual Task<> OnChainSended(FigureChain figures);
  virtual Task<Answer> SendChain(Ptr<BattleStepPost> chain);
  virtual void PrepareBoard(BattleStepPack& answer, FigureType colour, int length);  // before new figures fall
  virtual Task<Playback> PlayAction(Answer answer, Step action);  // once for each action of the answer
  // Plays what anomalies or buffs do at the end of a turn, unless an earlier call has played it already.
  virtual Task<> PlayPendingEndOfTurn(Answer answer);
  virtual Task<> AfterLastAction(Answer answer);
  virtual void EndAnswer(const BattleStepPack& answer);           // lets the player move again

  // Sends the use of a gadget. The answer is then played like that of a chain.
  virtual Task<Answer> SendGadget(Ptr<BattleGadgetPost> gadget);
  // Called if a booster has beaten the opponent. Converts the server's answer about the booster into an answer that
  // can be played like the answer to a chain.
  virtual Answer ToAnswer(const BattleBoosterPack& answer) const;

  // These functions are called in this order at the end of the battle.
  virtual void EventBattleResult();  // reports the result to analytics
  virtual void Dispose();

  // ---- Tasks of this battle

  // Runs `task` in the background. If the battle ends first, the task is stopped.
  void Start(Task<> task);
  // Turns a member function into a callback for the screen: Callback(&BattleController::BoosterOnClick). If the
  // screen calls it after the battle has ended, nothing happens.
  template <class... Args>
  auto Callback(Task<> (BattleController::*function)(Args...)) {
    return [self = Ref(this), battle = _battleNumber, function](Args... args) {
      if (self && self->IsCurrent(battle)) self->Start((self.get()->*function)(args...));
    };
  }

  // ---- Setting up

  Task<> InitOwnGadgets(Fighter player, Handler handler);
  Keep<ChainController> NewChainController(const Fighter& fighter) const;
  Task<bool> UnlockBoardThenGadgets();

  // ---- A turn

  void LockButtons();
  void LockInput();
  void LockAndDim();
  void UnlockInput();
  static Task<> RaiseGlove(const Fighter& fighter);  // begins an attack: the figures of the chain fly into the glove
  Task<> CollectInGlove(Fighter fighter, Keep<ChainController> flight, FigureChain figures);
  static void EndGloveGlow(const Fighter& fighter);
  Task<> StartSteps(Answer answer);
  Task<Playback> EndAtUnknownAction(Answer answer, Step action);
  void EndSteps(bool endsTurn);
  void EndPlayerAttack();
  void EndEnemyAttack();
  void HideLostHealth();
  void AllowBoostersAgain();
  void ResetCharactersSpeedAnimation();
  void ChangeCoins(uint64_t total);
  void OfferAidKit();
  void OfferAidKit(bool mayUseBooster);
  void FocusOnPlayer();
  void FocusOnBoth();
  Task<> Resurrect(Step action);
  Task<> ResurrectAndEnd(Answer answer, Step action);

  // ---- The end of a fight

  Task<> NextBattle(Step action, bool endsTurn);
  void ShowKnockout();
  void EventWinCoins(uint64_t total);
  BattleResult Result() const { return _lastData->GetBattleResult(); }
  void Leave(const std::function<Task<>()>& lastScreens);
  Task<> ShowItems();
  void CloseScreen();
  void CloseScreenForChests();
  void DisposeRing();

  Ptr<BattlePack> _data;
  Ptr<::BattleData> _battleData;
  Answer _lastData;                 // the latest answer of the server; its actions may still be playing
  Ptr<MainPack> _mainData;
  Ref<::BattleMatch> _battleMatch;
  Ref<::BattleMatchPopup> _popup;
  Ref<::Board> _board;
  Keep<BoardPlayback> _boardPlayback;
  Keep<BattleAnomalies> _anomalies;
  Keep<ChainController> _chainController;
  Keep<AbilityController> _gadgetController;
  BattleReport _report;
  Cancellation _cancellationToken;  // cancels the downloads of this battle

 private:
  // ---- Setting up

  void StartNew(Ptr<BattlePack> data);
  Task<> SetUpOrGiveUp();
  Task<> SetUp();
  void EndMenu();
  void InitCharge();
  void StopTasksWithScreen();
  void SetButtons();
  void InitBoard();
  Task<> InitRing(Handler handler);
  Task<> Getlocation(Handler handler);
  Task<> InitFighters(Handler handler);
  Task<> InitAnomalies();
  Task<> PaintAhead();
  bool IsCurrent(int battle) const { return battle == _battleNumber && !_isClosing; }

  // ---- A turn

  Task<> OnChainDrawn(FigureChain figures);
  void ShowLineThrough(const FigureChain& figures);
  Task<> PlayChain(Answer answer, List<FigureType> figures);
  void TakeAnswer(const Answer& answer);
  void UndoChain(const Answer& answer, const Text& path, const List<FigureType>& figures);
  void HideBoosters();
  FigureType ColourOf(const List<FigureType>& figures) const;
  void ReplaceBoard(const BattleStepPack& answer, const Text& path, const List<FigureType>& figures);
  void CompleteCharge();
  void RepeatLaterIfAnswerLost(std::function<Task<>()> repeatMove);
  Task<> RepeatUnansweredMove();
  Task<> RepeatChain(Text path);
  void LockAirstrike(bool state);
  void ShowForceField(bool state);
  void HideChainHits();
  Task<> PlayPlayerHit(Ptr<HitStep> hit);
  Task<> PlayEnemyHit(Answer answer, Ptr<HitStep> hit);
  Task<> PlayRevive(Step action);

  // ---- Boosters, gadgets and getting up

  Task<> BoosterOnClick();
  Task<> UseBooster(BoosterType type, uint64_t price, BoosterUseType useType);
  Task<> SendBooster(Ptr<BattleBoosterPost> form, uint64_t price, BoosterType type, BoosterUseType useType);
  void CancelBooster();
  void OfferAidKitUnlessBoosterListOpen();
  Task<> PlayVictoryByBooster(Ptr<BattleBoosterPack> answer);
  void CloseWhenSaleEnds(const Ref<Popup>& picker, const Text& keyword);
  struct BoosterChoice {
    Ptr<BattleBoosterPost> form;  // null until the player has chosen
  };
  Task<Ptr<BattleBoosterPost>> AskForBooster(BoosterType type, bool isOnSale);
  Ref<Popup> OpenPaintPicker(const Ptr<BoosterChoice>& choice);
  Ref<Popup> OpenBatteryPicker(const Ptr<BoosterChoice>& choice);
  Task<> ShowBooster(Ptr<BattleBoosterPack> answer, BoosterType type);
  Task<> ShowAidKit(Ptr<BattleBoosterPack> answer);
  Task<> ShowHammer(Ptr<BattleBoosterPack> answer);
  void CountBooster(const BattleBoosterPack& answer, uint64_t price, BoosterType type, BoosterUseType useType);
  void UpdateCoins(const BattleBoosterPack& answer, uint64_t price, BoosterType type, BoosterUseType useType);
  void SubtractPrice(uint64_t price, BoosterType type, BoosterUseType useType);
  Task<> OnAutoVortex();
  Task<> ShowShuffle(Answer answer);
  Task<> OnSelectGadget(FigureType type);
  Task<> PlayGadget(Ptr<Gadget> gadget, FigureType type, Answer answer);
  Task<> OnClickAirstrike(std::function<void(bool isFired)> complete);
  Task<> PlayAirstrike(Ptr<Gadget> rocket, Ptr<BattleAirstrikePack> answer);
  Task<> PlayGadgetAttack(Answer answer, Ptr<Gadget> gadget, bool isPushing);
  Task<> ReviveRequest(ResourceType type);

  // ---- The end of a fight

  Task<> BeatOpponent(Answer answer, Step action);
  Task<> CelebrateVictory(Answer answer, Step action);
  Task<> ShowAdBefore(int opponent);
  Task<> EnterRing(Ptr<BattleCharacterData> bot);
  Task<> Lose(Answer answer);
  Task<> Win(Answer answer, Step action);
  bool HasChestInsteadOfPanel(const BattleStepPack& answer) const;
  bool BringsWorkshopChest(const BattleStepPack& answer) const;
  bool HasEventChest(const BattleStepPack& answer) const;
  void PlayerWin(const Answer& answer, const BattleArr& win);
  void ShowWinPanel(const BattleArr& win);
  void ReportWin(const BattleStepPack& answer, const BattleArr& win);
  Task<> OpenChests(Answer answer);
  Task<> OpenEventChest();
  Task<> OnClickAdsWin();
  bool EndIfRunning();
  void StopTasks();
  Task<> OnMain(Task<> lastScreens);
  Task<> ShowAdAfterBattle(int level);
  Task<> SendBattleExit();
  void ReturnToMenu();
  bool SeesAds() const;

  Ref<SceneObject> _location;               // the scenery
  List<Routine> _tasks;                     // the running tasks of this battle
  Routine _leaving;                         // shows the last screens, and then opens the menu
  int _battleNumber = 0;                    // counts the battles, so that callbacks of an earlier one are recognised
  int _moveCount = 0;
  std::function<Task<>()> _unansweredMove;  // repeats the player's last move; null unless its answer was lost
  int _autoVortexCount = 0;                 // how many requests for a shuffle have failed in a row
  bool _isPlayersMove = false;
  bool _isAnswerLost = false;               // the request of the current move got no answer
  bool _isReviving = false;                 // the player has paid for a revival, and the server hasn't answered yet
  bool _isClosing = true;                   // see IsClosing(); also true before the first battle
};
