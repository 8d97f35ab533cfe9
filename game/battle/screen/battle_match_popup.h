// The screen of every battle. It contains the health bars, the board, the gadgets and boosters, the words and
// coins that appear above the fighters, and the panels of victory and defeat.
//
// A BattleController tells the screen what to show. It also sets the callbacks for the buttons:
//
//   auto popup = PopupManager::Open<BattleMatchPopup>();
//   popup->Init(pack, exitAction);
//   popup->SetBoosterOnClick(…);                   // and the other functions of the set-up
//   popup->InitCharacters(player, enemy);
//   popup->SetEnemy(enemy);                        // call this again when the next opponent comes
#pragma once
#include "game/battle/effects/hit_indicator.h"
#include "game/ui/popups/popup.h"
#include "game/ui/resources/counter_offset.h"
#include "game/ui/resources/resource_fly.h"

class AidkitBoosterHint;
class AirstrikeBoosterHint;
class AnomalyRule;
class BattleBuffBossBlock;
class BattleGadgetScreen;
class BattleLosePanel;
class BattleWinPanel;
class Board;
class BossFeatures;
class Button;
class CharacterController;
class GadgetSlotContainer;
class HintBattlePVPTurn;
class HintBattleRageMode;
class HitpointBar;
class IndicatorComponent;
class Label;
class MatchLevelProgress;
class MatchPVPTurn;
class MutantBar;
class PlayerBoosterBox;
class RadiationBar;
class SecurityBar;
class SkillGradientSlot;
struct BattleHintSettings;
struct BattlePack;
struct HitStep;
struct MainPack;

class BattleMatchPopup : public Popup {
 public:
  using Settings = BattleHintSettings;
  using Done = std::function<void()>;  // may be null
  using UseBooster = std::function<void(BoosterType type, uint64_t price, BoosterUseType useType)>;
  using UseAirstrike = std::function<void(std::function<void(bool isDone)>)>;
  struct Win {
    uint64_t coins = 0, premiumCoins = 0;
    int level = 0;
    bool hasAds = false;               // the player can get more coins for a video
    Done adsAction;                    // called when the player has watched the video
  };
  COMPONENT(BattleMatchPopup, Popup);

  REQUIRED_FIELD(board, Ref<Board>);
  REQUIRED_FIELD(winPanel, Ref<BattleWinPanel>);
  REQUIRED_FIELD(losePanel, Ref<BattleLosePanel>);
  REQUIRED_FIELD(boostersButton, Ref<Button>);
  Action<> EntTurnAction;  // called by the controller at the end of each attack of the player
  Action<> GoneAction;     // called when the screen is being destroyed, before its children are

  // ---- Setting up

  // `exitAction` must leave the battle. It is called by the panels of victory and defeat. The exit button, which is
  // visible during the battle, calls the action of SetClickExit instead.
  void Init(const Ptr<BattlePack>& pack, const Done& exitAction);
  void SetClickExit(Done action) { _exitButtonAction = std::move(action); }
  void InitGadgetSelect(const Ptr<BattlePack>& pack, std::function<void(FigureType gadget)> clickGadget);
  void InitAidKitHint(const Ptr<MainPack>& main, const UseBooster& useBooster);
  void InitAirstrikeHint(const Ptr<MainPack>& main, const Ptr<BattlePack>& pack, const UseAirstrike& useAirstrike);
  void InitCharacters(const Ref<CharacterController>& player, const Ref<CharacterController>& enemy);
  void SetEnemy(const Ref<CharacterController>& enemy);
  void SetBoosterOnClick(Done action) { _clickBooster = std::move(action); }

  // ---- Gadgets

  void SetLockGadgets(bool state);       // locks the gadgets during a move, or unlocks them
  void AnnounceGadget(FigureType type);  // says which gadget fires
  // Show how far the gadgets are charged, as the server has sent it last. UpdateChargetGadget animates the change,
  // and ResetChargetGadget doesn't.
  void UpdateChargetGadget();
  void ResetChargetGadget();
  void AddFigureToGadget(FigureType type);  // lets the gadget's bar grow by 1; called for each figure of a chain
  void OnClickGadget(FigureType type);
  const Ref<GadgetSlotContainer>& GadgetSlots() const { return _slotContainer; }
  const Ref<BattleGadgetScreen>& GadgetScreen() const { return _battleGadgetScreen; }

  // ---- Boosters and the rocket

