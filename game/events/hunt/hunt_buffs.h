// Shows the buffs of the hunt. The player picks his buffs in HuntBuffsSelectPopup before he fights a new boss. The
// bosses have buffs, too.
#pragma once
#include "engine/template/template.h"
#include "game/ui/popups/popup.h"

class Animator;
class Button;
class HuntPlayerBuffBlock;
class Image;
class Label;
class ResourcePad;
class SquareButtons;
struct HuntPack;
struct MainPack;

// The icon of a buff that the player or a boss has. When the player taps the icon, a tooltip explains the buff.
class BuffItem : public Component {
 public:
  COMPONENT(BuffItem, Component);

  void Init(::BossBuffType type);             // `none` shows a buff that isn't known yet
  void Init(PlayerBuffType type, int count);  // `none` shows an empty place
  void SetDisable(bool state);                // shows whether the buff is switched off
  bool IsDisable() const { return _isDisable; }
  const Text& Hint() const { return _hint; }  // the text of the tooltip
  // Shows words beside the icon. If `words` is empty, the icon stands alone.
  void ShowWords(const Text& words);
  // Describes this buff of the player in words, as far as the template has room for them.
  void Describe(PlayerBuffType type);

 private:
  void SetHint(const Text& hint);

  Text _hint;
  REQUIRED_FIELD(_iconImage, Ref<Image>);
  REQUIRED_FIELD(_countText, Ref<Label>);
  FIELD(_wordsText, Ref<Label>);     // beside the icon, if the template has room for it
  // Below the icon: "6%". Only templates whose _wordsText has room for no more than the buff's name have this label.
  FIELD(_strengthText, Ref<Label>);
  REQUIRED_FIELD(_offSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_buffButton, Ref<SquareButtons>);
  bool _isDisable = false;
  ::BossBuffType BossBuffType = ::BossBuffType::none;  // `none` for a buff of the player
};

// The row of all buffs that the player has.
class PlayerBuffsBlock : public Component {
 public:
  COMPONENT(PlayerBuffsBlock, Component);
  void Init(const HuntPack& data);

 private:
  const TemplateOf<BuffItem>& PrefabFor(size_t buffCount) const;
  Ref<BuffItem> AddItem(const TemplateOf<BuffItem>& prefab, PlayerBuffType type, int count);

  REQUIRED_FIELD(_buffPlayerContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_tapSwitch, Ref<SceneObject>);       // shown if there are too many buffs to explain: "Tap to read"
  FIELD(_buffPrefab, TemplateOf<BuffItem>);
  FIELD(_explainedBuffPrefab, TemplateOf<BuffItem>);  // a buff with room for its explanation
  FIELD(_namedBuffPrefab, TemplateOf<BuffItem>);      // for two or three buffs, if there is only room for names
  FIELD(_viewItemMin, int) = 8;                       // if the player has fewer buffs, empty places fill the row
};

// The popup in which the player picks buffs. At least one buff is free. The player can't close the popup before he
// has picked his free buffs. The popup itself requests each picked buff from the server, by HuntController.
class HuntBuffsSelectPopup : public Popup {
 public:
  COMPONENT(HuntBuffsSelectPopup, Popup);

  void Init(const Ptr<HuntPack>& data, const Ptr<MainPack>& main);

 private:
  void UpdateListBuff();
  void ShowNewestBuff();
  void ShowOffer();
  bool IsNextBuffForFree() const;
  bool MustTakeBuff() const;
  size_t FreeBuffCount() const;
  void ChangeBuff();                                      // shows other buffs, which have replaced the offered ones

  REQUIRED_FIELD(_selectBlocks, List<Ref<HuntPlayerBuffBlock>>);
  REQUIRED_FIELD(_resetButton, Ref<Button>);
  REQUIRED_FIELD(_resetResPad, Ref<ResourcePad>);
  REQUIRED_FIELD(_continueButton, Ref<Button>);
  REQUIRED_FIELD(_buffsBlock, Ref<PlayerBuffsBlock>);
  REQUIRED_FIELD(_animator, Ref<Animator>);

  REQUIRED_FIELD(_pickSwitches, List<Ref<SceneObject>>);  // shown until the player has taken a buff
  REQUIRED_FIELD(_pickedSwitches, List<Ref<SceneObject>>);  // shown when he has taken a buff
  REQUIRED_FIELD(_newestBuffImage, Ref<Image>);           // the buff that he has taken last

  Ptr<HuntPack> _data;
  Ptr<MainPack> _main;
};
