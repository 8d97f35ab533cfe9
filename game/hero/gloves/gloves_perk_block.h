// GlovesPerkBlock shows the perks of a pair of gloves at each number of stars. The popups about gloves contain
// it, below a row with the name of the gloves:
//
//   ShowGlovesHeader(*_headerRow, *gloves);
//   _perkBlock->Init(*main->GetGloves(gloves->id), *gloves);
#pragma once
#include "engine/core/color.h"
#include "engine/template/template.h"

class Image;
class PopupRow;
class RowInfo;
class StarsLevelPad;
struct GlovesData;
struct GlovesInfo;

// One part of GlovesPerkBlock: all perks that the gloves have with a certain number of stars.
class GloveStarLevelRow : public Component {
 public:
  COMPONENT(GloveStarLevelRow, Component);

  // Shows the perks that the gloves have with `level` stars. If the gloves have no perks, the row is hidden.
  void Init(int level, const GlovesInfo& entry);
  // Highlights the row if `state` is true, which means that the player's gloves have this number of stars now.
  void SetCurrent(bool state);

 private:
  REQUIRED_FIELD(_rowPrefab, TemplateOf<RowInfo>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_levelPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_bgColor, Ref<Image>);
  FIELD(_defaultColor, Color);
  FIELD(_currentColor, Color);
  FIELD(_currentSwitch, Ref<SceneObject>);
  FIELD(_defaultSwitch, Ref<SceneObject>);

  List<Ref<RowInfo>> _list;
};

class GlovesPerkBlock : public Component {
 public:
  COMPONENT(GlovesPerkBlock, Component);

  // Shows the present perks of the player's gloves, and their perks with each further star.
  void Init(const GlovesData& record, const GlovesInfo& entry);
  // Marks the row with as many stars as the gloves have for the player on this device. Returns false if there is no
  // such row. Call this after Init, and only if the block shows another player's gloves.
  bool MarkOwnStars(int stars);
  void Clear();

 private:
  REQUIRED_FIELD(_currentRowPrefab, TemplateOf<GloveStarLevelRow>);
  REQUIRED_FIELD(_rowPrefab, TemplateOf<GloveStarLevelRow>);  // for the other numbers of stars
  REQUIRED_FIELD(_container, Ref<SceneObject>);

  Map<int, Ref<GloveStarLevelRow>> _rows;                     // by the number of stars
};

// Returns the perks that these gloves have with `stars` stars, for example "+4% damage, +4% health".
Text PerksOf(const GlovesInfo& gloves, int stars);

// Writes the name of the gloves into `row`. Elite gloves and event gloves also get the mark for elite gloves.
void ShowGlovesHeader(PopupRow& row, const GlovesInfo& entry);
