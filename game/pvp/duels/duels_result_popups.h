// How a battle, a duel or a season of duels has ended. Each screen lets the player look before a tap anywhere goes on.
#pragma once
#include "game/awards/award_screen.h"

class Animator;
class ChargeResourcePad;
class ClanEmblem;
class DuelsClanBlock;
class DuelsEmblemsItem;
class LocalizedText;
struct DuelFinishedData;
struct DuelSeason;
struct DuelSeasonFinishedData;
struct DuelsPack;
struct MainPack;

class DuelsResultPopup : public Popup {
 public:
  COMPONENT(DuelsResultPopup, Popup);

 protected:
  enum class Clock { real, game };
  // Without an action the tap closes the screen.
  void AllowTap(Clock clock, std::function<void()> action = {}) { run(WaitForTap(clock, std::move(action))); }

  FIELD(_tapBlockTime, float) = 2;

 private:
  Task<> WaitForTap(Clock clock, std::function<void()> action);

  REQUIRED_FIELD(_tapScreen, Ref<SquareButtons>);
  REQUIRED_FIELD(_tapToContinue, Ref<SceneObject>);
};

// Every battle that the clan has won brings rating and tokens, even in a lost duel.
class DuelsFinishPopup : public DuelsResultPopup {
 public:
  COMPONENT(DuelsFinishPopup, DuelsResultPopup);

 protected:
  void ShowActivity(const DuelFinishedData& data, const Ptr<MainPack>& main);
  void CountRatingTo(int rating);

 private:
  REQUIRED_FIELD(_rating, Ref<ChargeResourcePad>);
  REQUIRED_FIELD(_tokensActiveText, Ref<Label>);
  REQUIRED_FIELD(_ratingActiveText, Ref<Label>);
  REQUIRED_FIELD(_clanEmblem, Ref<ClanEmblem>);
};

// First the victory's award, after a tap what the battles have brought.
class DuelsFinishVictoryPopup : public DuelsFinishPopup {
 public:
  COMPONENT(DuelsFinishVictoryPopup, DuelsFinishPopup);

  void Init(const Ptr<DuelFinishedData>& data, const Ptr<MainPack>& main);

 private:
  REQUIRED_FIELD(_tokensVictoryText, Ref<Label>);
  REQUIRED_FIELD(_ratingVictoryText, Ref<Label>);
  REQUIRED_FIELD(_animator, Ref<Animator>);
};

class DuelsFinishDefeatPopup : public DuelsFinishPopup {
 public:
  COMPONENT(DuelsFinishDefeatPopup, DuelsFinishPopup);

  void Init(const Ptr<DuelFinishedData>& data, const Ptr<MainPack>& main);
};

// After the player's own battle: the score moves on by his victory.
class ScreenDuelsWinPopup : public DuelsResultPopup {
 public:
  COMPONENT(ScreenDuelsWinPopup, DuelsResultPopup);

  void Init(const Ptr<DuelsPack>& data);

 private:
  Task<> CountVictory(Ptr<DuelsPack> data);

  REQUIRED_FIELD(_clanBlock, Ref<DuelsClanBlock>);
};

class ScreenDuelsLostPopup : public DuelsResultPopup {
 public:
  COMPONENT(ScreenDuelsLostPopup, DuelsResultPopup);

  void Init(const Ptr<DuelsPack>& data);

 private:
  REQUIRED_FIELD(_clanBlock, Ref<DuelsClanBlock>);
};

class ScreenDuelsSeasonFinishPopup : public DuelsResultPopup {
 public:
  COMPONENT(ScreenDuelsSeasonFinishPopup, DuelsResultPopup);

  void Init(const Ptr<DuelSeasonFinishedData>& data);

 private:
  REQUIRED_FIELD(_header, Ref<LocalizedText>);
  REQUIRED_FIELD(_playerPlace, Ref<LocalizedText>);
  REQUIRED_FIELD(_season, Ref<Label>);
  REQUIRED_FIELD(_rating, Ref<Label>);
};

class ScreenDuelEmblemPopup : public DuelsResultPopup {
 public:
  COMPONENT(ScreenDuelEmblemPopup, DuelsResultPopup);

  void Init(const Ptr<DuelSeason>& data, DuelEmblemType type);

 private:
  REQUIRED_FIELD(_emblemItem, Ref<DuelsEmblemsItem>);
  REQUIRED_FIELD(_header, Ref<LocalizedText>);
};

// Duel cups among other awards.
class ScreenDuelTrophyPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenDuelTrophyPopup, AmountAwardScreen);
};
