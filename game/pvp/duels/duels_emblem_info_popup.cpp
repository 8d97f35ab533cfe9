#include "game/pvp/duels/duels_emblem_info_popup.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/string_extensions.h"
#include "game/player/competition_data.h"
#include "game/pvp/duels/duels_emblem.h"
#include "game/pvp/duels/duels_emblems_block.h"

DESCRIBE_COMPONENT(DuelsEmblemInfoPopup);

namespace {
// Changes "2024-03-05 12:00" or "2024-03-05T12:00" to "5.3.2024".
Text DayOf(const Text& date) {
  Text day = date.substr(0, date.find_first_of(" T"));
  auto parts = StringExtensions::ToStrings(day, '-');
  if (parts.size() != 3) return date;

  int dayNumber = StringExtensions::ToInt(parts[2]);
  int month = StringExtensions::ToInt(parts[1]);
  return fmt::format("{}.{}.{}", dayNumber, month, parts[0]);
}

// Returns a text that says which places get the same prize as `place`, for example "The prize for places 6 to 20".
Text PrizePlaces(int place) {
  auto award = DuelsAwardOfPlace(place);
  if (!award) return "";  // this place gets no prize

  bool isSinglePlace = award->to <= award->Place();
  if (isSinglePlace) return JsonLocalization::Localize("Popup.Duels.prize_place_label", {award->Place()});
  return JsonLocalization::Localize("Popup.Duels.prize_places_label", {award->Place(), award->to});
}
}  // namespace

void DuelsEmblemInfoPopup::Init(const Ptr<DuelSeason>& season) {
  _seasonText->SetValue(season->season_id);
  _clanText->SetValue(season->cln_name);
  _placeText->SetValue(season->place);
  setText(_prizePlacesText, PrizePlaces(season->place));
  _dateText->SetValue(DayOf(season->date));
  _emblemsItem->Init(season);

  auto emblem = AppSettings::Global()->GetDuelEmblemByPlace(season->place);
  setText(_nameEmblem, upperCase(LocalizeKey::GetDuelEmblemName(emblem)));

  const auto& colors = GameSetting::Colors().league;  // the emblems have the colours of the leagues
  for (const auto& image : _colorImage) setColor(image, colors.GetByType(emblem));
}
