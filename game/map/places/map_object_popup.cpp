#include "game/map/places/map_object_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/while_alive.h"
#include "game/map/places/map_object_parts.h"
#include "game/map/places/map_panels.h"
#include "game/player/main_server_data.h"
#include "game/progress/guide/guide_controller.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(MapObjectPopup);

namespace {
void ScaleAndPlace(SceneObject& model, float factor, Vec2 position) {
  model.setScale(model.scale() * factor);
  model.setPosition(position);
}
}  // namespace

// Shows a place. If the player has won it, he can claim its coins and upgrade it. Otherwise the popup offers a
// battle.
void MapObjectPopup::Init(const Ptr<GmDatum>& ownMine, const Ptr<Globalmap>& place,
                          const Ptr<ChestPreviewPack>& preview) {
  _serverData = ownMine;
  _configData = place;
  bool isHeld = ownMine != nullptr;

  Describe(*place, isHeld);
  if (isHeld) {
    resources = {ResourceType::coins};  // the counter at the top of the screen; upgrades cost coins
    ShowHeld();
  } else {
    ShowFight(*_mapBattlePanel, place->level);
    _mapBattlePanel->Init(*place, preview);
    run(ShowOpponent(place->boss_key));
  }

  GuideController::Instance().OnTrigger(GuideTrigger::map_object_popup, {});
}

// Shows the name, the description and the model of a place. `isHeld` tells whether the player has won the place.
void MapObjectPopup::Describe(const Globalmap& place, bool isHeld) {
  _mapObjectPad->SetText(MapObjectPad::NameOf(place, isHeld));

  // All places that the player has won share one description.
  auto reviewKey = isHeld ? nameOf(MapIconType::baza_completed) : nameOf(place.MapType());
  _reviewText->setText(LocalizeKey::GetMapObjectReview(reviewKey));

  bool isMainBase = place.MapType() == MapType::main_baza;
  ShowModel(MapObject::Create(place, isHeld, _mapObjectContainer), isMainBase);
  if (isMainBase) PutHeroOnMainBase();
}

void MapObjectPopup::Init(const Ptr<TimeActivity>& activity, const Ptr<ChestPreviewPack>& preview) {
  _mapBattlePanel->Init(*activity, preview);
  ShowActivity(*activity, *_mapBattlePanel);
}

void MapObjectPopup::InitWorkshop(const Ptr<TimeActivity>& activity) {
  show(_workshopPanel, true);
  _workshopPanel->Init(*activity);
  ShowActivity(*activity, *_workshopPanel);
}

void MapObjectPopup::InitJewelry(const Ptr<TimeActivity>& activity) {
  show(_pawnshopPanel, true);
  _pawnshopPanel->Init();
  ShowActivity(*activity, *_pawnshopPanel);
}

// Shows a place that the player has won, with its upgrades.
void MapObjectPopup::ShowHeld() {
  // Each answer of the server replaces the record of the mine.
  auto currentMine = MainServerData::Own()->GetGmDatumById(_configData->id);
  if (currentMine) _serverData = currentMine;

  _headerImage->setSprite(_heroHeaderSprite);
  _mapObjectPad->ShowHeld(*_serverData);
  show(_mapUpgradePanel, true);
  _mapUpgradePanel->Init(_serverData, *_configData);
}

// Shows the level of the opponent, and the panel with the button for the battle.
void MapObjectPopup::ShowFight(MapFightPanel& panel, int level) {
  _headerImage->setSprite(_enemyHeaderSprite);
  _mapObjectPad->ShowOpponent(level);
  panel.object().setActive(true);
  panel.ClickBattleAction = [this] {
    if (_clickBattle) _clickBattle(WhileAlive(this, &MapObjectPopup::Close));
  };
}

// Shows a timed activity in this panel. The popup closes when the activity ends.
void MapObjectPopup::ShowActivity(const TimeActivity& activity, MapFightPanel& panel) {
  ShowFight(panel, activity.level);

  auto kind = activity.MapIconType();
  bool isMainBase = kind == MapIconType::takeover_main;
  ShowModel(MapObject::Create(GameSetting::Map().Get(kind), _mapObjectContainer), isMainBase);
  _mapObjectPad->SetText(LocalizeKey::GetMapObjectName(nameOf(kind)));
  _reviewText->setText(LocalizeKey::GetMapObjectReview(nameOf(kind)));

  auto info = AppSettings::Map()->GetByType(kind);
  if (info) run(ShowOpponent(info->FirstOpponent()));

  show(_timeSwitch, true);
  _timerItem->SetEndTimeAction([this] { Close(); });
  _timerItem->Init(activity.GetExpTime());
}

