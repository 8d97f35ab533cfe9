#include "game/config/saves/save_offer_setting_data.h"

#include <algorithm>

#include "game/config/app_settings.h"

DESCRIBE(SaveOfferData);
DESCRIBE(SaveOfferSettingData);

namespace {
constexpr int64_t secondsKeptAfterEnd = 10;      // so that an offer that is just ending doesn't open again
}

// Remembers that an offer was shown, so that it doesn't open by itself again too soon.
void SaveOfferSettingData::AddOffer(int id, int64_t exp_time, int64_t serverTime) {
  std::erase_if(data, [&](const SaveOfferData& offer) { return offer.id == id; });

  int64_t nextShowTime = serverTime + AppSettings::Global()->offers_show_repeat_time;
  data.push_back({id, std::min(nextShowTime, exp_time)});
  SaveToFile();
}

void SaveOfferSettingData::DeleteOldOffers(int64_t serverTime) {
  auto removed = std::erase_if(
      data, [&](const SaveOfferData& offer) { return offer.exp_time + secondsKeptAfterEnd < serverTime; });
  if (removed > 0) SaveToFile();
}

// Returns whether an offer may open by itself.
bool SaveOfferSettingData::IsShow(int id) const {
  return std::none_of(data.begin(), data.end(), [&](const SaveOfferData& offer) { return offer.id == id; });
}

void SaveOfferSettingData::Clear() {
  data.clear();
  SaveToFile();
}
