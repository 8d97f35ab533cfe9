#include "game/shop/offers/offer_character.h"

#include "engine/core/log.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/camera_image.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/hero/items/item_controller.h"
#include "game/player/main_server_data.h"
#include "game/shop/offers/offer_template.h"
#include "game/ui/slots/gloves_slot.h"

DESCRIBE_COMPONENT(OfferCharacter);

OfferCharacter::OfferCharacter() = default;
OfferCharacter::~OfferCharacter() = default;

bool OfferCharacter::CanShow() const { return object().isActive() && !_cameraImage->IsAutoInit(); }

void OfferCharacter::activated() {
  if (_hasData) Init();
  if (!_skins.empty()) InitPlayerSkin("");
}

void OfferCharacter::Init() {
  _hasData = true;
  const auto& spawner = _cameraImage->Spawner();
  if (!CanShow() || !spawner) return;
  show(spawner, true);
  const auto& main = *MainServerData::Own();
  List<Ptr<ItemData>> worn;
  for (const auto& cell : _templates)
    if (cell->GetEquipment()) worn.push_back(cell->GetEquipment());
  int gloves = _glovesSlot && _glovesSlot->GlovesData ? _glovesSlot->GlovesData->id : main.profile->GlovesId();
  if (!_character) _character = makeObject<Character>();
  spawner->Init(_character, main.profile->skin, worn, gloves, main.GetWearingBanner(), [self = Ref(this)] {
    if (self) run(self->SetGadget());
  });
}

Task<> OfferCharacter::SetGadget() {
  for (const auto& cell : _templates) {
    auto gadget = cell->GetGadget();
    if (!gadget) continue;
    auto info = co_await ItemController::GetGadgetTask(gadget->keyword, gadget->RarityType());
    if (info) co_await GadgetInfo::LoadPrefabsTask(info, {}, nullptr);
    else logInfo("not found " + ItemController::GetKey(gadget->keyword, gadget->RarityType()));
    if (!isAlive()) co_return;
    if (!info || info->prefabs.empty() || !info->prefabs.front()->Prefab) continue;
    _cameraImage->SetToGadgetContainer(info->prefabs.front()->Prefab.instantiate(object()));
    _cameraImage->SetCameraLayer();
  }
}

void OfferCharacter::InitPlayerSkin(const Text& skin) {
  if (!skin.empty() && !_skins.contains(skin)) _skins[skin] = makeObject<Character>();
  if (!CanShow()) return;
  const auto& spawners = _cameraImage->SkinSpawners();
  show(spawners, true);
  for (size_t place = 0; const auto& [name, character] : _skins)
    if (place < spawners.size()) spawners[place++]->Init(character, name, {}, 0, 0);
}
