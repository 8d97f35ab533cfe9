// Shows the player's hero in the picture of an offer. The hero wears the items that the offer contains. If the
// offer contains skins, each skin is shown on a hero of its own.
//
// The hero gets the items from the cells of the offer (OfferTemplate). So OfferSet fills the cells first, and
// then calls Init().
#pragma once
#include "engine/core/ordered_map.h"
#include "engine/scene/component.h"

class CameraImage;
class Character;
class GlovesSlot;
class OfferTemplate;
struct ItemData;

class OfferCharacter : public Component {
 public:
  COMPONENT(OfferCharacter, Component);
  OfferCharacter();
  ~OfferCharacter() override;

  // Shows the hero with the items. If the object is hidden, this happens when it is shown.
  void Init();
  // For an offer with skins, call this instead of Init(), once for each skin. Adds a hero with this skin to those
  // that are shown already. An empty text adds none.
  void InitPlayerSkin(const Text& skin);

  void activated() override;

 private:
  bool CanShow() const;
  List<Ptr<ItemData>> OfferedEquipment() const;
  int GlovesToShow() const;
  Task<> SetGadget();
  Task<> ShowGadget(Ptr<ItemData> gadget);
  void ShowSkins();

  REQUIRED_FIELD(_cameraImage, Ref<CameraImage>);
  FIELD(_templates, List<Ref<OfferTemplate>>);  // the hero wears the items in these cells
  FIELD(_glovesSlot, Ref<GlovesSlot>);          // the gloves that the hero wears; if null, the player's own

  Keep<Character> _character;
  OrderedMap<Text, Keep<Character>> _skins;  // by the name of the skin
  bool _hasData = false;                     // Init() has been called, perhaps while the object was hidden
};
