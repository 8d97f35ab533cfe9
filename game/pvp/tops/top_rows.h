// The rows of a leaderboard. TopPlaceRowInfo shows a player, TopClanRow shows a clan.
#pragma once
#include "game/core/enums.h"
#include "game/ui/widgets/row_info.h"

class ClanEmblem;
class Line;
class ResourcePad;
class SkinCharacterItem;
class SquareButtons;
struct Color;
struct TopData;

// Called when the user taps a player or a clan in a leaderboard.
using TopInfoAction = std::function<void(Text id)>;

// Returns the icon for the score of a players' leaderboard, for example a star.
Sprite TopIcon(TopType type);
// Returns the prestige marks that a clan gets for this place at the end of the week. Returns 0 if the leaderboard
// has no such reward.
uint64_t PrestigeMarksFor(int place, TopType type);

// The base class of TopPlaceRowInfo and TopClanRow.
class TopRow : public RowInfo {
 public:
  COMPONENT(TopRow, RowInfo);

  void Init(const TopData& entry, TopType topType, const TopInfoAction& infoAction);
  void Show(bool state) { object().setActive(state); }
  void SetColor(const Color& color);  // of the background
  void ShowOwn(bool state);        // marks the row of the player or of his clan
  void SetGoal(const Text& goal);  // shows a text about the next better prize; an empty text hides it

 protected:
  virtual void Draw(const TopData& entry, TopType topType) = 0;

  FIELD(_backImage, Ref<Image>);
  FIELD(_ownSwitch, Ref<SceneObject>);  // marks the player's clan on the podium
  FIELD(_goalText, Ref<Label>);
  FIELD(_lineAboveGoal, Ref<Line>);     // the line with the name and the score, which moves up if there is a goal
  REQUIRED_FIELD(_squareButtons, Ref<SquareButtons>);
};

class TopPlaceRowInfo : public TopRow {
 public:
  COMPONENT(TopPlaceRowInfo, TopRow);

  void SetAwardIcon(const Sprite& sprite);  // replaces the icon of the score, which Init() has set to TopIcon()

 private:
  void Draw(const TopData& entry, TopType topType) override;

  REQUIRED_FIELD(_nickText, Ref<Label>);
  FIELD(_clanNameText, Ref<Label>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_valueText, Ref<Label>);
  REQUIRED_FIELD(_skinItem, Ref<SkinCharacterItem>);
  REQUIRED_FIELD(_typeIcon, Ref<Image>);
};

class TopClanRow : public TopRow {
 public:
  COMPONENT(TopClanRow, TopRow);

 private:
  void Draw(const TopData& entry, TopType topType) override;
  void DrawValue(uint64_t value, TopType topType);

  REQUIRED_FIELD(_clan, Ref<Label>);
  REQUIRED_FIELD(_emblem, Ref<ClanEmblem>);
  REQUIRED_FIELD(_level, Ref<Label>);
  REQUIRED_FIELD(_levelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_valueResPad, Ref<ResourcePad>);
};
