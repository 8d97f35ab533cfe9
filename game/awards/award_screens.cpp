// The list of all award screens: OpenerOf() says which screen shows which type of award.
#include "game/awards/screen_resource_popup.h"
#include "game/events/event_award_screens.h"
#include "game/hero/artifacts/artifact_award_screens.h"
#include "game/hero/banners/banner_award_screen.h"
#include "game/hero/gloves/gloves_award_screens.h"
#include "game/hero/items/item_award_screens.h"
#include "game/hero/jewelry/jewelry_award_screens.h"
#include "game/hero/skins/skin_award_screen.h"
#include "game/hero/talents/talent_award_screen.h"
#include "game/map/places/screen_mining_popup.h"
#include "game/map/tower/tower_award_screens.h"
#include "game/pvp/duels/duels_result_popups.h"
#include "game/shop/shop_award_screens.h"

namespace {
using Opener = Ref<AwardScreen> (*)();

// Gives all screens one signature, so that OpenerOf() can return any of them as a plain function
// pointer. `Screen` must derive from AwardScreen, because its Ref is converted to a Ref of the
// base.
template <class Screen>
Ref<AwardScreen> OpenA() {
  return PopupManager::Open<Screen>();
}

// Returns the function that opens the screen for this type of award, or null if there is no screen.
Opener OpenerOf(AwardType type) {
  using enum AwardType;
  // Only picks a function and opens nothing, so HasScreen() can ask without a popup appearing.
  // Because of the `default`, a compiler usually won't warn if a new AwardType has no case here.
  switch (type) {
    // These two awards are resources, too. But AwardToResource() doesn't find them, because their resources have
    // other names.
    case stars:
    case talent_pts: return OpenA<ScreenResourcePopup>;
    case premium: return OpenA<ScreenPremiumPopup>;
    case trophies: return OpenA<ScreenDuelTrophyPopup>;
    case mainbase_mine_upg: return OpenA<ScreenMiningPopup>;
    // The hero
    case gadget:
    case equipment: return OpenA<ScreenEquipmentPopup>;
    case damage_level: return OpenA<ScreenDamageUpgradePopup>;
    case health_level: return OpenA<ScreenHealthUpgradePopup>;
    case airstrikes: return OpenA<ScreenAirstrikePopup>;
    case common_resource: return OpenA<ScreenCommonPartsPopup>;
    case gloves: return OpenA<ScreenGlovesUpgradePopup>;
    case skin: return OpenA<ScreenSkinPopup>;
    case tal_pcs: return OpenA<ScreenTalentShardsPopup>;
    case artifact_part: return OpenA<ScreenArtifactPartsPopup>;
    case artifact: return OpenA<ScreenArtifactPopup>;
    case banner: return OpenA<ScreenBattleBannerPopup>;
    case jewelry: return OpenA<ScreenJewelryItemPopup>;
    case legendary_part: return OpenA<ScreenJewelryPartsPopup>;
    // Types that share a screen also share its opener, which isn't told the type. The screen can
    // tell them apart only by the award that Init() passes to Fill().
    case collection_banner:
    case collection_gloves: return OpenA<ScreenJewelryCollectionPopup>;
    case jewelry_tokens: return OpenA<ScreenJewerlyTokenPopup>;
    // Events
    case hunt_pass_common: return OpenA<ScreenHuntPassCommonPopup>;
    case hunt_pass_premium: return OpenA<ScreenHuntPassPremiumPopup>;
    case gold_parts:
    case gloves_resource: return OpenA<ScreenGlovesPartsPopup>;
    case event_tickets: return OpenA<ScreenEventTicketPopup>;
    case free_spins: return OpenA<ScreenSpinPopup>;
    // The tower
    case tower_keys: return OpenA<ScreenTowerKeyPopup>;
    case amp_resource: return OpenA<ScreenStonePopup>;
    case tower_perk: return OpenA<ScreenTowerPerksPopup>;
    case box_free_open: return OpenA<ScreenTowerChestPopup>;
    case path_master: return OpenA<ScreenPathMasterPopup>;
    case tower_new_path: return OpenA<ScreenTowerNewPathPopup>;
    case tower_line_damage: return OpenA<ScreenTowerLineDamagePopup>;
    default: break;
  }

  // Reached only by types without a case above, so a resource that needs a screen of its own must
  // be listed there. For a type that is no resource, the result is null: ShowAward() then returns
  // false, and the queue goes on to the next award.
  bool isResource = Enums::AwardToResource(type) != ResourceType::none;
  return isResource ? OpenA<ScreenResourcePopup> : nullptr;
}
}  // namespace

// ShowAward() asks this before it opens anything. Otherwise OpenScreen() would take the null from
// Open() for a missing template, and show the general popup for an award that has no screen.
bool AwardScreen::HasScreen(AwardType type) { return OpenerOf(type) != nullptr; }

// The screen comes back unfilled. The caller must call Init(), which also sets up the tap that
// closes it.
Ref<AwardScreen> AwardScreen::Open(AwardType type) {
  auto open = OpenerOf(type);
  return open ? open() : nullptr;
}
