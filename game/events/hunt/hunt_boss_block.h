// The blocks in the list of HuntBattlePage: one for each boss, and one at the end for a player who
// has beaten them all.
#pragma once
#include "engine/template/template.h"
#include "game/board/fighters/character.h"

class BuffItem;
class Button;
class CheckInScreenSpace;
class CircleLoading;
class DebuffItem;
class HuntRewardBlock;
class Label;
class ResourcePad;
class TimerItem;
struct HuntBoss;
struct HuntPack;
struct MainPack;

// The block of one boss. Its content depends on his state:
//
// - current, the next opponent: the buttons that start the battle, and debuffs that make him weaker.
// - locked, because other bosses come first: only what the player can win.
// - beaten: only the name.
class HuntBossBlock : public Component {
 public:
  COMPONENT(HuntBossBlock, Component);

  void Init(const Ptr<HuntBoss>& info, const Ptr<HuntPack>& data, MainPack& main);
  // Call this when the page is visible. From now on, the boss is downloaded when the block scrolls into view, and
  // is only animated while he is visible.
  void OnShow();

 private:
  enum class State { win, current, lock };  // `win` if the boss is beaten
  void ObjectsStateSwitch(State state);
  float HeightFor(State state) const;
  void ShowLockedBlock();
  void ShowCurrentBlock();
  void SetBattleButtons();
  void InitDebuff();
  void InitBossBuff();
  void ShowBuffsBlock();
  Ref<BuffItem> AddBossBuff(BossBuffType type);
  std::function<void()> ActionAfterPurchase();
  Task<> LoadCharacter();

  REQUIRED_FIELD(_bossName, List<Ref<Label>>);  // one label for each state
  REQUIRED_FIELD(_placeText, Ref<Label>);       // "3/10" for the third of ten bosses

  // Each of these parts is only shown in one state, except for _allContent, which is hidden in the state `win`.
  REQUIRED_FIELD(_winBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_lockBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_darkening, Ref<SceneObject>);
  REQUIRED_FIELD(_currentSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_isFooterButtons, Ref<SceneObject>);  // the row of buttons for the current boss
  REQUIRED_FIELD(_allContent, Ref<SceneObject>);

  // The height of the block in each state of the boss.
  FIELD(_layoutCloseHeight, float) = 0;       // he is locked
  FIELD(_layoutWinHeight, float) = 0;         // he is beaten
  FIELD(_layoutWinHeightDefault, float) = 0;  // he is the next opponent, in spite of the name

  // The picture of the boss, his buffs, and what the player can win.
  REQUIRED_FIELD(_skinContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_checkInScreenSpace, Ref<CheckInScreenSpace>);
  REQUIRED_FIELD(_characterLoading, Ref<CircleLoading>);
  REQUIRED_FIELD(_buffsBossBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_buffsText, Ref<Label>);  // the title of his buffs
  REQUIRED_FIELD(_buffBossContainer, Ref<SceneObject>);
  FIELD(_buffPrefab, TemplateOf<BuffItem>);
  REQUIRED_FIELD(_rewardBlock, Ref<HuntRewardBlock>);

  // The battle. After a defeat, the player must pay for the next attempt.
  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_debuffSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_debuffItems, List<Ref<DebuffItem>>);
  REQUIRED_FIELD(_defeatBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_payBattleButton, Ref<Button>);
  REQUIRED_FIELD(_payBattleResPad, Ref<ResourcePad>);

  Keep<Character> _character = makeObject<Character>();
  bool _isLoading = false;
  Ptr<HuntBoss> _info;
  Ptr<HuntPack> _data;
};

// The block after the last boss. Its button starts the hunt again, for rubies unless `isFree` is set.
class HuntBossCompleteBlock : public Component {
 public:
  COMPONENT(HuntBossCompleteBlock, Component);
  void Init(int secondsLeft, bool isFree, const std::function<void()>& clickResetAction);
  const Ref<HuntRewardBlock>& Rewards() const { return _rewardBlock; }  // what a new hunt can bring

 private:
  REQUIRED_FIELD(_expTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_resetPriceButton, Ref<Button>);
  REQUIRED_FIELD(_resetResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_rewardBlock, Ref<HuntRewardBlock>);
};
