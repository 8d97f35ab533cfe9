#include "game/progress/pass/pass_level_buy_popup.h"

#include "engine/ui/button.h"
#include "game/config/app_settings.h"
#include "game/core/call.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(PassLevelBuyPopup);

void PassLevelBuyPopup::Init() {
  _pricePad->Init(ResourceType::ruby, AppSettings::Global()->battlepass_levelup_buy_ruby);
  ResourceButton::Create(_priceButton, _pricePad, [this] { CallIfSet(_buyAction); });
}
