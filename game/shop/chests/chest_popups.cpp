#include "game/shop/chests/chest_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/awards/chest_contents.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/player/main_pack.h"
#include "game/shop/chests/shop_chest_jewelry.h"
#include "game/ui/slots/slot_container.h"

DESCRIBE_COMPONENT(ChestInfoPopup);
DESCRIBE_COMPONENT(JewelryChestPopup);
DESCRIBE_COMPONENT(ScreenPremiumPopup);
DESCRIBE_COMPONENT(ChestPopup);

void ChestInfoPopup::Init(ChestType type, const Ptr<ChestPreviewPack>& preview) {
  _headerText->setText(LocalizeKey::GetChestName(type));
  showSprite(_chestImage, IconSetting::Icons().chestIcon.Get(type));
  _reviewText->setText(LocalizeKey::GetChestReview(type));
  ListChestContents(*_awardContainer, type, preview);
}

void JewelryChestPopup::Init(const Ptr<MainPack>& main) {
  _main = main;
  _chestPage->Init(main);
  _chestPage->ShowButtonCollection(false);

  useCloseButton = !HasFreeBox();
  PopupManager::ShowBackButton();
}

bool JewelryChestPopup::HasFreeBox() const { return _main->JewelryBox->free_open >= 1; }

void JewelryChestPopup::SetClickChestOpen(ShopAction::Box action) { _chestPage->SetClickChestOpen(std::move(action)); }

// This runs when the screens with the prizes have closed.
void JewelryChestPopup::OnFront() {
  if (_main && !HasFreeBox()) AllowClosing();
}

void ScreenPremiumPopup::Fill(const Ptr<AwardItem>& award) { _forXDaysLocalized->SetValue(award->Value()); }

void ChestPopup::Fill(const Ptr<AwardItem>& award) {
  showSprite(_IconImage, IconSetting::Icons().chestIcon.Get(award->ChestType));
  _nameText->setText(LocalizeKey::GetChestName(award->ChestType));
}

// The closed chest stays visible until the next screen, with the contents, has opened. Other award screens
// close before that.
void ChestPopup::WaitForTap() {
  run(AllowTap([this] {
    CallNext();
    if (isAlive()) Close();
  }));
}
