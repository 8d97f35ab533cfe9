#include "game/battle/screen/battle_match_popup.h"

#include <cmath>

#include "engine/app/paint_ahead.h"
#include "engine/ui/ref_helpers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/battle/boosters/battle_banners.h"
#include "game/battle/boosters/battle_bars.h"
#include "game/battle/boosters/booster_hints.h"
#include "game/battle/bosses/battle_buff_boss_block.h"
#include "game/battle/bosses/boss_features.h"
#include "game/battle/gadgets/battle_gadget_screen.h"
#include "game/battle/match/battle_camera.h"
#include "game/battle/match/battle_match.h"
#include "game/battle/screen/battle_lose_panel.h"
#include "game/battle/screen/battle_win_panel.h"
#include "game/board/fighters/character_controller.h"
#include "game/board/fighters/hit_step.h"
#include "game/board/grid/board.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/config/text/localized_text.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/core/sound_manager.h"
#include "game/core/string_extensions.h"
#include "game/hero/items/item_display.h"
#include "game/hero/items/slot_containers.h"
#include "game/player/bonus_player.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/skill_gradient_slot.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/progress_bar.h"

DESCRIBE_COMPONENT(BattleMatchPopup);

namespace {
constexpr const char* soundGadgetCharge = "Charge_ready";
constexpr int coinsInAdvance = 10;  // flying coins that are created during the set-up
constexpr float lockedAlpha = 0.5f;

// Returns how many per cent of the damage an opponent's resistance takes off. A perk of the player's hero weakens
// the resistances of bosses.
int ResistPercent(const MainPack& main, bool isBoss) {
  double percent = AppSettings::Global()->battle_boss_resist;
  if (!isBoss) return static_cast<int>(percent);

  BonusPlayer bonuses;
  bonuses.Init(main);
  double reduction = bonuses.GetBonus(BonusesType::boss_resistance_reduction);
  return static_cast<int>(std::lround(percent * (1 - reduction / 100)));
}

// Returns for how many turns the artifact "shackles" switches a boss's resistances off, or 0 if the player doesn't
// have this artifact.
int ShacklesTurns(MainPack& main) {
  constexpr int id = static_cast<int>(ArtifactType::shackles);
  int level = main.GetArtifacts(id)->lvl;
  auto info = AppSettings::Artifacts()->GetById(id);
  bool hasArtifact = level > 0 && info;
  return hasArtifact ? StringExtensions::ToInt(info->GetParamByLevel(level)) : 0;
}

// Lets the bar of a gadget move slowly to its new charge.
void AnimateCharge(SkillGradientSlot& gadget, int charge) {
  gadget.ChangeProgress(charge);
  gadget.OverallProgress();
}

// Returns the action that is called when a change of the fighter's health is complete. (In spite of its name,
// EndHealAction is also for damage.)
Action<>& HealthChangeEnded(CharacterController& fighter) { return fighter.EndHealAction; }

// Shows on a gadget's bar, and as the number on it, how full the gadget would be if the player chained `figures`
// more figures.
void PreviewCharge(SkillGradientSlot& gadget, FigureType type, int figures, const GadgetsLoad& load) {
  gadget.ProgressBar()->SetSliderOverallValue(figures);
  int charge = std::min(load.GetCount(type) + figures, load.GetMaxCharget(type));
  gadget.ProgressBar()->SetText(charge, /*isRound=*/true);
}
}  // namespace

// ---- Setting up

void BattleMatchPopup::Init(const Ptr<BattlePack>& pack, const Done& exitAction) {
  _pack = pack;
  _main = MainServerData::Own();
  ListenToCoins();
  InitBars(pack);
  InitHitEffect(pack->IsPVP);
  InitBoosters();
  winPanel->Init(exitAction);
  losePanel->Init(exitAction);
  _battleGadgetScreen->Init();
  _poolFly->Spawn(resourceFlyPrefab, boxPoolFly).WithInitialSize(coinsInAdvance);

  show(_bossHint, false);
  show(koSlot, false);
  ShowExitButton(_main->profile->level > 1);
  setClick(_exitButton, this, [this] { OnButtonExit(); });
  ListenToBoard();
}

