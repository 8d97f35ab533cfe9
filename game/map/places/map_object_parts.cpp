#include "game/map/places/map_object_parts.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/map_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/core/extensions.h"
#include "game/events/game_event_controller.h"
#include "game/player/main_server_data.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(MapObject);
DESCRIBE_COMPONENT(MapLevelPad);
DESCRIBE_COMPONENT(MapObjectPad);
DESCRIBE_COMPONENT(MapResourceCollect);

namespace {
constexpr double countSeconds = 5;

// A store without room is always full.
bool IsOverHalf(const Decimal& amount, const Decimal& capacity) { return capacity <= 0 || amount * 2 > capacity; }
}  // namespace

Ref<MapObject> MapObject::Create(const Template& model, const Ref<SceneObject>& container) {
  auto object = model && container ? model.instantiate(container) : nullptr;
  return object ? object->get<MapObject>() : nullptr;
}

Ref<MapObject> MapObject::Create(const Globalmap& place, bool isHeld, const Ref<SceneObject>& container) {
  const auto& models = GameSetting::Map();
  auto model = Create(isHeld ? models.GetComplete(place.MapType()) : models.GetTarget(place.MapType()), container);
  if (model && !place.boss_key.empty()) model->SetGadgetSprite(MapSetting::Map().GetPartSprite(place.boss_key));
  return model;
}

void MapObject::SetGadgetSprite(const Sprite& sprite) {
  if (!_gadgetSpriteRenderer) return;
  showSprite(_gadgetSpriteRenderer, sprite);
  ShowSwitchObject();
}

void MapObject::ShowSwitchObject() { show(_switchObject, true); }

void MapObject::ShowIsland() { show(_island, true); }

void MapLevelPad::SetLevel(int level, bool postfix) {
  setText(_levelText, postfix || _addLevelWord ? LocalizeKey::GetLevel(level) : std::to_string(level));
}

void MapLevelPad::SetWarningColor(bool state) {
  const auto& text = state ? _warningTextColor : _defaultTextColor;
  setColor(_backImage, state ? _warningBackColor : _defaultBackColor);
  setColor(_levelText, text);
  setColor(_iconTarget, text);
  if (_levelText) _levelText->setOutline(_warningOutline.withAlpha(state ? 1 : 0));
}

void MapLevelPad::ShowIconTarget(bool state) { show(_iconTarget, state); }

Text MapObjectPad::NameOf(const Globalmap& place, bool isHeld) {
  auto kind = place.MapType();
  if (isHeld && kind != MapType::main_baza) return LocalizeKey::GetMapObjectName(nameOf(MapIconType::baza_completed));
  return kind == MapType::boss ? LocalizeKey::GetCharacterName(place.boss_key)
                               : LocalizeKey::GetMapObjectName(nameOf(kind));
}

void MapObjectPad::ShowHeld(const GmDatum& mine) {
  int level = std::max(mine.mine_upg_lvl, mine.capacity_upg_lvl);
  _mapLevelPad->SetWarningColor(false);
  _mapLevelPad->ShowIconTarget(false);
  _mapLevelPad->SetLevel(level, true);
  ShowLevelPad(level > 0);
  SetPlayerColor();
}

void MapObjectPad::ShowOpponent(int level) {
  ShowLevelPad(true);
  ShowUpgradeLabel(false);
  _mapLevelPad->SetLevel(level, true);
  _mapLevelPad->SetWarningColor(MainServerData::Own()->profile->level < level);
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

void MapResourceCollect::activated() {
  stopRoutines();
  if (serverData) start(CountCoins());
}

void MapResourceCollect::InitCoins(const Ptr<GmDatum>& mine) {
  serverData = mine;
  if (mine->capacity != 0) {
    auto amount = mine->GetAmount();
    Show(amount * 100 >= Decimal(mine->capacity) * AppSettings::Global()->globalmap_show_coins_prcnt);
    ShowIcon(IsOverHalf(amount, mine->capacity));
  }
  if (isActive()) activated();
}

Task<> MapResourceCollect::CountCoins() {
  while (true) {
    auto amount = std::min(serverData->GetAmount().whole(), serverData->capacity);
    _countText->setText(BigDigitFormat::Get(amount));
    if (amount == serverData->capacity) co_return;
    co_await realSeconds(countSeconds);
  }
}

// Without premium an empty grotto shows what it would begin with.
void MapResourceCollect::InitRuby(const MainPack& main) {
  const auto& global = *AppSettings::Global();
  auto stored = main.premium ? main.premium->ruby_amount : 0;
  bool isClosed = stored <= 0 && !(main.premium && main.premium->HasPremium());
  Show(stored > 0 || isClosed);
  _countText->setText(isClosed ? BigDigitFormat::Get(global.premium_instant_ruby) : BigDigitFormat::Get(stored));
  ShowIcon(isClosed || IsOverHalf(stored, global.premium_ruby_mine_capacity));
}

void MapResourceCollect::InitTickets() {
  _countText->setText(std::to_string(AppSettings::Global()->arena_tickets_day_cnt));
}

// The action ends with this bubble, and with no other.
void MapResourceCollect::InitEvent(const Ptr<MainPack>& main) {
  Show(false);
  GameEventController::JoinEventAction = nullptr;
  if (!GameEventController::IsAvailable || main->current_event->State() != EventState::inprogress) return;
  auto isWaiting = [](const Ptr<MainEventData>& event) { return event && event->not_joined; };
  if (!isWaiting(main->moon_event_data) && !isWaiting(main->hunt_event_data)) return;
  Show(true);
  GameEventController::JoinEventAction = [bubble = Ref<MapResourceCollect>(this), main] {
    if (bubble) bubble->InitEvent(main);
  };
}

void MapResourceCollect::ShowIcon(bool isFull) {
  show(_resourceMaxSwitch, isFull);
  show(_resourceSwitch, !isFull);
}
