// The dialog about one pair of gloves. It shows a player's hero with these gloves on, and their perks at each
// number of stars.
//
//   auto popup = PopupManager::Open<GlovesInfoPopup>();
//   if (popup) popup->Init(main, /*level=*/0, gloves);
#pragma once
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup.h"

class GlovesPerkBlock;
class PlayerSpawner;
class PopupRow;
struct GlovesInfo;
struct MainPack;

class GlovesInfoPopup : public Popup {
 public:
  COMPONENT(GlovesInfoPopup, Popup);

  // Lists the perks from the number of stars on that the gloves of this player have. `level` is ignored, so any
  // number will do.
  void Init(const Ptr<MainPack>& main, int level, const Ptr<GlovesInfo>& entry);

 private:
  void SetCharacter(int glovesId);                         // shows the hero with these gloves on

  REQUIRED_FIELD(_perkBlock, Ref<GlovesPerkBlock>);
  REQUIRED_FIELD(_headerRow, Ref<PopupRow>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);

  Keep<Character> _character = makeObject<Character>();
  Ptr<MainPack> _main;
};
