// The popups that show the result of a battle, of a duel between two clans, or of a season of duels. The
// player closes them by a tap anywhere. For the first seconds, taps have no effect, so that nobody
// closes a result by accident.
#pragma once
#include "game/awards/award_screen.h"

class Animator;
class ChargeResourcePad;
class ClanEmblem;
class DuelsClanBlock;
class DuelsEmblemsItem;
class LocalizedText;
class TopGroupRowInfo;
struct DuelFinishedData;
struct DuelSeason;
struct DuelSeasonFinishedData;
struct DuelsPack;
struct MainPack;

// The base class of the popups that show the result of a battle, a duel or a season.
class DuelsResultPopup : public Popup {
 public:
  COMPONENT(DuelsResultPopup, Popup);

 protected:
  // How the popup measures the seconds before it accepts taps. Game time stops while the game is paused.
  enum class Clock { real, game };
  // Lets the player close the popup by a tap. Taps in the first `_tapBlockTime` seconds are ignored.
  void CloseByTap(Clock clock = Clock::real) {
    run(AllowTapAfterWait(clock, [this] { Close(); }));
  }
  // Like CloseByTap, but the tap runs `action`, which shows the next part of the popup.
  void ContinueByTap(std::function<void()> action) { run(AllowTapAfterWait(Clock::real, std::move(action))); }

  FIELD(_tapBlockTime, float) = 2;  // seconds

 private:
  Task<> AllowTapAfterWait(Clock clock, std::function<void()> action);

  REQUIRED_FIELD(_tapScreen, Ref<SquareButtons>);
  REQUIRED_FIELD(_tapToContinue, Ref<SceneObject>);
};

// The base class of the popups after a duel. They show the rating and the clan tokens that the clan gets for its
// won battles, even after a lost duel.
class DuelsFinishPopup : public DuelsResultPopup {
 public:
  COMPONENT(DuelsFinishPopup, DuelsResultPopup);

 protected:
  // Shows the clan, and what it gets for its won battles.
  void ShowWonBattles(const DuelFinishedData& data, const Ptr<MainPack>& main);
  // Counts the shown rating of the clan up to this value.
  void CountRatingTo(int rating);

 private:
  REQUIRED_FIELD(_rating, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_tokensActiveText, Ref<Label>);
  REQUIRED_FIELD(_ratingActiveText, Ref<Label>);
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_clanName, Ref<Label>);
  REQUIRED_FIELD(_winsText, Ref<LocalizedText>);  // tells how many battles the clan has won
};

// Shown after a won duel. First it shows the reward for the victory. After a tap, it shows the reward for the won
// battles.
class DuelsFinishVictoryPopup : public DuelsFinishPopup {
 public:
  COMPONENT(DuelsFinishVictoryPopup, DuelsFinishPopup);

  void Init(const Ptr<DuelFinishedData>& data, const Ptr<MainPack>& main);

 private:
  void ShowBattleRewards(int totalRating, int totalTokens);
  void CountTokensTo(int tokens);  // counts the shown tokens up to this value

  REQUIRED_FIELD(_tokensVictoryText, Ref<Label>);
  REQUIRED_FIELD(_ratingVictoryText, Ref<Label>);
  REQUIRED_FIELD(_tokens, Ref<ChargeResourcePad>);  // the sum of all clan tokens
  REQUIRED_FIELD(_animator, Ref<Animator>);
};

// Shown after a lost duel.
class DuelsFinishDefeatPopup : public DuelsFinishPopup {
 public:
  COMPONENT(DuelsFinishDefeatPopup, DuelsFinishPopup);

  void Init(const Ptr<DuelFinishedData>& data, const Ptr<MainPack>& main);
};

// The base class of the popups after the player's own battle. They show the score of the duel, and how many battles
// the player can still fight.
class DuelsBattleResultPopup : public DuelsResultPopup {
 public:
  COMPONENT(DuelsBattleResultPopup, DuelsResultPopup);

 protected:
  void ShowDuel(const DuelsPack& data);

  REQUIRED_FIELD(_clanBlock, Ref<DuelsClanBlock>);

 private:
  REQUIRED_FIELD(_scoreText, Ref<Label>);  // tells how the duel ended, if it has
  REQUIRED_FIELD(_prizeText, Ref<LocalizedText>);  // the clan tokens for a won duel
  REQUIRED_FIELD(_attacksLeftText, Ref<LocalizedText>);
  REQUIRED_FIELD(_attacksLeftSwitch, Ref<SceneObject>);
  FIELD(_triumph, List<Ref<SceneObject>>);   // shown unless the clan has lost the duel
  FIELD(_duelLost, List<Ref<SceneObject>>);  // shown if the clan has lost the duel
};

// Shown after a battle that the player has won. First it shows the old score of the clans, and then it adds this
// victory.
class ScreenDuelsWinPopup : public DuelsBattleResultPopup {
 public:
  COMPONENT(ScreenDuelsWinPopup, DuelsBattleResultPopup);

  void Init(const Ptr<DuelsPack>& data);

 private:
  Task<> CountVictory(Ptr<DuelsPack> data);
};

// Shown after a battle that the player has lost or left.
class ScreenDuelsLostPopup : public DuelsBattleResultPopup {
 public:
  COMPONENT(ScreenDuelsLostPopup, DuelsBattleResultPopup);

  void Init(const Ptr<DuelsPack>& data);
};

// Shown after a season, with the place and the rating of the player's clan, and what the clan gets for them.
class ScreenDuelsSeasonFinishPopup : public DuelsResultPopup {
 public:
  COMPONENT(ScreenDuelsSeasonFinishPopup, DuelsResultPopup);

  void Init(const Ptr<DuelSeasonFinishedData>& data);

 private:
  REQUIRED_FIELD(_header, Ref<LocalizedText>);
  REQUIRED_FIELD(_playerPlace, Ref<LocalizedText>);
  REQUIRED_FIELD(_season, Ref<Label>);
  REQUIRED_FIELD(_rating, Ref<Label>);
  REQUIRED_FIELD(_reward, Ref<TopGroupRowInfo>);
  REQUIRED_FIELD(_noRewardSwitch, Ref<SceneObject>);  // tells which places get a reward
};

// Shows the emblem that the clan has got for its place in the season.
class ScreenDuelEmblemPopup : public DuelsResultPopup {
 public:
  COMPONENT(ScreenDuelEmblemPopup, DuelsResultPopup);

  void Init(const Ptr<DuelSeason>& data, DuelEmblemType type);

 private:
  REQUIRED_FIELD(_emblemItem, Ref<DuelsEmblemsItem>);
  REQUIRED_FIELD(_placeText, Ref<Label>);  // the place and the season
  REQUIRED_FIELD(_header, Ref<LocalizedText>);
};

// The award screen for trophies ("duel cups" on the screen).
class ScreenDuelTrophyPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenDuelTrophyPopup, AmountAwardScreen);
};
