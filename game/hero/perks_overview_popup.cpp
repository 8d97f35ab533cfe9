#include "game/hero/perks_overview_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/items/item_rows.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/row_container.h"

DESCRIBE_COMPONENT(PerkSumsPopup);
DESCRIBE_COMPONENT(OverviewPerksPopup);
DESCRIBE_COMPONENT(BattleBannerPerksPopup);

void PerkSumsPopup::AddPerk(PerkSums& sums, const PerkSum& added) {
  auto sum = std::ranges::find(sums, added.type, &PerkSum::type);
  if (sum == sums.end()) {
    sums.push_back(added);
    return;
  }

  sum->value += added.value;
  sum->sources += ", " + added.sources;
}

void PerkSumsPopup::Clear() {
  _collected.clear();
  _uncollected.clear();
}

void PerkSumsPopup::ShowRows() {
  show(_collectedHeader, !_collected.empty());
  show(_collectedContainer, !_collected.empty());
  show(_uncollectedHeader, !_uncollected.empty());
  show(_uncollectedContainer, !_uncollected.empty());

  FillRows(*_collectedContainer, _collected, /*isCollected=*/true);
  FillRows(*_uncollectedContainer, _uncollected, /*isCollected=*/false);
}

// Adds a row for each perk. `isCollected` says whether the player has these perks. If not, the rows have a lock and
// show no value.
void PerkSumsPopup::FillRows(RowContainer& rows, const PerkSums& sums, bool isCollected) {
  rows.RemoveAll();
  for (const auto& sum : sums) {
    auto row = rows.Create<OverviewRowInfo>();
    row->SetIcon(IconSetting::Icons().perksIcon.Get(nameOf(sum.type)));
    row->SetText(LocalizeKey::GetBonusName(sum.type));
    row->SetReview(sum.sources);
    row->SetPercent(sum.value);
    row->ShowValue(isCollected);
    row->ShowTransparent(!isCollected);
    row->ShowCompare(false);

    auto sourceIcon = row->object().find("sourceIcon");  // only the rows of perks that the player has
    if (sourceIcon) showSprite(sourceIcon->get<Image>(), sum.picture);
  }
}

// Lists the perks of all gloves that the player owns. If several gloves have the same perk, their values are added
// up. A second list contains the perks that all other gloves have with one star, except for gloves that nobody can get.
void OverviewPerksPopup::Init(const Ptr<MainPack>& main, const GlovesSettingData& gloves) {
  Clear();
  for (const auto& entry : gloves.items) {
    if (!entry) continue;

    int stars = main->GetGloves(entry->id)->lvl;
    bool isOwned = stars >= 1;
    bool canBeOwned = isOwned || entry->IsOn();
    if (!canBeOwned) continue;

    int countedStars = isOwned ? stars : 1;
    Text name = LocalizeKey::GetGlovesName(entry->keyword);
    auto pictures = GloveInfo::GetGloves(entry->keyword);
    entry->ForEachBonuses(countedStars, [&](BonusesType type, int value) {
      if (isOwned) AddCollected(type, value, name, pictures ? pictures->icon : Sprite());
      else AddUncollected(type, value, name);
    });
  }
  ShowRows();
}

void BattleBannerPerksPopup::Init(const Ptr<MainPack>& main) {
  Clear();
  for (const auto& banner : main->banners) {
    // The player's state also contains banners that he has only looked at. They have no stars.
    bool isOwned = banner->lvl > 0;
    if (!isOwned) continue;

    auto info = AppSettings::Banners()->GetById(banner->id);
    if (!info) continue;
    auto pictures = BannerInfo::GetBanner(banner->id);
    AddCollected(info->Bonus(), info->GetBonusValue(banner->lvl), LocalizeKey::GetBannerName(banner->id),
                 pictures ? pictures->Icon() : Sprite());
  }
  ShowRows();
}
