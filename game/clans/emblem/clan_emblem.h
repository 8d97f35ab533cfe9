// Shows the emblem of a clan, and updates it when the emblem changes. A clan without an
// emblem has a plain shield. If the emblem is on a flag, the flag takes its colours.
#pragma once
#include "engine/scene/component.h"

class Image;
struct Clan;
struct Emblem;

class ClanEmblem : public Component {
 public:
  COMPONENT(ClanEmblem, Component);

  void InitClan(const Ptr<Clan>& clan);
  // Shows an emblem that doesn't belong to a clan yet, for example in the editor. Null shows the plain shield.
  void Init(Ptr<Emblem> emblem);

 private:
  void SetData();  // draws the emblem again
  void DyeFlagBehind();

  REQUIRED_FIELD(_form, Ref<Image>);
  REQUIRED_FIELD(_border, Ref<Image>);
  REQUIRED_FIELD(_label, Ref<Image>);  // the symbol
  REQUIRED_FIELD(_pattern, Ref<Image>);
  REQUIRED_FIELD(_defaultSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_emblemSwitch, Ref<SceneObject>);
  FIELD(_flag, Ref<Image>);  // the flag behind the emblem

  Ptr<Emblem> _data;
};
