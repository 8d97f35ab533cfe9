#include "game/pvp/duels/duels_battle_block.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/camera_image.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/text/localized_text.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/player/bonus_player.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_pack.h"
#include "game/pvp/arena/player_info_block.h"
#include "game/pvp/duels/duels_answers.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(DuelsBattleBlock);
DESCRIBE_COMPONENT(DuelsFinishBlock);

namespace {
// Shows a hero in the picture. `done` runs when the hero has been loaded. `done` may be empty.
void ShowHero(CameraImage& picture, const Keep<Character>& character, const MainPack& hero,
              const std::function<void()>& done) {
  picture.Init();

  auto putIntoPicture = [picture = Ref(&picture), character, done] {
    if (!picture) return;
    picture->SetToContainer(character->Body(), /*isChangePosition=*/false);
    picture->SetCameraLayer();
    if (done) done();
  };
  picture.Spawner()->Init(character, hero, putIntoPicture);
}

// Weakens the rival in this battle, as the player has paid for it.
void LowerHealthAndDamage(const MainPack& rival) {
  int percent = AppSettings::Global()->duels_weaking_hd_prcnt;
  rival.BonusPlayer->ArenaSubHD(percent);
}

// Returns for example "2/5" if `count` is 2 and the player has five battles in this duel.
Text CountOfAttacks(int count, const AttackData& attacks) { return fmt::format("{}/{}", count, attacks.ids.size()); }
}  // namespace

void DuelsBattleBlock::Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data) {
  _main = main;
  _data = data;

  const auto& settings = *AppSettings::Global();
  setText(_winTrophy, std::to_string(settings.duels_battle_win_trophy_cnt));
  _subHealthLabelLocalized->SetValue(settings.duels_weaking_hd_prcnt);
  _weakingHdText->SetValue(settings.duels_weaking_hd_prcnt);
  _battleIndicator->Add<DuelsBattleSignal>();

  SetRival();
  setText(_playCount, CountOfAttacks(data->attack_data->play_cnt, *data->attack_data));
}

void DuelsBattleBlock::SetClickBattle(Done action) { setClick(_battleButton, this, std::move(action)); }

// Returns the next rival with all his items, or null if there is no rival.
Ptr<MainPack> DuelsBattleBlock::RivalHero() const {
  const auto& attacks = _data->attack_data;
  if (!attacks) return nullptr;  // a new answer has ended the duel while the block was open

  const auto& rival = attacks->rival_data;
  bool hasRival = rival && rival->profile;  // without a next rival, the record is empty
  return hasRival ? rival->Data : nullptr;  // `Data` is the record `rival`, converted to a MainPack
}

// Shows the next rival, and the buttons to replace and to weaken him.
void DuelsBattleBlock::SetRival() {
  InitChangeRival();

  auto rival = RivalHero();
  if (!rival) return;

  auto openProfile = [this, id = rival->profile->id] { CallIfSet(_clickProfileAction, id); };
  _playerButton->ClickDown(openProfile);
  _nickButton->ClickDown(openProfile);
  ShowHero(*_cameraImage, _character, *rival, /*done=*/nullptr);
  InitSubHealth();
}

// Shows the button that replaces the rival. There are two versions of it, with a price and for free. If the rival
// can't be replaced, both are hidden.
void DuelsBattleBlock::InitChangeRival() {
  // `attack_data` isn't null, because this runs only when there is a next rival: when the block opens, and after
  // the rival has been replaced.
  auto price = _data->attack_data->ChangePrice(AppSettings::Global()->duels_rival_change_prices);
  bool isFree = price && *price == 0;
  bool isPaid = price && *price != 0;
  show(_freeChangeRivalButton, isFree);
  show(_changeRivalButton, isPaid);

  auto change = [this] { Buy(_clickChangeRivalAction, &DuelsBattleBlock::SetRival); };
  setClick(_freeChangeRivalButton, this, change);
  if (isPaid) {
    _changeRivalResPad->Init(ResourceType::ruby, *price);
    ResourceButton::Create(_changeRivalButton, _changeRivalResPad, change);
  }
}

// Shows how strong the rival is. The player can pay to weaken him for this battle.
void DuelsBattleBlock::InitSubHealth() {
  auto rival = RivalHero();
  if (!rival) return;

  bool isWeakened = _data->attack_data->IsSubHD();
  ShowWeakening(isWeakened);
  ShowStrength(rival, isWeakened);
}

// Shows the rival's health and damage in this battle, compared with the player's.
void DuelsBattleBlock::ShowStrength(const Ptr<MainPack>& rival, bool isWeakened) {
  PrepareBattleBonuses(*_main, *rival);  // computes the health and damage of both players
  if (isWeakened) LowerHealthAndDamage(*rival);
  else rival->BonusPlayer->ClearChangeHD();
  _infoBlock->Init(rival, _main);
}

// Shows that the rival is weakened, or the button that weakens him.
void DuelsBattleBlock::ShowWeakening(bool isWeakened) {
  bool costsRubies = AppSettings::Global()->DuelsHealtType() == ResourceType::ruby;  // no other price is supported
  bool canWeaken = costsRubies && !isWeakened;
  show(_subHealthLabelSwitch, isWeakened);
  show(_subHealthPriceButton, canWeaken);
  if (canWeaken) SellSubHealth();
}

// Sets the price of the button that weakens the rival.
void DuelsBattleBlock::SellSubHealth() {
  _subHealthResourcePad->Init(ResourceType::ruby, AppSettings::Global()->DuelsHealtPrice());
  ResourceButton::Create(_subHealthPriceButton, _subHealthResourcePad,
                         [this] { Buy(_clickBuySubHealthAction, &DuelsBattleBlock::InitSubHealth); });
}

// Runs a purchase, and then `redraw`. If the block has been hidden or destroyed meanwhile, `redraw` doesn't run.
void DuelsBattleBlock::Buy(const Purchase& purchase, void (DuelsBattleBlock::*redraw)()) {
  if (!purchase) return;

  purchase([block = Ref(this), redraw] {
    bool isStillShown = block && block->isActive();
    if (isStillShown) std::invoke(redraw, *block);
  });
}

void DuelsFinishBlock::Init(const MainPack& main, const DuelsPack& data) {
  bool isHeroShown = static_cast<bool>(_character->Body());
  if (!isHeroShown) ShowHero(*_cameraImage, _character, main, [this] { SetAnimation(); });

  int wonBattles = data.attack_data->wins_cnt;
  setText(_playCount, CountOfAttacks(wonBattles, *data.attack_data));  // "2/5": two of five battles are won
  _victoryText->SetValue(AppSettings::Global()->duels_end_activity_win.tokens);  // for the clan that wins the duel
}

void DuelsFinishBlock::SetAnimation() {
  if (_character->animator) _character->animator->setFlag("idle_glove", true);
}
