// The page on which the player arrives: his hero before the present campaign location, the way through it, the hero's two
// upgrades, the next battle, and doors to quests, leaderboards, settings, offers and events.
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
  // What the page's buttons do.
  struct Actions {
    using Action = std::function<void()>;
    Action Battle, DamageUpgrade, HitpointUpgrade, Setting, Quest, Tops;
    std::function<void(int id, const Text& type)> Offer;
    Action Event, Calendar, Duels, BattlePass;
  };
  COMPONENT(MainHomePage, PopupPage);

  void Init(const Keep<Character>& character, const Template& prefabLocation, const Actions& actions);
  void InitHitpointUpgrage();
  void InitDamageUpgrage();
  void ChangedLanguage();
  void UpdateResourceBar();                      // the coins have changed
  void OnGuideTrigger();                         // lets the guide point at something, once everything stands still

  void SetResourceBar() override;
  void OnFront() override;
  void OnOpen() override;
  void OnClose() override;

 private:
  void ShowLevel();
  void InitCampaign();
  void InitOffers();
  void InitTops();
  void InitBattleButton();
  void InitBanners();
  void InitPassBlock();
  void SetCharacter();

  FIELD(_battleButton, Ref<Button>);
  FIELD(_characterContainer, Ref<SceneObject>);
  FIELD(_locationContainer, Ref<SceneObject>);
  FIELD(_hitpointUpgradeRow, Ref<UpgradeInventoryRow>);
  FIELD(_damageUpgradeRow, Ref<UpgradeInventoryRow>);
  FIELD(_levelText, Ref<Label>);
  FIELD(_levelChapterText, Ref<Label>);
  FIELD(_levelProgress, Ref<MenuLevelProgress>);
  FIELD(_locationText, Ref<Label>);
  FIELD(_locationImage, Ref<Image>);
  FIELD(_locationNextImage, Ref<Image>);
  FIELD(_settingButton, Ref<SquareButtons>);
  FIELD(_questButton, Ref<SquareButtons>);
  FIELD(_topButton, Ref<SquareButtons>);
  FIELD(_offerSlotContainer, Ref<SlotContainer>);
  FIELD(_topPlaceSwitch, Ref<SceneObject>);
  FIELD(_topPlaceText, Ref<Label>);
  FIELD(_homePage_Anim, Ref<HomePage_Anim>);
  FIELD(_playResourcePad, Ref<ResourcePad>);
  FIELD(_questIndicator, Ref<IndicatorComponent>);
  FIELD(_topIndicator, Ref<IndicatorComponent>);
  FIELD(_bannerEventLoader, Ref<BannerEventLoader>);
  FIELD(_bannerCalendarLoader, Ref<BannerCalendarLoader>);
  FIELD(_bannerDuelLoader, Ref<BannerDuelsLoader>);
  FIELD(_spawner, Ref<PlayerSpawner>);
  FIELD(_passBlock, Ref<PassMainBlock>);

  Ptr<MainPack> _main;
  Keep<Character> _character;
  Ref<SceneObject> _location;
  Actions _actions;
};
