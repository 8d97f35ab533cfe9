// Leads a battle from its start to its result, and back to the main menu. The player's every deed is a request; the
// answer is a list of actions, which is played one after the other in the ring, on the board and on the screen. Then he
// may move again.
//
// This one fights against bots: in the campaign, on the map, in the tower and on an event's map. Its files go by
// subject: the set-up, _turn, _boosters (all that isn't a chain) and _result.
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
class SceneObject;
struct MainPack;

class BattleController : public Object {
 public:
  static inline Ref<BattleController> Instance;  // of the battle that is running

  BattleController();
  ~BattleController() override;

  // Sets the battle up behind the loading overlay, takes that away and lets the fighters walk in. A battle that can't
  // be set up leads back to the menu.
  Task<> Initialization(Ptr<BattlePack> data);
  // The player leaves, whether it is won, lost or undecided.
  void OnExit();
  // The server knows this battle no more.
  void PartyExpired();
  // The game starts anew: a running battle vanishes without a word to anybody.
  static void Abandon();

  bool IsPlayersMove() const { return _isPlayersMove; }
  bool IsClosing() const { return _isClosing; }  // nothing is left but its last screens
  const Ptr<BattlePack>& Pack() const { return _data; }
  const Ptr<::BattleData>& BattleData() const { return _battleData; }
  const Ref<::BattleMatch>& BattleMatch() const { return _battleMatch; }
  const Ref<::BattleMatchPopup>& BattleMatchPopup() const { return _popup; }
  const Ref<::Board>& Board() const { return _board; }
  const Keep<AbilityController>& GadgetController() const { return _gadgetController; }

  // Counts and pays a booster, and gives the move back. `answer` is missing when the use has failed.
  void EndUseBooster(const Ptr<BattleBoosterPack>& answer, uint64_t price, BoosterType type, BoosterUseType useType);

 protected:
  using Answer = Ptr<BattleStepPack>;
  using Step = Ptr<BattleArr>;
  using Fighter = Ref<CharacterController>;
  using Handler = Ptr<AddressableHandler>;
  enum class Playback { goesOn, isOver };

  // In what the kinds of battle differ.
  virtual BattleType Mode() const { return BattleType::none; }  // as requests name it
  virtual void InitPopup();
  virtual Task<> InitGadgetsTask(Fighter player, Fighter enemy, Handler handler);
  virtual void CreateChainController(const Fighter& player, const Fighter& enemy);
  virtual Task<> StartBattle();
  virtual Task<> OnChainSended(FigureChain figures);
  virtual Task<Answer> SendChain(Ptr<BattleStepPost> chain);
  virtual Task<Answer> SendGadget(Ptr<BattleGadgetPost> gadget);
  virtual void AcceptChain(BattleStepPack& answer, FigureType colour, int length);  // before the figures fall
  virtual Answer ActionsOf(const BattleBoosterPack& answer) const;
  virtual Task<Playback> PlayAction(Answer answer, Step action);
  virtual Task<> EndOfActions(Answer answer);
  virtual void EndStep(const BattleStepPack& answer);
  virtual Task<> EndOfBlows(Answer answer);  // what the board does once the opponent has struck
  virtual void EventBattleResult();
  virtual void Dispose();

  // Every flow ends with its battle.
  void Start(Task<> flow);
  // A callback for the screen that starts this flow, for as long as this battle is fought.
  template <class... Args>
  auto Flow(Task<> (BattleController::*flow)(Args...)) {
    return [self = Ref(this), battle = _battleNumber, flow](Args... args) {
      if (self && self->IsFought(battle)) self->Start((self.get()->*flow)(args...));
    };
  }

  // Setting up.
  Task<> InitOwnGadgets(Fighter player, Handler handler);
  Keep<ChainController> NewChainController(const Fighter& fighter) const;
  Task<bool> FirstMove();

