/*
 * Fills `packHooks` with functions that reach the settings and indicators, so code that calls a
 * hook needn't include either. The lookups ask AppSettings anew at each call, and an unknown id
 * gives an empty optional, or false for a talent. The hooks for new items save the item and then
 * fire its signal.
 */
#include "game/config/pack_settings.h"

#include "game/config/app_settings.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/battlepass_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/pack_hooks.h"

namespace {
template <class T>
std::optional<Text> textOf(const Ptr<T>& entry, Text T::* field) {
  // An empty optional means that there is no entry, which differs from an entry whose text is
  // empty.
  return entry ? std::optional((*entry).*field) : std::nullopt;
}
}  // namespace

void ConnectPackToSettings() {
  // Gives `singletons` a function that empties all hooks at once.
  singletons::add([] { packHooks = {}; });
  packHooks.IsTalentOn = [](int id) {
    auto talent = AppSettings::Talents()->GetById(id);
    return talent && talent->IsReady();
  };
  packHooks.GlovesKeyword = [](int id) { return textOf(AppSettings::Gloves()->GetById(id), &GlovesInfo::keyword); };
  packHooks.ArtifactEventKey = [](int id) { return textOf(AppSettings::Artifacts()->GetById(id), &ArtifactInfo::event_key); };
  packHooks.BannerName = [](int id) { return textOf(AppSettings::Banners()->GetById(id), &BannerItem::name); };
  packHooks.FindMapPoint = [](int id) -> std::optional<MapPoint> {
    auto place = AppSettings::Map()->GetById(id);
    if (!place) return std::nullopt;
    return MapPoint{place->MapType(), place->level};
  };
  // The levels keep the order of the templates; they aren't sorted here.
  packHooks.BattlepassLevels = [] {
    List<int32_t> levels;
    for (const auto& entry : AppSettings::Battlepass()->BattlepassTemplates) levels.push_back(entry->level);
    return levels;
  };

  // Saving comes first, so a listener that reads the save during the signal already finds the new
  // skin.
  packHooks.NewSkin = [](const Text& name) {
    SaveIndicatorSettingData::SaveSkin(name);
    IndicatorController::Fire<HeroNewSkinSignal>(true);
  };
  packHooks.NewGloves = [](int id) {
    SaveIndicatorSettingData::SaveGlove(id);
    IndicatorController::Fire<GlovesNewSignal>(true);
  };
  packHooks.NewBanner = [](int id) {
    SaveIndicatorSettingData::SaveBanner(id);
    IndicatorController::Fire<BannerNewSignal>(true);
  };
  // Passes `any` on, so unlike the hooks above it can also fire false.
  packHooks.FreeSpins = [](bool any) { IndicatorController::Fire<EventFreeSpinSignal>(any); };
}
