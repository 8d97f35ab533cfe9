// The dialog about one pair of gloves. It shows a player's hero with these gloves on, and their perks at each
// number of stars.
//
//   if (auto popup = PopupManager::Open<GlovesInfoPopup>()) popup->Init(main, level, gloves);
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

  // `level` isn't used. The perks begin at the number of stars that this player's gloves have.
  void Init(const Ptr<MainPack>& main, int level, const Ptr<GlovesInfo>& entry);
  void SetCharacter(int glovesId);

 private:
  REQUIRED_FIELD(_perkBlock, Ref<GlovesPerkBlock>);
  REQUIRED_FIELD(_headerRow, Ref<PopupRow>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);

  Keep<Character> _character = makeObject<Character>();
  Ptr<MainPack> _main;
};
