#include "game/clans/fort/clan_rooms_page.h"

#include "engine/ui/ref_helpers.h"
#include "engine/ui/scroll_view.h"
#include "game/config/app_settings.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_component.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"

DESCRIBE_COMPONENT(FortConstruct);
DESCRIBE_COMPONENT(ClanRoomsPage);

void FortConstruct::Init(const Clan& clan, const FortActions& actions) {
  auto fort = AppSettings::Forts()->GetItem(ClanBuildType::fort, 1);
  setClick(_perksInfoButton, this, actions.RoomsUpgradeInfo);
  if (clan.IsBuilding()) _constructInfoSwitch->Init(clan, actions);
  show(_constructInfoSwitch, clan.IsBuilding());
  show(_constructAnimSwitch, clan.IsBuilding());
  show(_infoBlock, fort && !clan.IsBuilding());
  if (!fort) return;
  show(_buildButton, clan.MayManage());
  show(_commonInfoSwitch, !clan.MayManage());
  _buildIndicator->Add<ClanBuildSignal>();
  for (const auto& price : {_buildResPad, _buildInfoResPad})
    price->Init(ResourceType::clan_tokens, static_cast<uint64_t>(fort->tokens));
  _buildInfoResPad->InitChangeResource();
  ResourceButton::Create(_buildButton, _buildResPad, [build = actions.Build, fort] { build(fort->keyword); });
}

void ClanRoomsPage::Init(const Ptr<Clan>& clan) {
  if (!clan) return;
  _clan = clan;
  for (auto* change : {&clan->ChangeRankAction, &clan->EndBuildAction, &clan->StartBuildAction, &clan->SpeedupAction})
    change->add(this, &ClanRoomsPage::SelectView);
  SelectView();
}

void ClanRoomsPage::OnOpen() {
  _scrollRect->setContentPosition({});
  SelectView();
}

// A hidden page is drawn when it opens.
void ClanRoomsPage::SelectView() {
  if (!IsShow()) return;
  setClick(_perksButton, this, _actions.Perks);
  OfferTokens();
  show(_buildRoomsSwitch, _clan->level >= 1);
  _clan->level < 1 ? BuildFort() : BuildRooms();
}

void ClanRoomsPage::BuildFort() {
  if (!_fortConstruct) _fortConstruct = _fortConstructPrefab.instantiate(_fortConstructPlace);
  _fortConstruct->Init(*_clan, _actions);
}

void ClanRoomsPage::BuildRooms() {
  if (_fortConstruct) _fortConstruct->object().destroy();
  auto fort = AppSettings::Forts()->GetItem(ClanBuildType::fort, _clan->level);
  show(_fortBlock, fort != nullptr);
  if (fort) {
    _fortBlock->Init(fort, _clan, true, _actions);
    _fortBlock->SetClickInfoRoom(fort->EndLevel ? nullptr : _actions.RoomsUpgradeInfo);
  }
  for (auto type : _roomTypes) BuildRoom(type);
}

void ClanRoomsPage::BuildRoom(ClanBuildType type) {
  auto& block = _rooms[type];
  if (!block) block = _roomPrefab.instantiate(_roomContainer);
  auto info = RoomBlock::LevelOf(*_clan, type);
  bool isBuilt = _clan->GetRoomIndex(type) > 0;
  show(block, info && (isBuilt || _clan->level >= info->level));
  if (!isShown(block)) return;
  block->Init(info, _clan, isBuilt, _actions);
  block->SetClickInfoRoom([this, type] { _actions.InfoRoom(type); });
}

// Only the smallest bundle; the shop has the others.
void ClanRoomsPage::OfferTokens() {
  const auto& bundles = AppSettings::Global()->clans_tokens_buy_list;
  show(_buyTokensSwitch, !bundles.empty());
  if (bundles.empty()) return;
  _priceTokensResPad->Init(ResourceType::ruby, bundles[0]->price);
  _amoundTokenResPad->Init(ResourceType::clan_tokens, bundles[0]->amount);
  ResourceButton::Create(_buyTokensButton, _priceTokensResPad,
                         [this, key = bundles[0]->key] { _actions.BuyTokens(key); });
}
