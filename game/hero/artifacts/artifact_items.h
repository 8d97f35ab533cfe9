// The pieces that artifacts are shown with, on the hero's sheet, in their own popups, in events and in offers.
#pragma once
#include <functional>

#include "engine/scene/component.h"
#include "game/config/files/artifacts_setting_data.h"

class Button;
class Image;
class Label;
class ProgressBar;
class Sprite;
struct ArtifactsData;

// As many marks as the artifact has levels.
class ArtifactLevelPad : public Component {
 public:
  COMPONENT(ArtifactLevelPad, Component);
  void SetLevel(int level);

 private:
  FIELD(_progressSwitch, Ref<SceneObject>);
  FIELD(_itemsSwitch, List<Ref<SceneObject>>);
};

// An artifact at one of its levels; pale while it isn't owned. Its template says how much of it is told.
class ArtifactItem : public Component {
 public:
  COMPONENT(ArtifactItem, Component);

  void Init(const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& data);
  void InitLevel(const Ptr<ArtifactInfo>& info, int level);
  void SetActiveState(bool active);
  void SetAlphaIcon(bool state);
  void ShowSelect(int id);                 // selected when that is its own
  void SetClick(std::function<void(int)> action) { _clickAction = std::move(action); }
  void SetEmpty();                         // a place without one

 private:
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  FIELD(_levelPad, Ref<ArtifactLevelPad>);
  FIELD(_alphaIcon, float) = 0.5f;
  FIELD(_selectSwitch, Ref<SceneObject>);
  FIELD(_emptySwitch, Ref<SceneObject>);
  FIELD(_bgSwitch, Ref<SceneObject>);
  FIELD(_bgNoneSwitch, Ref<SceneObject>);
  FIELD(_button, Ref<Button>);
  FIELD(_nameText, Ref<Label>);
  FIELD(_reviewText, Ref<Label>);
  FIELD(_withoutBg, bool) = false;

  std::function<void(int)> _clickAction;
  Ptr<ArtifactInfo> _info;
};

// The picture of an artifact's pieces.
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

// How many pieces the player has towards an artifact's next level.
class ArtifactProgressItem : public Component {
 public:
  COMPONENT(ArtifactProgressItem, Component);

  void Init(const Ptr<ArtifactsData>& data);
  void ShowAdd(const Ptr<ArtifactsData>& data, uint64_t add);      // the bar runs on by these pieces
  static int GetLimitByLevel(int level);                           // pieces from this level to the next
  void SetClickArtifact(std::function<void(int)> action) { _clickArtifactAction = std::move(action); }

 private:
  REQUIRED_FIELD(_shardItem, Ref<ArtifactShardItem>);
  FIELD(_item, Ref<ArtifactItem>);
  REQUIRED_FIELD(_partProgressBar, Ref<ProgressBar>);
  REQUIRED_FIELD(_completeSwitch, Ref<SceneObject>);

  std::function<void(int)> _clickArtifactAction;
};
