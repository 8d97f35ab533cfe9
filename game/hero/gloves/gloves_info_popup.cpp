#include "game/hero/gloves/gloves_info_popup.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/hero/gloves/gloves_offer.h"
#include "game/hero/gloves/gloves_perk_block.h"
#include "game/hero/sheet/hero_page.h"
#include "game/hero/trophies.h"
#include "game/player/main_pack.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_row.h"

DESCRIBE_COMPONENT(GlovesInfoPopup);

void GlovesInfoPopup::Init(const Ptr<MainPack>& main, int /*level*/, const Ptr<GlovesInfo>& entry) {
  _main = main;
  ShowGlovesHeader(*_headerRow, *entry);
  _perkBlock->Init(*main->GetGloves(entry->id), *entry);

  ShowSource(*entry);
  SetCharacter(entry->id);

  show(_ownText, false);
  if (!IsOwnHero(*main)) CompareWithOwn(*entry);
}

// Says whose gloves these are, and how many stars the player's own ones have. If the list of perks has a row for these
// stars, it is marked. Otherwise, a text below the list tells them.
void GlovesInfoPopup::CompareWithOwn(const GlovesInfo& gloves) {
  setText(_titleText, JsonLocalization::Localize("GlovesPopup.owner_header", {_main->profile->nick}));

  int ownStars = MainServerData::Own()->GetGloves(gloves.id)->lvl;
  Text ownedText = JsonLocalization::Localize("GlovesPopup.own_stars_label", {ownStars});
  Text missingText = JsonLocalization::Localize("GlovesPopup.own_missing_label");
  setText(_ownText, ownStars > 0 ? ownedText : missingText);

  bool isMarkedInList = _perkBlock->MarkOwnStars(ownStars);
  bool everybodyHasThem = gloves.id == firstGloves;
  show(_ownText, !isMarkedInList && !everybodyHasThem);

  if (ownStars > 0) ShowSourceOfNextStar(gloves, ownStars);
}

// Says that the chest of these gloves also brings their next star. Other gloves get their stars in several ways, so
// nothing is said about them.
void GlovesInfoPopup::ShowSourceOfNextStar(const GlovesInfo& gloves, int ownStars) {
  bool isFromChest = gloves.GlovesType() == GlovesType::elite;
  bool chestBringsStar = isFromChest && ownStars < mostStars;
  show(_sourceSwitch, chestBringsStar);
  if (!chestBringsStar) return;

  Text chestName = LocalizeKey::GetChestName(gloves.keyword);  // the chest has the same keyword as the gloves
  _sourceText->setText(JsonLocalization::Localize("GlovesPopup.more_stars_label", {chestName}));
}

// Shows a text about where players get these gloves. If they come from a chest, also shows the picture of this
// chest.
void GlovesInfoPopup::ShowSource(const GlovesInfo& gloves) {
  Text source = SourceText(gloves);
  show(_sourceSwitch, !source.empty());
  _sourceText->setText(source);

  bool isFromChest = gloves.GlovesType() == GlovesType::elite;
  show(_chestImage, isFromChest);
  if (isFromChest) showSprite(_chestImage, IconSetting::Icons().chestIcon.Get(gloves.ChestType()));
}

void GlovesInfoPopup::SetCharacter(int glovesId) {
  auto showGloves = [hero = _character] {
    if (hero->animator) hero->animator->setFlag("idle_glove", true);
  };
  auto equipment = _main->GetWearingEquipment(/*visibleOnly=*/true);
  _spawner->Init(_character, _main->profile->Skin(), equipment, glovesId, _main->GetWearingBanner(), showGloves);
}
