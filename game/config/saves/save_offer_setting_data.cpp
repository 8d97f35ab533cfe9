#include "game/config/saves/save_offer_setting_data.h"

#include <algorithm>

#include "game/config/app_settings.h"

DESCRIBE(SaveOfferData);
DESCRIBE(SaveOfferSettingData);

namespace {
constexpr int64_t secondsKeptAfterEnd = 10;
}

void SaveOfferSettingData::AddOffer(int id, int64_t exp_time, int64_t serverTime) {
  std::erase_if(data, [&](const SaveOfferData& offer) { return offer.id == id; });
  data.push_back({id, std::min(serverTime + AppSettings::Global()->offers_show_repeat_time, exp_time)});
  SaveToFile();
}

void SaveOfferSettingData::DeleteOldOffers(int64_t serverTime) {
  if (std::erase_if(data,
                    [&](const SaveOfferData& offer) { return offer.exp_time + secondsKeptAfterEnd < serverTime; }))
    SaveToFile();
}

bool SaveOfferSettingData::IsShow(int id) const {
  return std::none_of(data.begin(), data.end(), [&](const SaveOfferData& offer) { return offer.id == id; });
}

void SaveOfferSettingData::Clear() {
  data.clear();
  SaveToFile();
}
