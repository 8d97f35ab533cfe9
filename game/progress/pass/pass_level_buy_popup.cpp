/*
 * Fills the purchase popup from two sources: Init reads the player's state from
 * MainServerData::Own(), while ShowPrizes uses the state and levels passed to it. Both take the
 * level from NextPassLevel, so the header and the prizes match only if both states have the same
 * pass level.
 */
#include "game/progress/pass/pass_level_buy_popup.h"

#include "engine/draw/label.h"
#include "engine/ui/button.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/localized_text.h"
#include "game/core/call.h"
#include "game/player/main_pack.h"
#include "game/player/main_server_data.h"
#include "game/progress/pass/pass_main_block.h"
#include "game/progress/pass/pass_requests.h"
#include "game/progress/pass/pass_rows.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(PassLevelBuyPopup);

void PassLevelBuyPopup::Init() {
  const auto& pass = *MainServerData::Own()->battlepass;
  ShowPassLevel(*_levelText, pass);
  show(_advancedSwitch, pass.HasAdvanced());
  show(_luxurySwitch, pass.HasLuxury());
  _headerText->SetValue(NextPassLevel(pass));
  _pricePad->Init(ResourceType::ruby, AppSettings::Global()->battlepass_levelup_buy_ruby);
  // The lambda reads `_buyAction` only when it runs, so OnBuyClick may set the action after Init.
  ResourceButton::Create(_priceButton, _pricePad, [this] { CallIfSet(_buyAction); });
}

void PassLevelBuyPopup::ShowPrizes(const MainPack& main, const BattlepassListPack& levels) {
  int level = NextPassLevel(*main.battlepass);
  auto entry = AppSettings::Battlepass()->GetByLevel(level);
  // A level that the configuration doesn't contain leaves the prizes as they were.
  if (entry) _prizes->Init(main, *entry, levels.GetByLevel(level));
}
