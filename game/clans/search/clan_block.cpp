/*
 * Copies a clan's data into the widgets of its badge, title and card. Init() stores the clan and
 * draws it once, and two of the clan's events then draw it again. Both ways go through the virtual
 * Draw(), so a ClanBlock refreshes its whole card. Draw() reads the stored clan without a check,
 * so Init() needs a clan that isn't null.
 */
#include "game/clans/search/clan_block.h"

#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/clans/clan_texts.h"
#include "game/clans/emblem/clan_emblem.h"
#include "game/config/text/localize_key.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(ClanLevel);
DESCRIBE_COMPONENT(ClanTitleBlock);
DESCRIBE_COMPONENT(ClanBlock);

void ClanLevel::SetClanLevel(int level) {
  _clanLevel = level;
  _clanLevelText->setText(std::to_string(level));
  setText(_perkText, ClanTexts::Perks(ClanBuildType::fort, level));
  // Level 0 hides the badge, and a later call with level 1 shows it again. Without the flag, the
  // active state stays as it was.
  if (_hideZeroLevel) object().setActive(level > 0);
}

void ClanTitleBlock::Init(const Ptr<Clan>& clan) {
  _clan = clan;
  for (auto* event : {&clan->ChangeUsersAction, &clan->EndBuildAction}) event->add(this, [this] { Draw(); });
  Draw();
}

void ClanTitleBlock::Draw() {
  _clanEmblem->InitClan(_clan);
  _clanName->setText(ClanTexts::OneLine(_clan->name));
  setText(_clanReview, ClanTexts::OneLine(_clan->descr));
  // Tests the raw description, so a clan without one hides the label.
  show(_clanReview, !_clan->descr.empty());
  _playersCount->setText(ClanTexts::Members(*_clan));
}

void ClanBlock::Draw() {
  ClanTitleBlock::Draw();
  _clanLevel->SetClanLevel(_clan->level);
  _levelMin->setText(std::to_string(_clan->min_level));
  // An equal level is enough: with a minimum of 10, level 10 shows the mark and level 9 hides it.
  show(_levelReached, MainServerData::Own()->profile->level >= _clan->min_level);

  // If everybody can join the clan, its type is green, so that the player sees these clans at once.
  auto type = _clan->ClanType();
  bool isOpen = type == ClanType::public_;
  _typeText->setText(LocalizeKey::GetClanType(type));
  _typeText->setColor(styleColor(isOpen ? "text_better" : "text_note"));
  setColor(_typePlate, styleColor(isOpen ? "open_clan" : "canvas_shade"));
}

// Draw() doesn't touch the click actions, so they needn't be set again after a redraw.
void ClanBlock::SetClick(std::function<void()> action) { setClick(_button, this, std::move(action)); }
void ClanBlock::SetClickDeleteRequest(std::function<void()> action) {
  setClick(_deleteRequestButton, this, std::move(action));
}
void ClanBlock::SetClickAccept(std::function<void()> action) { setClick(_acceptButton, this, std::move(action)); }
void ClanBlock::SetClickReject(std::function<void()> action) { setClick(_rejectButton, this, std::move(action)); }
