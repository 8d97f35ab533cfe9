// The run itself: the bosses one below the other, the player's perks above them, his tokens and his gloves below.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup_page.h"

class Button;
class GlovesProgressBlock;
class HuntBossBlock;
class HuntBossCompleteBlock;
class ListGlide;
class PlayerBuffsBlock;
class ResourcePad;
class TimerItem;
struct HuntPack;
struct MainPack;

class HuntBattlePage : public PopupPage {
 public:
  COMPONENT(HuntBattlePage, PopupPage);

  // Opens the picker when perks are on offer and none is taken yet.
  void Init(const Ptr<HuntPack>& data, const Ptr<MainPack>& main);

  void OnOpen() override;
  void OnFront() override;
  void OnRefresh() override;

 private:
  void OfferBuffs();
  void UpdateListBuff();
  void SetTokenButton();
  void ShowGloves();
  void CreateBossBlocks();
  void OnClickReset();
  void ScrollToCurrent();
  Ref<HuntBossBlock> GetBlockById(int id) const;

  REQUIRED_FIELD(_bossContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_scrollRect, Ref<ListGlide>);
  REQUIRED_FIELD(_expTimer, Ref<TimerItem>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_addHuntTokenPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyTokenPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buyTokenButton, Ref<Button>);
  REQUIRED_FIELD(_claimTokenButton, Ref<Button>);
  REQUIRED_FIELD(_buffsBlock, Ref<PlayerBuffsBlock>);
  REQUIRED_FIELD(_glovesProgress, Ref<GlovesProgressBlock>);
  FIELD(_bossBlockPrefab, TemplateOf<HuntBossBlock>);
  FIELD(_completeBlockPrefab, TemplateOf<HuntBossCompleteBlock>);
  FIELD(_viewAbove, float) = 0;            // so much of the storey above stays in view

  Map<int, Ref<HuntBossBlock>> _blocks;
  Ref<HuntBossCompleteBlock> _completeBlock;
  Ptr<HuntPack> _data;
  Ptr<MainPack> _main;
  Text _offeredBuffs;
};
