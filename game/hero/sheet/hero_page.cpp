#include "game/hero/sheet/hero_page.h"

#include <algorithm>

#include "engine/core/language.h"
#include "engine/motion/animator.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/player_spawner.h"
#include "game/clans/clan_controller.h"
#include "game/clans/members/hero_invite_block.h"
#include "game/config/app_settings.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/files/artifacts_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/leagues_setting_data.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/core/hero_slots.h"
#include "game/hero/artifacts/artifact_controller.h"
#include "game/hero/artifacts/artifact_items.h"
#include "game/hero/banners/battle_banner_slot.h"
#include "game/hero/inventory/inventory_page.h"
#include "game/hero/items/item_compare_pad.h"
#include "game/hero/items/slot_containers.h"
#include "game/hero/items/slot_signals.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/hero/trophies.h"
#include "game/player/bonus_player.h"
#include "game/player/clan.h"
#include "game/player/indicators/indicator_component.h"
#include "game/player/main_server_data.h"
#include "game/pvp/duels/duels_emblems_block.h"
#include "game/ui/slots/gloves_slot.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/tooltip.h"

DESCRIBE_COMPONENT(HeroPage);

namespace {
constexpr int minArtifactPlaces = 4;

// Shows a value of the player's own hero below the same value of another hero, such as "You: 3202". It is red if the
// other hero has more.
void ShowOwnValue(const Ref<Label>& label, uint64_t value, uint64_t valueOfOther) {
  show(label, true);
  setText(label, JsonLocalization::Localize("HeroPage.own_value", {BigDigitFormat::Get(value)}));
  if (value < valueOfOther) setColor(label, styleColor("text_too_dear"));
}

// A slot of the page, together with the data of the items that fit into it.
struct Gear {
  Ref<SkillGradientSlot> slot;
  Ptr<InventoryPage> items;
};

// Returns whether the player can upgrade this slot now: he has reached the level for upgrades, the slot holds an item,
// and he has enough tokens.
bool CanUpgrade(const Gear& gear, const MainPack& main) {
  bool isOpen = main.profile->level >= gear.items->UpgradeOpenLevel();
  if (!isOpen || !gear.items->Worn(main)) return false;

  auto upgrade = gear.items->NextUpgrade(main);
  return main.GetResource(upgrade.currency) >= upgrade.price;
}

// Sets what the mark on a slot means while it is shown: something can get stronger, or there is only something new.
void MarkNews(const Gear& gear, const MainPack& main) {
  bool canGetStronger = gear.items->BestGain(main) > 0 || CanUpgrade(gear, main);
  const auto& slot = gear.slot->object();
  show(slot.find("strongerMark"), canGetStronger);
  show(slot.find("newMark"), !canGetStronger);
}

// Returns whether the player has a jewel for this slot: the worn one, or another that fits.
bool HasJewelFor(const MainPack& main, JewelrySlotType type) {
  return main.GetEquipJewelry(type) || !main.GetFreeJewelry(Enums::JewelrySlotToType(type)).empty();
}
}  // namespace

// Compares the ids, too, because IsMy is false if the player has opened his own hero from a list of players.
bool IsOwnHero(const MainPack& main) {
  if (main.IsMy) return true;
  return main.profile->id == MainServerData::Own()->profile->id;
}

// Shows all parts of the page for this player.
void HeroPage::Init(const Ptr<MainPack>& main) {
  _main = main;
  setText(levelText, LocalizeKey::GetLevel(main->profile->level));
  setText(nickText, main->profile->nick);
  if (main->IsMy) AddRedDots();

  InitWorn();
  InitLeague();
  InitClan();
  InitArtifacts();
  InitClanButtons();
  InitDuelsEmblem();
}

// Adds the red dots for the gloves and the banner. The other slots listen to their own signals.
void HeroPage::AddRedDots() {
  _gloveSlot->Indicator()->Add<GlovesIndicatorSignal, GlovesNewSignal>();
  _battleBannerSlot->Indicator()->Add<BannerNewSignal>();
}

// Shows the items that the hero wears. This runs again when a popup above the page closes, because the player can
// change the items there.
void HeroPage::InitWorn() {
  InitGadgets();
  InitEquipment();
  InitVisibility();
  InitJewelry();
  InitGloves();
  InitBanner();
  InitTotals();
  if (_main->IsMy) PointOutFirstUpgrade();
}

void HeroPage::OnOpen() { SetCharacter(); }

