// The choice of the hero's look: a tile for every skin that the player may wear, and the hero in the one that he
// touches. It is a tab of the hero's screen, and a popup of the settings and of the first start.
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

// Makes the skin the player's; `complete` runs whatever came of it.
using SelectSkinAction = std::function<void(const Text& skin, const std::function<void()>& complete)>;

class SelectCharacterBlock : public Component {
 public:
  COMPONENT(SelectCharacterBlock, Component);

  // `isGuide`: the player has no look of his own yet, and may choose any.
  void Init(bool isGuide);
  void SetClickSelectAction(SelectSkinAction action) { _selectAction = std::move(action); }
  void OnOpen();                                 // begins at the player's present skin
  void Refill();                                 // with the skins that he has now; the chosen one stays
  void OnSelectItem(Text skin);

 private:
  void FindSkins();
  void Createtem(const PlayerInfo& info);
  void Highlight(SkinCharacterItem& tile);
  void OnClickSelect();

  REQUIRED_FIELD(_selectButton, Ref<Button>);
  REQUIRED_FIELD(_selectButtonCurrent, Ref<SceneObject>);
  REQUIRED_FIELD(_maleBox, Ref<SceneObject>);
  REQUIRED_FIELD(_femaleBox, Ref<SceneObject>);
  REQUIRED_FIELD(_skinItemFrefab, TemplateOf<SkinCharacterItem>);
  REQUIRED_FIELD(_characterBox, Ref<SceneObject>);         // the hero with his name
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
