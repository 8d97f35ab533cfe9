#include "game/events/banner_loaders.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/events/banner_event.h"
#include "game/events/calendar/calendar_controller.h"
#include "game/events/event_info.h"
#include "game/events/game_event_controller.h"
#include "game/map/places/map_object_info.h"
#include "game/player/main_pack.h"
#include "game/ui/loading/circle_loading.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(EventLoader);
DESCRIBE_COMPONENT(BannerEventLoader);
DESCRIBE_COMPONENT(BannerCalendarLoader);
DESCRIBE_COMPONENT(MapPlaceLoader);
DESCRIBE_COMPONENT(MapEventLoader);

namespace {
// Returns the key of the current event, or an empty text if the player can't take part.
Text AvailableEvent() { return GameEventController::IsAvailable ? GameEventController::Key() : ""; }
}  // namespace

// Shows the content with this key, for example the banner of an event. Downloads it first if necessary.
void EventLoader::Place(const Ptr<MainPack>& main, const Text& key) {
  _loading->Show(false);

  bool isOtherContent = key != _key;
  _key = key;
  if (isOtherContent) RemovePlaced();

  bool hasContent = !key.empty();
  if (_placed) InitPlaced(main);
  else if (hasContent) run(Load(main, key));

  // If Load() has begun a download, this object stays visible, so that the player sees the progress.
  object().setActive(ShowsSomething());
}

void EventLoader::RemovePlaced() {
  if (_placed) _placed->destroy();
  _placed = nullptr;
}

// Downloads the content with this key, and shows it unless other content has replaced it in the meantime.
Task<> EventLoader::Load(Ptr<MainPack> main, Text key) {
  auto downloadProgress = make<AddressableHandler>();
  _loading->Init(downloadProgress);
  ++_activeLoads;  // makes ShowsSomething() return true
  auto prefab = co_await Fetch(key, downloadProgress);
  if (!isAlive()) co_return;
  --_activeLoads;

  bool isStillNeeded = key == _key;
  if (isStillNeeded) {
    _loading->Show(false);
    CreateContent(prefab, main);
  }
  object().setActive(ShowsSomething());
}

// Creates the content, unless the download has failed or another Load() has created the same content already.
void EventLoader::CreateContent(const Template& prefab, const Ptr<MainPack>& main) {
  if (!prefab || _placed) return;

  _placed = prefab.instantiate(_container);
  if (_placed) InitPlaced(main);
}

Task<Template> EventLoader::Fetch(Text key, Ptr<AddressableHandler> handler) {
  auto info = co_await GameEventController::GetInfoTask(key, {}, handler);
  co_return info ? info->BannerPrefab() : Template();
}

void EventLoader::InitPlaced(const Ptr<MainPack>& main) {
  auto banner = _placed->get<BannerEvent>();
  if (!banner) return;
  if (_isSign) banner->HideDetails();
  banner->SetClick([this] { clickBannerAction(); });
  banner->Init(main);
}

// Shows the banner of the event, or the level from which the player can take part.
void BannerEventLoader::Init(const Ptr<MainPack>& main) {
  bool canTakePart = GameEventController::IsAvailable;
  bool isLocked = !canTakePart && GameEventController::HasGameEvent && GameEventController::IsLockLevel;
  int openLevel = GameEventController::OpenLevel();
  show(_lockLevelSwitch, isLocked);
  _lockLevelText->setText(LocalizeKey::GetLevel(openLevel));
  setClick(_lockButton, this, [openLevel] { Hint::Show(JsonLocalization::Localize("Event.LockLevel", {openLevel})); });

  Place(main, AvailableEvent());
}

bool BannerEventLoader::ShowsSomething() const { return isShown(_lockLevelSwitch) || EventLoader::ShowsSomething(); }

void BannerCalendarLoader::Init(const Ptr<MainPack>& main) {
  Place(main, CalendarController::IsAvailable() ? CalendarController::Key : "");
}

Task<Template> BannerCalendarLoader::Fetch(Text key, Ptr<AddressableHandler> handler) {
  auto info = co_await CalendarController::Instance().GetInfoTask(key, {}, handler);
  co_return info ? info->BannerPrefab() : Template();
}

void MapEventLoader::Init(const Ptr<MainPack>& main) { Place(main, AvailableEvent()); }

Task<Template> MapEventLoader::Fetch(Text key, Ptr<AddressableHandler> handler) {
  auto info = co_await GameEventController::GetInfoTask(key, {}, handler);
  co_return info ? info->MapObjectPrefab() : Template();
}

void MapEventLoader::InitPlace(MapObjectInfo& place, const Ptr<MainPack>& main) { place.InitEvent(main); }

void MapPlaceLoader::InitPlaced(const Ptr<MainPack>& main) {
  auto mapObject = _placed->get<MapObjectInfo>();
  if (!mapObject) return;

  InitPlace(*mapObject, main);
  mapObject->SetClickInfo([this](int) { clickBannerAction(); });
  mapObject->SetClickClaimCollect([this] { clickBannerAction(); });
}