// Coins fly into their counter during a turn, but the player gets them only at the end of the turn. Until then, the
// counter shows his coins plus `_landedCoins`. Sets `_landedCoins` to 0 when he has got them, because they would be
// counted twice otherwise.
void BattleMatchPopup::ListenToCoins() {
  _main->ChangeResourceAction.add(this, [this](ResourceType type, uint64_t) {
    if (type == ResourceType::coins) _landedCoins.Set(0);
  });
}

void BattleMatchPopup::ListenToBoard() {
  board->SelectedFigureAction.add(this, &BattleMatchPopup::OnSelectFigure);
  board->AnomalyActedAction.add(_anomalyRule.get(), &AnomalyRule::ShowNews);
  board->FlyMoneyAction.add(
      this, [this](Ref<SceneObject> from) { FlyCoinsToBar(_pack->battle_data->gold_coins, from->worldPosition()); });
}

// Prepares the bars of the screen. A bar that this battle doesn't need hides itself.
void BattleMatchPopup::InitBars(const Ptr<BattlePack>& pack) {
  const auto& data = *pack->battle_data;
  levelProgress->Init(data.Bots);
  levelProgress->SetProgress(data.fight_idx);
  _matchPVPTurn->Init(data.Enemy);
  bossFeatures->Init();
  _hintBattleRageMode->InitHunt(pack);
  _buffBossBlock->Init(pack);
  _radiationBar->Init(pack->AnomalyType() == AnomalyType::radiation);
  _securityBar->Init(pack->AnomalyType() == AnomalyType::security_system);
  _mutantBar->Init(pack->AnomalyType() == AnomalyType::super_mutant);
  _anomalyRule->Init(pack->AnomalyType());

  // The camera leaves room for the bars between the fighters and the board. A rule with two lines is as high as two
  // bars.
  int bars = _anomalyRule->LineCount();
  bool hasGauge = isShown(_radiationBar) || isShown(_securityBar) || isShown(_mutantBar);
  if (hasGauge) bars = 2;  // one for the gauge, and one for the advice below it
  if (isShown(_matchPVPTurn) || _buffBossBlock->HasBuffs()) bars = std::max(bars, 1);
  BattleCamera::Instance().LeaveRoomForBars(bars);
  _hasBars = bars > 0;
}

void BattleMatchPopup::ShowTurn(bool isFirst) {
  _turnText->setText(JsonLocalization::Localize(isFirst ? "Battle.Hint.fight" : "Battle.Hint.turn"));
  show(_turnSwitch, !_hasBars);
}

void BattleMatchPopup::HideTurn() { show(_turnSwitch, false); }

void BattleMatchPopup::InitBoosters() {
  playerBoosterBox->Init();
  for (auto booster : _pack->battle_data->GetBoosterUseArr()) ShowBoosterItem(booster, true);
  show(boostersButton, _main->profile->level >= AppSettings::Global()->boosters_open_level);
  BoosterButtonActive(false);
  IndicatorExtensions::Show(_boosterIndicator, false);
}

void BattleMatchPopup::InitAidKitHint(const Ptr<MainPack>& main, const UseBooster& useBooster) {
  _aidkitHint->Init(main, _pack->battle_data, useBooster);
}

void BattleMatchPopup::InitAirstrikeHint(const Ptr<MainPack>& main, const Ptr<BattlePack>& pack,
                                         const UseAirstrike& useAirstrike) {
  _airstrikeHint->Init(main, pack, useAirstrike);
}

void BattleMatchPopup::OnRefresh() {
  _aidkitHint->UpdatePrice();
  _airstrikeHint->UpdatePrice();
  losePanel->Refresh();
}

