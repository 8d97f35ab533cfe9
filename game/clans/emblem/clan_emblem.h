// A clan's emblem wherever one is shown: form, pattern, symbol and border. It follows the emblem when that is changed.
#pragma once
#include "engine/scene/component.h"

class Image;
struct Clan;
struct Emblem;

class ClanEmblem : public Component {
 public:
  COMPONENT(ClanEmblem, Component);

  // None: the plain shield of a clan without an emblem. Of a record that holds one: `Ptr<Emblem>(record,
  // &record->Emblem)`.
  void Init(Ptr<Emblem> emblem);
  void InitClan(const Ptr<Clan>& clan);                    // its emblem while that flies

 private:
  void SetData();

  REQUIRED_FIELD(_form, Ref<Image>);
  REQUIRED_FIELD(_border, Ref<Image>);
  REQUIRED_FIELD(_label, Ref<Image>);                      // the symbol
  REQUIRED_FIELD(_pattern, Ref<Image>);
  REQUIRED_FIELD(_defaultSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_emblemSwitch, Ref<SceneObject>);

  Ptr<Emblem> _data;
};
