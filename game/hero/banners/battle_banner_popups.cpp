#include "game/hero/banners/battle_banner_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/core/call.h"
#include "game/core/while_alive.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/banners/battle_banner_perk_block.h"
#include "game/hero/banners/battle_banner_slot.h"
#include "game/hero/sheet/hero_page.h"
#include "game/player/main_pack.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(BattleBannerInfoPopup);
DESCRIBE_COMPONENT(BattleBannerPopup);

namespace {
bool IsOwnedAndLoaded(const BannerData& banner) {
  return banner.lvl > 0 && BannerInfo::GetBanner(banner.id) != nullptr;
}
}  // namespace

void BattleBannerInfoPopup::Init(const Ptr<MainPack>& main, const BannerData& data) {
  _main = main;
  SetCharacter(data.id);
  _perkBlock->Init(main, data.id);
  if (!IsOwnHero(*main)) CompareWithOwn(data.id);
}

// Says whose banner it is, and how many stars the player's own one has. If the list of perks has a row for these stars,
// it is marked. Otherwise, a text below the list tells them.
void BattleBannerInfoPopup::CompareWithOwn(int bannerId) {
  setText(_titleText, JsonLocalization::Localize("Popup.Banner.owner_header", {_main->profile->nick}));

  int ownStars = MainServerData::Own()->GetBannerById(bannerId)->lvl;
  Text ownedText = JsonLocalization::Localize("Popup.Banner.own_stars_label", {ownStars});
  Text missingText = JsonLocalization::Localize("Popup.Banner.own_missing_label");
  setText(_ownText, ownStars > 0 ? ownedText : missingText);

  bool isMarkedInList = _perkBlock->MarkOwnStars(ownStars);
  show(_ownText, !isMarkedInList);
}

void BattleBannerInfoPopup::SetCharacter(int bannerId) {
  auto equipment = _main->GetWearingEquipment(/*visibleOnly=*/true);
  _spawner->Init(_character, _main->profile->Skin(), equipment, _main->profile->GlovesId(), bannerId);
}

void BattleBannerPopup::Init(const Ptr<MainPack>& main) {
  _main = main;
  SetCharacter(main->profile->banner_id);
  InitBannerSlots();
  setClick(_perksButton, this, [this] { CallIfSet(_clickPerksAction); });
}

void BattleBannerPopup::AfterEquip() {
  InitBannerSlots();
  SetCharacter(_main->profile->banner_id);
}

// Creates a slot for each banner that the player owns, and selects the banner that his hero carries.
void BattleBannerPopup::InitBannerSlots() {
  _slots.clear();
  _container->destroyChildren();

  auto carriedBanner = _main->EqipedBanner();
  InitCarriedSlot(carriedBanner);
  for (const auto& banner : _main->banners) {
    if (banner != carriedBanner && IsOwnedAndLoaded(*banner)) CreateSlot(banner);
  }

  if (_slots.empty()) return;
  int selectedId = carriedBanner ? carriedBanner->id : _slots.front().first;
  OnSelectSlot(selectedId);
}

// Fills the slot for the carried banner, which stands apart from the others. If `banner` is null, the slot stays
// empty, without the tick and the text around it.
void BattleBannerPopup::InitCarriedSlot(const Ptr<BannerData>& banner) {
  _equipSlot->Init(banner, /*isNextLevel=*/false);
  show(_carriedMark, banner != nullptr);
  if (banner) AddSlot(_equipSlot, banner->id);
}

void BattleBannerPopup::CreateSlot(const Ptr<BannerData>& banner) {
  auto slot = _slotPrefab.instantiate(_container);
  slot->Init(banner, /*isNextLevel=*/false);
  slot->ShowNotification(SaveIndicatorSettingData::HasBanner(banner->id));
  AddSlot(slot, banner->id);
}

void BattleBannerPopup::AddSlot(const Ref<BattleBannerSlot>& slot, int id) {
  slot->SelectAction.set(this, [this, id](Ref<ISlot>) { OnSelectSlot(id); });
  _slots.emplace_back(id, slot);
}

// Shows the selected banner and its perk.
void BattleBannerPopup::OnSelectSlot(int id) {
  ShowBanner(id);
  MarkSelected(id);

  bool isCarried = _main->profile->banner_id == id;
  show(_eqipedSwitch, isCarried);
  show(_eqipButtonSwitch, !isCarried);
  show(_carriedName, !isCarried);

  _perkBlock->Init(_main, id);
  _perkBlock->SetClickEquip([this, id] { OnClickEquip(id); });
}

// Marks the slot of this banner as selected, and removes its red dot, because the player has seen the banner now.
void BattleBannerPopup::MarkSelected(int id) {
  for (const auto& [bannerId, slot] : _slots) {
    bool isSelected = bannerId == id;
    slot->SetSelect(isSelected);
    if (isSelected) slot->ShowNotification(false);
  }
  SaveIndicatorSettingData::DeleteBanner(id);  // from the list of new banners, which have a red dot
}

// Shows this banner beside the hero, so that the player sees it before he chooses it.
void BattleBannerPopup::ShowBanner(int id) {
  auto info = BannerInfo::GetBanner(id);
  if (info && _character->Body()) _character->SetBanner(info);
}

void BattleBannerPopup::OnClickEquip(int id) {
  bool isCarried = _main->profile->banner_id == id;
  if (isCarried || !_clickEquipAction) return;

  _clickEquipAction(id, WhileAlive(this, &BattleBannerPopup::AfterEquip));
}
