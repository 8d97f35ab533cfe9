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

void ResourceBar::Initialization() {
  if (Instance) Instance->Build();
}

void ResourceBar::Build() {
  for (auto type : _shopType) AddPad(type, true);
  for (auto type : _viewType) AddPad(type, false);
}

void ResourceBar::AddPad(ResourceType type, bool isShop) {
  if (_pads.contains(type)) return;
  auto pad = resourcePadPrefab.instantiate(listBox);
  if (!pad) return;
  _pads[type] = pad;
  pad->Init(type);
  pad->Show(false);
  pad->ShowPlus(isShop);
  if (isShop) SquareButtonstExtensions::SetClickDown(pad->get<SquareButtons>(), [this, type] { OpenShop(type); });
}

void ResourceBar::AddResourceToShop(ResourceType type) {
  if (Instance) Instance->AddPad(type, true);
}

void ResourceBar::OpenShop(ResourceType type) {
  if (!IsShopBarred(type)) ResourceButton::OpenShopAction(type);
}

bool ResourceBar::HasPad(ResourceType type) { return Instance && Instance->_pads.contains(type); }

Ref<ResourceCounter> ResourceBar::GetResourcePad(ResourceType type) {
  if (HasPad(type)) return Instance->_pads[type];
  logWarning("The resource bar has no counter for " + nameOf(type));
  return {};
}

void ResourceBar::update() {
  const auto& wanted = PopupManager::Counters();
  bool hasEnergy = GlobalSettingData::Instance()->IsUsedEnergy();
  for (const auto& [type, pad] : _pads)
    pad->Follow(_flyType.has(type) || (wanted.has(type) && (hasEnergy || type != ResourceType::energy)));
}

void ResourceBar::FlyToResource(ResourceType type, Ref<SceneObject> from, uint64_t qty) {
  if (Instance) Instance->start(Instance->Fly(type, from, qty));
}

Task<> ResourceBar::FlyToResourceTask(ResourceType type, Ref<SceneObject> from, uint64_t qty) {
  if (Instance) co_await Instance->Fly(type, from, qty);
}

Task<> ResourceBar::Fly(ResourceType type, Ref<SceneObject> from, uint64_t qty) {
  auto pad = GetResourcePad(type);
  if (!pad || !from) co_return;
  _flyType.push_back(type);
  pad->Show(true);
  layoutNow();
  Command landed;
  Launch(type, from, pad->IconTransform(), qty, pad, [this, type, landed, front = PopupManager::GetLastPopup()] {
    landed.execute();
    start(DelayHide(type, front));
  });
  co_await landed;
}

void ResourceBar::FlyTarget(ResourceType type, Ref<SceneObject> from, Ref<SceneObject> to, uint64_t qty,
                            Ref<IFlyReciever> flyReciever, std::function<void()> complete) {
  if (Instance && from && to) Instance->Launch(type, from, to, qty, flyReciever, std::move(complete));
  else if (complete) complete();
}

void ResourceBar::Launch(ResourceType type, const Ref<SceneObject>& from, const Ref<SceneObject>& to, uint64_t qty,
                         const Ref<IFlyReciever>& flyReciever, std::function<void()> complete) {
  makeObject<Fly__group>(IconSetting::Icons().resourcePad.Get(type), boxPoolFly, qty, from->worldPosition(),
                         to->worldPosition(), _flyPrefab, flyReciever, std::move(complete));
}

// Over another popup it would only cover the title.
Task<> ResourceBar::DelayHide(ResourceType type, Ref<Popup> front) {
  const double end = gameClock.game + GameSetting::PlayerResources().bar.DelayHide;
  while (gameClock.game < end && PopupManager::GetLastPopup() == front) co_await nextFrame();
  _flyType.erase(std::find(_flyType.begin(), _flyType.end(), type));
}
