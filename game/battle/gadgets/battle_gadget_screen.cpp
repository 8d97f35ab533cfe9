#include "game/battle/gadgets/battle_gadget_screen.h"

#include "engine/ui/ref_helpers.h"
#include "game/battle/gadgets/gadget.h"
#include "game/board/grid/cell_position.h"
#include "game/core/big_digit_format.h"
#include "game/core/sound_manager.h"
#include "game/hero/items/item_display.h"

DESCRIBE_COMPONENT(BattleGadgetScreen);

// Shows the picture and the name of a gadget on a background in the gadget's colour. If the gadget has none of
// the five colours, shows nothing.
void BattleGadgetScreen::ShowBack(const Gadget& gadget) {
  auto element = gadget.ChargeFigureType();
  show(_fireBack, element == FigureType::fire);
  show(_poisonBack, element == FigureType::poison);
  show(_iceBack, element == FigureType::ice);
  show(_electroBack, element == FigureType::electro);
  show(_beastBack, element == FigureType::beast);

  bool hasBack = FigureKind::IsColor(element);
  if (!hasBack) return;

  showSprite(_gadgetIcon, gadget.info->Icon);
  _nameText->setText(GadgetName(*gadget.data));
  _damageText->setText(BigDigitFormat::Get(gadget.data->damage));
  show(_screenSwitch, true);
  SoundManager::PlaySound(_soundGadgetPopup);
}
