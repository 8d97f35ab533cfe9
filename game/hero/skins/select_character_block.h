// SelectCharacterBlock lets the player choose a skin, the look of his hero. It shows a tile for each skin that
// the player can have, and the hero in the selected one. There are two places for it: SkinPage is a tab of
// MainHeroPage, and SelectCharacterPopup belongs to the settings and to the start of a new game.
//
//   _characterBlock->Init(isGuide);
//   _characterBlock->SetClickSelectAction(select);
//   _characterBlock->OnOpen();
#pragma once
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup.h"
#include "game/ui/popups/popup_page.h"

class Button;
class Label;
class PlayerSpawner;
class SkinCharacterItem;
struct MainPack;
struct PlayerInfo;

// Changes the skin of the player's hero. The action must call `complete` at the end, also if the change has failed.
using SelectSkinAction = std::function<void(const Text& skin, const std::function<void()>& complete)>;

class SelectCharacterBlock : public Component {
 public:
  COMPONENT(SelectCharacterBlock, Component);

  // Creates a tile for each skin. If `isGuide` is true, the player is choosing his first skin, so no tile is marked
  // as his current one.
  void Init(bool isGuide);
  void SetClickSelectAction(SelectSkinAction action) { _selectAction = std::move(action); }
  void OnOpen();                                           // selects the skin that the hero wears
  void Refill();                                           // creates the tiles again, and keeps the selection
  void OnSelectItem(Text skin);                            // selects the tile of this skin

 private:
  void FindSkins();
  void CreateTiles();
  void Createtem(const PlayerInfo& info);
  void Highlight(SkinCharacterItem& selectedTile);
  void MarkWornSkin();
  static void RemoveRedDot(const SkinCharacterItem& tile);
  void ShowHero();
  void OnClickSelect();

  REQUIRED_FIELD(_selectButton, Ref<Button>);
  REQUIRED_FIELD(_selectButtonCurrent, Ref<SceneObject>);
  REQUIRED_FIELD(_maleBox, Ref<SceneObject>);
  REQUIRED_FIELD(_femaleBox, Ref<SceneObject>);
  REQUIRED_FIELD(_skinItemFrefab, TemplateOf<SkinCharacterItem>);
  REQUIRED_FIELD(_characterBox, Ref<SceneObject>);         // the hero and the name of the skin
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_nameText, Ref<Label>);

  SelectSkinAction _selectAction;
  List<Ptr<PlayerInfo>> _skinInfos;
  List<Ref<SkinCharacterItem>> _skinItems;
  bool _isGuide = false;
  Text _selectedSKin;
  Keep<Character> _character = makeObject<Character>();
  Ptr<MainPack> _mainData;
};

class SelectCharacterPopup : public Popup {
 public:
  COMPONENT(SelectCharacterPopup, Popup);
  void Init(SelectSkinAction select, bool isGuide);

 private:
  REQUIRED_FIELD(_characterBlock, Ref<SelectCharacterBlock>);
};

class SkinPage : public PopupPage {
 public:
  COMPONENT(SkinPage, PopupPage);
  void Init(SelectSkinAction select, bool isGuide);
  void OnOpen() override;
  void OnRefresh() override;

 private:
  REQUIRED_FIELD(_characterBlock, Ref<SelectCharacterBlock>);
};
