#include "game/hero/skins/select_character_block.h"

#include "engine/motion/animator.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/saves/save_indicator_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/hero/items/item_controller.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/hero/trophies.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"

DESCRIBE_COMPONENT(SelectCharacterBlock);
DESCRIBE_COMPONENT(SelectCharacterPopup);
DESCRIBE_COMPONENT(SkinPage);

namespace {
// Makes the row as wide as its tiles, but at least as wide as the visible area. So a few tiles are centred there,
// and many tiles can be scrolled.
void FitWidthToTiles(SceneObject& row) {
  float visibleWidth = row.parent()->size().x;
  float tilesWidth = row.get<Row>()->contentSize(visibleWidth).x;
  row.setSize({std::max(visibleWidth, tilesWidth), row.size().y});
}
}  // namespace

// Creates a tile for each skin that the player can have.
void SelectCharacterBlock::Init(bool isGuide) {
  _mainData = MainServerData::Own();
  _isGuide = isGuide;

  FindSkins();
  CreateTiles();

  setClick(_selectButton, this, [this] { OnClickSelect(); });
  show(_selectButton, false);
  show(_selectButtonCurrent, false);
}

// Collects the skins that the player owns, and those that every player can use. Leaves out skins whose record
// hasn't been loaded.
void SelectCharacterBlock::FindSkins() {
  _skinInfos.clear();
  for (const auto& skins : {_mainData->Skins(), AppSettings::Global()->skins_list}) {
    for (const auto& skin : skins) {
      auto info = skin.empty() ? nullptr : ItemController::GetPlayer(skin);
      if (info && !_skinInfos.has(info)) _skinInfos.push_back(info);
    }
  }
  std::ranges::sort(_skinInfos, std::ranges::greater(), &PlayerInfo::indexSort);
}

// Replaces the tiles by new ones for the skins in `_skinInfos`.
void SelectCharacterBlock::CreateTiles() {
  for (const auto& tile : _skinItems) tile->object().destroy();
  _skinItems.clear();

  for (const auto& info : _skinInfos) Createtem(*info);
  FitWidthToTiles(*_maleBox);
  FitWidthToTiles(*_femaleBox);
}

// Creates the tile of one skin ("Createtem" stands for "CreateItem"). It has a red dot if the skin is new.
void SelectCharacterBlock::Createtem(const PlayerInfo& info) {
  const auto& box = info.PlayerType() == PlayerType::male ? _maleBox : _femaleBox;
  auto tile = _skinItemFrefab.instantiate(box);
  tile->object().name = "skin_" + info.name;
  tile->SortIndex = info.indexSort;
  tile->Init(info.name);
  tile->SetClick([this, skin = info.name] { OnSelectItem(skin); });
  IndicatorExtensions::Show(tile->Indicator(), SaveIndicatorSettingData::HasTypeSkin(info.name));
  _skinItems.push_back(tile);
}

void SelectCharacterBlock::Refill() {
  Init(_isGuide);
  if (!_selectedSKin.empty()) OnSelectItem(_selectedSKin);
}

void SelectCharacterBlock::OnOpen() { OnSelectItem(_mainData->profile->Skin()); }

void SelectCharacterBlock::OnSelectItem(Text skin) {
  auto tile = std::ranges::find_if(_skinItems, [&skin](const auto& item) { return item->SkinName() == skin; });
  if (tile != _skinItems.end()) Highlight(**tile);

  // In the guide, the player chooses his first skin, so he doesn't wear one yet.
  if (!_isGuide) MarkWornSkin();
}

void SelectCharacterBlock::MarkWornSkin() {
  for (const auto& tile : _skinItems) {
    bool isCurrent = tile->SkinName() == _mainData->profile->Skin();
    tile->SetActiveBg(isCurrent);
  }
}

// Marks the tile as selected, and shows the hero in its skin.
void SelectCharacterBlock::Highlight(SkinCharacterItem& selectedTile) {
  _selectedSKin = selectedTile.SkinName();
  for (const auto& tile : _skinItems) tile->SetSelectBoreder(tile == &selectedTile);
  RemoveRedDot(selectedTile);

  // The skin that the hero wears can't be selected again. In the guide, he doesn't wear one yet.
  bool isCurrent = !_isGuide && _selectedSKin == _mainData->profile->Skin();
  show(_selectButton, !isCurrent);
  show(_selectButtonCurrent, isCurrent);
  ShowHero();
}

// Removes the red dot that marks a new skin, because the player has seen the skin now.
void SelectCharacterBlock::RemoveRedDot(const SkinCharacterItem& tile) {
  SaveIndicatorSettingData::DeleteSkin(tile.SkinName());
  IndicatorExtensions::Show(tile.Indicator(), false);
}

// Shows the hero in the selected skin, and the name of the skin.
void SelectCharacterBlock::ShowHero() {
  show(_characterBox, true);
  setText(_nameText, JsonLocalization::Extra("Skin." + _selectedSKin + "_name"));
  auto greet = [hero = _character] {
    if (hero->animator) hero->animator->setTrigger("idle_select");
  };
  _spawner->Init(_character, _selectedSKin, /*items=*/{}, _mainData->profile->GlovesId(), noBanner, greet);
}

void SelectCharacterBlock::OnClickSelect() {
  if (!_selectAction) return;

  auto updateSelection = [block = Ref(this)] {
    if (block) block->OnSelectItem(block->_selectedSKin);
  };
  Text skin = _selectedSKin;  // a copy, because the player may select another skin while the action runs
  _selectAction(skin, /*complete=*/updateSelection);
}

void SelectCharacterPopup::Init(SelectSkinAction select, bool isGuide) {
  _characterBlock->Init(isGuide);
  _characterBlock->SetClickSelectAction(std::move(select));
  _characterBlock->OnOpen();
}

void SkinPage::Init(SelectSkinAction select, bool isGuide) {
  _characterBlock->Init(isGuide);
  _characterBlock->SetClickSelectAction(std::move(select));
}

void SkinPage::OnRefresh() { _characterBlock->Refill(); }

void SkinPage::OnOpen() { _characterBlock->OnOpen(); }
