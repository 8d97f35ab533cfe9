// The blocks in the hunt's list of bosses: one for each boss, and one at the end for a player who has
// beaten all bosses.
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
class LocalizedText;
class ResourcePad;
class TimerItem;
struct HuntBoss;
struct HuntPack;
struct MainPack;

// The block of one boss. Its content depends on the state of the boss:
//
// - If the player fights this boss next, the block sells debuffs and starts the battle.
// - If other bosses come first, the block only shows what the player can win.
// - If the player has beaten the boss, the block only shows the boss's name.
class HuntBossBlock : public Component {
 public:
  COMPONENT(HuntBossBlock, Component);

  void Init(const Ptr<HuntBoss>& info, const Ptr<HuntPack>& data, MainPack& main);
  // Call this when the page is visible. From now on, the boss is downloaded when the block scrolls into view, and
  // animated while he is visible.
  void OnShow();

 private:
  // `win`: the player has beaten the boss. `current`: the boss is next. `lock`: other bosses come first.
  enum class State { win, current, lock };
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

  REQUIRED_FIELD(_bossName, List<Ref<Label>>);         // one label for each state
  REQUIRED_FIELD(_placeText, Ref<Label>);              // "Fight 3/10" for the third of ten bosses

  // ---- Parts that are only shown in some states ----

  REQUIRED_FIELD(_winBlockSwitch, Ref<SceneObject>);   // in the state `win`
  REQUIRED_FIELD(_lockBlockSwitch, Ref<SceneObject>);  // in the state `lock`
  REQUIRED_FIELD(_darkening, Ref<SceneObject>);        // in the state `lock`
  REQUIRED_FIELD(_currentSwitch, Ref<SceneObject>);    // in the state `current`
  REQUIRED_FIELD(_isFooterButtons, Ref<SceneObject>);  // in the state `current`
  REQUIRED_FIELD(_allContent, Ref<SceneObject>);       // in the states `current` and `lock`

  // ---- The height of the block in each state ----

  FIELD(_layoutCloseHeight, float) = 0;                // in the state `lock`
  FIELD(_layoutWinHeight, float) = 0;                  // in the state `win`
  FIELD(_layoutWinHeightDefault, float) = 0;           // in the state `current`, in spite of its name

  // ---- How far parts of the block move after a defeat, to make room for the headline and the beaten player ----

  REQUIRED_FIELD(_ring, Ref<SceneObject>);  // all that stands below the boss's name, but not the debuffs
  FIELD(_ringAfterDefeat, Vec2);
  REQUIRED_FIELD(_skinPlace, Ref<SceneObject>);  // the picture of the boss
  FIELD(_skinAfterDefeat, Vec2);

  // ---- The picture of the boss, his buffs, and what the player can win ----

  REQUIRED_FIELD(_skinContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_checkInScreenSpace, Ref<CheckInScreenSpace>);
  REQUIRED_FIELD(_characterLoading, Ref<CircleLoading>);
  REQUIRED_FIELD(_buffsBossBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_buffsTitle, Ref<SceneObject>);
  REQUIRED_FIELD(_allOffTitle, Ref<SceneObject>);  // replaces `_buffsTitle` if the player has switched off all buffs
  REQUIRED_FIELD(_activeBuffsSwitch, Ref<SceneObject>);  // marks the buffs that the player has to face next
  REQUIRED_FIELD(_buffBossContainer, Ref<SceneObject>);
  FIELD(_buffPrefab, TemplateOf<BuffItem>);
  REQUIRED_FIELD(_rewardBlock, Ref<HuntRewardBlock>);

  // ---- The battle ----

  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_nextTryPad, Ref<ResourcePad>);  // on `_battleButton`: the price of another try after a defeat
  REQUIRED_FIELD(_debuffSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_weakenText, Ref<LocalizedText>);  // tells whom the debuffs make weaker
  REQUIRED_FIELD(_debuffItems, List<Ref<DebuffItem>>);

  // After a defeat, the player must pay for the next attempt. These parts then replace `_battleButton`.
  REQUIRED_FIELD(_defeatBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_payBattleButton, Ref<Button>);
  REQUIRED_FIELD(_payBattleResPad, Ref<ResourcePad>);

  Keep<Character> _character = makeObject<Character>();
  bool _isLoading = false;
  Ptr<HuntBoss> _info;
  Ptr<HuntPack> _data;
};

// The block after the last boss. Its button starts the hunt again.
class HuntBossCompleteBlock : public Component {
 public:
  COMPONENT(HuntBossCompleteBlock, Component);

  // Shows how many seconds are left of the player's present run through the hunt. If `isFree` is false, a new run
  // costs rubies.
  void Init(int secondsLeft, bool isFree, const std::function<void()>& clickResetAction);
  const Ref<HuntRewardBlock>& Rewards() const { return _rewardBlock; }  // what a new hunt can bring

 private:
  REQUIRED_FIELD(_expTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_resetPriceButton, Ref<Button>);
  REQUIRED_FIELD(_resetResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_rewardBlock, Ref<HuntRewardBlock>);
};