  // A turn.
  void TakeInput();
  void ReturnInput();
  Task<> Charge(Fighter fighter, Keep<ChainController> flight, FigureChain figures);
  Task<> StartSteps(Answer answer);
  Task<Playback> Unplayable(Answer answer, Step action);
  void EndSteps(bool isPlayerAttack);
  void EndPlayerAttack();
  void EndEnemyAttack();
  void ResetCharactersSpeedAnimation();
  void ChangeCoins(uint64_t total);
  void OfferAidKit(bool isUseBooster);
  void FocusOnPlayer();
  Task<> Resurrect(Step action);

  // The end.
  Task<> NextBattle(Step action, bool isPlayerAttack);
  void ShowKnockout();
  void EventWinCoins(uint64_t total);
  BattleResult Result() const { return _lastData->GetBattleResult(); }
  void Leave(const std::function<Task<>()>& lastScreens);
  Task<> ShowItems();
  void CloseScreen();
  void MakeWayForChests();
  void DisposeRing();

  Ptr<BattlePack> _data;
  Ptr<::BattleData> _battleData;
  Answer _lastData;  // the answer that is being played, or was last
  Ptr<MainPack> _mainData;
  Ref<::BattleMatch> _battleMatch;
  Ref<::BattleMatchPopup> _popup;
  Ref<::Board> _board;
  Keep<BoardPlayback> _boardPlayback;
  Keep<BattleAnomalies> _anomalies;
  Keep<ChainController> _chainController;
  Keep<AbilityController> _gadgetController;
  BattleReport _report;
  Cancellation _cancellationToken;  // ends the waits for downloads

 private:
  Task<> SetUp();
  Task<> SetUpOrGiveUp();
  void InitCharge();
  void InitBoard();
  Task<> InitRing(Handler handler);
  Task<> Getlocation(Handler handler);
  bool IsFought(int battle) const { return battle == _battleNumber && !_isClosing; }

  FigureType ColourOf(const List<FigureType>& figures) const;
  void CompleteCharge();
  void LockAirstrike(bool state);
  void ShowForceField(bool state);
  Task<> PlayEnemyHit(Answer answer, Ptr<HitStep> hit);
  Task<> PlayRevive(Step action);

  Task<> BoosterOnClick();
  Task<> UseBooster(BoosterType type, uint64_t price, BoosterUseType useType);
  Task<Ptr<BattleBoosterPost>> AskForBooster(BoosterType type, bool isOnSale);
  Task<> ShowBooster(Ptr<BattleBoosterPack> answer, BoosterType type);
  Task<> ShowHammer(Ptr<BattleBoosterPack> answer);
  void CountBooster(const BattleBoosterPack& answer, uint64_t price, BoosterType type, BoosterUseType useType);
  Task<> OnAutoVortex();
  Task<> OnSelectGadget(FigureType type);
  Task<> OnClickAirstrike(std::function<void(bool)> complete);
  Task<> StrikeWith(Ptr<Gadget> gadget, bool hasAnimation);
  Task<> ReviveRequest(ResourceType type);

  Task<> BeatOpponent(Answer answer, Step action);
  Task<> Lose(Answer answer);
  Task<> Win(Answer answer, Step action);
  bool EndsAtChest(const BattleStepPack& answer) const;
  bool BringsEventChest(const BattleStepPack& answer) const;
  void PlayerWin(const Answer& answer, const BattleArr& win);
  Task<> OpenChests(Answer answer);
  Task<> OpenEventChest();
  Task<> OnClickAdsWin();
  bool Close();
  void StopFlows();
  Task<> OnMain(Task<> lastScreens);
  Task<> SendBattleExit();
  void ReturnToMenu();
  bool SeesAds() const;

  Ref<SceneObject> _location;
  List<Routine> _flows;
  Routine _leaving;
  int _battleNumber = 0;
  int _moveCount = 0;
  int _autoVortexCount = 0;  // shuffles in a row without an answer
  bool _isPlayersMove = false;
  bool _isReviving = false;
  bool _isClosing = true;  // set by whatever ends the battle first
};