void HeroPage::OnFront() {
  SetCharacter();
  InitWorn();
}

void HeroPage::InitGadgets() {
  _gadgetSlotContainer->InitGadgets(_main, [this](FigureType type) { CallIfSet(_clickGadget, type, nullptr); });
  if (!_main->IsMy) return;

  for (const auto& [type, slot] : _gadgetSlotContainer->GadgetSlots()) ListenToSlot(*slot->Indicator(), type);
}

void HeroPage::InitEquipment() {
  _equipmentSlotContainer->Init(_main, [this](EquipmentType type) { CallIfSet(_clickEquipment, type, nullptr); });
  if (!_main->IsMy) return;

  for (const auto& [type, slot] : _equipmentSlotContainer->EquipmentSlots()) ListenToSlot(*slot->Indicator(), type);
}

// Sets up the buttons that show or hide a piece of equipment on the hero. Other players' slots have no such
// button.
void HeroPage::InitVisibility() {
  const auto& slots = _equipmentSlotContainer->EquipmentSlots();
  for (auto type : HeroSlots::equipment) {
    if (!slots.contains(type)) continue;

    const auto& slot = slots.at(type);
    if (_main->IsMy) InitVisibilityButton(*slot, type);
    else slot->ShowButtonVisibility(false);
  }
}

// Sets up the button that shows or hides this piece of equipment on the hero. An empty slot has no such button.
void HeroPage::InitVisibilityButton(SkillGradientSlot& slot, EquipmentType type) {
  slot.SetVisibility(_main->profile->IsVisibilityEquipment(type));  // also hides the button of an empty slot

  Done updatePage = [page = Ref(this), type] {
    if (page) page->ChangeEquipmentVisibility(type);
  };
  slot.SetClickVisibility([this, type, updatePage] { CallIfSet(_clickVisibility, type, /*done=*/updatePage); });
}

void HeroPage::ChangeEquipmentVisibility(EquipmentType) {
  SetCharacter();
  InitVisibility();
}

// Shows the jewels that the hero wears. For the player's own hero, a green arrow marks each slot whose jewel can be
// replaced by a new one, or that can be upgraded.
void HeroPage::InitJewelry() {
  _jewelrySlotContainer->Init(_main);
  ShowJewelryLock();
  if (!_main->IsMy) return;

  // If the player has no jewel for a slot, the slot must never get an arrow. The signals don't make sure of this.
  // For example, both slots for rings listen to the same signal, although he may have only one ring.
  for (const auto& [type, slot] : _jewelrySlotContainer->JewelrySlots()) {
    bool hasJewel = HasJewelFor(*_main, type);
    if (hasJewel) ListenToSlot(*slot->Indicator(), type);
  }
}

// Covers the slots for jewels by a text, as long as the player's level is too low for all of them.
void HeroPage::ShowJewelryLock() {
  const auto& openLevels = AppSettings::Global()->jewelry_type_from_camp_level;
  int openLevel = std::min({openLevels.ring, openLevels.bracelet, openLevels.necklace});
  bool isLocked = _main->IsMy && _main->profile->level < openLevel && _main->jewelry.empty();
  show(_noJewelsText, isLocked);
  setText(_noJewelsText, JsonLocalization::Localize("HeroPage.no_jewels_label", {openLevel}));
}

// Shows the gloves that the hero wears.
void HeroPage::InitGloves() {
  const auto& hero = *_main->profile;
  auto gloves = AppSettings::Gloves()->GetById(hero.GlovesId());
  if (gloves) _gloveSlot->Init(gloves);
  _gloveSlot->SetLevel(_main->WearingGloves()->lvl);

  bool canHaveStars = hero.GlovesId() != firstGloves;
  _gloveSlot->HideStars(!canHaveStars);
  InitGlovesClick();
}

// Lets a tap on the gloves open their popup. Below a certain level of the player, the slot is dimmed, and a tap
// only shows a hint.
void HeroPage::InitGlovesClick() {
  int openLevel = AppSettings::Global()->gloves_open_level;
  bool isLocked = _main->IsMy && _main->profile->level < openLevel;
  _gloveSlot->SetOpacity(/*isUnavailable=*/isLocked);
  show(_glovesLock, isLocked);
  setText(_glovesLevelText, LocalizeKey::GetLevel(openLevel));
  _gloveSlot->SelectAction.set(this, [this, isLocked, openLevel](Ref<ISlot>) {
    if (isLocked) Hint::Show(LocalizeKey::GetLockLevel(openLevel));
    else if (_clickGlovesAction) _clickGlovesAction();
  });
}

