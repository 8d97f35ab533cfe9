// The screens of what the lighthouse gives: keys, boxes, stones, a polished lens, a perk, and its stairs.
#include "engine/ui/parts.h"
#include "game/config/assets/icon_setting.h"
#include "game/config/text/localize_key.h"
#include "game/hero/hero_award_screen.h"
#include "game/map/tower/stone_progress_block.h"
#include "game/map/tower/tower_perk_parts.h"
#include "game/map/tower/tower_rules.h"
#include "game/player/main_server_data.h"

class ScreenTowerKeyPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenTowerKeyPopup, AmountAwardScreen);
};

class ScreenTowerChestPopup : public AmountAwardScreen {
 public:
  COMPONENT(ScreenTowerChestPopup, AmountAwardScreen);
};

// An award that has a name and no amount.
class StairsAwardScreen : public HeroAwardScreen {
 public:
  COMPONENT(StairsAwardScreen, HeroAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override { setText(_resourceName, LocalizeKey::GetResourceName(award->AwardType)); }

  REQUIRED_FIELD(_resourceName, Ref<Label>);
};

class ScreenTowerNewPathPopup : public StairsAwardScreen {
 public:
  COMPONENT(ScreenTowerNewPathPopup, StairsAwardScreen);
};

class ScreenPathMasterPopup : public StairsAwardScreen {
 public:
  COMPONENT(ScreenPathMasterPopup, StairsAwardScreen);
};

class ScreenTowerPerksPopup : public HeroAwardScreen {
 public:
  COMPONENT(ScreenTowerPerksPopup, HeroAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override {
    _perkRow->Set(award->BonusesType());
    _perkRow->SetPercent(TowerRules().PerkPercent(award->level));
    setText(_nameText, LocalizeKey::GetBonusName(award->BonusesType()));
  }

  REQUIRED_FIELD(_perkRow, Ref<TowerPerkOverviewRow>);
  REQUIRED_FIELD(_nameText, Ref<Label>);
};

// What is seen only with the stones of one lens.
struct StoneSwitch {
  RECORD(StoneSwitch);
  FIELD(type_, TowerType) = TowerType::none;
  FIELD(switches, List<Ref<SceneObject>>);
};

class ScreenStonePopup : public HeroAwardScreen {
 public:
  COMPONENT(ScreenStonePopup, HeroAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override {
    const auto& main = *MainServerData::Own();
    auto lens = main.tower_data->TowerType();
    for (const auto& each : _stoneSwitches) show(each.switches, each.type_ == lens);
    showSprite(_stoneImage, IconSetting::Icons().tower.GetStone(lens));
    setText(_stoneCount, std::to_string(award->Value()));
    setText(_resourceName, LocalizeKey::GetResourceName(lens));
    _progressBlock->Init(main, lens, award->Value(), award->IsCompleteProgress);
  }

  REQUIRED_FIELD(_stoneImage, Ref<Image>);
  REQUIRED_FIELD(_stoneCount, Ref<Label>);
  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_progressBlock, Ref<StoneProgressBlock>);
  FIELD(_stoneSwitches, List<StoneSwitch>);
};

// A lens has reached its next level: chains of its figures hit harder.
class ScreenTowerLineDamagePopup : public HeroAwardScreen {
 public:
  COMPONENT(ScreenTowerLineDamagePopup, HeroAwardScreen);

 private:
  void Fill(const Ptr<AwardItem>& award) override {
    auto bonus = award->BonusesType();
    showSprite(_perkImage, IconSetting::Icons().bonusInfo.Get(bonus));
    setText(_resourceName, LocalizeKey::GetBonusName(bonus));
    showSprite(_figureImage, FigureOf(bonus));
    const auto& main = *MainServerData::Own();
    auto stone = main.tower_data->GetStoneProgress(main.tower_data->TowerType());
    if (stone) setText(_addValueText, LensDamageText(main, TowerRules().Level(stone->lvl)));
  }

  const Sprite& FigureOf(BonusesType bonus) const {
    switch (bonus) {
      case BonusesType::line_damage_ice: return _ice;
      case BonusesType::line_damage_poison: return _poison;
      case BonusesType::line_damage_electro: return _electro;
      case BonusesType::line_damage_beast: return _beast;
      case BonusesType::megaline_damage:
      case BonusesType::pvp_damage: return _onix;
      default: return _fire;
    }
  }

  REQUIRED_FIELD(_resourceName, Ref<Label>);
  REQUIRED_FIELD(_figureImage, Ref<Image>);
  REQUIRED_FIELD(_perkImage, Ref<Image>);
  REQUIRED_FIELD(_addValueText, Ref<Label>);
  FIELD(_fire, Sprite);
  FIELD(_ice, Sprite);
  FIELD(_poison, Sprite);
  FIELD(_electro, Sprite);
  FIELD(_beast, Sprite);
  FIELD(_onix, Sprite);
};

DESCRIBE_COMPONENT(ScreenTowerKeyPopup);
DESCRIBE_COMPONENT(ScreenTowerChestPopup);
DESCRIBE_COMPONENT(StairsAwardScreen);
DESCRIBE_COMPONENT(ScreenTowerNewPathPopup);
DESCRIBE_COMPONENT(ScreenPathMasterPopup);
DESCRIBE_COMPONENT(ScreenTowerPerksPopup);
DESCRIBE(StoneSwitch);
DESCRIBE_COMPONENT(ScreenStonePopup);
DESCRIBE_COMPONENT(ScreenTowerLineDamagePopup);

namespace {
const AwardScreen::For<ScreenTowerKeyPopup> keys{AwardType::tower_keys};
const AwardScreen::For<ScreenTowerChestPopup> boxes{AwardType::box_free_open};
const AwardScreen::For<ScreenTowerNewPathPopup> newStairs{AwardType::tower_new_path};
const AwardScreen::For<ScreenPathMasterPopup> brassStairs{AwardType::path_master};
const AwardScreen::For<ScreenTowerPerksPopup> perk{AwardType::tower_perk};
const AwardScreen::For<ScreenStonePopup> stones{AwardType::amp_resource};
const AwardScreen::For<ScreenTowerLineDamagePopup> lensDamage{AwardType::tower_line_damage};
}  // namespace
