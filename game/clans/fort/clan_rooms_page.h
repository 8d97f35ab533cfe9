// The page of the clan tab with the clan's fort. It shows the fort and the rooms that its level allows. If the
// clan has no fort, the page shows FortConstruct instead.
//
//   page->Actions().Build = …;      // and the other callbacks
//   page->Init(clan);
#pragma once
#include "game/clans/fort/clan_perk_popups.h"
#include "game/ui/popups/popup_page.h"

class IndicatorComponent;
class LocalizedText;
class ScrollView;

// Offers to build the first level of the fort, or shows how long that still takes.
class FortConstruct : public Component {
 public:
  COMPONENT(FortConstruct, Component);

  void Init(const Clan& clan, const FortActions& actions);

 private:
  void ShowRooms();
  void ShowPrice(const RoomInfo& fort, bool mayBuild, const FortActions& actions);
  void ShowBuildButton(const RoomInfo& fort, const FortActions& actions);
  void ShowOnlyPrice(const RoomInfo& fort);
  void TellMissingTokens(ResourcePad& pricePad);

  REQUIRED_FIELD(_infoBlock, Ref<SceneObject>);
  REQUIRED_FIELD(_buildButton, Ref<Button>);
  REQUIRED_FIELD(_buildResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_buildIndicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_commonInfoSwitch, Ref<SceneObject>);  // shown instead of the button to members who may not build
  REQUIRED_FIELD(_buildInfoResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_constructInfoSwitch, Ref<BuildProgress>);
  REQUIRED_FIELD(_constructAnimSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_perksInfoButton, Ref<Button>);
  REQUIRED_FIELD(_missingText, Ref<LocalizedText>);
  FIELD(_roomTypes, List<ClanBuildType>);
  FIELD(_roomPrefab, TemplateOf<ClanRoomPerkBlock>);
  REQUIRED_FIELD(_roomContainer, Ref<SceneObject>);
};

class ClanRoomsPage : public PopupPage {
 public:
  COMPONENT(ClanRoomsPage, PopupPage);

  FortActions& Actions() { return _actions; }  // set these before Init
  void Init(const Ptr<Clan>& clan);

  void OnOpen() override;

 private:
  void SelectView();
  void BuildFort();   // shows the offer to build a fort; builds nothing, in spite of its name
  void BuildRooms();  // shows the fort and its rooms; builds nothing, in spite of its name
  void ShowFort();
  void ShowRoom(ClanBuildType type);
  void ShowTokenOffer();
  bool IsBeingBuilt(ClanBuildType type) const;
  void ShowReasonNotToBuild();

  FIELD(_roomTypes, List<ClanBuildType>);
  REQUIRED_FIELD(_fortBlock, Ref<RoomBlock>);
  FIELD(_roomPrefab, TemplateOf<RoomBlock>);
  REQUIRED_FIELD(_roomContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_currentRoom, Ref<RoomBlock>);  // shows the room that is being built, above the others
  REQUIRED_FIELD(_buyTokensSwitch, Ref<SceneObject>);
  FIELD(_buyTokensAtFort, Vec2);  // the place of _buyTokensSwitch
  FIELD(_buyTokensOnRock, Vec2);  // its place before there is a fort: below the tokens that are still missing
  REQUIRED_FIELD(_buyTokensButton, Ref<Button>);
  REQUIRED_FIELD(_priceTokensResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_amoundTokenResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_perksButton, Ref<Button>);
  REQUIRED_FIELD(_buildRoomsSwitch, List<Ref<SceneObject>>);  // shown once there is a fort
  FIELD(_fortConstructPrefab, TemplateOf<FortConstruct>);
  REQUIRED_FIELD(_fortConstructPlace, Ref<SceneObject>);
  REQUIRED_FIELD(_scrollRect, Ref<ScrollView>);

  // If no room can be built now, one of these texts above the rooms says why.
  REQUIRED_FIELD(_busySwitch, Ref<SceneObject>);  // the clan is building something already
  REQUIRED_FIELD(_rankSwitch, Ref<SceneObject>);  // the player's rank doesn't allow him to build

  Ptr<Clan> _clan;
  FortActions _actions;
  Ref<FortConstruct> _fortConstruct;
  Map<ClanBuildType, Ref<RoomBlock>> _rooms;
};
