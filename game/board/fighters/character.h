// A fighter as menus and battles show it: a body, which is created from a template, and everything that the fighter
// wears. In a menu, use a PlayerSpawner to load and show a character. In a battle, a CharacterController moves it.
//
// Characters are kept by their owners: `Keep<Character> hero = makeObject<Character>();`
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

// Everything that decides how a player's hero looks. Gloves and banners with an unknown id are not shown.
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

  // ---- The body

  // Uses this object as the body. It is placed at the origin of its parent, and hidden.
  void Init(const Ref<SceneObject>& body);
  // Replaces the body by a new one from this template, below `parent`.
  void SetPrefab(const Ref<SceneObject>& parent, const Template& prefab);
  void Dispose();  // destroys the body

  void Show(bool state);
  void EnableAnimation(bool state);
  void SetSpeed(float speed);
  void SetSortIndex(int index);
  void SetParent(const Ref<SceneObject>& parent);  // null is the root of the scene
  void ReplaceAnimation(const Text& name, Ptr<const AnimationClip> clip);

  // Play when the hero has become stronger.
  void AnimUpgradeDamage() { Play("upgrade_damage"); }
  void AnimUpgradeHitpoint() { Play("upgrade_health"); }

  // ---- What the fighter wears. These functions show only what is loaded already.

  void SetEquipments(const List<Ptr<ItemData>>& items, int glovesId, int bannerId);
  void SetGlove(const Ptr<GloveInfo>& visual);
  void SetBanner(const Ptr<BannerInfo>& visual);
  // Adds the objects that the clips of a menu or a battle need. Some bodies have no place for them and ignore this.
  void SetPartAnimation(const Template& parts);

  // Chooses an attack at random. Returns null if the body has none.
  Ptr<AttackConfigItem> GetAttackConfig(HitAttackType type, FigureType figure) const;

  // ---- Loading

  // Returns whether anything has to be loaded before the hero can be shown in this outfit. The banner doesn't count.
  bool NeedDownload(const Outfit& outfit) const;
  // The three steps for a menu. PlayerSpawner calls them in this order. If the last two have to load anything, they
  // destroy the present body first.
  Task<> DownloadSettings(Outfit outfit, Cancellation cancellation);                     // the records
  Task<> PreloadPlayerTask(Outfit outfit, Cancellation cancellation, Handler handler);   // the files
  Task<> DownloadPlayerTask(Outfit outfit, Cancellation cancellation, Handler handler);  // the templates
  // Loads and dresses the hero of a player for a battle. Creates no body if `parent` has been hidden meanwhile.
  Task<> DownloadBattlePlayerTask(Ref<SceneObject> parent, Outfit outfit, Cancellation cancellation, Handler handler);
  // Loads a bot or a boss, and creates its body below `parent`.
  Task<> DownloadCharacterTask(Ref<SceneObject> parent, Text skin, Cancellation cancellation = {},
                               Handler handler = nullptr);
  // Load the templates, or only the files, of one piece of equipment.
  static Task<> DowloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation, Handler handler);
  static Task<> PreloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation, Handler handler);
  // Returns the body of a skin. If it isn't loaded, returns the default body, which is part of the game.
  static Template PrefabOf(const Text& skin);

  // ---- Parts of the body; null or empty without a body

  const Ref<SceneObject>& Body() const { return _body; }
  Vec2 BodySize() const { return _bodySize; }
  Vec2 BodyHalfSize() const { return _bodySize * 0.5f; }
  const Ref<CharacterSlots>& Slots() const { return _characterSlots; }
  const Ref<::AnimEvents>& AnimEvents() const { return _animEvents; }
  const Ref<::AttackConfig>& AttackConfig() const { return _attackConfig; }
  const Text& CurrentSkin() const { return _currentSkin; }
  Vec2 Chest() const;  // the world position where numbers appear; needs a body

  Ref<SceneObject> groundCheck;  // the point of the body that stands on the ground
  Ref<Animator> animator;
  // Counts how often a menu has asked to show this character. If several menus load it, only the last one shows it.
  unsigned ShowRequests = 0;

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
