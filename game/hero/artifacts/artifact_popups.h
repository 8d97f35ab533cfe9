// The popups about artifacts. ArtifactController opens and fills them, so call its functions:
//
//   ArtifactPopup            all artifacts                            Open()
//   ArtifactProgressPopup    one artifact, and its next levels        OnClickProgressInfo()
//   ArtifactInfoPopup        one artifact of any player               OnClickArtifactInfo()
#pragma once
#include "engine/template/template.h"
#include "game/hero/artifacts/artifact_items.h"
#include "game/ui/popups/popup.h"

struct MainPack;

// Shows all artifacts, and details of the selected one.
class ArtifactPopup : public Popup {
 public:
  COMPONENT(ArtifactPopup, Popup);

  void Init(const Ptr<MainPack>& main, const Ptr<ArtifactsSettingData>& infos);
  void SelectItem(int id);
  void SetClickProgressInfo(std::function<void(int)> action) { _clickProgressInfoAction = std::move(action); }

 private:
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_itemPrefab, TemplateOf<ArtifactItem>);
  REQUIRED_FIELD(_selectItem, Ref<ArtifactItem>);
  REQUIRED_FIELD(_progressInfoButton, Ref<Button>);
  REQUIRED_FIELD(_piecesBar, Ref<ProgressBar>);            // the pieces for the next level
  REQUIRED_FIELD(_goalText, Ref<Label>);                   // how many of these pieces the player has
  REQUIRED_FIELD(_source, Ref<ArtifactSource>);            // hidden if the artifact has its highest level
  REQUIRED_FIELD(_activeSwitch, Ref<SceneObject>);         // shown if the player owns the selected artifact
  REQUIRED_FIELD(_deactiveSwitch, Ref<SceneObject>);       // shown if the player doesn't own the selected artifact

  List<Ref<ArtifactItem>> _items;
  Ptr<ArtifactsSettingData> _infos;
  Ptr<MainPack> _main;
  std::function<void(int)> _clickProgressInfoAction;
};

// Shows an artifact at one of its levels, and in short what the higher levels bring.
class ArtifactInfoPopup : public Popup {
 public:
  COMPONENT(ArtifactInfoPopup, Popup);

  void Init(const Ptr<ArtifactsData>& data, const Ptr<ArtifactInfo>& info);
  void InitLevel(const Ptr<ArtifactInfo>& info, int level);
  // Says that the artifact belongs to `otherPlayer`, and shows the level of the player's own artifact below. Call
  // this after Init().
  void CompareWithOwn(const ArtifactInfo& info, const ArtifactsData& own, const Text& otherPlayer);

 private:
  REQUIRED_FIELD(_item, Ref<ArtifactItem>);
  REQUIRED_FIELD(_levelPrefab, TemplateOf<ArtifactItem>);
  REQUIRED_FIELD(_laterLevels, Ref<SceneObject>);
  REQUIRED_FIELD(_source, Ref<ArtifactSource>);            // hidden if there is no higher level to win
  REQUIRED_FIELD(_ownerText, Ref<Label>);                  // "Wren has this artefact"
  REQUIRED_FIELD(_ownSwitch, Ref<SceneObject>);            // the player's own artifact, below the other one
  REQUIRED_FIELD(_ownText, Ref<Label>);
  REQUIRED_FIELD(_ownPieces, Ref<ProgressBar>);
  REQUIRED_FIELD(_ownGoalText, Ref<Label>);                // how many of the pieces the player has
};

// One entry of ArtifactProgressPopup: a level that the player hasn't reached yet. The entry for the next level also
// shows how many pieces the player has collected.
class ArtifactProgressBlock : public Component {
 public:
  COMPONENT(ArtifactProgressBlock, Component);
  void Init(int showLevel, const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& data);

 private:
  REQUIRED_FIELD(_item, Ref<ArtifactItem>);
  REQUIRED_FIELD(_progressSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_progressItem, Ref<ArtifactProgressItem>);
};

// Shows one artifact at its present level, and all levels above it.
class ArtifactProgressPopup : public Popup {
 public:
  COMPONENT(ArtifactProgressPopup, Popup);
  void Init(const Ptr<MainPack>& main, const Ptr<ArtifactInfo>& info);

 private:
  REQUIRED_FIELD(_headerText, Ref<Label>);
  REQUIRED_FIELD(_progressBlockPrefab, TemplateOf<ArtifactProgressBlock>);
  REQUIRED_FIELD(_containerBlocks, Ref<SceneObject>);      // holds the entries of all higher levels
  REQUIRED_FIELD(_goalText, Ref<Label>);                   // how many pieces for the next level the player has
  REQUIRED_FIELD(_source, Ref<ArtifactSource>);            // hidden if the artifact has its highest level
  REQUIRED_FIELD(_shown, Ref<ArtifactItem>);               // the large picture: the artifact on its plinth
  REQUIRED_FIELD(_artifactCurrent, Ref<ArtifactItem>);     // a small picture of the present level, marked "Now"
  REQUIRED_FIELD(_artifactCurrentSwitch, Ref<SceneObject>);
};
