#include "game/clans/fort/clan_rooms_page.h"

#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/app_settings.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/text/localized_text.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_component.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(FortConstruct);
DESCRIBE_COMPONENT(ClanRoomsPage);

// Shows the price of the fort and the button that starts to build it. While the fort is being built, shows a
// countdown instead.
void FortConstruct::Init(const Clan& clan, const FortActions& actions) {
  ShowRooms();
  setClick(_perksInfoButton, this, actions.RoomsUpgradeInfo);  // lists the rooms that the fort will allow

  bool isBuilding = clan.IsBuilding();
  if (isBuilding) _constructInfoSwitch->Init(clan, actions);  // the countdown
  show(_constructInfoSwitch, isBuilding);
  show(_constructAnimSwitch, isBuilding);

  auto firstLevel = AppSettings::Forts()->GetItem(ClanBuildType::fort, 1);
  bool isOffered = firstLevel && !isBuilding;
  show(_infoBlock, isOffered);
  if (isOffered) ShowPrice(*firstLevel, clan.MayManage(), actions);
}

// Shows what the rooms of the fort will give.
void FortConstruct::ShowRooms() {
  if (!_roomContainer->children().empty()) return;

  for (auto type : _roomTypes) {
    auto room = _roomPrefab.instantiate(_roomContainer);
    room->Init(type);
    room->ShowBuiltLevel(0);
    room->ShowPreview();
  }
}

// Shows a button with the price to members who may build, and only the price to the others.
void FortConstruct::ShowPrice(const RoomInfo& fort, bool mayBuild, const FortActions& actions) {
  show(_buildButton, mayBuild);
  show(_commonInfoSwitch, !mayBuild);
  if (mayBuild) ShowBuildButton(fort, actions);
  else ShowOnlyPrice(fort);
}

void FortConstruct::ShowBuildButton(const RoomInfo& fort, const FortActions& actions) {
  _buildIndicator->Add<ClanBuildSignal>();
  _buildResPad->Init(ResourceType::clan_tokens, static_cast<uint64_t>(fort.tokens));
  TellMissingTokens(*_buildResPad);

  auto startBuild = [build = actions.Build, key = fort.keyword] { build(key); };
  ResourceButton::Create(_buildButton, _buildResPad, startBuild);  // compares the price with the clan's tokens
}

void FortConstruct::ShowOnlyPrice(const RoomInfo& fort) {
  _buildInfoResPad->Init(ResourceType::clan_tokens, static_cast<uint64_t>(fort.tokens));
  TellMissingTokens(*_buildInfoResPad);
  _buildInfoResPad->InitChangeResource();  // compares the price with the clan's tokens
}

// Shows how many tokens the clan lacks, and updates this number whenever the clan's tokens change.
void FortConstruct::TellMissingTokens(ResourcePad& pricePad) {
  pricePad.ChangeResourceAction.add(this, [this, price = pricePad.Count()](uint64_t ownedTokens) {
    bool isMissing = ownedTokens < price;
    show(_missingText, isMissing);
    if (isMissing) _missingText->SetValue(price - ownedTokens);
  });
}

void ClanRoomsPage::Init(const Ptr<Clan>& clan) {
  if (!clan) return;
  _clan = clan;

  for (auto* event : {&clan->ChangeRankAction, &clan->EndBuildAction, &clan->StartBuildAction, &clan->SpeedupAction})
    event->add(this, &ClanRoomsPage::SelectView);
  SelectView();
}

void ClanRoomsPage::OnOpen() {
  _scrollRect->setContentPosition({});
  SelectView();
}

// Shows the fort with its rooms, or the offer to build a fort. Does nothing while the page is closed, because the
// page is updated when the player opens it.
void ClanRoomsPage::SelectView() {
  if (!IsShow()) return;

  setClick(_perksButton, this, _actions.Perks);
  ShowTokenOffer();

  bool hasFort = _clan->level >= 1;
  show(_buildRoomsSwitch, hasFort);
  _buyTokensSwitch->setPosition(hasFort ? _buyTokensAtFort : _buyTokensOnRock);
  if (hasFort) BuildRooms();  // shows the fort and its rooms
  else BuildFort();           // shows the offer to build a fort
}

// Shows the offer to build the fort.
void ClanRoomsPage::BuildFort() {
  if (!_fortConstruct) _fortConstruct = _fortConstructPrefab.instantiate(_fortConstructPlace);
  _fortConstruct->Init(*_clan, _actions);
}

// Shows the fort and its rooms, instead of the offer to build the fort.
void ClanRoomsPage::BuildRooms() {
  if (_fortConstruct) _fortConstruct->object().destroy();
  ShowFort();
  show(_currentRoom, false);  // ShowRoom() shows it if a room is being built
  for (auto type : _roomTypes) ShowRoom(type);
  ShowReasonNotToBuild();
}

bool ClanRoomsPage::IsBeingBuilt(ClanBuildType type) const {
  return _clan->IsBuilding() && _clan->BuildingType() == type;
}

// If no room can be built now, shows the reason above the rooms.
void ClanRoomsPage::ShowReasonNotToBuild() {
  bool isBuilding = _clan->IsBuilding();
  show(_busySwitch, isBuilding);
  show(_rankSwitch, !isBuilding && !_clan->MayManage());
}

void ClanRoomsPage::ShowFort() {
  auto fort = AppSettings::Forts()->GetItem(ClanBuildType::fort, _clan->level);
  show(_fortBlock, fort != nullptr);
  if (!fort) return;

  _fortBlock->Init(fort, _clan, /*isBuilt=*/true, _actions);

  // The info button explains the next level. At the last level, the button gets no action, which hides it.
  bool isLastLevel = fort->EndLevel;
  _fortBlock->SetClickInfoRoom(isLastLevel ? nullptr : _actions.RoomsUpgradeInfo);
}

// Shows a room if it is built, or if the fort's level is high enough to build it.
void ClanRoomsPage::ShowRoom(ClanBuildType type) {
  auto& listedBlock = _rooms[type];
  if (!listedBlock) listedBlock = _roomPrefab.instantiate(_roomContainer);

  auto info = RoomBlock::BuiltOrFirstLevel(*_clan, type);
  bool isBuilt = _clan->GetRoomIndex(type) > 0;
  bool canBeBuilt = info && _clan->level >= info->level;  // `info->level` is the level that the fort needs for it
  bool isVisible = info && (isBuilt || canBeBuilt);
  if (!isVisible) {
    show(listedBlock, false);
    return;
  }

  // While a room is being built, a large block above the list shows it. Its small block in the list is hidden.
  bool isCurrent = IsBeingBuilt(type);
  show(listedBlock, !isCurrent);
  auto block = isCurrent ? _currentRoom : listedBlock;
  show(block, true);

  block->Init(info, _clan, isBuilt, _actions);
  block->SetClickInfoRoom([this, type] { _actions.InfoRoom(type); });
}

// Shows the first bundle of tokens. The other bundles are sold only in the shop.
void ClanRoomsPage::ShowTokenOffer() {
  const auto& bundles = AppSettings::Global()->clans_tokens_buy_list;
  show(_buyTokensSwitch, !bundles.empty());
  if (bundles.empty()) return;

  const auto& bundle = bundles[0];
  _priceTokensResPad->Init(ResourceType::ruby, bundle->price);
  _amoundTokenResPad->Init(ResourceType::clan_tokens, bundle->amount);
  ResourceButton::Create(_buyTokensButton, _priceTokensResPad, [this, key = bundle->key] { _actions.BuyTokens(key); });
}