  void BoosterButtonActive(bool state);                // unlocks the button of the boosters, or locks it
  void ShowBoosterItem(BoosterType type, bool state);  // shows the badge of an active booster, or hides it
  void HideBoosterItems();                             // hides all badges
  void ShowAidKitHint(bool state);                     // offers first aid, or hides the offer
  void AirstrikeActive(bool state);                    // offers the rocket, unless the battle allows no more
  void AirstrikeLock(bool state);                      // locks the rocket during a move, or unlocks it
  void AirstrikeDeinit();                              // hides the rocket, because a fighter is beaten
  void OnRefresh() override;  // shows the offers with their new prices
  const Ref<SceneObject>& AirstrikeScreen() const { return _airstrikeScreen; }

  // ---- The course of the battle

  // Says that the player can move, and in his first turn also how. Does nothing if something else stands between
  // the fighters and the board.
  void ShowTurn(bool isFirst);
  void HideTurn();
  void ShowExitButton(bool state);
  void ShowBoard(bool state);
  void UpdateBotsLevel(int index);  // marks the present opponent in the row of opponents
  void ShowBossHint(bool isBoss);   // announces a boss; does nothing for other opponents
  // Announces a move in a battle against another player. `turn` is 1 or 2, because each side has two moves in a
  // row.
  void UpdateTurn(bool isPlayer, int turn, const Done& complete);
  // Announce that all hits do more damage now. This only happens in late rounds. In all others, these functions
  // show nothing. `cycle` is the number of the round.
  void ShowPVPRageMode(int cycle, const Done& complete);
  void ShowHuntRageMode(int cycle, const Done& complete);
  void ShowHintPlayerResurect();
  void ShowHintEnemyResurect();
  void ClearOverallBarHp();  // hides the pale part of the health bars, which shows the health that was just lost
  const Ref<HitpointBar>& PlayerBar() const { return matchHpBarsPlayer; }
  const Ref<HitpointBar>& EnemyBar() const { return _currentEnemyBar; }

  // ---- Buffs and features of a boss

  // Some of the boss's buffs work after a number of hits or turns. Each has an icon that counts them.
  bool AddPlayerHits(int count);  // returns true if the icon is full
  bool CheckHitsSerial();         // returns true if the icon was full, and empties it
  void AddBossTurn(int count);
  bool CheckBossTurn();           // returns true if the icon was full, and empties it
  void SetBossHitpoint(int percent);

  void HideBossFeatures();
  void OnTurnLockBossResist();  // not used, because EntTurnAction reaches the features of the boss, too

  // ---- The bars of anomalies

  void SetRadiation(int value);
  void SetSecurity(int value);
  void SetMutantBarValue(int value);

  // ---- Coins that fly into their counter

  void ShowHintWinCoins(uint64_t coins, const Done& complete);
  void FlyCoinsToBar(uint64_t coins, Vec2 worldPosition);

  // ---- The end

  void EndBattle();  // shows the sign "KO", and hides the exit button and all offers
  void SetWin(const Win& win);
  void ShowWinPanel(bool state);
  void SetLose(bool hasRevive, const std::function<void(ResourceType paidWith)>& reviveAction);
  void Revive();

  void update() override;
  void deactivated() override;

 private:
  // Describes how a number of coins flies into the counter, divided into several pieces.
  struct Flight {
    uint64_t coins = 0;
    int countFly = 1;  // the highest number of pieces
    Vec2 from;         // relative to boxPoolFly, which stays in place on the screen if the camera moves
    float time = 0;    // seconds between the start of the first piece and that of the last
    Done complete;     // called when the last piece has arrived
  };

  void InitBars(const Ptr<BattlePack>& pack);
  void InitBoosters();
  void ListenToCoins();
  void ListenToBoard();
  void ShowBossFeatures(const CharacterController& enemy);
  void ApplyShackles();
  void AnnounceFullGadgets();
  uint64_t GadgetDamage(FigureType type) const;
  void OnSelectFigure(FigureType type, int count, bool isEnd);
  void HideChargePreview();
  void OnButtonExit();
  void ShowKnockoutSign(bool hasLost);

  void InitHitEffect(bool isPVP);
  void AddHintPools(bool isPlayer);
  void ListenForHints(CharacterController& fighter);
  void AddHintPool(const Template& prefab, int count);
  Ref<HitIndicator> ShowIndicator(const Template& prefab, float time = 2);
  void ShowSpecialHit(const HitStep& hit);
  void ShowAttackTypeHit(const HitStep& hit);
  void ShowAddAttackHit(bool isPlayer);
  void ShowDoubleAttackHit(bool isPlayer);
  void ShowOverkillHit();
  Vec2 ToFlyBox(Vec2 worldPosition) const;
  Task<> FlyMultyCoins(Flight flight);
  void ResFly(Vec2 from, uint64_t amount, const Done& complete);
  void CountLandedCoins(uint64_t amount, uint64_t totalAtStart);

