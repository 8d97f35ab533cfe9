// A fighter as the menus and battles show him. His body is made from a template and may change; he fetches what it
// needs: the skin, worn equipment, gloves and banner. Whoever holds the character keeps him.
#pragma once
#include "engine/motion/clip.h"
#include "engine/template/template.h"
#include "game/core/content/addressable_handler.h"
#include "game/core/item_data.h"

class AnimEvents;
class Animator;
class AttackConfig;
class CharacterBanner;
class CharacterGlove;
class CharacterSlots;
class CompoundSkin;
class PlayerPartAnimation;
struct AttackConfigItem;
struct BannerInfo;
struct GloveInfo;
struct SkinInfo;

// All that decides how a player's hero looks. Gloves and banner that the game doesn't know are not shown.
struct Outfit {
  Text skin;
  List<Ptr<ItemData>> items;
  int glovesId = -1;
  int bannerId = 0;
};

class Character : public Object {
 public:
  using Handler = Ptr<AddressableHandler>;

  Character();
  ~Character() override;

  // Takes a body, stands it on its parent's place and hides it.
  void Init(const Ref<SceneObject>& body);
  // Gives him a new body, below `parent`.
  void SetPrefab(const Ref<SceneObject>& parent, const Template& prefab);
  void Dispose();

  void Show(bool state);
  void EnableAnimation(bool state);
  void SetSpeed(float speed);
  void SetSortIndex(int index);
  void SetParent(const Ref<SceneObject>& parent);          // none: the top of the scene
  void ReplaceAnimation(const Text& name, Ptr<const AnimationClip> clip);

  // The hero has become stronger.
  void AnimUpgradeDamage() { Play("upgrade_damage"); }
  void AnimUpgradeHitpoint() { Play("upgrade_health"); }

  // These show what is loaded already.
  void SetEquipments(const List<Ptr<ItemData>>& items, int glovesId, int bannerId);
  void SetGlove(const Ptr<GloveInfo>& visual);
  void SetBanner(const Ptr<BannerInfo>& visual);
  // What he has about him besides his body; for bodies that have a place for it.
  void SetPartAnimation(const Template& parts);

  Ptr<AttackConfigItem> GetAttackConfig(HitAttackType type, FigureType figure) const;

  // The three steps of a menu: the records, the files, the templates. He has no body while the last two wait.
  Task<> DownloadSettings(Outfit outfit, Cancellation cancellation);
  Task<> PreloadPlayerTask(Outfit outfit, Cancellation cancellation, Handler handler);
  Task<> DownloadPlayerTask(Outfit outfit, Cancellation cancellation, Handler handler);
  bool NeedDownload(const Outfit& outfit) const;           // the banner doesn't count
  // A player in the ring, loaded and dressed. Nothing is built below a parent that has been hidden meanwhile.
  Task<> DownloadBattlePlayerTask(Ref<SceneObject> parent, Outfit outfit, Cancellation cancellation, Handler handler);
  // An opponent or a boss.
  Task<> DownloadCharacterTask(Ref<SceneObject> parent, Text skin, Cancellation cancellation = {},
                               Handler handler = nullptr);
  static Task<> DowloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation, Handler handler);
  static Task<> PreloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation, Handler handler);
  // The loaded body of a skin, else the one that ships with the game.
  static Template PrefabOf(const Text& skin);

  const Ref<SceneObject>& Body() const { return _body; }
  Vec2 BodySize() const { return _bodySize; }
  Vec2 BodyHalfSize() const { return _bodySize * 0.5f; }
  const Ref<CharacterSlots>& Slots() const { return _characterSlots; }
  const Ref<::AnimEvents>& AnimEvents() const { return _animEvents; }
  const Ref<::AttackConfig>& AttackConfig() const { return _attackConfig; }
  const Text& CurrentSkin() const { return _currentSkin; }
  Vec2 Chest() const;                                      // in the world: there things float up from him

  Ref<SceneObject> groundCheck;
  Ref<Animator> animator;
  unsigned Fittings = 0;  // how often menus have asked for him: the last one gets him

 private:
  void Bind();
  void Unbind();
  void Play(const char* trigger);
  bool NeedsNewBody(const Text& skin) const { return !_body || skin != _currentSkin; }
  Task<> WithoutBody(List<Task<>> loads);

  Vec2 _bodySize;
  Ref<SceneObject> _body;
  Ref<CharacterSlots> _characterSlots;
  Ref<::AnimEvents> _animEvents;
  Ref<::AttackConfig> _attackConfig;
  Ref<CompoundSkin> _compoundSkin;
  Ref<CharacterGlove> _glove;
  Ref<CharacterBanner> _banner;
  Text _currentSkin;
  Ref<PlayerPartAnimation> _partAnimation;
};
