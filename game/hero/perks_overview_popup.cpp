#include "game/hero/perks_overview_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/hero/items/item_rows.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/row_container.h"

DESCRIBE_COMPONENT(PerkSumsPopup);
DESCRIBE_COMPONENT(OverviewPerksPopup);
DESCRIBE_COMPONENT(BattleBannerPerksPopup);

void PerkSumsPopup::Add(Sums& sums, BonusesType type, int value) {
  auto known = std::ranges::find(sums, type, &Sums::value_type::first);
  if (known == sums.end()) sums.emplace_back(type, value);
  else known->second += value;
}

void PerkSumsPopup::Clear() {
  _collected.clear();
  _uncollected.clear();
}

void PerkSumsPopup::ShowRows() {
  show(_collectedHeader, !_collected.empty());
  show(_uncollectedHeader, !_uncollected.empty());
  Fill(*_collectedContainer, _collected, true);
  Fill(*_uncollectedContainer, _uncollected, false);
}

void PerkSumsPopup::Fill(RowContainer& rows, const Sums& sums, bool isCollected) {
  rows.RemoveAll();
  for (const auto& [type, sum] : sums) {
    auto row = rows.Create<OverviewRowInfo>();
    row->SetIcon(IconSetting::Icons().perksIcon.Get(nameOf(type)));
    row->SetText(LocalizeKey::GetBonusName(type));
    row->SetPercent(sum);
    row->ShowValue(isCollected);
    row->ShowTransparent(!isCollected);
    row->ShowCompare(false);
  }
}

void OverviewPerksPopup::Init(const Ptr<MainPack>& main, const GlovesSettingData& gloves) {
  Clear();
  for (const auto& pair : gloves.items) {
    if (!pair) continue;
    int level = main->GetGloves(pair->id)->lvl;
    pair->ForEachBonuses(level, [&](BonusesType type, int value) {
      level < 1 ? AddUncollected(type, value) : AddCollected(type, value);
    });
  }
  ShowRows();
}

// A banner that was only looked at has a record too, without a star.
void BattleBannerPerksPopup::Init(const Ptr<MainPack>& main) {
  Clear();
  for (const auto& banner : main->banners) {
    auto info = banner->lvl > 0 ? AppSettings::Banners()->GetById(banner->id) : nullptr;
    if (info) AddCollected(info->Bonus(), info->GetBonusValue(banner->lvl));
  }
  ShowRows();
}
