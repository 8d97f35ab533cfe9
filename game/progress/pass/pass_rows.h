// The rows of the season pass: a level with its three prizes, and the one row that stands for all levels beyond those.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Button;
class Label;
class LocalizedText;
class ProgressBar;
class ResourcePad;
class ResourceSlot;
class SlotContainer;
struct BattlepassListPack;
struct BattlepassTmplDefault;
struct MainPack;

using PassCollectAction = std::function<void(BattlePassType type, int level)>;

// One line's place in a row.
class PassTierPlace : public Component {
 public:
  COMPONENT(PassTierPlace, Component);

  FIELD(tier, BattlePassType) = BattlePassType::none;
  REQUIRED_FIELD(container, Ref<SceneObject>);
  REQUIRED_FIELD(collectButton, Ref<Button>);
  REQUIRED_FIELD(waiting, List<Ref<SceneObject>>);         // shown while the prize can be claimed
};

class BattlePassRewardRow : public Component {
 public:
  COMPONENT(BattlePassRewardRow, Component);

  // `info` is the file's entry of the level, `data` the server's, or none.
  void Init(const MainPack& main, const BattlepassTmplDefault& info, const Ptr<BattlepassTmplDefault>& data);
  void OnBuyLevelClick(std::function<void()> action);
  void OnCollectClick(PassCollectAction action) { _collectAction = std::move(action); }

 private:
  void ShowTier(const PassTierPlace& place, const MainPack& main, const BattlepassTmplDefault& info,
                const Ptr<BattlepassTmplDefault>& data);
  Task<> ShowJewel(Ref<ResourceSlot> slot, Text theme, Text key);

  REQUIRED_FIELD(_tiers, List<Ref<PassTierPlace>>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_lockSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_dividerSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_buyLevelButton, Ref<Button>);
  REQUIRED_FIELD(_levelPricePad, Ref<ResourcePad>);

  Map<BattlePassType, Ref<ResourceSlot>> _slots;
  PassCollectAction _collectAction;
};

class BattlePassCoinsRewardRow : public Component {
 public:
  COMPONENT(BattlePassCoinsRewardRow, Component);

  void Init(const MainPack& main, const BattlepassListPack& data);
  void OnCollectClick(PassCollectAction action) { _collectAction = std::move(action); }

 private:
  void ShowPrize(const BattlepassListPack& data, int level, bool canCollect);

  REQUIRED_FIELD(_collectButton, Ref<Button>);
  REQUIRED_FIELD(_lockSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_progressSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_lockText, Ref<LocalizedText>);

  PassCollectAction _collectAction;
};