// Shows the banner that the hero carries. The player's own slot also has a button that shows or hides the banner
// on the hero, unless he carries none.
void HeroPage::InitBanner() {
  auto banner = _main->EqipedBanner();
  _battleBannerSlot->Init(banner, /*isNextLevel=*/false);
  if (!_main->IsMy) return;

  _battleBannerSlot->ShowButtonVisibility(banner != nullptr);
  _battleBannerSlot->SetVisibility(_main->profile->IsVisibilityBanner());
  _battleBannerSlot->SetClickVisibility(
      [this](const BattleBannerSlot::Answered& updateSlot) { ChangeBannerVisibility(updateSlot); });
}

// Asks the server to show or hide the banner on the hero, and then updates the page.
void HeroPage::ChangeBannerVisibility(const std::function<void(bool)>& updateSlot) {
  if (!_clickBannerVisibility) return;

  auto showAnswer = [page = Ref(this), updateSlot](bool isVisible) {
    updateSlot(isVisible);
    if (page) page->SetCharacter();
  };
  _clickBannerVisibility(/*result=*/showAnswer);
}

// Shows the hero's total damage and health, the same numbers as on the page of his perks.
void HeroPage::InitTotals() {
  BonusPlayer bonuses;
  bonuses.Init(*_main);

  if (!IsOwnHero(*_main)) {
    BonusPlayer ownBonuses;
    ownBonuses.Init(*MainServerData::Own());

    // Some perks of a hero weaken his opponent. So show both heroes as they would be in a fight against each other.
    ownBonuses.SetEnemyBonus(bonuses);
    bonuses.SetEnemyBonus(ownBonuses);
    ShowOwnValue(_ownDamageText, ownBonuses.FullDamage(), bonuses.FullDamage());
    ShowOwnValue(_ownHealthText, ownBonuses.FullHealth(), bonuses.FullHealth());
  }

  setText(_damageText, BigDigitFormat::Get(bonuses.FullDamage()));
  setText(_healthText, BigDigitFormat::Get(bonuses.FullHealth()));
}

// Writes "Upgrade" on one of the slots that can get stronger, so that the player sees where to begin. Prefers a
// slot for which he owns a better item, because wearing it costs nothing. If no slot can get stronger, and the
// hero lacks gadgets or equipment, the page says where to win gear.
void HeroPage::PointOutFirstUpgrade() {
  List<Gear> allGear;
  auto add = [&](const auto& slots) {
    for (const auto& [type, slot] : slots) allGear.push_back({slot, InventoryPage::Of(type)});
  };
  add(_gadgetSlotContainer->GadgetSlots());
  add(_equipmentSlotContainer->EquipmentSlots());

  // The tip about where to win gear doesn't speak of jewels. So they are added only after this.
  bool lacksGear = std::ranges::any_of(allGear, [&](const Gear& gear) { return !gear.items->Worn(*_main); });
  add(_jewelrySlotContainer->JewelrySlots());

  for (const auto& gear : allGear) MarkNews(gear, *_main);

  auto best = std::ranges::find_if(allGear, [&](const Gear& gear) { return gear.items->BestGain(*_main) > 0; });
  if (best == allGear.end())
    best = std::ranges::find_if(allGear, [&](const Gear& gear) { return CanUpgrade(gear, *_main); });
  show(_tipSwitch, lacksGear && best == allGear.end());
  if (best == allGear.end()) return;

  const auto& slot = best->slot->object();
  show(slot.find("upgradeWord"), true);
  show(slot.find("emptyWord"), false);  // it has the same place as the word "Upgrade"
}

// Shows the arena league of the hero. A tap shows its name and the hero's rating.
void HeroPage::InitLeague() {
  const auto& hero = *_main->profile;
  bool hasLeague = hero.league >= 1;
  show(_leagueSwitch, hasLeague);
  if (!hasLeague) return;

  auto league = AppSettings::Leagues()->GetById(hero.league);
  if (!league) return;

  showSprite(_leagueImage, IconSetting::Icons().leagues.Get(league->keyword));
  Text leagueName = LocalizeKey::GetLeagueName(league->keyword);
  Text rating = JsonLocalization::Localize("Hint.hero_league_rating", {hero.rating});
  Text tooltip = upperCase(leagueName) + "\n" + rating;
  setClick(_leagueButton, this, [this, tooltip] { Tooltip::Show(_leagueButton, tooltip); });
}

