// The dialog about one pair of gloves. It shows a player's hero with these gloves on, and their perks. Gloves can
// have several stars, and each star makes their perks stronger.
//
//   auto popup = PopupManager::Open<GlovesInfoPopup>();
//   if (popup) popup->Init(main, /*level=*/0, gloves);
#pragma once
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup.h"

class GlovesPerkBlock;
class Image;
class Label;
class PlayerSpawner;
class PopupRow;
struct GlovesInfo;
struct MainPack;

class GlovesInfoPopup : public Popup {
 public:
  COMPONENT(GlovesInfoPopup, Popup);

  // Shows the present perks of this player's gloves, and their perks with each further star. `level` is ignored,
  // because `main` contains the number of stars.
  void Init(const Ptr<MainPack>& main, int level, const Ptr<GlovesInfo>& entry);

 private:
  void CompareWithOwn(const GlovesInfo& gloves);
  void ShowSource(const GlovesInfo& gloves);
  void ShowSourceOfNextStar(const GlovesInfo& gloves, int ownStars);
  void SetCharacter(int glovesId);                         // shows the hero with these gloves on

  REQUIRED_FIELD(_perkBlock, Ref<GlovesPerkBlock>);
  REQUIRED_FIELD(_headerRow, Ref<PopupRow>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_titleText, Ref<Label>);
  REQUIRED_FIELD(_sourceText, Ref<Label>);                 // where players get these gloves
  FIELD(_ownText, Ref<Label>);                             // under another player's gloves: about the player's own
  FIELD(_sourceSwitch, Ref<SceneObject>);
  FIELD(_chestImage, Ref<Image>);

  Keep<Character> _character = makeObject<Character>();
  Ptr<MainPack> _main;
};
