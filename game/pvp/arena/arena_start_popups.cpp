#include "game/pvp/arena/arena_start_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/character.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/hero/trophies.h"
#include "game/player/bonus_player.h"
#include "game/player/main_pack.h"
#include "game/pvp/arena/arena_answers.h"
#include "game/pvp/arena/league_progress.h"
#include "game/pvp/arena/player_info_block.h"
#include "game/services/ads/ads_button.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(ArenaStartBattlePopup);
DESCRIBE_COMPONENT(ArenaStartFirst);

void ArenaStartBattlePopup::Init(const Ptr<MainPack>& main, const Ptr<ArenaPack>& data, const Text& idEnemy) {
  const auto& global = *AppSettings::Global();
  _main = main;
  _data = data;
  _enemyMain = data->GetRivalById(idEnemy);
  if (global.ArenaHealtType() == ResourceType::ruby) resources = {ResourceType::ruby};
  _battleResourcePad->Init(ResourceType::tickets, global.arena_play_tickets);
  ResourceButton::Create(_battleButton, _battleResourcePad, [this] { _clickBattleAction(); });
  InitCharacters();
  _upHealthLabelLocalized->SetValue(global.pvp_battle_health_up_prcnt);
  ShowStakes(main->profile->league, _ratingWinText, _ratingLoseText);
  setText(_valorMarksText, "+" + std::to_string(global.pvp_battle_valor_marks_win));
  _addHealthLabelLocalized->SetValue(global.arena_add_hd_prcnt);
  InitAddHealth();
}

void ArenaStartBattlePopup::SetClickCompare(Done action) { setClick(_compareButton, this, std::move(action)); }

void ArenaStartBattlePopup::InitCharacters() {
  _playerCharacter = makeObject<Character>();
  _enemyCharacter = makeObject<Character>();
  _playerSpawner->Init(_playerCharacter, *_main);
  _enemySpawner->Init(_enemyCharacter, *_enemyMain);
}

void ArenaStartBattlePopup::InitAddHealth() {
  show(_addHealthLabelSwitch, _data->IsUpHD());
  show(_addHealthAdsButton, false);
  show(_addHealthPriceButton, false);
  PrepareBattleBonuses(*_main, *_enemyMain);
  if (_data->IsUpHD()) _main->BonusPlayer->ArenaAddHD(AppSettings::Global()->arena_add_hd_prcnt);
  else OfferAddHealth();
  _playerBlock->Init(_main, _enemyMain);
  _enemyBlock->Init(_enemyMain, nullptr);
}

// Paid with videos, the price is how many of them there may be.
void ArenaStartBattlePopup::OfferAddHealth() {
  const auto& global = *AppSettings::Global();
  auto buy = [screen = Ref(this)] {
    if (!screen) return;
    screen->_clickBuyAddHealthAction([screen] {
      if (screen) screen->InitAddHealth();
    });
  };
  if (global.ArenaHealtType() == ResourceType::ruby) {
    show(_addHealthPriceButton, true);
    _addHealthResourcePad->Init(ResourceType::ruby, global.ArenaHealtPrice());
    ResourceButton::Create(_addHealthPriceButton, _addHealthResourcePad, buy);
  } else if (global.ArenaHealtType() == ResourceType::ads) {
    show(_addHealthAdsButton, true);
    if (_data->add_hd_ads_cnt < global.ArenaHealtPrice())
      AdsButton::Create(_addHealthAdsButton, buy, AdsManager::PlacementType::health_up);
    else Hint::Add(_addHealthAdsButton, LocalizeKey::GetAlertDayAdsLimit(_data->add_hd_ads_cnt));
  }
}

void ArenaStartFirst::Init(const MainPack& main) {
  int openLevel = AppSettings::Global()->arena_open_level;
  bool isTooLow = main.profile->level < openLevel;
  show(_battleSwitch, !isTooLow);
  show(_lowLevelSwitch, isTooLow);
  if (isTooLow) _infoLevelLocalized->SetValue(openLevel);
  else setClick(_battleButton, this, [this] { _clickBattleAction(); });
  _master = makeObject<Character>();
  _masterSpawner->Init(_master, _masterSkin, {}, firstGloves, noBanner);
}
