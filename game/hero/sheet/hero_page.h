// HeroPage shows a hero with all that he wears, his league, clan and artifacts. The hero is the player's own or
// that of another player.
//
// The page is the first tab of MainHeroPage, which creates it and sets an action for each button. Other code sets
// its actions in MainHeroPage, which forwards them:
//
//   page->Init(main);
//   page->SetClickGloves([] { … });      // and all other SetClick functions, in any order
//   page->Show(true);
#pragma once
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup_page.h"

class ArtifactItem;
class BattleBannerSlot;
class Button;
class DuelsEmblemsBlock;
class EquipmentSlotContainer;
class GadgetSlotContainer;
class GlovesSlot;
class HeroInviteBlock;
class Image;
class IndicatorComponent;
class JewelrySlotContainer;
class Label;
class PlayerSpawner;
class SkillGradientSlot;
class SkinCharacterItem;
struct ArtifactInfo;
struct ArtifactsData;
struct MainPack;

// Returns whether this is the hero of the player on this device.
bool IsOwnHero(const MainPack& main);

class HeroPage : public PopupPage {
 public:
  using Done = std::function<void()>;
  // Asks the server to show or hide the hero's banner, and calls `result` after the answer.
  using AskForBanner = std::function<void(std::function<void(bool isBannerVisible)> result)>;
  // Asks the server to invite, promote or demote another player, and calls `result` after the answer. The page then
  // updates the buttons for these actions, or hides them.
  using AskClan = std::function<void(std::function<void(bool areButtonsVisible)> result)>;
  COMPONENT(HeroPage, PopupPage);

  void Init(const Ptr<MainPack>& main);
  void InitDuelsEmblem();                                  // shows the duel emblems again

  // These functions set what a tap on a slot does. The actions can ignore `Done`, which is always empty: the page
  // updates itself as soon as it is in front again.
  void SetClickGadget(std::function<void(FigureType, Done)> action) { _clickGadget = std::move(action); }
  void SetClickEquipment(std::function<void(EquipmentType, Done)> action) { _clickEquipment = std::move(action); }
  void SetClickJewelry(std::function<void(JewelrySlotType, Done)> action);
  void SetClickGloves(Done action) { _clickGlovesAction = std::move(action); }
  void SetClickBattleBanner(Done action);

  // These functions set the actions of the buttons that show or hide the equipment and the banner on the hero. Both
  // actions call back when the server has answered.
  void SetClickVisibility(std::function<void(EquipmentType, Done)> action) { _clickVisibility = std::move(action); }
  void SeClickBannerVisibility(AskForBanner action) { _clickBannerVisibility = std::move(action); }
  // Shows the hero again after the player has shown or hidden a piece of equipment.
  void ChangeEquipmentVisibility(EquipmentType type);

  void SetClickJewelry(Done action);                       // the button that opens the jewelry collections
  void SetClickArtifact(Done action);                      // the button that opens the artifacts
  // These functions set the actions of the buttons that invite another player into the clan, promote or demote him.
  void SetClickInvite(AskClan action);
  void SetClickUpRank(AskClan action);
  void SetClickDownRank(AskClan action);

  void OnOpen() override;
  void OnFront() override;
  void OnRefresh() override { Init(_main); }
  void destroyed() override { _character->Dispose(); }

 private:
  void AddRedDots();
  void InitWorn();
  void InitGadgets();
  void InitEquipment();
  void InitVisibility();
  void InitVisibilityButton(SkillGradientSlot& slot, EquipmentType type);
  void InitJewelry();
  void ShowJewelryLock();
  void InitGloves();
  void InitGlovesClick();
  void InitBanner();
  void InitTotals();
  void PointOutFirstUpgrade();
  void ChangeBannerVisibility(const std::function<void(bool)>& updateSlot);
  void InitLeague();
  void InitClan();
  void InitClanButtons();
  void OnKicked();
  void InitArtifacts();
  void AddArtifact(const Ptr<ArtifactInfo>& info, const Ptr<ArtifactsData>& artifact);
  void SetCharacter();
  void PlaceCharacter(bool hasBanner);

  REQUIRED_FIELD(_gadgetSlotContainer, Ref<GadgetSlotContainer>);
  REQUIRED_FIELD(_equipmentSlotContainer, Ref<EquipmentSlotContainer>);
  REQUIRED_FIELD(_jewelrySlotContainer, Ref<JewelrySlotContainer>);
  REQUIRED_FIELD(levelText, Ref<Label>);
  REQUIRED_FIELD(nickText, Ref<Label>);
  REQUIRED_FIELD(clanText, Ref<Label>);
  REQUIRED_FIELD(_clanButton, Ref<Button>);
  REQUIRED_FIELD(_gloveSlot, Ref<GlovesSlot>);
  REQUIRED_FIELD(_playerSpawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_skinSelect, Ref<SkinCharacterItem>);
  REQUIRED_FIELD(_leagueSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_leagueButton, Ref<Button>);
  REQUIRED_FIELD(_leagueImage, Ref<Image>);
  REQUIRED_FIELD(_duelsEmblems, Ref<DuelsEmblemsBlock>);
  REQUIRED_FIELD(_duelsEmblemsSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_inviteBlock, Ref<HeroInviteBlock>);
  REQUIRED_FIELD(_artifactButton, Ref<Button>);
  REQUIRED_FIELD(_artifactSwitch, Ref<SceneObject>);       // contains _artifactButton
  REQUIRED_FIELD(_artifactContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_artifactPrefab, TemplateOf<ArtifactItem>);
  REQUIRED_FIELD(_noJewelsText, Ref<Label>);               // says at which level the player gets jewels
  REQUIRED_FIELD(_noArtifactsText, Ref<Label>);            // shown in place of the first artifact
  REQUIRED_FIELD(_battleBannerSlot, Ref<BattleBannerSlot>);
  REQUIRED_FIELD(_jewelryButton, Ref<Button>);
  REQUIRED_FIELD(_damageText, Ref<Label>);                 // the hero's total damage
  REQUIRED_FIELD(_healthText, Ref<Label>);                 // the hero's total health
  // The damage and health of the player's own hero, shown below those of another player's hero.
  REQUIRED_FIELD(_ownDamageText, Ref<Label>);
  REQUIRED_FIELD(_ownHealthText, Ref<Label>);
  REQUIRED_FIELD(_tipSwitch, Ref<SceneObject>);            // says where the player wins gear
  REQUIRED_FIELD(_glovesLock, Ref<SceneObject>);           // shown while the player can't change his gloves yet
  REQUIRED_FIELD(_glovesLevelText, Ref<Label>);            // the level at which he can change them
  // The scale and the position of a hero who carries a banner, so that there is room for the banner.
  FIELD(_characterScale, float) = 1;
  FIELD(_characterShiftPosition, Vec2);

  Ptr<MainPack> _main;
  Keep<Character> _character = makeObject<Character>();
  std::function<void(FigureType, Done)> _clickGadget;
  std::function<void(EquipmentType, Done)> _clickEquipment;
  std::function<void(EquipmentType, Done)> _clickVisibility;
  AskForBanner _clickBannerVisibility;
  Done _clickGlovesAction;
};
