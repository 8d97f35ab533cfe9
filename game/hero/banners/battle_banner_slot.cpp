#include "game/hero/banners/battle_banner_slot.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/core/call.h"
#include "game/core/next_after.h"
#include "game/core/while_alive.h"
#include "game/hero/banners/banner_info.h"
#include "game/player/progress_data.h"
#include "game/ui/slots/stars_level_pad.h"

DESCRIBE_COMPONENT(BattleBannerSlot);

void BattleBannerSlot::Init(const Ptr<BannerData>& data, bool isNextLevel) {
  ShowButtonVisibility(false);
  SetSelect(false);
  int level = !data ? 0 : isNextLevel ? NextAfter(data->lvl) : data->lvl;
  auto info = level >= 1 && AppSettings::Banners()->GetById(data->id) ? BannerInfo::GetBanner(data->id) : nullptr;
  if (info) {
    SetIcon(info->Icon());
    _levelPad->SetLevel(level);
  }
  _levelPad->Show(info != nullptr);
  show(_activeSwitch, info != nullptr);
  SetEmpty(!info);
}

void BattleBannerSlot::ShowButtonVisibility(bool state) { show(_visibilityButton, state); }

void BattleBannerSlot::SetClickVisibility(std::function<void(Answered)> action) {
  Answered answered = WhileAlive(this, &BattleBannerSlot::SetVisibility);
  setClick(_visibilityButton, this, [action, answered] { CallIfSet(action, answered); });
}

void BattleBannerSlot::SetVisibility(bool state) {
  show(_visOpenSwitch, state);
  show(_visCloseSwitch, !state);
}
