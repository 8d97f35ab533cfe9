// The first tab of ArenaPopup. It shows the player's league and rivals. Here the player starts battles, gets
// tickets, and replaces the rivals by new ones.
#pragma once
#include "engine/template/template.h"
#include "game/core/enums.h"
#include "game/ui/popups/popup_page.h"

class Button;
class Character;
class Label;
class LeagueProgress;
class PlayerSpawner;
class ResourcePad;
class SquareButtons;
class TimerItem;
struct ArenaPack;
struct MainPack;

// Shows a rival, and a card with the rating that the player can win or lose in the fight. After the fight, the
// card shows its result.
class ArenaPlayerBlock : public Component {
 public:
  COMPONENT(ArenaPlayerBlock, Component);

  // `league` is the player's league, which decides how much rating the fight can bring.
  // `clickButtonAction` starts the fight.
  void Init(const Ptr<MainPack>& rival, int league, std::function<void()> clickButtonAction);
  void SetClickProfile(std::function<void()> action);
  void DeInit() { object().destroy(); }

  void activated() override { SetPlayer(); }

 private:
  void ShowStrength();
  void ShowResult();
  void SetPlayer();  // shows the rival's hero
  void ShowBeaten();

  REQUIRED_FIELD(_fightButton, Ref<Button>);
  REQUIRED_FIELD(_playerButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_nickText, Ref<Label>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);

  // --- Shown before the fight ---

  REQUIRED_FIELD(_battleSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_healthText, Ref<Label>);  // the rival's health
  REQUIRED_FIELD(_damageText, Ref<Label>);
  REQUIRED_FIELD(_ratingWinText, Ref<Label>);
  REQUIRED_FIELD(_ratingLoseText, Ref<Label>);
  REQUIRED_FIELD(_valorMarksSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_valorMarksText, Ref<Label>);

  // --- Shown after the fight ---

  REQUIRED_FIELD(_winSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_ratingWinText2, Ref<Label>);
  REQUIRED_FIELD(_loseSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_ratingLoseText2, Ref<Label>);

  Keep<Character> _character;  // the rival's hero
  Ptr<MainPack> _rival;
};

class ArenaFightPage : public PopupPage {
 public:
  using BuyAction = std::function<void(ResourceType currency, std::function<void()> complete)>;
  COMPONENT(ArenaFightPage, PopupPage);

  void Init(const Ptr<ArenaPack>& data, const Ptr<MainPack>& main);
  // Shows the rivals, and the button that replaces them. Call this when the rivals have changed. `data` is the
  // new state of the arena.
  void InitPlayers(const Ptr<ArenaPack>& data);

  void SetClickBattle(std::function<void(Text rivalId)> action) { _clickBattleAction = std::move(action); }
  void SetClickProfile(std::function<void(Text rivalId)> action) { _clickProfileAction = std::move(action); }
  // `action` must replace the rivals. `currency` is `ruby`, or `free` if the player needn't pay.
  void SetClickReroll(std::function<void(ResourceType currency)> action) { _rerollAction = std::move(action); }
  // `action` must buy tickets, and then call `complete`.
  void SetClickBuyTickets(BuyAction action) { _clickBuyTickets = std::move(action); }

  void OnFront() override { InitBuyTickets(); }

 private:
  void InitReroll();
  void SellReroll(int secondsUntilFree);
  void InitBuyTickets();
  void OfferFreeTickets();
  void SellTickets();
  void OnMidnight();
  void BuyTickets(ResourceType currency);

  REQUIRED_FIELD(_leagueProgress, Ref<LeagueProgress>);
  FIELD(_playerBlockPrefab, TemplateOf<ArenaPlayerBlock>);
  REQUIRED_FIELD(_playerBlockContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_freeTicketsButton, Ref<Button>);
  REQUIRED_FIELD(_buyTicketsButton, Ref<Button>);
  REQUIRED_FIELD(_buyTicketsResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_freeTicketTimerItem, Ref<TimerItem>);
  REQUIRED_FIELD(_countTicketsResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyRerollButton, Ref<Button>);
  REQUIRED_FIELD(_rerollResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_rerollFreeButton, Ref<Button>);
  REQUIRED_FIELD(_rerollTimerItem, Ref<TimerItem>);

  List<Ref<ArenaPlayerBlock>> _playerBlocks;
  std::function<void(Text)> _clickBattleAction, _clickProfileAction;
  std::function<void(ResourceType)> _rerollAction;
  BuyAction _clickBuyTickets;
  Ptr<ArenaPack> _data;
  Ptr<MainPack> _main;
};
