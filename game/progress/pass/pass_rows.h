// The rows in the popup of the battle pass: BattlePassRewardRow shows one level with its three prizes, and
// BattlePassCoinsRewardRow stands for all levels after the base levels. Each of these later levels has a single
// prize, which is free. You can set the actions of a row before or after Init.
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
struct Battlepass;
struct BattlepassListPack;
struct BattlepassTmplDefault;
struct CollectionPiece;
struct MainPack;

using PassCollectAction = std::function<void(BattlePassType type, int level)>;

// The place for one prize in a BattlePassRewardRow.
class PassTierPlace : public Component {
 public:
  COMPONENT(PassTierPlace, Component);

  FIELD(tier, BattlePassType) = BattlePassType::none;
  REQUIRED_FIELD(container, Ref<SceneObject>);
  REQUIRED_FIELD(nameText, Ref<Label>);
  REQUIRED_FIELD(lockedNameText, Ref<Label>);              // the same name, while the player doesn't own the tier
  REQUIRED_FIELD(collectButton, Ref<Button>);
  REQUIRED_FIELD(waiting, List<Ref<SceneObject>>);         // visible while the player can collect the prize
  FIELD(lockedSwitch, List<Ref<SceneObject>>);             // visible while the player doesn't own the tier
  FIELD(collectedSwitch, Ref<SceneObject>);                // visible if the player has collected the prize
};

class BattlePassRewardRow : public Component {
 public:
  COMPONENT(BattlePassRewardRow, Component);

  // `configLevel` is the level in the configuration file, with the prizes for everybody. `serverLevel` is the same
  // level in the server's answer, with what is different for this player. It may be null.
  void Init(const MainPack& main, const BattlepassTmplDefault& configLevel,
            const Ptr<BattlepassTmplDefault>& serverLevel);
  void OnBuyLevelClick(std::function<void()> action);
  void OnCollectClick(PassCollectAction action) { _collectAction = std::move(action); }

 private:
  void ShowTier(const PassTierPlace& place, const MainPack& main, const BattlepassTmplDefault& configLevel,
                const Ptr<BattlepassTmplDefault>& serverLevel);
  Ref<ResourceSlot> CreateSlot(const PassTierPlace& place, const MainPack& main,
                               const BattlepassTmplDefault& configLevel, const Ptr<BattlepassTmplDefault>& serverLevel);
  Task<> ShowJewel(Ref<ResourceSlot> slot, CollectionPiece piece);

  REQUIRED_FIELD(_tiers, List<Ref<PassTierPlace>>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_lockSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_dividerSwitch, Ref<SceneObject>);  // the highlight of the next level, with the button to buy it
  REQUIRED_FIELD(_buyLevelButton, Ref<Button>);
  REQUIRED_FIELD(_levelPricePad, Ref<ResourcePad>);
  FIELD(_buyLevelText, Ref<LocalizedText>);          // names the level

  Map<BattlePassType, Ref<ResourceSlot>> _slots;
  PassCollectAction _collectAction;
};

class BattlePassCoinsRewardRow : public Component {
 public:
  COMPONENT(BattlePassCoinsRewardRow, Component);

  void Init(const MainPack& main, const BattlepassListPack& data);
  void OnCollectClick(PassCollectAction action) { _collectAction = std::move(action); }

 private:
  void ShowProgress(const Battlepass& pass, const BattlepassListPack& data);
  void ShowPrize(const BattlepassListPack& data, int level, bool canCollect);

  REQUIRED_FIELD(_collectButton, Ref<Button>);
  REQUIRED_FIELD(_lockSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_progressSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_progressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_slotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_lockText, Ref<LocalizedText>);
  REQUIRED_FIELD(_headerText, Ref<Label>);  // says from which level on there are coins
  REQUIRED_FIELD(_levelText, Ref<Label>);   // the level whose prize is shown
  REQUIRED_FIELD(_reachedSwitch, Ref<SceneObject>);  // visible if the player has reached this level

  PassCollectAction _collectAction;
};
