/*
 * Describes ShopPopupPage as a component; its methods are in the header.
 */
#include "game/shop/shop_popup_page.h"

DESCRIBE_COMPONENT(ShopPopupPage);
