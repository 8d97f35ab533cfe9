// The shop tab and the leaderboards tab of DuelsPopup. The first tab is in duels_start_page.h.
#pragma once
#include "game/pvp/goods_page.h"
#include "game/pvp/tops/tops_page.h"

class LocalizedText;
struct DuelsPack;

// The shop. The player pays with trophies ("duel cups" on the screen).
class DuelsShopPage : public GoodsPage {
 public:
  COMPONENT(DuelsShopPage, GoodsPage);

  void Init(const DuelsPack& data);

 private:
  Template PrefabOf(AwardType type) const override;
  void InitSlot(IDuelShopSlot& slot, const Ptr<ShopDatum>& goods, const ShopAction::Goods& buy) override;

  FIELD(_shopClanTokenSlotPrefab, Template);
  FIELD(_shopTalentShardsSlotPrefab, Template);
  FIELD(_shopItemSlotPrefab, Template);
};

// The leaderboards of the clans, for this season and the last one.
class DuelsTopsPage : public TopsPage {
 public:
  COMPONENT(DuelsTopsPage, TopsPage);

  void Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data);
  // Sets the action that lists the rewards of a season. `season` is the season's number, such as 12.
  void SetClickTopReward(std::function<void(TopType type, int season)> action);

 private:
  void DrawTop(const Ptr<TopPack>& pack) override;
  void FillInOwnRating(TopPack& pack) const;
  void ShowOwnPrize(const TopPack& pack);

  REQUIRED_FIELD(_seasonText, Ref<LocalizedText>);
  REQUIRED_FIELD(_ownPrizeCaption, Ref<Label>);  // "Your clan would win", or after the season "Your clan won"
  Ptr<DuelsPack> _data;
};
