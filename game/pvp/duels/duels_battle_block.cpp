#include "game/pvp/duels/duels_battle_block.h"

#include "engine/motion/animator.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/camera_image.h"
#include "game/board/fighters/player_spawner.h"
#include "game/config/app_settings.h"
#include "game/config/text/localized_text.h"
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
void ShowFighter(CameraImage& picture, const Keep<Character>& character, const MainPack& hero,
                 const std::function<void()>& done) {
  picture.Init();
  picture.Spawner()->Init(character, hero, [picture = Ref(&picture), character, done] {
    if (!picture) return;
    picture->SetToContainer(character->Body(), false);
    picture->SetCameraLayer();
    if (done) done();
  });
}

Text OfAttacks(int count, const AttackData& attacks) { return fmt::format("{}/{}", count, attacks.ids.size()); }
}  // namespace

void DuelsBattleBlock::Init(const Ptr<MainPack>& main, const Ptr<DuelsPack>& data) {
  const auto& global = *AppSettings::Global();
  _main = main;
  _data = data;
  setText(_winTrophy, std::to_string(global.duels_battle_win_trophy_cnt));
  _subHealthLabelLocalized->SetValue(global.duels_weaking_hd_prcnt);
  _weakingHdText->SetValue(global.duels_weaking_hd_prcnt);
  _battleIndicator->Add<DuelsBattleSignal>();
  SetRival();
  setText(_playCount, OfAttacks(data->attack_data->play_cnt, *data->attack_data));
}

void DuelsBattleBlock::SetClickBattle(Done action) { setClick(_battleButton, this, std::move(action)); }

Ptr<MainPack> DuelsBattleBlock::RivalHero() const {
  auto rival = _data->attack_data ? _data->attack_data->rival_data : nullptr;
  return rival && rival->profile ? rival->Data : nullptr;
}

void DuelsBattleBlock::SetRival() {
  InitChangeRival();
  auto rival = RivalHero();
  auto openProfile = [this, rival] {
    if (rival && _clickProfileAction) _clickProfileAction(rival->profile->id);
  };
  _playerButton->ClickDown(openProfile);
  _nickButton->ClickDown(openProfile);
  if (!rival) return;
  ShowFighter(*_cameraImage, _character, *rival, nullptr);
  InitSubHealth();
}

void DuelsBattleBlock::InitChangeRival() {
  auto price = _data->attack_data->ChangePrice(AppSettings::Global()->duels_rival_change_prices);
  show(_changeRivalButton, price && *price != 0);
  show(_freeChangeRivalButton, price == 0);
  auto change = [this] { Buy(_clickChangeRivalAction, &DuelsBattleBlock::SetRival); };
  setClick(_freeChangeRivalButton, this, change);
  if (!isShown(_changeRivalButton)) return;
  _changeRivalResPad->Init(ResourceType::ruby, *price);
  ResourceButton::Create(_changeRivalButton, _changeRivalResPad, change);
}

void DuelsBattleBlock::InitSubHealth() {
  auto rival = RivalHero();
  if (!rival) return;
  const auto& global = *AppSettings::Global();
  bool isWeakened = _data->attack_data->IsSubHD();
  show(_subHealthLabelSwitch, isWeakened);
  show(_subHealthPriceButton, !isWeakened && global.DuelsHealtType() == ResourceType::ruby);
  if (isShown(_subHealthPriceButton)) {
    _subHealthResourcePad->Init(ResourceType::ruby, global.DuelsHealtPrice());
    ResourceButton::Create(_subHealthPriceButton, _subHealthResourcePad,
                           [this] { Buy(_clickBuySubHealthAction, &DuelsBattleBlock::InitSubHealth); });
  }
  PrepareBattleBonuses(*_main, *rival);
  if (isWeakened) rival->BonusPlayer->ArenaSubHD(global.duels_weaking_hd_prcnt);
  _infoBlock->Init(rival, _main);
}

void DuelsBattleBlock::Buy(const Purchase& purchase, void (DuelsBattleBlock::*redraw)()) {
  if (!purchase) return;
  purchase([block = Ref(this), redraw] {
    if (!block || !block->isActive()) return;
    (block.get()->*redraw)();
  });
}

void DuelsFinishBlock::Init(const MainPack& main, const DuelsPack& data) {
  if (!_character->Body()) ShowFighter(*_cameraImage, _character, main, [this] { SetAnimation(); });
  setText(_playCount, OfAttacks(data.attack_data->wins_cnt, *data.attack_data));
}

void DuelsFinishBlock::SetAnimation() {
  if (_character->animator) _character->animator->setFlag("idle_glove", true);
}
