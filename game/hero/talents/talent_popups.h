// The popups of the talents' page.
#pragma once
#include "game/core/enums.h"
#include "game/ui/popups/popup.h"

class ArmorSelectBox;
class Button;
class FigureSelectBox;
class Label;
class LocalizedText;
class TalentSlot;
struct TalentInfo;

// Asks which element, or which piece of equipment, a talent is to be learnt for.
class TalentSelectSlotPopup : public Popup {
 public:
  COMPONENT(TalentSelectSlotPopup, Popup);

  void InitFigure(const Ptr<TalentInfo>& item, std::function<void(FigureType)> select);
  void InitArmor(const Ptr<TalentInfo>& item, std::function<void(EquipmentType)> select);
  void OnCreate() override;

 private:
  void ShowTalent(const Ptr<TalentInfo>& item);

  REQUIRED_FIELD(_figureSelectBox, Ref<FigureSelectBox>);
  REQUIRED_FIELD(_armorSelectBox, Ref<ArmorSelectBox>);
  REQUIRED_FIELD(_applyButton, Ref<Button>);
  REQUIRED_FIELD(_selectSlot, Ref<TalentSlot>);
  REQUIRED_FIELD(_reviewSelectText, Ref<Label>);
};

// What talent shards are good for.
class ShardInfoPopup : public Popup {
 public:
  COMPONENT(ShardInfoPopup, Popup);
  void Init();

 private:
  REQUIRED_FIELD(_reviewText, Ref<LocalizedText>);
};