void HeroPage::InitClan() {
  const auto& clan = _main->clan;
  bool hasClan = _main->HasClan();
  setText(clanText, hasClan ? clan->name : "");
  show(_clanButton, hasClan);
  if (!hasClan) return;

  clan->KickAction.add(this, &HeroPage::OnKicked);  // replaces the subscription of an earlier call
  setClick(_clanButton, this, [id = clan->id] { ClanController::OnClickReviewClan(id); });
}

// Shows the buttons that invite another player into the clan, or change his rank there.
void HeroPage::InitClanButtons() {
  if (_main->IsMy) show(_inviteBlock, false);
  else _inviteBlock->Init(_main, MainServerData::Own()->clan);
}

// Removes the clan from the page, because the hero has been thrown out of it.
void HeroPage::OnKicked() {
  InitClan();
  show(_inviteBlock, false);
}

// Shows the hero's artifacts. If he has only a few, empty slots are added.
void HeroPage::InitArtifacts() {
  _artifactContainer->destroyChildren();

  int count = 0;
  for (const auto& artifact : _main->artifacts) {
    bool isOwned = artifact->lvl >= 1;
    auto info = isOwned ? AppSettings::Artifacts()->GetById(artifact->id) : nullptr;
    if (!info) continue;

    AddArtifact(info, artifact);
    ++count;
  }

  for (int place = count; place < minArtifactPlaces; ++place) {
    _artifactPrefab.instantiate(_artifactContainer)->SetEmpty();
  }

  show(_noArtifactsText, count == 0);
  const char* key = _main->IsMy ? "HeroPage.win_artifacts_label" : "HeroPage.no_artifacts_label";
  _noArtifactsText->setText(JsonLocalization::Localize(key));

  // This switch contains the button that opens the popup with all artifacts. Other players' pages don't have it.
  show(_artifactSwitch, _main->IsMy);
}

// Adds the picture of an artifact. A tap opens a popup about the artifact. For the player's own artifact, it also
// shows the next levels.
void HeroPage::AddArtifact(const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& artifact) {
  auto item = _artifactPrefab.instantiate(_artifactContainer);
  item->Init(info, artifact);
  item->SetClick([main = _main](int id) {
    if (main->IsMy) ArtifactController::OnClickProgressInfo(main, id);
    else ArtifactController::OnClickArtifactInfo(main, id);
  });
}

void HeroPage::InitDuelsEmblem() {
  bool hasEmblem = DuelsEmblemsBlock::HasAny(_main->duel_seasons);
  show(_duelsEmblemsSwitch, hasEmblem);
  if (hasEmblem) _duelsEmblems->Init(_main->duel_seasons);
}

void HeroPage::SetCharacter() {
  if (!_main) _main = MainServerData::Own();  // the page may open before Init()

  _skinSelect->Init(_main->profile->Skin());
  bool hasBanner = _main->GetWearingBanner() >= 1;
  _playerSpawner->Init(_character, *_main, [page = Ref(this), hasBanner] {
    if (page) page->PlaceCharacter(hasBanner);
  });
}

// Moves and scales the hero if he carries a banner, so that there is room for it.
void HeroPage::PlaceCharacter(bool hasBanner) {
  const auto& body = _character->Body();
  if (!body) return;

  if (_character->animator) _character->animator->setTrigger("idle_select");
  body->setLocalPosition(hasBanner ? _characterShiftPosition : Vec2());
  body->setScale(hasBanner ? _characterScale : 1);
}

void HeroPage::SetClickJewelry(std::function<void(JewelrySlotType, Done)> action) {
  _jewelrySlotContainer->SetClickSlot(std::move(action));
}
void HeroPage::SetClickJewelry(Done action) { setClick(_jewelryButton, this, std::move(action)); }
void HeroPage::SetClickArtifact(Done action) { setClick(_artifactButton, this, std::move(action)); }
void HeroPage::SetClickInvite(AskClan action) { _inviteBlock->SetClickInvite(std::move(action)); }
void HeroPage::SetClickUpRank(AskClan action) { _inviteBlock->SetClickUpRank(std::move(action)); }
void HeroPage::SetClickDownRank(AskClan action) { _inviteBlock->SetClickDownRank(std::move(action)); }

void HeroPage::SetClickBattleBanner(Done action) {
  _battleBannerSlot->SelectAction.set([action](Ref<ISlot>) { action(); });
}
