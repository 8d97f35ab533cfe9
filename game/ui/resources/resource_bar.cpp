#include "game/ui/resources/resource_bar.h"

#include "engine/draw/image.h"
#include "engine/ui/layout.h"
#include "game/config/assets/game_setting.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/global_setting_data.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/fly_group.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(ResourceBar);

namespace {
const ResourceBar::Settings& BarSettings() { return GameSetting::PlayerResources().bar; }
}  // namespace

void ResourceBar::Initialization() {
  if (Instance) Instance->Build();
}

void ResourceBar::Build() {
  for (auto type : _shopType) AddPad(type, true);
  for (auto type : _viewType) AddPad(type, false);
  PopupManager::ShowResources.add(this, [](const List<ResourceType>& types) {
    Hide();
    for (auto type : types) Set(type);
  });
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

Ref<ChargeResourcePad> ResourceBar::GetResourcePad(ResourceType type) {
  if (HasPad(type)) return Instance->_pads[type];
  logWarning("The resource bar has no counter for " + nameOf(type));
  return {};
}

Ref<ChargeResourcePad> ResourceBar::Ask(ResourceType type) {
  auto pad = GetResourcePad(type);
  if (!pad) return pad;
  if (!_currentBarType.has(type)) _currentBarType.push_back(type);
  pad->Show(true);
  return pad;
}

void ResourceBar::Set(ResourceType type) {
  if (!Instance) return;
  if (type == ResourceType::energy) return Instance->ShowEnergy();
  if (auto pad = Instance->Ask(type)) pad->Set(MainServerData::Own()->GetResource(type));
}

// Energy comes back by itself: its counter follows.
void ResourceBar::ShowEnergy() {
  if (!GlobalSettingData::Instance()->IsUsedEnergy()) return;
  auto pad = Ask(ResourceType::energy);
  if (!pad) return;
  const auto& main = MainServerData::Own();
  if (main->energy) pad->SetMaximum(main->energy->Limit());
  pad->Set(main->GetResource(ResourceType::energy));
  main->ChangeResourceAction.add(this, [pad](ResourceType type, uint64_t total) {
    if (type == ResourceType::energy && pad) pad->Set(total);
  });
}

void ResourceBar::Refresh() {
  if (!Instance) return;
  for (auto type : List<ResourceType>(Instance->_currentBarType)) Set(type);
}

void ResourceBar::Change(ResourceType type) {
  if (!Instance) return;
  if (auto pad = Instance->Ask(type)) pad->Change(MainServerData::Own()->GetResource(type), BarSettings().ProcessAddingTime);
}

void ResourceBar::Hide() {
  if (Instance) Instance->HideAll();
}

// Hiding a counter ends the flights towards it.
void ResourceBar::HideAll() {
  _currentBarType.clear();
  for (const auto& [type, pad] : _pads) pad->Show(false);
  for (auto type : _flyType) _pads[type]->Show(true);
}

bool ResourceBar::IsActive(ResourceType type) { return HasPad(type) && Instance->_pads[type]->object().isActiveSelf(); }

void ResourceBar::FlyToResource(ResourceType type, Ref<SceneObject> from, uint64_t qty, uint64_t viewSub) {
  if (Instance) Instance->start(Instance->Fly(type, from, qty, viewSub));
}

Task<> ResourceBar::FlyToResourceTask(ResourceType type, Ref<SceneObject> from, uint64_t qty, uint64_t viewSub) {
  if (Instance) co_await Instance->Fly(type, from, qty, viewSub);
}

Task<> ResourceBar::Fly(ResourceType type, Ref<SceneObject> from, uint64_t qty, uint64_t viewSub) {
  auto pad = GetResourcePad(type);
  if (!pad || !from) co_return;
  if (!pad->object().isActiveSelf()) ShowForFlight(*pad, viewSub);
  layoutNow();
  _flyType.push_back(type);
  Command landed;
  Launch(type, from, pad->IconTransform(), qty, pad, [this, type, landed] {
    landed.execute();
    start(DelayHide(type));
  });
  co_await landed;
}

// Beside the others it comes first, with what the player had before the gain.
void ResourceBar::ShowForFlight(ChargeResourcePad& pad, uint64_t viewSub) {
  pad.Show(true);
  pad.object().moveFirst();
  uint64_t stock = MainServerData::Own()->GetResource(pad.ResourceType());
  pad.Change(stock - std::min(stock, viewSub), 0);
}

void ResourceBar::FlyTarget(ResourceType type, Ref<SceneObject> from, Ref<SceneObject> to, uint64_t qty, Ref<IFlyReciever> flyReciever,
                            std::function<void()> complete) {
  if (Instance && from && to) Instance->Launch(type, from, to, qty, flyReciever, std::move(complete));
  else if (complete) complete();
}

void ResourceBar::Launch(ResourceType type, const Ref<SceneObject>& from, const Ref<SceneObject>& to, uint64_t qty,
                         const Ref<IFlyReciever>& flyReciever, std::function<void()> complete) {
  makeObject<Fly__group>(IconSetting::Icons().resourcePad.Get(type), boxPoolFly, qty, from->worldPosition(), to->worldPosition(),
                         _flyPrefab, flyReciever, std::move(complete));
}

Task<> ResourceBar::DelayHide(ResourceType type) {
  co_await seconds(BarSettings().DelayHide);
  _flyType.erase(std::find(_flyType.begin(), _flyType.end(), type));
  if (!_flyType.has(type) && !_currentBarType.has(type)) _pads[type]->Show(false);
}