// Subscribes the screen to what happens to the two fighters, such as hits and coins. All opponents of a battle are
// the same `enemy`, who only gets a new body.
void BattleMatchPopup::InitCharacters(const Ref<CharacterController>& player, const Ref<CharacterController>& enemy) {
  if (!player || !enemy) return;

  matchHpBarsPlayer->Init(player);
  ListenForHints(*player);
  ListenForHints(*enemy);

  // The opponent has tags such as "Resists 50%", each for one element. A hit of the player shakes the tags for the
  // element of this hit.
  player->HitAction.add(bossFeatures.get(),
                        [this](Ref<SceneObject>, Ptr<HitStep> hit) { bossFeatures->Hit(hit->lineType); });
  player->ShowOverkillAction.add(this, &BattleMatchPopup::ShowOverkillHit);
  enemy->FlyMoneyAction.add(this, [this, enemy](uint64_t coins) { FlyCoinsToBar(coins, enemy->Character()->Chest()); });

  // While a fighter loses health, a pale part of his bar shows how much. Remove this part afterwards.
  HealthChangeEnded(*player).add(this, [this] { matchHpBarsPlayer->ClearOverall(); });
  HealthChangeEnded(*enemy).add(this, [this] { _currentEnemyBar->ClearOverall(); });
}

// Shows the health and the features of a new opponent.
void BattleMatchPopup::SetEnemy(const Ref<CharacterController>& enemy) {
  if (!enemy) return;

  bool isBoss = enemy->CharacterData->isBoss;
  show(_matchHpBarsBoss, isBoss);
  show(matchHpBarsEnemy, !isBoss);
  _currentEnemyBar = isBoss ? _matchHpBarsBoss : matchHpBarsEnemy;
  _currentEnemyBar->Init(enemy);
  _bossPortrait->setSprite(IconSetting::Icons().botsIcon.Get(enemy->CharacterData->name));
  ShowBossFeatures(*enemy);
}

// Shows which elements the opponent resists, and which one does double damage to him.
void BattleMatchPopup::ShowBossFeatures(const CharacterController& enemy) {
  const auto& data = *enemy.CharacterData;
  HideBossFeatures();
  bossFeatures->SetResistPercent(ResistPercent(*_main, data.isBoss));  // a perk of the player weakens bosses

  bool hasWeakness = data.isBoss && data.DoubleDamage != FigureType::none;
  if (hasWeakness) bossFeatures->ActivateFeatures(BossFeaturesType::double_damage, data.DoubleDamage);
  for (auto element : data.ResistTypes()) bossFeatures->ActivateFeatures(BossFeaturesType::resist, element);
  if (data.isBoss) ApplyShackles();  // an artifact of the player that switches resistances off
}

// If the player has the artifact "shackles", hides the boss's resistances in the first turns, when they don't work.
void BattleMatchPopup::ApplyShackles() {
  int turns = ShacklesTurns(*_main);
  if (turns <= 0) return;

  bossFeatures->LockBossResist(turns);
  EntTurnAction.add(bossFeatures.get(), &BossFeatures::OnTurn);  // called after each attack of the player
}

// ---- Gadgets

void BattleMatchPopup::InitGadgetSelect(const Ptr<BattlePack>& pack, std::function<void(FigureType)> clickGadget) {
  _clickGadget = std::move(clickGadget);
  _slotContainer->InitGadgets(_main, [this](FigureType type) { OnClickGadget(type); });
  for (const auto& [type, slot] : _slotContainer->GadgetSlots())
    slot->SetProgressMaxValue(pack->gadgets_load->GetMaxCharget(type));
  ResetChargetGadget();
}

// Shows at once on each gadget's button how far it is charged.
void BattleMatchPopup::ResetChargetGadget() {
  const auto& load = *_pack->gadgets_load;
  for (const auto& [type, slot] : _slotContainer->GadgetSlots()) {
    slot->SetProgress(load.GetCount(type));
    slot->ShowBorderEffect(!slot->IsEmpty() && load.IsCharget(type));
  }
}

void BattleMatchPopup::SetLockGadgets(bool state) {
  _isLockGadgets = state;
  _matchPVPTurn->SetWaiting(state);  // while the gadgets are locked, the player can't draw either
  UpdateChargetGadget();
}

