// The popups that the player sees before a battle in the arena. ArenaController opens them, calls Init, and sets
// what their buttons do.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class Character;
class Label;
class LocalizedText;
class PlayerInfoBlock;
class PlayerSpawner;
class ResourcePad;
struct ArenaPack;
struct MainPack;

// Shows the player and the rival side by side, and what the player can win and lose. The player can also buy more
// health and damage for this battle.
class ArenaStartBattlePopup : public Popup {
 public:
  using Done = std::function<void()>;
  COMPONENT(ArenaStartBattlePopup, Popup);

  void Init(const Ptr<MainPack>& main, const Ptr<ArenaPack>& data, const Text& idEnemy);
  void SetClickBattle(Done action) { _clickBattleAction = std::move(action); }
  void SetClickCompare(Done action);  // opens the page about the rival's hero
  // Sets the action of the button that sells more health and damage. The action must call `complete` at the end,
  // even if the player hasn't bought anything.
  void SetClickAddHealth(std::function<void(Done complete)> action) { _clickBuyAddHealthAction = std::move(action); }
  void OnRefresh() override { InitAddHealth(); }

 private:
  void InitCharacters();
  void InitAddHealth();
  void OfferAddHealth();
  void OfferVideo(int64_t videosPerDay, const Done& buy);
  void BuyAddHealth();

  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_battleResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_upHealthLabelLocalized, Ref<LocalizedText>);
  REQUIRED_FIELD(_playerBlock, Ref<PlayerInfoBlock>);
  REQUIRED_FIELD(_enemyBlock, Ref<PlayerInfoBlock>);
  REQUIRED_FIELD(_compareButton, Ref<Button>);
  REQUIRED_FIELD(_ratingWinText, Ref<Label>);
  REQUIRED_FIELD(_ratingLoseText, Ref<Label>);
  FIELD(_valorMarksText, Ref<Label>);
  REQUIRED_FIELD(_addHealthLabelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_addHealthAdsButton, Ref<Button>);
  REQUIRED_FIELD(_addHealthPriceButton, Ref<Button>);
  REQUIRED_FIELD(_addHealthResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_addHealthLabelLocalized, Ref<LocalizedText>);
  REQUIRED_FIELD(_playerSpawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_enemySpawner, Ref<PlayerSpawner>);

  Done _clickBattleAction;
  std::function<void(Done)> _clickBuyAddHealthAction;
  Keep<Character> _playerCharacter, _enemyCharacter;
  Ptr<MainPack> _main, _enemyMain;
  Ptr<ArenaPack> _data;
};

// Shown instead of ArenaPopup if the player has no league yet. His first battle is against the arena's master.
class ArenaStartFirst : public Popup {
 public:
  COMPONENT(ArenaStartFirst, Popup);

  void Init(const MainPack& main);
  void SetClickBattle(std::function<void()> action) { _clickBattleAction = std::move(action); }

 private:
  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_battleSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_lowLevelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_infoLevelLocalized, Ref<LocalizedText>);
  REQUIRED_FIELD(_masterSpawner, Ref<PlayerSpawner>);
  FIELD(_masterSkin, Text);
  std::function<void()> _clickBattleAction;
  Keep<Character> _master;
};
