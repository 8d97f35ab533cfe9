// The home page of the main menu. It shows the player's hero in front of the current location of the campaign,
// the stages of this location, the two upgrades of the hero and the button for the next battle. Other buttons
// open the quests, the leaderboards, the settings, the offers and the events.
//
// MainPopup fills the page each time it opens, and MainController says what the buttons do:
//
//   page->Init(character, prefabLocation, {.Battle = [this] { … }, .Setting = [this] { … }});
//   page->InitDamageUpgrage();  // when the player's damage or coins have changed
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup_page.h"

class BannerCalendarLoader;
class BannerDuelsLoader;
class BannerEventLoader;
class Button;
class Character;
class HomePage_Anim;
class Image;
class IndicatorComponent;
class Label;
class MenuLevelProgress;
class OfferSlot;
class PassMainBlock;
class PlayerSpawner;
class ResourcePad;
class SlotContainer;
class SquareButtons;
class UpgradeInventoryRow;
struct MainPack;

class MainHomePage : public PopupPage {
 public:
  // What the page's buttons do. The actions may be empty.
  struct Actions {
    using Action = std::function<void()>;
    Action Battle, DamageUpgrade, HitpointUpgrade, Setting, Quest, Tops;
    std::function<void(int id, const Text& type)> Offer;  // `type` is the name of an OfferType
    Action Event, Calendar, Duels, BattlePass;
  };
  COMPONENT(MainHomePage, PopupPage);

  void Init(const Keep<Character>& character, const Template& prefabLocation, const Actions& actions);
  // Update the row for the upgrade of the hero's health, or of his damage. Init() also fills both rows.
  void InitHitpointUpgrage();
  void InitDamageUpgrage();
  void ChangedLanguage();
  void OnGuideTrigger();  // lets the guide point at the page, once its opening animation has ended

  void OnFront() override;
  void OnRefresh() override { ShowState(); }
  void OnOpen() override;
  void OnClose() override;

 private:
  void InitMenuButtons();
  void ShowState();
  void ShowLevel();
  void InitCampaign();
  void ShowNextLocation(const Text& location, bool isLastStageHere);
  void InitOffers();
  void InitTops();
  void InitBattleButton();
  void InitBanners();
  void InitPassBlock();
  void SetCharacter();

  REQUIRED_FIELD(_battleButton, Ref<Button>);
  REQUIRED_FIELD(_characterContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_locationContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_hitpointUpgradeRow, Ref<UpgradeInventoryRow>);
  REQUIRED_FIELD(_damageUpgradeRow, Ref<UpgradeInventoryRow>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_levelChapterText, Ref<Label>);
  REQUIRED_FIELD(_levelProgress, Ref<MenuLevelProgress>);
  REQUIRED_FIELD(_locationText, Ref<Label>);
  REQUIRED_FIELD(_locationImage, Ref<Image>);
  REQUIRED_FIELD(_locationNextImage, Ref<Image>);
  FIELD(_locationNextText, Ref<Label>);
  REQUIRED_FIELD(_settingButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_questButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_topButton, Ref<SquareButtons>);
  REQUIRED_FIELD(_offerSlotContainer, Ref<SlotContainer>);
  REQUIRED_FIELD(_topPlaceSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_topPlaceText, Ref<Label>);
  FIELD(_topLevelText, Ref<Label>);  // the level that opens the leaderboards
  REQUIRED_FIELD(_homePage_Anim, Ref<HomePage_Anim>);
  REQUIRED_FIELD(_playResourcePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_questIndicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_topIndicator, Ref<IndicatorComponent>);
  REQUIRED_FIELD(_bannerEventLoader, Ref<BannerEventLoader>);
  REQUIRED_FIELD(_bannerCalendarLoader, Ref<BannerCalendarLoader>);
  REQUIRED_FIELD(_bannerDuelLoader, Ref<BannerDuelsLoader>);
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_passBlock, Ref<PassMainBlock>);

  Ptr<MainPack> _main;
  Keep<Character> _character;
  Ref<SceneObject> _location;
  Actions _actions;
};
