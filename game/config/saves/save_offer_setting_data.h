// The local save "save_offers" with the offers that were shown recently. The dialog of an offer doesn't open by
// itself again as long as the offer is in this list.
//
//   bool mayOpen = AppSettings::OfferSave()->IsShow(offer.off_id);
//   AppSettings::OfferSave()->AddOffer(offer.off_id, offer.exp_time, main.ServerTime());  // after showing it
#pragma once
#include "game/config/setting_data.h"

struct SaveOfferData {
  RECORD(SaveOfferData);
  FIELD(id, int) = 0;
  FIELD(exp_time, int64_t) = 0;           // when the offer may be shown again, in seconds on the server's clock
};

struct SaveOfferSettingData : SettingData<SaveOfferSettingData> {
  RECORD(SaveOfferSettingData);
  FIELD(data, List<SaveOfferData>);

  Text FileName() const override { return "save_offers"; }

  // Call this when an offer has been shown. `exp_time` is the time when the offer expires.
  void AddOffer(int id, int64_t exp_time, int64_t serverTime);
  void DeleteOldOffers(int64_t serverTime);
  bool IsShow(int id) const;              // whether the offer's dialog may open by itself
  void Clear();
};
