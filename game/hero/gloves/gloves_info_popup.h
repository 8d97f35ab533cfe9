// One pair of gloves on a hero's hands, and what it gives.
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

  // The perks begin at the stars that this player has, whatever the level of the slot that led here.
  void Init(const Ptr<MainPack>& main, int level, const Ptr<GlovesInfo>& entry);
  void SetCharacter(int glovesId);

 private:
  REQUIRED_FIELD(_perkBlock, Ref<GlovesPerkBlock>);
  REQUIRED_FIELD(_headerRow, Ref<PopupRow>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);

  Keep<Character> _character = makeObject<Character>();
  Ptr<MainPack> _main;
};
