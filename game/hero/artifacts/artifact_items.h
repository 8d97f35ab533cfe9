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

// Shows the level of an artifact as a row of stars. In some templates, a text also names the level.
class ArtifactLevelPad : public Component {
 public:
  COMPONENT(ArtifactLevelPad, Component);
  void SetLevel(int level);
  void ShowNotWon();                                       // no lit stars, and a text that says why

 private:
  FIELD(_progressSwitch, Ref<SceneObject>);
  FIELD(_itemsSwitch, List<Ref<SceneObject>>);             // one star for each level
  FIELD(_levelText, Ref<Label>);
};

// Shows an artifact at one of its levels. Level 0 means that the player doesn't own it. The picture is then half
// transparent.
class ArtifactItem : public Component {
 public:
  COMPONENT(ArtifactItem, Component);

  // Call one of these Init functions first. `data` says which level the player has; it may be null.
  void Init(const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& data);
  void InitLevel(const Ptr<ArtifactInfo>& info, int level);
  void SetEmpty();                                         // shows an empty slot
  void MarkAsNotWon();  // call it after Init if the player can win the shown level

  void SetClick(std::function<void(int)> action) { _clickAction = std::move(action); }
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
  FIELD(_amountColor, Color) = { 0, 0, 0, 0 };  // of the number in _reviewText; transparent: as the text
  FIELD(_withoutBg, bool) = false;  // no background, and the picture is always opaque

  std::function<void(int)> _clickAction;
  Ptr<ArtifactInfo> _info;
};

// Shows a piece of an artifact. Its picture is that of the artifact at the given level.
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

// Shows how many pieces the player has collected for the next level of the artifact. At the highest level, the bar is
// full.
void ShowPieces(ProgressBar& bar, const ArtifactsData& data);

// Shows where players win the pieces of an artifact: the icon and the name of the event. Also shows whether this
// event is open now or will be soon.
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
  // Shows the progress in `data`, and then moves the bar forward by `add` pieces.
  void ShowAdd(const Ptr<ArtifactsData>& data, uint64_t add);
  void SetClickArtifact(std::function<void(int)> action) { _clickArtifactAction = std::move(action); }

  // Returns how many pieces an artifact of this level needs for its next level.
  static int GetLimitByLevel(int level);

 private:
  REQUIRED_FIELD(_shardItem, Ref<ArtifactShardItem>);
  FIELD(_item, Ref<ArtifactItem>);  // the artifact at its next level
  REQUIRED_FIELD(_partProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);

  std::function<void(int)> _clickArtifactAction;
};
