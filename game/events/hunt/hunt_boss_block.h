// The storeys of the hunt: one for each boss, beaten, next or still locked, and the one below the last.
#pragma once
#include "engine/template/template.h"
#include "game/board/fighters/character.h"

class BuffItem;
class Button;
class CheckInScreenSpace;
class CircleLoading;
class HuntRewardBlock;
class Label;
class ResourcePad;
class TimerItem;
struct HuntBoss;
struct HuntPack;
struct MainPack;

// One way to make the next boss weaker.
class DebuffItem : public Component {
 public:
  COMPONENT(DebuffItem, Component);
  void Init(const std::function<void(DebuffBossType)>& clickBuyAction, const HuntPack& data);

 private:
  FIELD(_debuffBossType, DebuffBossType) = DebuffBossType::none;
  REQUIRED_FIELD(_debuffText, Ref<Label>);
  REQUIRED_FIELD(_debuffButton, Ref<Button>);
  REQUIRED_FIELD(_buyResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_debuffUseSwitch, Ref<SceneObject>);      // no more can be bought
  REQUIRED_FIELD(_debuffCountSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_countText, Ref<Label>);
};

class HuntBossBlock : public Component {
 public:
  COMPONENT(HuntBossBlock, Component);

  void Init(const Ptr<HuntBoss>& info, const Ptr<HuntPack>& data, MainPack& main);
  // From now on the boss is fetched once he comes into view, and moves only there.
  void OnShow();

 private:
  enum class State { win, current, lock };
  void ObjectsStateSwitch(State state);
  void ShowCurrentBlock();
  void InitDebuff();
  void InitBossBuff();
  Ref<BuffItem> AddBossBuff(BossBuffType type);
  std::function<void()> AfterPurchase();
  Task<> LoadCharacter();

  REQUIRED_FIELD(_skinContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_bossName, List<Ref<Label>>);             // on the sign of each state
  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_payBattleButton, Ref<Button>);
  REQUIRED_FIELD(_payBattleResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_rewardBlock, Ref<HuntRewardBlock>);
  REQUIRED_FIELD(_debuffItems, List<Ref<DebuffItem>>);
  REQUIRED_FIELD(_buffBossContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_buffsBossBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_debuffSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_defeatBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_winBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_lockBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_currentSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_allContent, Ref<SceneObject>);
  REQUIRED_FIELD(_isFooterButtons, Ref<SceneObject>);
  REQUIRED_FIELD(_darkening, Ref<SceneObject>);
  REQUIRED_FIELD(_checkInScreenSpace, Ref<CheckInScreenSpace>);
  REQUIRED_FIELD(_characterLoading, Ref<CircleLoading>);
  FIELD(_buffPrefab, TemplateOf<BuffItem>);
  FIELD(_layoutCloseHeight, float) = 0;
  FIELD(_layoutWinHeight, float) = 0;
  FIELD(_layoutWinHeightDefault, float) = 0;

  Keep<Character> _character = makeObject<Character>();
  bool _isLoading = false;
  Ptr<HuntBoss> _info;
  Ptr<HuntPack> _data;
};

// All are beaten: the way to begin again.
class HuntBossCompleteBlock : public Component {
 public:
  COMPONENT(HuntBossCompleteBlock, Component);
  void Init(int secondsLeft, bool isFree, const std::function<void()>& clickResetAction);

 private:
  REQUIRED_FIELD(_expTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_resetPriceButton, Ref<Button>);
  REQUIRED_FIELD(_resetResPad, Ref<ResourcePad>);
};