// Shows the model of a place or an activity, for example a windmill on its island, or a boat.
void MapObjectPopup::ShowModel(const Ref<MapObject>& model, bool isMainBase) {
  _baseObject = model;
  if (!model) return;

  model->ShowIsland();
  FitIsland();

  // The hero stands on the main base, or on the island of the model. Small models have no island, so he needs a
  // sandbank.
  bool isSmall = !isMainBase && !model->HasIsland();
  show(_heroSandbank, isSmall);

  // The main base and small models have a scale and a place of their own.
  if (isMainBase) ScaleAndPlace(model->object(), _mainBaseScale, _mainBasePos);
  if (isSmall) ScaleAndPlace(model->object(), _visitorScale, _visitorPos);
}

// Places the player's hero on top of the main base, because he lives there. He stands beside all other models.
void MapObjectPopup::PutHeroOnMainBase() {
  _mapObjectContainer->setPosition(_posBelowHero);
  _heroSwitch->setPosition(_heroOnMainBase);
  _heroSwitch->setScale(_heroScaleOnMainBase);
}

// Keeps the island at the lower edge of the picture, in its full size. Otherwise it would move and shrink together
// with the container of the model.
void MapObjectPopup::FitIsland() {
  if (!_baseObject) return;

  const auto& container = *_mapObjectContainer;
  float inverseScale = 1 / container.scale().x;
  Vec2 inversePosition = container.position() * -inverseScale;
  _baseObject->PlaceIsland(inversePosition, inverseScale);
}

// Shows the opponent who fights at this place. He stands in front of the place's model, where the player's hero
// stands otherwise. Until his body is loaded, the model shows a small portrait of him. Does nothing if `keyword`,
// the opponent's name in the data, is empty.
Task<> MapObjectPopup::ShowOpponent(Text keyword) {
  if (keyword.empty()) co_return;

  show(_heroSwitch, false);
  show(_opponentPlace, true);
  show(_opponentLight, true);

  // Move the model behind the opponent. If the model has no island, the opponent stands on a sandbank.
  _mapObjectContainer->setPosition(_posBehindOpponent);
  _mapObjectContainer->setScale(_scaleBehindOpponent);
  FitIsland();
  bool needsSandbank = _baseObject && !_baseObject->HasIsland();
  show(_opponentSandbank, needsSandbank);

  co_await _opponent->DownloadCharacterTask(_opponentPlace, keyword, untilDestroyed());
  if (!isAlive() || !_opponent->Body()) co_return;

  _opponent->Show(true);
  if (_baseObject) _baseObject->HidePortrait();
}

void MapObjectPopup::destroyed() {
  _opponent->Dispose();
  Popup::destroyed();
}

void MapObjectPopup::SetClickClaim(Click action) { _mapUpgradePanel->ClaimAction = std::move(action); }

void MapObjectPopup::SetClickUpgradeMining(Click action) { _mapUpgradePanel->UpgradeMiningAction = std::move(action); }

void MapObjectPopup::SetClickUpgradeStorage(Click action) {
  _mapUpgradePanel->UpgradeStorageAction = std::move(action);
}

// Shows the mine after a claim, and animates the claimed coins, which fly to their counter.
void MapObjectPopup::ResetMining(uint64_t claimedCoins) {
  ShowHeld();
  _mapUpgradePanel->FlyCoins(claimedCoins);
}

void MapObjectPopup::UpdateUpgradePanel() {
  if (_serverData) ShowHeld();
}

void MapObjectPopup::OnRefresh() {
  if (_serverData) ShowHeld();
}

void MapObjectPopup::OnFront() {
  if (_baseObject) show(_mapObjectPad, true);
}

void MapObjectPopup::OnBack() {
  if (_baseObject) show(_mapObjectPad, false);
}
