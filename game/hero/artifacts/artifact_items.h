// The components that show an artifact or its pieces. The hero's page, the artifact popups, events and offers use
// them.
//
//   _item->Init(info, main->GetArtifacts(info->id));              // the artifact at the player's level
//   _shardItem->Init(info, level);                                // a piece of it
//   _progressItem->Init(main->GetArtifacts(info->id));            // how many pieces the player has
#pragma once
#include <functional>

#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/config/files/artifacts_setting_data.h"

class Button;
class Image;
class Label;
class ProgressBar;
class Sprite;
struct ArtifactsData;

// Shows the level of an artifact as a row of stars. Some templates also have a text with the level.
class ArtifactLevelPad : public Component {
 public:
  COMPONENT(ArtifactLevelPad, Component);
  void SetLevel(int level);
  void ShowNotWon();                                       // shows no stars, and the text "When you win it:"

 private:
  FIELD(_progressSwitch, Ref<SceneObject>);
  FIELD(_itemsSwitch, List<Ref<SceneObject>>);             // one star for each level
  FIELD(_levelText, Ref<Label>);
};

// Shows an artifact at one of its levels. Level 0 means that the player doesn't own the artifact. Its picture is
// then half transparent.
class ArtifactItem : public Component {
 public:
  COMPONENT(ArtifactItem, Component);

  // Both functions show an artifact. `data` contains the level that the player has reached. If it is null, the
  // player doesn't own the artifact.
  void Init(const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& data);
  void InitLevel(const Ptr<ArtifactInfo>& info, int level);
  void SetEmpty();                                         // shows an empty slot
  void MarkAsNotWon();  // writes "When you win it:" in place of the level; call it after Init

  void SetClick(std::function<void(int artifactId)> action) { _clickAction = std::move(action); }
  void ShowSelect(int id);  // marks the artifact as selected if it has this id

 private:
  void SetActiveState(bool active);  // true: the player owns the artifact
  void SetAlphaIcon(bool isPale);    // pale: half transparent
  Text EffectAmount(const ArtifactInfo& info, int level) const;

  FIELD(_iconImage, Ref<Image>);
  FIELD(_levelPad, Ref<ArtifactLevelPad>);
  FIELD(_alphaIcon, float) = 0.5f;  // the opacity of a half transparent picture
  FIELD(_selectSwitch, Ref<SceneObject>);
  FIELD(_emptySwitch, Ref<SceneObject>);
  FIELD(_bgSwitch, Ref<SceneObject>);  // the background of an artifact that the player owns
  FIELD(_bgNoneSwitch, Ref<SceneObject>);  // the background of an artifact that the player doesn't own
  FIELD(_button, Ref<Button>);
  FIELD(_nameText, Ref<Label>);
  FIELD(_reviewText, Ref<Label>);
  FIELD(_amountText, Ref<Label>);  // only the number of the effect: "30%"
  FIELD(_piecesText, Ref<Label>);  // the pieces of an artifact that the player doesn't own yet: "3/10"
  FIELD(_winNowSwitch, Ref<SceneObject>);  // says that the present event has pieces of this artifact
  FIELD(_amountColor, Color) = { 0, 0, 0, 0 };  // of the number in _reviewText; if transparent, the text's own colour
  FIELD(_withoutBg, bool) = false;  // no background, and the picture is always opaque

  std::function<void(int)> _clickAction;
  Ptr<ArtifactInfo> _info;
};

// Shows a piece of an artifact. The piece looks like the artifact at the given level.
class ArtifactShardItem : public Component {
 public:
  COMPONENT(ArtifactShardItem, Component);

  void Init(const Ptr<ArtifactInfo>& info, int level);
  void SetIcon(const Sprite& sprite);
  void SetClick(std::function<void()> action);

 private:
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  FIELD(_button, Ref<Button>);
};

// Shows in `bar` how many pieces the player has collected for the next level of an artifact. At the highest level,
// the bar is full.
void ShowPieces(ProgressBar& bar, const ArtifactsData& data);

// Returns the name of the event at which players get the pieces of an artifact.
Text EventWithPieces(const ArtifactInfo& info);

// Shows where players get the pieces of an artifact: the icon and the name of an event. Also says whether this event
// is open now or opens soon.
class ArtifactSource : public Component {
 public:
  COMPONENT(ArtifactSource, Component);
  void Init(const ArtifactInfo& info);

 private:
  REQUIRED_FIELD(_eventImage, Ref<Image>);
  REQUIRED_FIELD(_eventText, Ref<Label>);
  REQUIRED_FIELD(_timeText, Ref<Label>);
};

// Shows how many pieces the player has collected for the next level of an artifact.
class ArtifactProgressItem : public Component {
 public:
  COMPONENT(ArtifactProgressItem, Component);

  void Init(const Ptr<ArtifactsData>& data);
  // Shows the pieces in `data`, and then moves the progress bar forward by `add` pieces.
  void ShowAdd(const Ptr<ArtifactsData>& data, uint64_t add);
  void SetClickArtifact(std::function<void(int artifactId)> action) { _clickArtifactAction = std::move(action); }

  // Returns how many pieces an artifact of this level needs for its next level.
  static int GetLimitByLevel(int level);

 private:
  REQUIRED_FIELD(_shardItem, Ref<ArtifactShardItem>);
  FIELD(_item, Ref<ArtifactItem>);  // the artifact at its next level
  REQUIRED_FIELD(_partProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);

  std::function<void(int)> _clickArtifactAction;
};
