#include "game/hero/banners/battle_banner_perk_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/find.h"
#include "game/hero/jewelry/collection_piece.h"
#include "game/hero/trophies.h"
#include "game/player/main_server_data.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/slots/stars_level_pad.h"
#include "game/ui/widgets/row_info.h"

DESCRIBE_COMPONENT(BattleBannerPerkItem);
DESCRIBE_COMPONENT(BattleBannerPerkBlock);

void BattleBannerPerkItem::Init(int level, BonusesType bonus, int value) {
  _levelPad->SetLevel(level);
  _rowInfo->SetIcon(IconSetting::Icons().perksIcon.Get(nameOf(bonus)));
  _rowInfo->SetValueText(nameOf(bonus), value);
}

void BattleBannerPerkItem::SetLock(bool state) {
  show(_switchLock, state);
  show(_switchComplete, !state);
}

// Shows the name of the banner, and its perk at each number of stars.
void BattleBannerPerkBlock::Init(const Ptr<MainPack>& main, int id) {
  setText(_nameText, LocalizeKey::GetBannerName(id));
  ShowSource(id);
  setClick(_equipButton, this, [this] { CallIfSet(_clickEquipAction); });
  _container->destroyChildren();
  _rows.clear();

  int currentStars = main->GetBannerById(id)->lvl;
  auto info = AppSettings::Banners()->GetById(id);
  bool hasPerk = info && info->Bonus() != BonusesType::none;
  if (hasPerk) AddRows(*info, currentStars);
}

// Adds a row for the perk that the banner has now, and one for its perk with each further star.
void BattleBannerPerkBlock::AddRows(const BannerItem& info, int currentStars) {
  int firstRowStars = std::max(currentStars, 1);
  for (int stars = firstRowStars; stars <= mostStars; ++stars) {
    int value = info.GetBonusValue(stars);
    if (value == 0) continue;

    const auto& rowPrefab = stars == currentStars ? _currentItemPrefab : _itemPrefab;
    auto row = rowPrefab.instantiate(_container);
    row->Init(stars, info.Bonus(), value);
    row->SetLock(stars != currentStars);
    _rows[stars] = row;
  }
}

bool BattleBannerPerkBlock::MarkOwnStars(int stars) {
  auto row = _rows.find(stars);
  if (row == _rows.end()) return false;

  show(row->second->object().find("ownMark"), true);
  return true;
}

// Shows where the player wins the next star of his own banner, if there is one. Some banners are the reward for a
// complete collection of jewels. The Kite Fair, which is the spin event, has the others.
void BattleBannerPerkBlock::ShowSource(int id) {
  auto& own = *MainServerData::Own();
  bool hasAllStars = own.GetBannerById(id)->lvl >= mostStars;
  show(_sourceSwitch, !hasAllStars);

  auto collection = FindFirst(AppSettings::Global()->jewelry_collection_list, &JewelryCollectionData::banner_id, id);
  _loading.cancel();  // the pictures of the banner that was shown before
  _loading = {};
  _jewelsSwitch->setActive(collection != nullptr);
  if (!collection) return _sourceText->setText(JsonLocalization::Localize("Popup.Banner.fair_label"));

  // The banner can be another player's, but the jewels are always the player's own.
  auto pieces = CollectionPiece::AllOf(collection->keyword, _jewels.size());
  size_t ownedCount = 0;
  for (size_t i = 0; i < pieces.size(); ++i) {
    bool isOwned = own.IsCollectionDone(*collection) || own.HasCollectionJewelry(collection->keyword, pieces[i].key);
    if (isOwned) ++ownedCount;
    run(ShowPiece(_jewels[i], pieces[i], isOwned, _loading));
  }
  _sourceText->setText(JsonLocalization::Localize("Popup.Banner.jewels_label", {ownedCount, pieces.size()}));
}

Text PerkOfBanner(int id, int stars) {
  auto info = AppSettings::Banners()->GetById(id);
  return info ? LocalizeKey::GetBonusDescription(nameOf(info->Bonus()), info->GetBonusValue(stars)) : "";
}
