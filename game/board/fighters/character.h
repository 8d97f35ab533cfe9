// A fighter as menus and battles show it: a body, which is created from a template, and everything that the
// fighter wears. Characters are kept by their owners:
//
//   Keep<Character> hero = makeObject<Character>();
//
// There are three ways to load and show a character:
//
//   _spawner->Init(hero, …);                       // in a menu; _spawner is a PlayerSpawner
//   co_await hero->DownloadBattlePlayerTask(…);    // in a battle, for the hero of a player
//   co_await bot->DownloadCharacterTask(…);        // in a battle, for a bot or a boss
//
// All other download functions are only for PlayerSpawner. In a battle, a CharacterController moves the
// character.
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
  using ProgressHandler = Ptr<AddressableHandler>;  // collects the progress of the downloads; may be null

  Character();
  ~Character() override;

  // ---- The body

  // Uses an existing object as the body. Moves it to the origin of its parent, and hides it.
  void Init(const Ref<SceneObject>& body);
  // Creates a body from this template as a child of `parent`, and destroys the old body.
  void SetPrefab(const Ref<SceneObject>& parent, const Template& prefab);
  void Dispose();  // destroys the body
  void CancelRequests() { ++_latestRequest; }  // a body that is still loading won't appear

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
  // Adds animated objects to the body, such as the shine behind a hero who has become stronger. Does nothing if the
  // body has no place for them.
  void SetPartAnimation(const Template& parts);

  // ---- Parts of the body; null or empty without a body

  const Ref<SceneObject>& Body() const { return _body; }
  Vec2 BodySize() const { return _bodySize; }
  Vec2 BodyHalfSize() const { return _bodySize * 0.5f; }
  const Ref<CharacterSlots>& Slots() const { return _characterSlots; }
  const Ref<::AnimEvents>& AnimEvents() const { return _animEvents; }
  const Ref<::AttackConfig>& AttackConfig() const { return _attackConfig; }
  const Text& CurrentSkin() const { return _currentSkin; }
  Vec2 Chest() const;  // the world position where numbers appear; needs a body

  Ref<Animator> animator;
  Ref<SceneObject> groundCheck;  // the point of the body that stands on the ground

  // ---- For battles

  // Loads the hero of a player, and creates his body as a child of `parent`, with all equipment. If `parent` is
  // hidden or destroyed during the download, creates no body.
  Task<> DownloadBattlePlayerTask(Ref<SceneObject> parent, Outfit outfit, Cancellation cancellation,
                                  ProgressHandler handler);
  // Loads an opponent that isn't a player, and creates his body as a child of `parent`.
  Task<> DownloadCharacterTask(Ref<SceneObject> parent, Text skin, Cancellation cancellation = {},
                               ProgressHandler handler = nullptr);
  // Chooses an attack at random. Returns null if the body has none.
  Ptr<AttackConfigItem> GetAttackConfig(HitAttackType type, FigureType figure) const;

  // ---- For PlayerSpawner, which loads a character for a menu

  // Returns whether the three steps below are necessary before the hero can be shown in this outfit.
  bool NeedDownload(const Outfit& outfit) const;
  // The three steps of the download. Call them in this order, and then create the body by SetPrefab. The second and
  // the third step destroy the old body if they have to load anything.
  Task<> DownloadSettings(Outfit outfit, Cancellation cancellation);                             // the records
  Task<> PreloadPlayerTask(Outfit outfit, Cancellation cancellation, ProgressHandler handler);   // the files
  Task<> DownloadPlayerTask(Outfit outfit, Cancellation cancellation, ProgressHandler handler);  // the templates
  // Returns the template of the body for a skin. If it isn't loaded, returns the default body, which is always
  // there.
  static Template PrefabOf(const Text& skin);

  // A request is one attempt to load and show this character. Only the latest request may show it.
  unsigned StartRequest();  // returns the number of a new request, and cancels all earlier ones
  bool IsLatestRequest(unsigned request) const { return request == _latestRequest; }

  // DowloadPartTask loads the templates of one piece of equipment. PreloadPartTask only downloads their files.
  static Task<> DowloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation,
                                ProgressHandler handler);
  static Task<> PreloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation,
                                ProgressHandler handler);

 private:
  void FindParts();
  void ForgetParts();
  void Play(const char* trigger);
  bool NeedsNewBody(const Text& skin) const { return !_body || skin != _currentSkin; }

  Vec2 _bodySize;
  Ref<SceneObject> _body;
  Ref<CharacterSlots> _characterSlots;
  Ref<::AnimEvents> _animEvents;
  Ref<::AttackConfig> _attackConfig;
  Ref<CompoundSkin> _compoundSkin;
  Ref<CharacterGlove> _glove;
  Ref<CharacterBanner> _banner;
  Text _currentSkin;  // the skin of the present body; during a download, the skin of the next body
  unsigned _latestRequest = 0;  // the number of the latest request; see StartRequest()
  Ref<PlayerPartAnimation> _partAnimation;
};
