/*
 * Finds a banner's settings by searching the list for its id.
 */
#include "game/config/files/banners_setting_data.h"

#include "game/core/find.h"

DESCRIBE(BannerItem);
DESCRIBE(BannersSettingData);

Ptr<BannerItem> BannersSettingData::GetById(int id) const { return FindFirst(items, &BannerItem::id, id); }