  REQUIRED_FIELD(hintsContainer, Ref<SceneObject>);
  REQUIRED_FIELD(matchHpBarsPlayer, Ref<HitpointBar>);
  REQUIRED_FIELD(matchHpBarsEnemy, Ref<HitpointBar>);
  REQUIRED_FIELD(_matchHpBarsBoss, Ref<HitpointBar>);
  REQUIRED_FIELD(levelProgress, Ref<MatchLevelProgress>);
  REQUIRED_FIELD(koSlot, Ref<SceneObject>);
  REQUIRED_FIELD(_matchPVPTurn, Ref<MatchPVPTurn>);
  REQUIRED_FIELD(bossFeatures, Ref<BossFeatures>);
  REQUIRED_FIELD(playerBoosterBox, Ref<PlayerBoosterBox>);
  REQUIRED_FIELD(boardPanel, Ref<SceneObject>);
  REQUIRED_FIELD(boostersButtonText, Ref<Label>);
  REQUIRED_FIELD(_boosterLimit, Ref<SceneObject>);  // below the text: "next turn"
  REQUIRED_FIELD(_slotContainer, Ref<GadgetSlotContainer>);
  REQUIRED_FIELD(_battleGadgetScreen, Ref<BattleGadgetScreen>);
  REQUIRED_FIELD(_airstrikeScreen, Ref<SceneObject>);
  REQUIRED_FIELD(resourceFlyPrefab, Template);
  REQUIRED_FIELD(boxPoolFly, Ref<SceneObject>);
  REQUIRED_FIELD(_gadgetNews, Ref<SceneObject>);           // says which gadget fires, and hides itself
  REQUIRED_FIELD(_revivedNews, Ref<SceneObject>);  // says why the health rises after a defeat, and hides itself
  REQUIRED_FIELD(_bossHint, Ref<SceneObject>);
  REQUIRED_FIELD(_bossPortrait, Ref<Image>);
  REQUIRED_FIELD(_exitButton, Ref<Button>);
  REQUIRED_FIELD(_aidkitHint, Ref<AidkitBoosterHint>);
  REQUIRED_FIELD(_airstrikeHint, Ref<AirstrikeBoosterHint>);
  REQUIRED_FIELD(_pvpTurnPlayerHint, Ref<HintBattlePVPTurn>);
  REQUIRED_FIELD(_pvpTurnEnemyHint, Ref<HintBattlePVPTurn>);
  REQUIRED_FIELD(_hintBattleRageMode, Ref<HintBattleRageMode>);
  REQUIRED_FIELD(_hintPlayerResurect, Ref<SceneObject>);
  REQUIRED_FIELD(_hintEnemyResurect, Ref<SceneObject>);
  REQUIRED_FIELD(_buffBossBlock, Ref<BattleBuffBossBlock>);
  REQUIRED_FIELD(_barsSwitch, Ref<SceneObject>);  // the bars between the fighters and the board
  REQUIRED_FIELD(_turnSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_turnText, Ref<Label>);
  REQUIRED_FIELD(_radiationBar, Ref<RadiationBar>);
  REQUIRED_FIELD(_securityBar, Ref<SecurityBar>);
  REQUIRED_FIELD(_mutantBar, Ref<MutantBar>);
  REQUIRED_FIELD(_anomalyRule, Ref<AnomalyRule>);
  REQUIRED_FIELD(_boosterIndicator, Ref<IndicatorComponent>);

  bool _hasBars = false;  // this battle has bars or a rule between the fighters and the board
  Ptr<MainPack> _main;
  Ptr<BattlePack> _pack;
  CounterOffset _landedCoins{ResourceType::coins};  // coins that the counter shows, but that the player gets later
  bool _isLockGadgets = false;
  Done _exitButtonAction, _clickBooster;
  std::function<void(FigureType gadget)> _clickGadget;
  // While the player draws a chain, the gadget in this slot shows how far the chain will charge it.
  Ref<SkillGradientSlot> _selectedSlot;
  Ref<HitpointBar> _currentEnemyBar;
  Map<Text, Keep<HitIndicator::Pool>> _hitPools;    // the words above the fighters, by template
  Keep<ResourceFly::Pool> _poolFly = makeObject<ResourceFly::Pool>();
};
