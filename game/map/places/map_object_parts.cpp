#include "game/map/places/map_object_parts.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/map_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/events/game_event_controller.h"
#include "game/player/main_server_data.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(MapObject);
DESCRIBE_COMPONENT(MapLevelPad);
DESCRIBE_COMPONENT(MapObjectPad);
DESCRIBE_COMPONENT(MapResourceCollect);

namespace {
constexpr double coinsUpdateSeconds = 5;

// Returns whether more than half of the capacity is used. A capacity of 0 counts as full.
bool IsOverHalf(const Decimal& amount, const Decimal& capacity) { return capacity <= 0 || amount * 2 > capacity; }

// Returns whether the mine is so full that the map shows its coins. The settings define the percentage for that. A
// mine without a capacity produces no coins.
bool HasEnoughCoins(const GmDatum& mine) {
  int minPercent = AppSettings::Global()->globalmap_show_coins_prcnt;
  return mine.capacity > 0 && mine.GetAmount() * 100 >= Decimal(mine.capacity) * minPercent;
}

// Returns whether an event is running that the player hasn't joined yet.
bool CanJoinEvent(const MainPack& main) {
  bool isRunning = GameEventController::IsAvailable && main.current_event->State() == EventState::inprogress;
  if (!isRunning) return false;

  bool canJoinMoon = main.moon_event_data && main.moon_event_data->not_joined;
  bool canJoinHunt = main.hunt_event_data && main.hunt_event_data->not_joined;
  return canJoinMoon || canJoinHunt;
}
}  // namespace

Ref<MapObject> MapObject::Create(const Template& model, const Ref<SceneObject>& container) {
  if (!model || !container) return nullptr;

  auto object = model.instantiate(container);
  return object ? object->get<MapObject>() : nullptr;
}

Ref<MapObject> MapObject::Create(const Globalmap& place, bool isHeld, const Ref<SceneObject>& container) {
  const auto& models = GameSetting::Map();
  const auto& prefab = isHeld ? models.GetComplete(place.MapType()) : models.GetTarget(place.MapType());
  auto model = Create(prefab, container);

  bool hasBoss = !place.boss_key.empty();
  if (model && hasBoss) model->SetGadgetSprite(MapSetting::Map().GetPartSprite(place.boss_key));
  return model;
}

// Shows the portrait of a boss on this model of a place.
void MapObject::SetGadgetSprite(const Sprite& sprite) {
  if (!_gadgetSpriteRenderer) return;

  showSprite(_gadgetSpriteRenderer, sprite);
  ShowSwitchObject();
}

void MapObject::ShowSwitchObject() { show(_switchObject, true); }

void MapObject::ShowIsland() { show(_island, true); }

void MapObject::PlaceIsland(Vec2 position, float scale) {
  if (!_island) return;

  _island->setPosition(position);
  _island->setScale(scale);
}

void MapObject::HidePortrait() { show(_switchObject, false); }

void MapLevelPad::SetLevel(int level, bool postfix) {
  bool showsWord = postfix || _addLevelWord;
  setText(_levelText, showsWord ? LocalizeKey::GetLevel(level) : std::to_string(level));
}

// Chooses the usual colours, or those for an opponent with a higher level than the player (`state` is true).
void MapLevelPad::SetWarningColor(bool state) {
  const Color& backColor = state ? _warningBackColor : _defaultBackColor;
  const Color& textColor = state ? _warningTextColor : _defaultTextColor;
  setColor(_backImage, backColor);
  setColor(_levelText, textColor);
  setColor(_iconTarget, textColor);
  show(_warningSwitch, state);

  if (_levelText) _levelText->setOutline(state ? _warningOutline : _defaultOutline);
}

void MapLevelPad::CompareWithOwn(int level) {
  int ownLevel = MainServerData::Own()->profile->level;
  SetWarningColor(ownLevel < level);
  show(_equalSwitch, ownLevel == level);
  show(_defaultSwitch, ownLevel > level);
  show(_ownLevelText, true);
  setText(_ownLevelText, JsonLocalization::Localize("Popup.Main.Map.own_level_label", {ownLevel}));
}

void MapLevelPad::ShowIconTarget(bool state) { show(_iconTarget, state); }

Text MapObjectPad::NameOf(const Globalmap& place, bool isHeld) {
  auto kind = place.MapType();

  // Except for the main base, every place that the player has won is called a windmill (`baza_completed`).
  bool isWindmill = isHeld && kind != MapType::main_baza;
  if (isWindmill) return LocalizeKey::GetMapObjectName(nameOf(MapIconType::baza_completed));

  if (kind == MapType::boss) return LocalizeKey::GetCharacterName(place.boss_key);
  return LocalizeKey::GetMapObjectName(nameOf(kind));
}

