// The page of HuntPopup on which the player fights. It shows a list of all bosses, the player's buffs and hunt
// tokens, and his progress with the event's gloves.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup_page.h"

class Button;
class GlovesProgressBlock;
class HuntBossBlock;
class HuntBossCompleteBlock;
class ListScroller;
class PlayerBuffsBlock;
class ResourcePad;
class TimerItem;
struct HuntPack;
struct MainPack;

class HuntBattlePage : public PopupPage {
 public:
  COMPONENT(HuntBattlePage, PopupPage);

  // Fills the page. If the player still has to pick a buff, also opens HuntBuffsSelectPopup.
  void Init(const Ptr<HuntPack>& data, const Ptr<MainPack>& main);

  void OnOpen() override;
  void OnFront() override;
  void OnRefresh() override;

 private:
  void OfferBuffs();
  void OnBuffsPicked();
  void UpdateListBuff();
  void SetTokenButton();
  void ShowGloves();
  void CreateBossBlocks();
  void CreateCompleteBlock();
  void ShowRewardsOfNewRun();
  void OnClickReset();
  void ScrollToCurrent();
  float ScrollPositionOf(const Component& block) const;
  Ref<HuntBossBlock> GetBlockById(int id) const;

  // ---- The player's run, his buffs, and his progress with the gloves ----

  REQUIRED_FIELD(_expTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_buffsBlock, Ref<PlayerBuffsBlock>);
  REQUIRED_FIELD(_glovesProgress, Ref<GlovesProgressBlock>);

  // ---- The hunt tokens that the player can claim or buy ----

  REQUIRED_FIELD(_addHuntTokenPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_claimTokenButton, Ref<Button>);
  REQUIRED_FIELD(_buyTokenButton, Ref<Button>);
  REQUIRED_FIELD(_buyTokenPad, Ref<ResourcePad>);  // the price

  // ---- The list of bosses ----

  REQUIRED_FIELD(_bossContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_scrollRect, Ref<ListScroller>);
  FIELD(_bossBlockPrefab, TemplateOf<HuntBossBlock>);
  FIELD(_completeBlockPrefab, TemplateOf<HuntBossCompleteBlock>);
  FIELD(_viewAbove, float) = 0;               // the free space above a block to which the list scrolls
  Map<int, Ref<HuntBossBlock>> _blocks;       // by the id of the boss
  Ref<HuntBossCompleteBlock> _completeBlock;  // null until the player has beaten all bosses

  Ptr<HuntPack> _data;
  Ptr<MainPack> _main;
  Text _lastShownOffer;                       // the offered buffs for which HuntBuffsSelectPopup was opened last
};
