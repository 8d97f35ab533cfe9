#include "game/pvp/duels/duels_pages.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/player/main_pack.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/pvp/duels/duels_emblem.h"
#include "game/pvp/tops/top_answers.h"
#include "game/pvp/tops/top_menu.h"
#include "game/pvp/tops/top_reward_popup.h"
#include "game/shop/shelves/shop_slot.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(DuelsShopPage);
DESCRIBE_COMPONENT(DuelsTopsPage);

namespace {
// If the player's clan is at this place or further down, its row is also pinned below the list.
constexpr int firstPinnedPlace = 10;
}  // namespace

void DuelsShopPage::Init(const DuelsPack& data) {
  _seasonTimer->Init(data.SeasonExpTime());
  ShowGoods(data.shop_data);
}

Template DuelsShopPage::PrefabOf(AwardType type) const {
  switch (type) {
    case AwardType::clan_tokens: return _shopClanTokenSlotPrefab;
    case AwardType::tal_pcs: return _shopTalentShardsSlotPrefab;
    case AwardType::gadget_random:
    case AwardType::equipment_random: return _shopItemSlotPrefab;
    default: return GoodsPage::PrefabOf(type);
  }
}

void DuelsShopPage::InitSlot(IDuelShopSlot& slot, const Ptr<ShopDatum>& goods, const ShopAction::Goods& buy) {
  slot.InitBuyTrophies(goods, buy);
}

void DuelsTopsPage::Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data) {
  if (ShowsValidTop()) return;  // keeps the leaderboard that the player is reading

  _data = data;
  InitPage(main);
  InitMenu(_topMenu, {TopType::season, TopType::season_prev}, "main_menu");
  _topMenu->SetMenu(_startTop);  // only highlights the tab; OnOpen() requests the leaderboard
}

void DuelsTopsPage::SetClickTopReward(std::function<void(TopType, int)> action) {
  SetClickAward([this, action](TopType type) {
    // `_pack` is null if the request for the leaderboard has failed. The button for the rewards may still be
    // visible.
    if (_pack) action(type, _pack->season_id);
  });
}

// If the leaderboard of this season has no rating for the player's clan, fills in the clan's present rating.
void DuelsTopsPage::FillInOwnRating(TopPack& pack) const {
  bool isThisSeason = pack.TopType() == TopType::season;
  bool isMissing = isThisSeason && pack.my_value == 0 && _data->my_clan;
  if (isMissing) pack.my_value = static_cast<uint64_t>(std::max(_data->my_clan->rating, 0));
}

// Shows the leaderboard of this season or of the last one.
void DuelsTopsPage::DrawTop(const Ptr<TopPack>& pack) {
  ShowTimer(pack->GetSeasonExpTime());
  _topMenu->SetMenu(pack->TopType());
  ShowDescription(LocalizeKey::GetDuelsTopReview(pack->TopType()));
  show(_seasonText, true);
  _seasonText->SetValue(pack->season_id);
  show(_awardsButton, true);

  FillInOwnRating(*pack);
  int places = AppSettings::Global()->duels_season_top_places;
  ListOptions options{.shownPlaces = places, .rankedPlaces = places, .ownRowPinnedFrom = firstPinnedPlace};

  // While the season is running, the row of the player's clan also tells how many points the clan lacks for the
  // next better prize. For this, ShowClans() must know the prize of each place.
  bool isRunning = pack->TopType() == TopType::season;
  if (isRunning) {
    options.prizeOf = [](int place) { return AppSettings::Global()->GetDuelTokensByPlace(place); };
    options.goalKey = "Popup.Duels.goal_label";
  }
  ShowClans(pack, options);
  ShowOwnPrize(*pack);
}

// Shows what the place of the player's clan brings at the end of the season, or what it has brought.
void DuelsTopsPage::ShowOwnPrize(const TopPack& pack) {
  auto award = DuelsAwardOfPlace(OwnPlace());
  if (!award || !_ownPrize) return;

  bool isRunning = pack.TopType() == TopType::season;
  setText(_ownPrizeCaption,
          JsonLocalization::Localize(isRunning ? "Popup.Top.duel_prize_label" : "Popup.Top.duel_won_label"));
  _ownPrize->Init(*award, pack.season_id);
  show(_ownPrize, true);
}
