#include "game/pvp/arena/arena_start_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/character.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/while_alive.h"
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

// Shows both players, the price of the battle, and what the player can win and lose.
void ArenaStartBattlePopup::Init(const Ptr<MainPack>& main, const Ptr<ArenaPack>& data, const Text& idEnemy) {
  const auto& settings = *AppSettings::Global();
  _main = main;
  _data = data;
  _enemyMain = data->GetRivalById(idEnemy);

  // The resource bar at the top shows what the player can spend here. The template has set `resources` to the
  // tickets. If he can also spend rubies, add them.
  bool isHealthSoldForRubies = settings.ArenaHealtType() == ResourceType::ruby;
  if (isHealthSoldForRubies) resources = {ResourceType::ruby, ResourceType::tickets};

  _battleResourcePad->Init(ResourceType::tickets, settings.arena_play_tickets);
  ResourceButton::Create(_battleButton, _battleResourcePad, [this] { _clickBattleAction(); });
  InitCharacters();

  _upHealthLabelLocalized->SetValue(settings.pvp_battle_health_up_prcnt);  // both players always get this bonus
  ShowRatingChanges(main->profile->league, _ratingWinText, _ratingLoseText);
  setText(_valorMarksText, "+" + std::to_string(settings.pvp_battle_valor_marks_win));

  _addHealthLabelLocalized->SetValue(settings.arena_add_hd_prcnt);  // the player can buy this bonus in addition
  InitAddHealth();
}

void ArenaStartBattlePopup::SetClickCompare(Done action) { setClick(_compareButton, this, std::move(action)); }

void ArenaStartBattlePopup::InitCharacters() {
  _playerCharacter = makeObject<Character>();
  _enemyCharacter = makeObject<Character>();
  _playerSpawner->Init(_playerCharacter, *_main);
  _enemySpawner->Init(_enemyCharacter, *_enemyMain);
}

// Shows the health and damage of both players. If the player hasn't bought more health and damage for this
// battle, the popup offers it.
void ArenaStartBattlePopup::InitAddHealth() {
  bool hasAddedHealth = _data->IsUpHD();
  show(_addHealthLabelSwitch, hasAddedHealth);
  show(_addHealthAdsButton, false);
  show(_addHealthPriceButton, false);

  PrepareBattleBonuses(*_main, *_enemyMain);  // computes the health and damage of both players
  if (hasAddedHealth) _main->BonusPlayer->ArenaAddHD(AppSettings::Global()->arena_add_hd_prcnt);
  else OfferAddHealth();

  _playerBlock->Init(_main, _enemyMain);
  _enemyBlock->Init(_enemyMain, /*rival=*/nullptr);
}

// Shows one of the two buttons for more health and damage, which InitAddHealth() has hidden. The settings decide
// whether the player pays with rubies or by watching a video.
void ArenaStartBattlePopup::OfferAddHealth() {
  const auto& settings = *AppSettings::Global();
  auto buy = WhileAlive(this, &ArenaStartBattlePopup::BuyAddHealth);

  if (settings.ArenaHealtType() == ResourceType::ruby) {
    show(_addHealthPriceButton, true);
    _addHealthResourcePad->Init(ResourceType::ruby, settings.ArenaHealtPrice());
    ResourceButton::Create(_addHealthPriceButton, _addHealthResourcePad, buy);
  } else if (settings.ArenaHealtType() == ResourceType::ads) {
    // For videos, the price in the settings is the number of videos that the player can watch in a day.
    OfferVideo(/*videosPerDay=*/settings.ArenaHealtPrice(), buy);
  }
}

void ArenaStartBattlePopup::OfferVideo(int64_t videosPerDay, const Done& buy) {
  int videosToday = _data->add_hd_ads_cnt;
  show(_addHealthAdsButton, true);
  if (videosToday < videosPerDay) AdsButton::Create(_addHealthAdsButton, buy, AdsManager::PlacementType::health_up);
  else Hint::Add(_addHealthAdsButton, LocalizeKey::GetAlertDayAdsLimit(videosToday));
}

void ArenaStartBattlePopup::BuyAddHealth() {
  _clickBuyAddHealthAction(WhileAlive(this, &ArenaStartBattlePopup::InitAddHealth));
}

// Shows the arena's master, who is the opponent in the player's first battle. Also shows the button for this
// battle if the player's level is high enough.
void ArenaStartFirst::Init(const MainPack& main) {
  int openLevel = AppSettings::Global()->arena_open_level;
  bool canFight = main.profile->level >= openLevel;
  show(_battleSwitch, canFight);
  show(_lowLevelSwitch, !canFight);
  if (canFight) setClick(_battleButton, this, [this] { _clickBattleAction(); });
  else _infoLevelLocalized->SetValue(openLevel);

  _master = makeObject<Character>();
  _masterSpawner->Init(_master, _masterSkin, /*items=*/{}, firstGloves, noBanner);
}
