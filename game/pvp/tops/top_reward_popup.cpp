/*
 * Turns award records into reward rows and connects the open popup with them. Each Init overload
 * first stores the row's range of places and then fills its resource pads; ShowOwn later compares
 * a place with that stored range. ShowOwnReward and ShowRewardTime get no popup from their caller
 * but ask PopupManager for the last one, so they have an effect only while the list of rewards is
 * that popup.
 */
#include "game/pvp/tops/top_reward_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/game_setting.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/pvp/duels/duels_emblem.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(TopGroupRowInfo);
DESCRIBE_COMPONENT(TopRewardPopup);
DESCRIBE_COMPONENT(DuelsTopRewardPopup);

namespace {
constexpr int placesWithMedal = 3;

// Shows an amount of a resource. If the amount is 0, the pad is hidden.
void ShowAmount(const Ref<ResourcePad>& pad, ResourceType type, std::integral auto amount) {
  show(pad, amount > 0);
  if (amount > 0) pad->Init(type, static_cast<uint64_t>(amount));
}
}  // namespace

void TopGroupRowInfo::SetPlaces(int from, int to) {
  _from = from;
  _to = to;

  bool hasCaption = static_cast<bool>(_captionText);  // only a row outside of a list has one
  if (hasCaption) _captionText->setText(JsonLocalization::Localize("Popup.Top.own_prize_label"));

  bool isSinglePlace = from == to;
  if (isSinglePlace) SetText(LocalizeKey::GetPlace(from));
  else SetText(LocalizeKey::GetPlaces(from, to));

  // A range never gets a medal, even if it starts at a top place: 3 to 3 shows the sprite
  // "clan/top_3", but 1 to 3 and 4 to 10 show none.
  bool hasMedal = isSinglePlace && from <= placesWithMedal;
  show(_medalImage, hasMedal);
  if (hasMedal) showSprite(_medalImage, Sprite(fmt::format("clan/top_{}", from)));
}

void TopGroupRowInfo::Init(const TopsAward& award) {
  SetPlaces(award.Place(), award.to);
  ShowAmount(_firstResPad, ResourceType::ruby, award.ruby);
  ShowAmount(_secondResPad, ResourceType::star, award.stars);
}

void TopGroupRowInfo::Init(const ArenaWeekTopAward& award) {
  SetPlace(award.Place());
  ShowAmount(_firstResPad, ResourceType::tickets, award.tickets);
  ShowAmount(_secondResPad, ResourceType::star, award.stars);
}

void TopGroupRowInfo::Init(const ClanTopAward& award) {
  SetPlace(award.Place());
  // Must follow SetPlace, which has just written the general prize caption into the same label.
  setText(_captionText, JsonLocalization::Localize("Popup.Top.own_ribbons_label"));
  ShowAmount(_firstResPad, ResourceType::prestige_marks, award.prestige_marks);
  show(_secondResPad, false);
}

void TopGroupRowInfo::Init(const EventTopsAwards& award) {
  SetPlace(award.Place());
  ShowAmount(_firstResPad, ResourceType::tal_pcs, award.tal_pcs);
  ShowAmount(_secondResPad, ResourceType::star, award.stars);
}

void TopGroupRowInfo::Init(const DuelsTopsAward& award, int season) {
  SetPlaces(award.Place(), award.to);
  _secondResPad->Set(award.tokens);

  // Without this, a second Init of the same row would add another emblem beside the old one.
  _emblemContainer->destroyChildren();
  // Create can return null. The plus sign and the emblem's name are then hidden together with the
  // container.
  auto emblem = DuelsEmblem::Create(_emblems, award.EmblemType(), *_emblemContainer, season);
  bool hasEmblem = static_cast<bool>(emblem);
  show(_emblemContainer, hasEmblem);
  show(_plusSwitch, hasEmblem);
  show(_emblemText, hasEmblem);
  if (hasEmblem) setText(_emblemText, LocalizeKey::GetDuelEmblemName(award.EmblemType()));
}

void TopGroupRowInfo::SetColor(const Color& color) { setColor(_backImage, color); }

void TopGroupRowInfo::ShowOwn(int place) {
  // Both ends of the range count: place 10 marks a row for places 4 to 10, place 11 doesn't.
  show(_ownSwitch, Rewards(place));
  if (_ownPlaceText) _ownPlaceText->SetValue(place);
}

TopGroupRowInfo& AddRewardRow(RowContainer& rows) {
  auto row = rows.Create<TopGroupRowInfo>();
  int position = static_cast<int>(rows.Infos().size());
  // The colour follows the row's position in the list, not its places, so a row for places 4 to 10
  // counts as one step.
  row->SetColor(GameSetting::Colors().topsPlace.GetPlaceColor(position));
  return *row;
}

void ShowOwnReward(int place) {
  auto popup = PopupManager::GetLastPopup();
  if (!popup) return;
  // Rows that are added after this call stay unmarked.
  for (const auto& row : popup->object().all<TopGroupRowInfo>()) row->ShowOwn(place);
}

void ShowRewardTime(double seconds) {
  auto popup = PopupManager::GetLastPopup();
  // The cast gives null both for a missing popup and for one of another class, such as
  // DuelsTopRewardPopup, and then nothing happens.
  if (auto rewards = dynamic_cast<TopRewardPopup*>(popup.get())) rewards->ShowTime(seconds);
}

void TopRewardPopup::ShowTime(double seconds) {
  show(_timerItem, true);
  _timerItem->Init(seconds);
}

void DuelsTopRewardPopup::Init(const List<Ptr<DuelsTopsAward>>& awards, int season) {
  _reviewText->SetValue(season);
  // Makes a repeated Init replace the rows, whereas TopRewardPopup::Init appends to those already
  // there.
  _container->destroyChildren();

  int position = 0;
  for (const auto& award : awards) {
    ++position;
    auto row = _rowPrefab.instantiate(*_container);
    row->Init(*award, season);
    row->SetColor(GameSetting::Colors().topsPlace.GetDuelsPlaceColor(position));
  }
}
