#include "game/battle/bosses/battle_buff_boss_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/battle/battle_send_server_data.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/hunt_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(BattleBuffBossItem);
DESCRIBE_COMPONENT(BattleBuffBossBlock);

// Shows the icon of a buff. The icon is empty at first, and fills up until SetProgress() has reached `limit`, for
// example after 10 hits of the player.
void BattleBuffBossItem::Init(BossBuffType type, int limit) {
  _type = type;
  _maximum = std::max(limit, 0);
  auto icon = IconSetting::Icons().hunt.GetBossBuff(type);
  for (const auto& image : {_buffImage, _progressImage, _effectSpriteRender}) image->setSprite(icon);
  _progressBar->Init(_maximum);

  // Only the buff boss_damage_low_health depends on the boss's health. Its `value2` is the health at which it
  // begins to work.
  auto buff = AppSettings::Events()->GetBossBuff(type);
  bool dependsOnHealth = type == BossBuffType::boss_damage_low_health;
  _healthPercent = buff && dependsOnHealth ? buff->value2 : 0;
  SetProgress(0);

  auto name = JsonLocalization::Localize("Buff.boss_until." + Text(nameOf(type)));
  for (const auto& label : _nameTexts) label->setText(name);

  auto numbersInText = buff ? TextArgs{buff->value1, buff->value2} : TextArgs{};
  auto explanation = LocalizeKey::GetHintBossBuff(type, numbersInText);
  _buffButton->setAction([this, explanation] { Tooltip::Show(_buffButton, explanation); });
}

void BattleBuffBossItem::SetProgress(int value) {
  _curent = std::min<uint64_t>(std::max(value, 0), _maximum);
  _progressBar->SetValue(_curent);
  _progressImage->setFillAmount(_maximum ? static_cast<float>(_curent) / static_cast<float>(_maximum) : 0);
  WriteStepsLeft();
}

// Converts hits and per cent of health into turns, so that all buffs can be compared. This is a rough estimate: in an
// ordinary turn, the player hits five times, and takes a tenth of the boss's health.
float BattleBuffBossItem::TurnsLeft() const {
  constexpr float hitsPerTurn = 5, healthPercentPerTurn = 10;
  auto steps = static_cast<float>(StepsLeft());
  if (_type == BossBuffType::boss_hits_to_serial) return steps / hitsPerTurn;
  if (_type == BossBuffType::boss_damage_low_health) return steps / healthPercentPerTurn;
  return steps;
}

bool BattleBuffBossItem::WorksForGood() const {
  return _type == BossBuffType::boss_damage_low_health && StepsLeft() == 0;
}

// Shows when the buff will work, for example "in 4 turns" or "at 20% health".
void BattleBuffBossItem::WriteStepsLeft() {
  Text key = "Buff.boss_when." + Text(nameOf(_type));
  Text text = JsonLocalization::Extra(key + "_" + std::to_string(StepsLeft()));  // only for some numbers: "in 1 turn"
  if (text.empty()) text = JsonLocalization::Localize(key, {StepsLeft(), _healthPercent});
  for (const auto& label : _whenTexts) label->setText(text);
}

void BattleBuffBossItem::ShowAsNext(bool isNext) {
  _nextSwitch->setActive(isNext);
  _laterSwitch->setActive(!isNext);
}

// Creates an icon for each of the boss's buffs that this block can show.
void BattleBuffBossBlock::Init(const Ptr<BattlePack>& pack) {
  for (const auto& buff : pack->boss_buffs) {
    auto type = buff->BossBuffType();
    switch (type) {
      case BossBuffType::boss_hits_to_serial:  // after this number of the player's hits, the boss strikes back
        _playerHitsLimit = buff->value;
        InitBuff(type, _playerHitsLimit);
        break;
      case BossBuffType::boss_crushing_hit:  // after this number of the boss's turns, he hits harder once
        _bossTurnLimit = buff->value;
        InitBuff(type, _bossTurnLimit);
        break;
      case BossBuffType::boss_damage_low_health: InitLastStand(); break;  // he hits harder when his health is low
      default: break;
    }
  }
  object().setActive(HasBuffs());
  ShowNextBuff();
}

