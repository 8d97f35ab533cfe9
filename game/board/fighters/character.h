// A fighter as menus and battles show it: a body, which is created from a template, and
// everything that the fighter wears. In a menu, use a PlayerSpawner to load and show a
// character. In a battle, a CharacterController moves it.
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

  // Uses an existing object as the body. Moves it to the origin of its parent, and hides it.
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

  // Play an animation after the player has upgraded his hero's damage or health.
  void AnimUpgradeDamage() { Play("upgrade_damage"); }
  void AnimUpgradeHitpoint() { Play("upgrade_health"); }

  // ---- What the fighter wears. These functions show only what is loaded already.

  void SetEquipments(const List<Ptr<ItemData>>& items, int glovesId, int bannerId);
  void SetGlove(const Ptr<GloveInfo>& visual);
  void SetBanner(const Ptr<BannerInfo>& visual);
  // Adds objects around the body that the clips of a menu or a battle move, such as the shine behind a hero who
  // has become stronger. Has no effect on bodies without a place for them.
  void SetPartAnimation(const Template& parts);

  // Chooses an attack at random. Returns null if the body has none.
  Ptr<AttackConfigItem> GetAttackConfig(HitAttackType type, FigureType figure) const;

  // ---- Loading. A menu needs none of these functions: it calls PlayerSpawner::Init.

  // Returns whether anything has to be loaded before the hero can be shown in this outfit.
  // The banner doesn't count.
  bool NeedDownload(const Outfit& outfit) const;
  // Returns the body of a skin. If it isn't loaded, returns the default body, which is part of the game.
  static Template PrefabOf(const Text& skin);

  // For a battle: loads the hero of a player, and creates his body with all equipment. If `parent` is hidden or
  // destroyed during the download, no body is created.
  Task<> DownloadBattlePlayerTask(Ref<SceneObject> parent, Outfit outfit, Cancellation cancellation, Handler handler);
  // Loads a bot or a boss, and creates its body below `parent`.
  Task<> DownloadCharacterTask(Ref<SceneObject> parent, Text skin, Cancellation cancellation = {},
                               Handler handler = nullptr);

  // PlayerSpawner calls these three in this order to load a hero for a menu. If PreloadPlayerTask or
  // DownloadPlayerTask has to load anything, it first destroys the present body.
  Task<> DownloadSettings(Outfit outfit, Cancellation cancellation);                     // the records
  Task<> PreloadPlayerTask(Outfit outfit, Cancellation cancellation, Handler handler);   // the files
  Task<> DownloadPlayerTask(Outfit outfit, Cancellation cancellation, Handler handler);  // the templates

  // Load the templates, or only the files, of one piece of equipment. The functions above call these.
  static Task<> DowloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation, Handler handler);
  static Task<> PreloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation, Handler handler);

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
  // The number of calls of PlayerSpawner::Init for this character. If several calls are loading it, a call can
  // see by this number that a later one has replaced it.
  unsigned ShowRequests = 0;

 private:
  void Bind();
  void Unbind();
  void Play(const char* trigger);
  bool NeedsNewBody(const Text& skin) const { return !_body || skin != _currentSkin; }
  Task<> RemoveBodyAndWait(List<Task<>> loads);

  Vec2 _bodySize;
  Ref<SceneObject> _body;
  Ref<CharacterSlots> _characterSlots;
  Ref<::AnimEvents> _animEvents;
  Ref<::AttackConfig> _attackConfig;
  Ref<CompoundSkin> _compoundSkin;
  Ref<CharacterGlove> _glove;
  Ref<CharacterBanner> _banner;
  Text _currentSkin;  // the skin of the body, or of the one that PlayerSpawner will create next
  Ref<PlayerPartAnimation> _partAnimation;
};
