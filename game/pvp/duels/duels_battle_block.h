// The blocks in the middle of DuelsStartPage during a duel. DuelsBattleBlock shows the player's next rival. When
// the player has fought all his battles, DuelsFinishBlock shows his own hero instead.
#pragma once
#include "engine/scene/component.h"
#include "game/board/fighters/character.h"

class Button;
class CameraImage;
class IndicatorComponent;
class Label;
class LocalizedText;
class PlayerInfoBlock;
class ResourcePad;
class SquareButtons;
struct DuelsPack;
struct MainPack;

// Shows the next rival, and buttons to fight him, to replace him, and to weaken him. A weakened rival has less
// health and damage in this battle. The names SubHealth, SubHD and weaking_hd stand for this weakening.
class DuelsBattleBlock : public Component {
 public:
  using Done = std::function<void()>;
  using Purchase = std::function<void(Done redraw)>;  // buys something, and calls `redraw` afterwards
  COMPONENT(DuelsBattleBlock, Component);

  void Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data);

  void SetClickBattle(Done action);
  void SetClickChangeRival(Purchase action) { _clickChangeRivalAction = std::move(action); }
  void SetClickSubHealth(Purchase action) { _clickBuySubHealthAction = std::move(action); }
  void SetClickProfile(std::function<void(Text playerId)> action) { _clickProfileAction = std::move(action); }

 private:
  void SetRival();
  void InitChangeRival();
  void InitSubHealth();
  void ShowWeakening(bool isWeakened);
  void ShowStrength(const Ptr<MainPack>& rival, bool isWeakened);
  void SellSubHealth();
  Ptr<MainPack> RivalHero() const;
  void Buy(const Purchase& purchase, void (DuelsBattleBlock::*redraw)());

  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_infoBlock, Ref<PlayerInfoBlock>);
  REQUIRED_FIELD(_cameraImage, Ref<CameraImage>);
  REQUIRED_FIELD(_changeRivalButton, Ref<Button>);
  REQUIRED_FIELD(_changeRivalResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_freeChangeRivalButton, Ref<Button>);
  REQUIRED_FIELD(_playCount, Ref<Label>);
  REQUIRED_FIELD(_subHealthPriceButton, Ref<Button>);
  REQUIRED_FIELD(_subHealthResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_subHealthLabelLocalized, Ref<LocalizedText>);
  REQUIRED_FIELD(_subHealthLabelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_winTrophy, Ref<Label>);
  REQUIRED_FIELD(_playerButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_nickButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_battleIndicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_weakingHdText, Ref<LocalizedText>);
  Keep<Character> _character = makeObject<Character>();
  Purchase _clickChangeRivalAction, _clickBuySubHealthAction;
  std::function<void(Text)> _clickProfileAction;
  Ptr<DuelsPack> _data;
  Ptr<MainPack> _main;
};

// The player's own hero, and the number of won battles.
class DuelsFinishBlock : public Component {
 public:
  COMPONENT(DuelsFinishBlock, Component);

  void Init(const MainPack& main, const DuelsPack& data);
  // Starts the hero's animation. Call this when the page becomes visible again.
  void SetAnimation();

 private:
  REQUIRED_FIELD(_cameraImage, Ref<CameraImage>);
  REQUIRED_FIELD(_playCount, Ref<Label>);
  REQUIRED_FIELD(_victoryText, Ref<LocalizedText>);  // tells what the clan gets if it wins the duel
  Keep<Character> _character = makeObject<Character>();
};