// Shows the buff that probably works next in large words, and the others in small ones.
void BattleBuffBossBlock::ShowNextBuff() {
  auto order = [](const auto& entry) { return std::pair(entry.second->WorksForGood(), entry.second->TurnsLeft()); };
  auto next = std::ranges::min_element(_items, {}, order);
  for (auto entry = _items.begin(); entry != _items.end(); ++entry) entry->second->ShowAsNext(entry == next);
}

// Creates the icon of the buff boss_damage_low_health, with which the boss hits harder when his health is below a
// limit. This limit comes from the settings of the event, not from the server's answer.
void BattleBuffBossBlock::InitLastStand() {
  auto buff = AppSettings::Events()->GetBossBuff(BossBuffType::boss_damage_low_health);
  if (!buff) return;

  // The icon fills up as the boss loses health. Example: if the limit is 20 % health, the icon is full when he has
  // lost 80 %.
  int healthLimit = buff->value2;
  int lostHealthLimit = 100 - healthLimit;
  _bossHitpointPercentLimit = lostHealthLimit;
  InitBuff(BossBuffType::boss_damage_low_health, lostHealthLimit);
}

void BattleBuffBossBlock::InitBuff(BossBuffType type, int limit) {
  if (_items.contains(type)) return;

  auto item = _prefab.instantiate(_container);
  item->Init(type, limit);
  _items[type] = item;
}

// Updates the icon of the buff boss_damage_low_health, which fills up as the boss loses health. `percent` is the
// health that he still has.
void BattleBuffBossBlock::SetBossHitpoint(int percent) {
  int lostPercent = std::max(100 - percent, 0);
  _bossHitpointPercent = lostPercent;  // in spite of its name, the health that he has lost

  bool isBuffWorking = lostPercent > _bossHitpointPercentLimit;
  if (isBuffWorking) SetComplete(BossBuffType::boss_damage_low_health, true);
  SetProgress(BossBuffType::boss_damage_low_health, lostPercent);
}

bool BattleBuffBossBlock::AddPlayerHits(int count) {
  return Add(BossBuffType::boss_hits_to_serial, _playerHits, _playerHitsLimit, count);
}
bool BattleBuffBossBlock::CheckHitsSerial() {
  return EmptyIfFull(BossBuffType::boss_hits_to_serial, _playerHits, _playerHitsLimit);
}
void BattleBuffBossBlock::AddBossTurn(int count) {
  Add(BossBuffType::boss_crushing_hit, _bossTurn, _bossTurnLimit, count);
}
bool BattleBuffBossBlock::CheckBossTurn() {
  return EmptyIfFull(BossBuffType::boss_crushing_hit, _bossTurn, _bossTurnLimit);
}

// Adds `count` to the counter of a buff, and shows the counter on the buff's icon. Returns true if the counter has
// reached its limit.
bool BattleBuffBossBlock::Add(BossBuffType type, int& counter, int limit, int count) {
  counter += count;
  bool isFull = counter >= limit;
  if (isFull) SetComplete(type, true);
  SetProgress(type, counter);
  return isFull;
}

// If the counter of a buff has reached its limit, sets it back to 0, lets the buff's icon flash, and returns true.
bool BattleBuffBossBlock::EmptyIfFull(BossBuffType type, int& counter, int limit) {
  if (counter < limit) return false;

  counter = 0;
  SetProgress(type, 0);
  SetComplete(type, false);
  ShowEffect(type, true);
  return true;
}

void BattleBuffBossBlock::SetComplete(BossBuffType type, bool state) {
  if (_items.contains(type)) _items[type]->SetComplete(state);
}

void BattleBuffBossBlock::SetProgress(BossBuffType type, int count) {
  if (!_items.contains(type)) return;
  _items[type]->SetProgress(count);
  ShowNextBuff();
}

void BattleBuffBossBlock::ShowEffect(BossBuffType type, bool state) {
  if (_items.contains(type)) _items[type]->ShowEffect(state);
}
