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
// Few tiles stand in the middle of their shelf; more than fit begin at its left end, and scroll.
void FitShelf(SceneObject& box) {
  float shelf = box.parent()->size().x;
  box.setSize({std::max(shelf, box.get<Row>()->contentSize(shelf).x), box.size().y});
}
}  // namespace

void SelectCharacterBlock::Init(bool isGuide) {
  _mainData = MainServerData::Own();
  _isGuide = isGuide;
  FindSkins();
  for (const auto& tile : std::exchange(_skinItems, {})) tile->object().destroy();
  for (const auto& info : _skinInfos) Createtem(*info);
  setClick(_selectButton, this, [this] { OnClickSelect(); });
  FitShelf(*_maleBox);
  FitShelf(*_femaleBox);
  show(_selectButton, false);
  show(_selectButtonCurrent, false);
}

// The player's own and those that everybody may have, as far as their looks are loaded.
void SelectCharacterBlock::FindSkins() {
  _skinInfos.clear();
  for (const auto& skins : {_mainData->Skins(), AppSettings::Global()->skins_list}) {
    for (const auto& skin : skins) {
      auto info = skin.empty() ? nullptr : ItemController::GetPlayer(skin);
      if (info && !_skinInfos.has(info)) _skinInfos.push_back(info);
    }
  }
  std::ranges::sort(_skinInfos, [](const auto& one, const auto& other) { return one->indexSort > other->indexSort; });
}

void SelectCharacterBlock::Createtem(const PlayerInfo& info) {
  auto tile = _skinItemFrefab.instantiate(info.PlayerType() == PlayerType::male ? _maleBox : _femaleBox);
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
  auto tile = std::ranges::find_if(_skinItems, [&](const auto& each) { return each->SkinName() == skin; });
  if (tile != _skinItems.end()) Highlight(**tile);
  if (_isGuide) return;
  for (const auto& each : _skinItems) each->SetActiveBg(each->SkinName() == _mainData->profile->Skin());
}

void SelectCharacterBlock::Highlight(SkinCharacterItem& tile) {
  _selectedSKin = tile.SkinName();
  for (const auto& each : _skinItems) each->SetSelectBoreder(each == &tile);
  SaveIndicatorSettingData::DeleteSkin(_selectedSKin);
  IndicatorExtensions::Show(tile.Indicator(), false);

  bool isCurrent = !_isGuide && _selectedSKin == _mainData->profile->Skin();
  show(_selectButton, !isCurrent);
  show(_selectButtonCurrent, isCurrent);
  show(_characterBox, true);
  setText(_nameText, JsonLocalization::Extra("Skin." + _selectedSKin + "_name"));
  _spawner->Init(_character, _selectedSKin, {}, _mainData->profile->GlovesId(), noBanner, [hero = _character] {
    if (hero->animator) hero->animator->setTrigger("idle_select");
  });
}

void SelectCharacterBlock::OnClickSelect() {
  if (!_selectAction) return;
  _selectAction(Text(_selectedSKin), [block = Ref(this)] {
    if (block) block->OnSelectItem(block->_selectedSKin);
  });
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
