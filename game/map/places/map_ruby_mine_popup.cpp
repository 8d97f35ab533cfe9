#include "game/map/places/map_ruby_mine_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/while_alive.h"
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
  bool hasPremium = premium && premium->HasPremium();
  auto rubies = premium ? premium->ruby_amount : 0;

  show(_premiumSwitch, hasPremium);
  if (hasPremium) ShowRubies(rubies);

  show(_lockSwitch, !hasPremium);
  show(_notPremiumSwitch, !hasPremium);  // explains how to open the mine
  _closedText->SetValue(AppSettings::Global()->premium_ruby_mine_capacity);
  show(_emptySwitch, !hasPremium && rubies <= 0);

  // If premium has ended, the mine may still contain rubies. The label explains how to claim them.
  show(_rubiesLeftLabel, !hasPremium && rubies > 0);
  _rubiesLeftLabel->object().get<LocalizedText>()->SetValue(rubies);
}

void MapRubyMinePopup::ShowRubies(int64_t amount) {
  auto rubies = static_cast<uint64_t>(std::max<int64_t>(amount, 0));
  auto capacity = static_cast<uint64_t>(AppSettings::Global()->premium_ruby_mine_capacity);
  _premiumSwitch->Init(ResourceType::ruby, rubies, capacity);
  _premiumSwitch->ClaimButton()->setInteractable(rubies != 0);
}

void MapRubyMinePopup::SetClickClaimRuby(const std::function<void(std::function<void(uint64_t)>)>& action) {
  auto claimed = WhileAlive(this, &MapRubyMinePopup::ShowClaimed);
  setClick(_premiumSwitch->ClaimButton(), this, [action, claimed] { action(claimed); });
}

void MapRubyMinePopup::ShowClaimed(uint64_t rubies) {
  _premiumSwitch->FlyToBar(rubies);
  UpdatePopup();
}

void MapRubyMinePopup::OnFront() { show(_mapObjectPad, true); }

void MapRubyMinePopup::OnBack() { show(_mapObjectPad, false); }
