// The screens of battle banners.
#pragma once
#include "game/board/fighters/character.h"
#include "game/ui/popups/popup.h"

class BattleBannerPerkBlock;
class BattleBannerSlot;
class Button;
class PlayerSpawner;
struct BannerData;
struct MainPack;

// One banner beside a player's hero, and what it gives.
class BattleBannerInfoPopup : public Popup {
 public:
  COMPONENT(BattleBannerInfoPopup, Popup);

  void Init(const Ptr<MainPack>& main, const BannerData& data);
  void SetCharacter(int bannerId);

 protected:
  REQUIRED_FIELD(_spawner, Ref<PlayerSpawner>);
  REQUIRED_FIELD(_perkBlock, Ref<BattleBannerPerkBlock>);

  Keep<Character> _character = makeObject<Character>();
  Ptr<MainPack> _main;
};

// All that the player has, to choose the one that his hero carries.
class BattleBannerPopup : public BattleBannerInfoPopup {
 public:
  using Equip = std::function<void(int id, std::function<void()> complete)>;
  COMPONENT(BattleBannerPopup, BattleBannerInfoPopup);

  void Init(const Ptr<MainPack>& main);
  void SetClickEquip(Equip action) { _clickEquipAction = std::move(action); }
  void SetClickPerks(std::function<void()> action) { _clickPerksAction = std::move(action); }
  void AfterEquip();

 private:
  void InitBannerSlots();
  void AddSlot(const Ref<BattleBannerSlot>& slot, int id);
  void OnSelectSlot(int id);
  void ShowBanner(int id);
  void OnClickEquip(int id);

  REQUIRED_FIELD(_equipSlot, Ref<BattleBannerSlot>);
  REQUIRED_FIELD(_slotPrefab, TemplateOf<BattleBannerSlot>);
  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_eqipedSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_eqipButtonSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_perksButton, Ref<Button>);

  List<std::pair<int, Ref<BattleBannerSlot>>> _slots;      // by banner, the carried one first
  Equip _clickEquipAction;
  std::function<void()> _clickPerksAction;
};
