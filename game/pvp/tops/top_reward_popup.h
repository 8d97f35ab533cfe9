// The popups that list the rewards for the places of a leaderboard.
#pragma once
#include "game/config/files/global_records.h"
#include "game/core/find.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/row_container.h"

class DuelsEmblem;
class Label;
class LocalizedText;
class ResourcePad;
class TimerItem;

// A row for one place, or for several places with the same reward.
class TopGroupRowInfo : public RowInfo {
 public:
  COMPONENT(TopGroupRowInfo, RowInfo);

  void Init(const TopsAward& award);
  void Init(const ArenaWeekTopAward& award);
  void Init(const ClanTopAward& award);
  void Init(const EventTopsAwards& award);
  void Init(const DuelsTopsAward& award, int season);
  void SetColor(const Color& color);
  void ShowOwn(int place);  // marks the row if it rewards this place of the player or of his clan
  bool Rewards(int place) const { return _from <= place && place <= _to; }

 private:
  void SetPlace(int place) { SetPlaces(place, place); }  // "Place 3"
  void SetPlaces(int from, int to);                      // "Places 4-10"

  REQUIRED_FIELD(_firstResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_secondResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_backImage, Ref<Image>);
  FIELD(_emblems, List<TemplateOf<DuelsEmblem>>);
  FIELD(_emblemContainer, Ref<SceneObject>);
  FIELD(_emblemText, Ref<Label>);
  FIELD(_medalImage, Ref<Image>);   // the medal of one of the first three places
  FIELD(_captionText, Ref<Label>);  // stands before the reward if the row isn't in a list: "Your prize"
  FIELD(_plusSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_ownSwitch, Ref<SceneObject>);
  FIELD(_ownPlaceText, Ref<LocalizedText>);  // the exact place, in a row for several places
  int _from = 0, _to = 0;  // the places that get this reward
};

// Adds a row at the end of the list. The first three rows have colours of their own, because they are for the
// best places. Call Init of the returned row afterwards.
TopGroupRowInfo& AddRewardRow(RowContainer& rows);

// Returns the award for this place, or null. Most awards are for one place. An award with the field `to` is for all
// places from Place() to `to`.
template <class Award>
Ptr<Award> AwardOfPlace(int place, const List<Ptr<Award>>& awards) {
  return FindFirst(awards, [place](const Award& award) {
    if constexpr (requires { award.to; }) return award.Place() <= place && place <= award.to;
    else return award.Place() == place;
  });
}

// Shows the award for this place in `row`, which isn't part of a list. Hides the row if the place has no award.
template <class Award>
void ShowRewardOf(int place, const List<Ptr<Award>>& awards, TopGroupRowInfo& row) {
  auto award = AwardOfPlace(place, awards);
  if (award) row.Init(*award);
  row.object().setActive(award != nullptr);
}

// Returns how much this place wins of one resource, for example `&TopsAward::ruby`. TopsPage compares these numbers to
// find a better prize.
template <class Award, class Amount>
uint64_t PrizeFor(int place, const List<Ptr<Award>>& awards, Amount Award::* resource) {
  auto award = AwardOfPlace(place, awards);
  return award ? static_cast<uint64_t>((*award).*resource) : 0;
}

// Marks the row for this place in the topmost popup. Call this after you have opened a list of rewards.
void ShowOwnReward(int place);
// Shows when the leaderboard ends. If the topmost popup is a TopRewardPopup, it gets a countdown with this time.
void ShowRewardTime(double seconds);

// Lists the rewards of any leaderboard except for those of the clan duels.
//
//   TopRewardPopup::Open(AppSettings::Global()->tops_awards);
class TopRewardPopup : public Popup {
 public:
  COMPONENT(TopRewardPopup, Popup);

  template <class Award>
  static void Open(const List<Ptr<Award>>& awards) {
    if (auto popup = PopupManager::Open<TopRewardPopup>()) popup->Init(awards);
  }
  template <class Award>
  void Init(const List<Ptr<Award>>& awards) {
    for (const auto& award : awards) AddRewardRow(*_rowContainer).Init(*award);
  }
  void ShowTime(double seconds);

 private:
  REQUIRED_FIELD(_rowContainer, Ref<RowContainer>);
  FIELD(_timerItem, Ref<TimerItem>);
};

// Lists the rewards for a season of clan duels. The best clans also get an emblem.
class DuelsTopRewardPopup : public Popup {
 public:
  COMPONENT(DuelsTopRewardPopup, Popup);

  void Init(const List<Ptr<DuelsTopsAward>>& awards, int season);

 private:
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_reviewText, Ref<LocalizedText>);  // contains the season's number, which the emblems also show
  FIELD(_rowPrefab, TemplateOf<TopGroupRowInfo>);
};
