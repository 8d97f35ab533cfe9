// What a pair of gloves gives, star by star.
#pragma once
#include "engine/core/color.h"
#include "engine/template/template.h"

class Image;
class PopupRow;
class RowInfo;
class StarsLevelPad;
struct GlovesData;
struct GlovesInfo;

// The perks at one number of stars.
class GloveStarLevelRow : public Component {
 public:
  COMPONENT(GloveStarLevelRow, Component);

  void Init(int level, const GlovesInfo& entry);           // hidden when there are none
  void SetCurrent(bool state);                             // the player's pair has this many stars

 private:
  REQUIRED_FIELD(_rowPrefab, TemplateOf<RowInfo>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_levelPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_bgColor, Ref<Image>);
  FIELD(_defaultColor, Color);
  FIELD(_currentColor, Color);
  REQUIRED_FIELD(_currentSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_defaultSwitch, Ref<SceneObject>);

  List<Ref<RowInfo>> _list;
};

class GlovesPerkBlock : public Component {
 public:
  COMPONENT(GlovesPerkBlock, Component);

  // The stars that the player has reached, and those above.
  void Init(const GlovesData& record, const GlovesInfo& entry);
  void Clear();

 private:
  REQUIRED_FIELD(_rowPrefab, TemplateOf<GloveStarLevelRow>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);

  List<Ref<GloveStarLevelRow>> _list;
};

// Writes the pair's name into the row; elite and event gloves say that they are special.
void ShowGlovesHeader(PopupRow& row, const GlovesInfo& entry);
