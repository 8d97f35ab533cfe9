#include "game/ui/resources/resource_bar.h"

#include "engine/draw/image.h"
#include "engine/ui/layout.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/fly_group.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(ResourceBar);

namespace {
// Returns whether these are the counters of the home page: energy, coins and rubies.
bool AreForHomePage(const List<ResourceType>& counters) {
  return counters.has(ResourceType::energy) && counters.size() == 3;
}
}  // namespace

void ResourceBar::Initialization() {
  if (_instance) _instance->Build();
}

void ResourceBar::Build() {
  for (auto type : _shopType) AddPad(type, /*isShop=*/true);
  for (auto type : _viewType) AddPad(type, /*isShop=*/false);
}

// Adds the counter of a resource to the bar. The counter is hidden at first. If `isShop` is true, a tap opens the
// shop, and update() shows a plus sign while the tap has an effect.
void ResourceBar::AddPad(ResourceType type, bool isShop) {
  if (_pads.contains(type)) return;

  auto pad = resourcePadPrefab.instantiate(listBox);
  if (!pad) return;

  _pads[type] = pad;
  pad->Init(type);
  pad->Show(false);
  if (!isShop) return;

  _shopPads.push_back(type);
  SquareButtonstExtensions::SetClickDown(pad->get<SquareButtons>(), [this, type] { OpenShop(type); });
}

void ResourceBar::AddResourceToShop(ResourceType type) {
  if (_instance) _instance->AddPad(type, /*isShop=*/true);
}

void ResourceBar::OpenShop(ResourceType type) {
  if (!IsShopBarred(type)) ResourceButton::OpenShopAction(type);
}

bool ResourceBar::HasPad(ResourceType type) { return _instance && _instance->_pads.contains(type); }

Ref<ResourceCounter> ResourceBar::GetResourcePad(ResourceType type) {
  if (HasPad(type)) return _instance->_pads[type];
  logWarning("The resource bar has no counter for " + nameOf(type));
  return {};
}

// Shows the counters that the popup on top has asked for, and those to which icons are flying.
void ResourceBar::update() {
  const auto& wanted = PopupManager::Counters();
  bool isEnergyUsed = GlobalSettingData::Instance()->IsUsedEnergy();

  for (const auto& [type, pad] : _pads) {
    bool isFlying = _flyType.has(type);
    bool isUsed = type != ResourceType::energy || isEnergyUsed;
    pad->Refresh(isFlying || (isUsed && wanted.has(type)));

    // A plus sign on which a tap does nothing would only puzzle the player.
    bool leadsToShop = _shopPads.has(type) && !IsShopBarred(type);
    pad->ShowPlus(leadsToShop);
  }

  // The counters of the home page fill the whole row, but only if all three are visible.
  bool fillsRow = AreForHomePage(wanted) && isEnergyUsed;
  SetPadWidth(fillsRow ? _widthInFullRow : _usualWidth);
}

void ResourceBar::SetPadWidth(float width) {
  if (width == _padWidth) return;

  _padWidth = width;
  for (const auto& [type, pad] : _pads) pad->get<LayoutElement>()->setWidth(width);
}

void ResourceBar::FlyToResource(ResourceType type, Ref<SceneObject> from, uint64_t qty) {
  if (_instance) _instance->start(_instance->Fly(type, from, qty));
}

Task<> ResourceBar::FlyToResourceTask(ResourceType type, Ref<SceneObject> from, uint64_t qty) {
  if (_instance) co_await _instance->Fly(type, from, qty);
}

// Shows the counter of the resource, lets icons fly there from the object `from`, and waits until they have
// arrived.
Task<> ResourceBar::Fly(ResourceType type, Ref<SceneObject> from, uint64_t qty) {
  auto pad = GetResourcePad(type);
  if (!pad || !from) co_return;

  _flyType.push_back(type);
  pad->Show(true);
  layoutNow();  // the counter needs its place before icons can fly there

  Command landed;
  auto popupAtStart = PopupManager::GetLastPopup();
  auto finish = [this, type, landed, popupAtStart] {
    landed.execute();
    start(DelayHide(type, popupAtStart));
  };
  Launch(type, from, pad->IconTransform(), qty, pad, finish);
  co_await landed;
}

void ResourceBar::FlyTarget(ResourceType type, Ref<SceneObject> from, Ref<SceneObject> to, uint64_t qty,
                            Ref<IFlyReciever> flyReciever, std::function<void()> complete) {
  bool canFly = _instance && from && to;
  if (canFly) _instance->Launch(type, from, to, qty, flyReciever, std::move(complete));
  else if (complete) complete();
}

void ResourceBar::Launch(ResourceType type, const Ref<SceneObject>& from, const Ref<SceneObject>& to, uint64_t qty,
                         const Ref<IFlyReciever>& flyReciever, std::function<void()> complete) {
  Sprite icon = IconSetting::Icons().resourcePad.Get(type);
  makeObject<Fly__group>(icon, boxPoolFly, qty, from->worldPosition(), to->worldPosition(), _flyPrefab, flyReciever,
                         std::move(complete));
}

// Keeps a counter visible for a short time after icons have arrived, so that the player can read the new amount. If
// another popup than `popupAtStart` is on top, the counter disappears at once, because it could cover the title of
// that popup.
Task<> ResourceBar::DelayHide(ResourceType type, Ref<Popup> popupAtStart) {
  const double end = gameClock.game + GameSetting::PlayerResources().bar.DelayHide;
  while (gameClock.game < end && PopupManager::GetLastPopup() == popupAtStart) co_await nextFrame();

  auto flight = std::find(_flyType.begin(), _flyType.end(), type);
  _flyType.erase(flight);
}
