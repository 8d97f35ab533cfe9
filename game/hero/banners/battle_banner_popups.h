// The popups about battle banners, which are flags that the heroes carry. BattleBannerController opens them:
//
//   auto popup = PopupManager::Open<BattleBannerPopup>();
//   popup->Init(main);
//   popup->SetClickEquip([](int id, auto complete) {
//     …                                    // ask the server to give the hero this banner
//     complete();                          // shows the change in the popup
//   });
#pragma once
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup.h"

class BattleBannerPerkBlock;
class BattleBannerSlot;
class Button;
class Label;
class PlayerSpawner;
struct BannerData;
struct MainPack;

// Shows one banner of a player, carried by his hero, and the perk of the banner. For another player's banner, also
// shows how many stars the same banner has for the player on this device.
class BattleBannerInfoPopup : public Popup {
 public:
  COMPONENT(BattleBannerInfoPopup, Popup);

  void Init(const Ptr<MainPack>& main, const BannerData& data);  // `main` is the player who owns the banner

 protected:
  void SetCharacter(int bannerId);                         // shows the hero with this banner
  void CompareWithOwn(int bannerId);

  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_perkBlock, Ref<BattleBannerPerkBlock>);
  FIELD(_titleText, Ref<Label>);
  FIELD(_ownText, Ref<Label>);                             // for another player's banner: the stars of the own one

  Keep<Character> _character = makeObject<Character>();
  Ptr<MainPack> _main;
};

// Shows all banners that the player owns, and lets him choose the one that his hero carries.
class BattleBannerPopup : public BattleBannerInfoPopup {
 public:
  // Asks the server to give the hero this banner, and calls `complete` if the server agrees.
  using Equip = std::function<void(int id, std::function<void()> complete)>;
  COMPONENT(BattleBannerPopup, BattleBannerInfoPopup);

  // Shows the player's banners. Load their BannerInfo records first, because a banner without its record isn't
  // shown.
  void Init(const Ptr<MainPack>& main);
  void SetClickEquip(Equip action) { _clickEquipAction = std::move(action); }
  void SetClickPerks(std::function<void()> action) { _clickPerksAction = std::move(action); }

  // Shows the banner that the hero carries now. The callback `complete` of Equip calls this function, so you
  // needn't.
  void AfterEquip();

 private:
  void InitBannerSlots();
  void InitCarriedSlot(const Ptr<BannerData>& banner);
  void CreateSlot(const Ptr<BannerData>& banner);
  void AddSlot(const Ref<BattleBannerSlot>& slot, int id);
  void OnSelectSlot(int id);
  void MarkSelected(int id);
  void ShowBanner(int id);
  void OnClickEquip(int id);

  REQUIRED_FIELD(_equipSlot, Ref<BattleBannerSlot>);       // the banner that the hero carries
  REQUIRED_FIELD(_carriedMark, Ref<SceneObject>);          // a tick and a text on that slot
  REQUIRED_FIELD(_carriedName, Ref<SceneObject>);          // that text, while the hero tries out another banner
  REQUIRED_FIELD(_slotPrefab, TemplateOf<BattleBannerSlot>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);            // the slots of the other banners
  REQUIRED_FIELD(_eqipedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_eqipButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_perksButton, Ref<Button>);

  List<std::pair<int, Ref<BattleBannerSlot>>> _slots;      // by banner id; the carried banner is first
  Equip _clickEquipAction;
  std::function<void()> _clickPerksAction;
};
