// The player's hero in an offer's picture, wearing what it offers; or the looks that it offers, side by side.
#pragma once
#include "engine/core/ordered_map.h"
#include "engine/scene/component.h"

class CameraImage;
class Character;
class GlovesSlot;
class OfferTemplate;

class OfferCharacter : public Component {
 public:
  COMPONENT(OfferCharacter, Component);
  OfferCharacter();
  ~OfferCharacter() override;

  // While it is hidden, both wait until it is shown.
  void Init();
  void InitPlayerSkin(const Text& skin);

  void activated() override;

 private:
  bool CanShow() const;
  Task<> SetGadget();

  REQUIRED_FIELD(_cameraImage, Ref<CameraImage>);
  FIELD(_templates, List<Ref<OfferTemplate>>);             // whose items he wears
  FIELD(_glovesSlot, Ref<GlovesSlot>);                     // else he wears the player's own

  Keep<Character> _character;
  OrderedMap<Text, Keep<Character>> _skins;
  bool _hasData = false;
};