// Shows on each gadget's button how far it is charged, and whether it can be used. The bars move slowly to their
// new values.
void BattleMatchPopup::UpdateChargetGadget() {
  const auto& load = *_pack->gadgets_load;
  // FigureCharget() only contains the gadgets that have become full since the last announcement.
  const auto& newFullGadgets = load.FigureCharget();
  bool hasNewFullGadget = false;
  for (const auto& [type, slot] : _slotContainer->GadgetSlots()) {
    AnimateCharge(*slot, load.GetCount(type));
    if (slot->IsEmpty()) continue;

    bool isFull = load.IsCharget(type);
    slot->ShowBorderEffect(isFull);
    slot->SetDamage(GadgetDamage(type));
    slot->SetLockDarkenSwitch(isFull && _isLockGadgets);  // a gadget that isn't full can't be used anyway
    if (newFullGadgets.has(type)) hasNewFullGadget = true;
  }

  if (hasNewFullGadget) AnnounceFullGadgets();
}

// Plays a single sound for all gadgets that have become full, and then empties their list.
void BattleMatchPopup::AnnounceFullGadgets() {
  SoundManager::PlaySound(soundGadgetCharge);
  _pack->gadgets_load->ClearFigureCharget();
}

// Called for each change of the chain that the player draws. `isEnd` is true when he has finished or cancelled it.
// The gadget of the same colour shows how far the chain will charge it.
void BattleMatchPopup::OnSelectFigure(FigureType type, int count, bool isEnd) {
  auto slot = _slotContainer->GetGadgetSlot(type);

  // There is no slot if the player has cancelled the chain (`type` is `none` then), if the chain has only a bonus
  // figure, or if he hasn't unlocked the gadget of this colour yet.
  if (!slot) return HideChargePreview();

  slot->ShowChargeEffect(!isEnd);
  PreviewCharge(*slot, type, count, *_pack->gadgets_load);

  // HideChargePreview() hides the preview on `_selectedSlot`. After the end of the chain, the preview must stay
  // until the figures have reached the gadget, so don't store the slot.
  _selectedSlot = isEnd ? nullptr : slot;
}

// Hides the preview of the chain that the player is drawing, if there is one.
void BattleMatchPopup::HideChargePreview() {
  if (!_selectedSlot) return;

  _selectedSlot->ShowChargeEffect(false);
  for (const auto& [type, slot] : _slotContainer->GadgetSlots())
    if (slot == _selectedSlot) PreviewCharge(*slot, type, /*figures=*/0, *_pack->gadgets_load);
  _selectedSlot = nullptr;
}

// Called when a figure of the player's chain has arrived. Adds it to the bar of the gadget with its colour.
void BattleMatchPopup::AddFigureToGadget(FigureType type) {
  auto slot = _slotContainer->GetGadgetSlot(type);
  if (!slot) return;

  // The gadget's bar has two sliders, one in front of the other. The one behind already shows the charge after the
  // whole chain. The one in front ("up") grows with each figure that arrives.
  slot->ProgressBar()->AddSliderUp(1);
  bool isFull = !slot->IsEmpty() && slot->ProgressBar()->IsFullUpSlider();
  if (isFull) slot->ShowBorderEffect(true);
}

// Uses a gadget. If it can't be used now, a hint tells why.
void BattleMatchPopup::OnClickGadget(FigureType type) {
  if (!_slotContainer->GetGadgetSlot(type)) return;

  bool isFull = _pack->gadgets_load->IsCharget(type);
  if (!isFull) Hint::Show(LocalizeKey::GetAlertBattleGadgetSlot());
  else if (_isLockGadgets) Hint::Show(LocalizeKey::GetAlertBattleBoosterButton());
  else if (_clickGadget) _clickGadget(type);
}

// Returns how much damage the player's gadget of this colour does to the present opponent, without luck and perks.
uint64_t BattleMatchPopup::GadgetDamage(FigureType type) const {
  auto gadget = _main->GetEquipGadget(type);
  if (!gadget) return 0;
  return std::llround(static_cast<double>(gadget->damage) * bossFeatures->DamageFactor(type));
}

// Says for a moment which gadget fires, and how much damage it does.
void BattleMatchPopup::AnnounceGadget(FigureType type) {
  auto gadget = _main->GetEquipGadget(type);
  if (!gadget) return;

  auto damage = BigDigitFormat::Get(GadgetDamage(type));
  auto words = JsonLocalization::Localize("Battle.Hint.gadget_fires", {GadgetName(*gadget), damage});
  ShowNews(*_gadgetNews, words);
}