// Shows a place that the player has won, with the number of its upgrades as its level. Without an upgrade, the
// level is hidden.
void MapObjectPad::ShowHeld(const GmDatum& mine) {
  int level = std::max(mine.mine_upg_lvl, mine.capacity_upg_lvl);
  _mapLevelPad->SetWarningColor(false);
  _mapLevelPad->ShowIconTarget(false);
  _mapLevelPad->SetLevel(level, /*postfix=*/true);
  ShowLevelPad(level > 0);
  SetPlayerColor();
}

// Shows the level of an opponent, in the colours for opponents. If the level is above the player's own, it has a
// warning colour.
void MapObjectPad::ShowOpponent(int level) {
  ShowLevelPad(true);
  ShowUpgradeLabel(false);
  _mapLevelPad->SetLevel(level, /*postfix=*/true);
  _mapLevelPad->CompareWithOwn(level);
  SetEnemyColor();
}

void MapObjectPad::SetText(const Text& name) { setText(_nameText, upperCase(name)); }

void MapObjectPad::ShowUpgradeLabel(bool state) { show(_upgradeLabel, state); }

void MapObjectPad::ShowLevelPad(bool state) { show(_mapLevelPad, state); }

void MapObjectPad::SetColors(const Color& back, const Color& text) {
  setColor(_nameImage, back);
  setColor(_nameText, text);
}

void MapResourceCollect::created() {
  _squareButton->ClickDown([this] { CallIfSet(_clickAction); });
}

void MapResourceCollect::RestartCounting() {
  stopRoutines();
  if (serverData) start(CountCoins());
}

// Shows the coins of a mine in the bubble. The bubble is hidden while the mine contains only few coins.
void MapResourceCollect::InitCoins(const Ptr<GmDatum>& mine) {
  serverData = mine;
  if (mine->capacity == 0) return;

  Show(HasEnoughCoins(*mine));
  ChooseIcon(IsOverHalf(mine->GetAmount(), mine->capacity));

  if (isActive()) RestartCounting();  // otherwise activated() starts the counting
}

// Updates the number of coins in the bubble regularly until the mine is full.
Task<> MapResourceCollect::CountCoins() {
  while (true) {
    auto amount = std::min(serverData->GetAmount().whole(), serverData->capacity);
    _countText->setText(BigDigitFormat::Get(amount));
    if (amount == serverData->capacity) co_return;

    co_await realSeconds(coinsUpdateSeconds);
  }
}

// Shows the rubies of the ruby mine in the bubble. The player can also claim them when his premium has ended. If he
// has no premium and the mine is empty, the bubble advertises premium.
void MapResourceCollect::InitRuby(const MainPack& main) {
  bool hasPremium = main.premium && main.premium->HasPremium();
  auto stored = main.premium ? main.premium->ruby_amount : 0;

  bool isAdvertising = !hasPremium && stored <= 0;
  ShowLock(isAdvertising);
  if (isAdvertising) {
    AdvertisePremium();
    return;
  }

  Show(stored > 0);
  _countText->setText(BigDigitFormat::Get(stored));
  ChooseIcon(IsOverHalf(stored, AppSettings::Global()->premium_ruby_mine_capacity));
}

// Shows in the bubble how many rubies the player would get immediately with premium.
void MapResourceCollect::AdvertisePremium() {
  Show(true);
  _countText->setText(BigDigitFormat::Get(AppSettings::Global()->premium_instant_ruby));
  ChooseIcon(/*isOverHalf=*/true);
}

void MapResourceCollect::InitTickets() {
  _countText->setText(std::to_string(AppSettings::Global()->arena_tickets_day_cnt));
}

// Shows the bubble if there is a running event that the player hasn't joined yet.
void MapResourceCollect::InitEvent(const Ptr<MainPack>& main) {
  Show(false);
  GameEventController::JoinEventAction = nullptr;
  if (!CanJoinEvent(*main)) return;

  Show(true);
  GameEventController::JoinEventAction = [bubble = Ref(this), main] {
    if (bubble) bubble->InitEvent(main);  // hides the bubble, because the player has joined
  };
}

void MapResourceCollect::ShowLock(bool isLocked) { show(_promiseSwitch, isLocked); }

// Shows the icon with many coins or rubies, or the icon with few.
void MapResourceCollect::ChooseIcon(bool isOverHalf) {
  show(_resourceMaxSwitch, isOverHalf);
  show(_resourceSwitch, !isOverHalf);
}
