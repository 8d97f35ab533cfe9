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

// Shows the player's character with the equipment and the gloves of the offer. While the object is hidden,
// nothing can be shown. Then activated() calls this function again.
void OfferCharacter::Init() {
  _hasData = true;
  const auto& spawner = _cameraImage->Spawner();
  if (!CanShow() || !spawner) return;
  show(spawner, true);

  List<Ptr<ItemData>> equipment;
  for (const auto& cell : _templates) {
    if (cell->GetEquipment()) equipment.push_back(cell->GetEquipment());
  }

  const auto& main = *MainServerData::Own();
  bool hasOfferedGloves = _glovesSlot && _glovesSlot->GlovesData;
  int gloves = hasOfferedGloves ? _glovesSlot->GlovesData->id : main.profile->GlovesId();

  if (!_character) _character = makeObject<Character>();
  auto showGadgets = [self = Ref(this)] {
    if (self) run(self->SetGadget());
  };
  spawner->Init(_character, main.profile->skin, equipment, gloves, main.GetWearingBanner(), /*done=*/showGadgets);
}

// Loads the models of the gadgets in the offer, and shows them beside the character.
Task<> OfferCharacter::SetGadget() {
  for (const auto& cell : _templates) {
    auto gadget = cell->GetGadget();
    if (!gadget) continue;

    auto info = co_await ItemController::GetGadgetTask(gadget->keyword, gadget->RarityType());
    if (info) co_await GadgetInfo::LoadPrefabsTask(info, /*cancellation=*/{}, /*handler=*/nullptr);
    else logInfo("not found " + ItemController::GetKey(gadget->keyword, gadget->RarityType()));
    if (!isAlive()) co_return;

    bool isLoaded = info && !info->prefabs.empty() && info->prefabs.front()->Prefab;
    if (!isLoaded) continue;
    _cameraImage->SetToGadgetContainer(info->prefabs.front()->Prefab.instantiate(object()));
    _cameraImage->SetCameraLayer();
  }
}

// Adds a skin of the offer, and shows a character for each skin. If `skin` is empty, none is added.
void OfferCharacter::InitPlayerSkin(const Text& skin) {
  bool isNew = !skin.empty() && !_skins.contains(skin);
  if (isNew) _skins[skin] = makeObject<Character>();
  if (!CanShow()) return;

  const auto& spawners = _cameraImage->SkinSpawners();
  show(spawners, true);  // a spawner without a skin is empty, so it can be shown, too

  constexpr int noGloves = 0;
  constexpr int noBanner = 0;
  size_t index = 0;
  for (const auto& [name, character] : _skins) {
    if (index == spawners.size()) break;
    spawners[index]->Init(character, name, {}, noGloves, noBanner);
    ++index;
  }
}