// ---- Boosters and the rocket

// Unlocks the button that opens the list of boosters, or locks it.
void BattleMatchPopup::BoosterButtonActive(bool state) {
  if (state) setClick(boostersButton, this, [this] { CallIfSet(_clickBooster); });

  // If `isLock` is true, a press on the button only shows this hint.
  Hint::Add(boostersButton, LocalizeKey::GetAlertBattleBoosterButton(), /*isLock=*/!state);

  // If the player has used the boosters of this turn, the button says when it opens again.
  bool mayUseBooster = _pack->battle_data->IsUseBooster();
  bool isUsedUp = !state && !mayUseBooster;
  show(_boosterLimit, isUsedUp);

  bool isPale = !state && !isUsedUp;
  boostersButtonText->setAlpha(isPale ? lockedAlpha : 1);
}

void BattleMatchPopup::ShowBoosterItem(BoosterType type, bool state) { playerBoosterBox->ShowItem(type, state); }
void BattleMatchPopup::HideBoosterItems() { playerBoosterBox->HideAll(); }
void BattleMatchPopup::ShowAidKitHint(bool state) { _aidkitHint->Show(state); }
void BattleMatchPopup::AirstrikeActive(bool state) { _airstrikeHint->ActivePanel(state); }
void BattleMatchPopup::AirstrikeLock(bool state) { _airstrikeHint->LockPanel(state); }
void BattleMatchPopup::AirstrikeDeinit() { _airstrikeHint->Deinit(); }

// ---- The course of the battle

// Asks the player whether he really wants to leave the battle.
void BattleMatchPopup::OnButtonExit() {
  auto question = PopupManager::Open<ConfirmPopup>();
  if (!question) return;

  // The exit action can destroy this screen and the question. So copy the action before the call, and check
  // afterwards whether the question still exists.
  auto leave = [self = Ref<BattleMatchPopup>(this), question] {
    auto exit = self ? self->_exitButtonAction : nullptr;
    if (exit) exit();
    if (question) question->Close();
  };
  question->InitFree(leave, LocalizeKey::GetConfirmExitBattleButton());  // a button without a price
  question->SetTitle(LocalizeKey::GetConfirmExitBattleHeader());
  question->SetMessage(LocalizeKey::GetConfirmExitBattleReview(_pack->battle_data->BattleType));
  question->ShowKeep(JsonLocalization::Localize("Popup.Confirm.exit_keep_button"));
  question->WarnOfLoss();
}

void BattleMatchPopup::ShowExitButton(bool state) { show(_exitButton, state); }
void BattleMatchPopup::ShowBoard(bool state) { show(boardPanel, state); }
void BattleMatchPopup::UpdateBotsLevel(int index) { levelProgress->SetProgress(index); }

// Announces a boss. Does nothing for other opponents.
void BattleMatchPopup::ShowBossHint(bool isBoss) {
  if (isBoss) show(_bossHint, true);
}

// Announces the first or the second move of one side in a battle against another player.
void BattleMatchPopup::UpdateTurn(bool isPlayer, int turn, const Done& complete) {
  const auto& banner = isPlayer ? _pvpTurnPlayerHint : _pvpTurnEnemyHint;
  banner->Init(turn, complete);
  _matchPVPTurn->SetTurn(isPlayer, turn);
}

void BattleMatchPopup::ShowPVPRageMode(int cycle, const Done& complete) {
  _hintBattleRageMode->ShowArena(cycle, complete);
}
void BattleMatchPopup::ShowHuntRageMode(int cycle, const Done& complete) {
  _hintBattleRageMode->ShowHunt(cycle, complete);
}

void BattleMatchPopup::ShowHintPlayerResurect() {
  auto words = _hintPlayerResurect->find("word")->get<LocalizedText>();
  bool canBeBuff = _pack->battle_data->BattleType == BattleType::hunt;  // so the artifact may not be the reason
  words->Init(canBeBuff ? "Battle.Hint.resurrect" : "Battle.Hint.resurrect_artifact", /*isUppercase=*/false);
  show(_hintPlayerResurect, true);
}

