// The local save "save_offers": until when an offer that the player closed doesn't come up by itself again.
#pragma once
#include "game/config/setting_data.h"

struct SaveOfferData {
  RECORD(SaveOfferData);
  FIELD(id, int) = 0;
  FIELD(exp_time, int64_t) = 0;            // in the server's seconds
};

struct SaveOfferSettingData : SettingData<SaveOfferSettingData> {
  RECORD(SaveOfferSettingData);
  FIELD(data, List<SaveOfferData>);

  Text FileName() const override { return "save_offers"; }
  void AddOffer(int id, int64_t exp_time, int64_t serverTime);
  void DeleteOldOffers(int64_t serverTime);
  bool IsShow(int id) const;               // nothing holds it back
  void Clear();
};
