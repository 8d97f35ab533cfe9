#include "game/map/places/map_ruby_mine_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/map/places/map_object_parts.h"
#include "game/map/places/map_panels.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(MapRubyMinePopup);

void MapRubyMinePopup::Init(const Ptr<Globalmap>& place) {
  _configData = place;
  _premiumSwitch->ClaimIndicator()->Add<MapRubyMineSignal>();
  UpdatePopup();
}

void MapRubyMinePopup::UpdatePopup() {
  _reviewText->setText(LocalizeKey::GetMapObjectReview(_configData->type_));
  _mapObjectPad->SetText(LocalizeKey::GetMapObjectName(_configData->type_));
  const auto& premium = MainServerData::Own()->premium;
  bool isOpen = premium && premium->HasPremium();
  bool hasRubies = premium && premium->ruby_amount > 0;
  show(_lockSwitch, !isOpen);
  show(_notPremiumSwitch, !isOpen);
  show(_premiumSwitch, isOpen);
  show(_rubiesLeftLabel, !isOpen && hasRubies);
  if (!isOpen) return;
  auto amount = static_cast<uint64_t>(std::max<int64_t>(premium->ruby_amount, 0));
  _premiumSwitch->Init(ResourceType::ruby, amount,
                       static_cast<uint64_t>(AppSettings::Global()->premium_ruby_mine_capacity));
  _premiumSwitch->ClaimButton()->setInteractable(amount != 0);
}

void MapRubyMinePopup::SetClickClaimRuby(const std::function<void(std::function<void(uint64_t)>)>& action) {
  auto claimed = [popup = Ref<MapRubyMinePopup>(this)](uint64_t rubies) {
    if (!popup) return;
    popup->_premiumSwitch->FlyToBar(rubies);
    popup->UpdatePopup();
  };
  setClick(_premiumSwitch->ClaimButton(), this, [action, claimed] { action(claimed); });
}

void MapRubyMinePopup::OnFront() { show(_mapObjectPad, true); }

void MapRubyMinePopup::OnBack() { show(_mapObjectPad, false); }