void BattleMatchPopup::ShowHintEnemyResurect() { show(_hintEnemyResurect, true); }

void BattleMatchPopup::ClearOverallBarHp() {
  if (_currentEnemyBar) _currentEnemyBar->ClearOverall();
  matchHpBarsPlayer->ClearOverall();
}

// ---- The icons of the boss's buffs

bool BattleMatchPopup::AddPlayerHits(int count) { return _buffBossBlock->AddPlayerHits(count); }
bool BattleMatchPopup::CheckHitsSerial() { return _buffBossBlock->CheckHitsSerial(); }
void BattleMatchPopup::AddBossTurn(int count) { _buffBossBlock->AddBossTurn(count); }
bool BattleMatchPopup::CheckBossTurn() { return _buffBossBlock->CheckBossTurn(); }
void BattleMatchPopup::SetBossHitpoint(int percent) { _buffBossBlock->SetBossHitpoint(percent); }
void BattleMatchPopup::HideBossFeatures() { bossFeatures->DeactivateAll(); }
void BattleMatchPopup::OnTurnLockBossResist() { bossFeatures->OnTurn(); }

void BattleMatchPopup::SetRadiation(int value) { _radiationBar->SetRadiation(value); }
void BattleMatchPopup::SetSecurity(int value) { _securityBar->SetValue(value); }
void BattleMatchPopup::SetMutantBarValue(int value) { _mutantBar->SetValue(value); }

// ---- The end

// Shows the sign "KO", and hides the controls that the player no longer needs.
void BattleMatchPopup::EndBattle() {
  AirstrikeDeinit();
  ShowExitButton(false);
  ShowAidKitHint(false);
  HideBoosterItems();

  bool hasLost = _pack->battle_data->Player->Hitpoint() == 0;
  ShowKnockoutSign(hasLost);

  // Paint the next panel in advance, so that it opens without a delay. This was done before the battle, too, but
  // the pictures may have been removed from memory since then.
  Ref<SceneObject> panel = hasLost ? losePanel->object() : winPanel->object();
  start(paintAhead(panel));
}

// Shows the sign "KO" above the fighter who has been knocked out: on the left for the player, and on the right for
// the opponent.
void BattleMatchPopup::ShowKnockoutSign(bool hasLost) {
  float distance = std::abs(koSlot->position().x);
  koSlot->setPosition({hasLost ? -distance : distance, koSlot->position().y});
  show(koSlot, true);
}

void BattleMatchPopup::SetWin(const Win& win) {
  levelProgress->SetFill();
  HideBossFeatures();  // they would hang above the opponent who has been knocked out
  ShowWinPanel(true);
  ShowBoard(false);
  winPanel->Show({.coins = win.coins,
                  .premiumCoins = win.premiumCoins,
                  .level = win.level,
                  .battleType = _pack->battle_data->BattleType,
                  .mapType = _pack->battle_data->GlobalMapType(),
                  .adsAction = win.adsAction,
                  .hasAds = win.hasAds});
}

void BattleMatchPopup::ShowWinPanel(bool state) { show(winPanel, state); }

void BattleMatchPopup::SetLose(bool hasRevive, const std::function<void(ResourceType)>& reviveAction) {
  ShowBoard(false);
  losePanel->ShowRevive(_main, hasRevive, reviveAction);
}

void BattleMatchPopup::Revive() {
  ShowBoard(true);
  losePanel->Close();
  show(koSlot, false);
  show(_revivedNews, true);
}

// Hides the bars of this screen while the banner "Fight" is shown. The banner is in the scene behind the screen, so
// the bars would cover it.
void BattleMatchPopup::update() {
  const auto& match = BattleMatch::Instance;
  bool hasBanner = match && match->HasBanner();
  show(_barsSwitch, !hasBanner);
}

// Called when the screen is hidden or destroyed.
void BattleMatchPopup::deactivated() {
  Popup::deactivated();

  bool isBeingDestroyed = !isAlive();
  if (isBeingDestroyed) GoneAction();
}
