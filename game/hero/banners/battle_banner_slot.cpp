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

namespace {
// Returns the number of stars that the slot shows.
int ShownLevel(const Ptr<BannerData>& data, bool isNextLevel) {
  if (!data) return 0;
  return isNextLevel ? NextAfter(data->lvl) : data->lvl;
}

// Returns the pictures of the banner. Returns null if they haven't been loaded, or if the settings don't contain
// the banner.
Ptr<BannerInfo> FindInfo(int bannerId) {
  if (!AppSettings::Banners()->GetById(bannerId)) return nullptr;
  return BannerInfo::GetBanner(bannerId);
}
}  // namespace

// Shows the banner with the player's stars, or with one more if `isNextLevel` is true. The slot stays empty if
// there is no star to show.
void BattleBannerSlot::Init(const Ptr<BannerData>& data, bool isNextLevel) {
  ShowButtonVisibility(false);  // hides the button for the visibility of the banner; only the hero's page needs it
  SetSelect(false);

  int level = ShownLevel(data, isNextLevel);
  auto info = level >= 1 ? FindInfo(data->id) : nullptr;
  bool hasBanner = info != nullptr;
  if (hasBanner) {
    SetIcon(info->Icon());
    if (isNextLevel) _levelPad->SetNextLevel(level);
    else _levelPad->SetLevel(level);
  }

  _levelPad->Show(hasBanner);
  show(_activeSwitch, hasBanner);
  SetEmpty(!hasBanner);
}

void BattleBannerSlot::ShowButtonVisibility(bool state) { show(_visibilityButton, state); }

void BattleBannerSlot::SetClickVisibility(std::function<void(Answered)> action) {
  Answered showNewState = WhileAlive(this, &BattleBannerSlot::SetVisibility);
  setClick(_visibilityButton, this, [action, showNewState] { CallIfSet(action, showNewState); });
}

void BattleBannerSlot::SetVisibility(bool state) {
  show(_visOpenSwitch, state);
  show(_visCloseSwitch, !state);
}
