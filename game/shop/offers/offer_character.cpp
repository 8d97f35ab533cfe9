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

// Shows the equipment or the skins that Init() or InitPlayerSkin() couldn't show, because the object was hidden.
void OfferCharacter::activated() {
  if (_hasData) Init();
  if (!_skins.empty()) ShowSkins();
}

// Shows the player's character with the equipment and the gloves of the offer. If the object is hidden, activated()
// does this later.
void OfferCharacter::Init() {
  _hasData = true;
  const auto& spawner = _cameraImage->Spawner();
  if (!CanShow() || !spawner) return;
  show(spawner, true);

  if (!_character) _character = makeObject<Character>();
  auto showGadgets = [self = Ref(this)] {
    if (self) run(self->SetGadget());
  };
  const auto& main = *MainServerData::Own();
  spawner->Init(_character, main.profile->skin, OfferedEquipment(), GlovesToShow(), main.GetWearingBanner(),
                /*done=*/showGadgets);
}

List<Ptr<ItemData>> OfferCharacter::OfferedEquipment() const {
  List<Ptr<ItemData>> equipment;
  for (const auto& cell : _templates) {
    if (cell->GetEquipment()) equipment.push_back(cell->GetEquipment());
  }
  return equipment;
}

// Returns the id of the gloves in the offer. If the offer has none, returns the id of the gloves that the player
// wears.
int OfferCharacter::GlovesToShow() const {
  bool hasOfferedGloves = _glovesSlot && _glovesSlot->GlovesData;
  return hasOfferedGloves ? _glovesSlot->GlovesData->id : MainServerData::Own()->profile->GlovesId();
}

// Shows the gadgets of the offer beside the character.
Task<> OfferCharacter::SetGadget() {
  for (const auto& cell : _templates) {
    auto gadget = cell->GetGadget();
    if (gadget) co_await ShowGadget(gadget);
    if (!isAlive()) co_return;
  }
}

// Loads the model of the gadget, and shows it.
Task<> OfferCharacter::ShowGadget(Ptr<ItemData> gadget) {
  auto info = co_await ItemController::GetGadgetTask(gadget->keyword, gadget->RarityType());
  if (!info) {
    logInfo("not found " + ItemController::GetKey(gadget->keyword, gadget->RarityType()));
    co_return;
  }

  co_await GadgetInfo::LoadPrefabsTask(info, /*cancellation=*/{}, /*handler=*/nullptr);
  bool isLoaded = !info->prefabs.empty() && info->prefabs.front()->Prefab;
  if (!isLoaded || !isAlive()) co_return;

  auto model = info->prefabs.front()->Prefab.instantiate(object());
  _cameraImage->SetToGadgetContainer(model);
  _cameraImage->SetCameraLayer();  // makes the model visible
}

// Adds a skin of the offer, and shows all skins that have been added.
void OfferCharacter::InitPlayerSkin(const Text& skin) {
  bool isNew = !skin.empty() && !_skins.contains(skin);
  if (isNew) _skins[skin] = makeObject<Character>();
  ShowSkins();
}

// Shows each skin on a character of its own. If the object is hidden, activated() does this later.
void OfferCharacter::ShowSkins() {
  if (!CanShow()) return;

  const auto& spawners = _cameraImage->SkinSpawners();
  show(spawners, true);

  constexpr int noGloves = 0;
  constexpr int noBanner = 0;
  size_t index = 0;
  for (const auto& [name, character] : _skins) {
    if (index == spawners.size()) break;
    spawners[index]->Init(character, name, /*equipment=*/{}, noGloves, noBanner);
    ++index;
  }
}
