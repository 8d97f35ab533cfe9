#include "game/shop/shelves/shop_popup_page.h"

DESCRIBE_COMPONENT(ShopPopupPage);
