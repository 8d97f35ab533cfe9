#include "game/board/fighters/character.h"

#include "engine/motion/animator.h"
#include "engine/scene/scene.h"
#include "game/board/fighters/anim_events.h"
#include "game/board/fighters/attack_config.h"
#include "game/board/fighters/body_parts.h"
#include "game/board/fighters/compound_skin.h"
#include "game/config/app_settings.h"
#include "game/config/assets/game_setting.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/core/content/info_cache.h"
#include "game/core/content/load_path.h"
#include "game/core/find.h"
#include "game/core/hero_slots.h"
#include "game/core/without_result.h"
#include "game/hero/banners/banner_info.h"
#include "game/hero/gloves/glove_info.h"
#include "game/hero/items/item_controller.h"

namespace {
using Loads = List<Task<>>;
using EquipmentLoader = Task<> (*)(Ptr<SkinInfo>, EquipmentType, Cancellation, Character::ProgressHandler);

// Returns the record of an item, or null if it isn't loaded. The record names the templates with the item's
// pictures and objects. So an item is loaded in two steps: first the record, and then the templates.
Ptr<SkinInfo> RecordOf(const ItemData& item) { return ItemController::GetSkin(item.keyword, item.RarityType()); }

bool HasTemplates(const SkinInfo& record, const ItemData& item) { return record.IsPrefab(item.EquipmentType()); }

// Returns the record of the item of this type, or null if there is none.
Ptr<SkinInfo> RecordOfType(const List<Ptr<ItemData>>& items, EquipmentType type) {
  Ptr<ItemData> item = FindFirst(items, [type](const ItemData& each) { return each.EquipmentType() == type; });
  return item ? RecordOf(*item) : nullptr;
}

bool IsLoaded(const ItemData& item) {
  Ptr<SkinInfo> record = RecordOf(item);
  return record && HasTemplates(*record, item);
}

// Returns the keyword of a pair of gloves, or an empty text if the id is unknown.
Text GlovesKeyword(int id) {
  auto gloves = AppSettings::Gloves()->GetById(id);
  return gloves ? gloves->keyword : "";
}

bool NeedsGlovesLoaded(const Text& keyword) { return !keyword.empty() && !GloveInfo::GetGloves(keyword); }

bool IsBanner(int id) { return AppSettings::Banners()->GetById(id) != nullptr; }

// Returns whether the fighter can be shown in this outfit at once. He can be shown without his banner.
bool IsLoaded(const Outfit& outfit) {
  Ptr<PlayerInfo> skin = ItemController::GetPlayer(outfit.skin);
  bool isBodyLoaded = skin && skin->Prefab();
  bool areGlovesLoaded = !NeedsGlovesLoaded(GlovesKeyword(outfit.glovesId));
  if (!isBodyLoaded || !areGlovesLoaded) return false;

  return std::ranges::all_of(outfit.items, [](const auto& item) { return IsLoaded(*item); });
}

// Adds a task whose result isn't needed.
template <class Result>
void Add(Loads& loads, Task<Result> load) {
  loads.push_back(WithoutResult(std::move(load)));
}

// Calls `load` for each piece of equipment that isn't loaded yet, and returns the tasks.
Loads EquipmentLoads(const Outfit& outfit, EquipmentLoader load, const Cancellation& cancellation,
                     const Character::ProgressHandler& handler) {
  Loads loads;
  for (const auto& item : outfit.items) {
    if (IsLoaded(*item)) continue;

    Ptr<SkinInfo> record = RecordOf(*item);  // tells what belongs to the item; null if it couldn't be loaded
    if (record) loads.push_back(load(record, item->EquipmentType(), cancellation, handler));
  }
  return loads;
}

// Starts loading the records of the skin and the equipment. Each record names its templates, so the records must
// be loaded before the templates.
Loads RecordLoads(const Outfit& outfit, const Cancellation& cancellation, const Character::ProgressHandler& handler) {
  Loads loads;
  Add(loads, ItemController::GetPlayerTask(outfit.skin, cancellation, handler));
  for (const auto& item : outfit.items)
    Add(loads, ItemController::GetSkinTask(item->keyword, item->RarityType(), cancellation, handler));
  return loads;
}

// Starts loading the templates of this outfit: equipment, body, gloves and banner. The records of the equipment
// and the skin must be loaded already, because they name the templates.
Loads TemplateLoads(const Outfit& outfit, const Cancellation& cancellation, const Character::ProgressHandler& handler) {
  Loads loads = EquipmentLoads(outfit, Character::DowloadPartTask, cancellation, handler);

  Ptr<PlayerInfo> skin = ItemController::GetPlayer(outfit.skin);
  bool needsBody = skin && !skin->Prefab();
  if (needsBody) Add(loads, skin->GetPrefabTask(cancellation, handler));

  Text gloves = GlovesKeyword(outfit.glovesId);
  if (NeedsGlovesLoaded(gloves)) Add(loads, GloveInfo::GetGlovesTask(gloves, cancellation, handler));

  // If the banner is loaded already, this task ends at once.
  if (IsBanner(outfit.bannerId)) Add(loads, BannerInfo::GetInfoTask(outfit.bannerId, cancellation, handler));
  return loads;
}

// Starts downloading the files with the templates of this outfit, but doesn't load the templates yet. If
// `isNewBody` is false, the fighter has a body for this skin already, and the file with the body isn't needed.
Loads FileLoads(const Outfit& outfit, bool isNewBody, const Cancellation& cancellation,
                const Character::ProgressHandler& handler) {
  Loads loads = EquipmentLoads(outfit, Character::PreloadPartTask, cancellation, handler);

  Ptr<PlayerInfo> skin = ItemController::GetPlayer(outfit.skin);
  bool needsBody = isNewBody && skin && !skin->Prefab();
  if (needsBody) Add(loads, skin->PreloadPrefabTask(cancellation, handler));

  Text gloves = GlovesKeyword(outfit.glovesId);
  if (NeedsGlovesLoaded(gloves)) Add(loads, GloveInfo::PreloadTask(gloves, cancellation, handler));

  bool needsBanner = IsBanner(outfit.bannerId) && !BannerInfo::GetBanner(outfit.bannerId);
  if (needsBanner) Add(loads, BannerInfo::PreloadTask(outfit.bannerId, cancellation, handler));
  return loads;
}
}  // namespace

Character::Character() = default;
Character::~Character() { Dispose(); }

unsigned Character::StartRequest() {
  CancelRequests();
  return _latestRequest;
}

// ---- The body

// Uses this object as the body of the fighter. The body is hidden until the caller calls Show().
void Character::Init(const Ref<SceneObject>& body) {
  ForgetParts();  // those of the previous body
  _body = body;
  if (!_body) return;

  _body->setScale(1);
  groundCheck = _body->child("GroundCheck");  // the point between its feet, which every body must have
  if (groundCheck) {
    _body->setLocalPosition(groundCheck->localPosition() * -1);  // puts the feet at the origin of the parent
    FindParts();
  } else {
    logError("GroundCheck not found!");
  }
  Show(false);
}

void Character::FindParts() {
  // These components belong to the body or to an object inside it.
  animator = _body->first<Animator>(/*alsoHidden=*/true);
  EnableAnimation(true);
  _animEvents = _body->first<::AnimEvents>(/*alsoHidden=*/true);
  _attackConfig = _body->first<::AttackConfig>(/*alsoHidden=*/true);
  auto box = _body->first<BodyBox>(/*alsoHidden=*/true);
  if (box) _bodySize = box->extent;

  // These belong to the body itself.
  _characterSlots = _body->getOrAdd<CharacterSlots>();
  _characterSlots->Init();
  _partAnimation = _body->get<PlayerPartAnimation>();
  _compoundSkin = _body->get<CompoundSkin>();
  if (_compoundSkin) _compoundSkin->Init();
  _glove = _body->get<CharacterGlove>();
  _banner = _body->get<CharacterBanner>();
}

void Character::ForgetParts() {
  groundCheck = nullptr;
  animator = nullptr;
  _bodySize = {};
  _characterSlots = nullptr;
  _animEvents = nullptr;
  _attackConfig = nullptr;
  _compoundSkin = nullptr;
  _glove = nullptr;
  _banner = nullptr;
  _partAnimation = nullptr;
}

void Character::SetPrefab(const Ref<SceneObject>& parent, const Template& prefab) {
  if (!parent || !prefab) return;
  Dispose();
  Init(prefab.instantiate(parent));
}

// Destroys the body.
void Character::Dispose() {
  if (_body) {
    AddressablesUtility::ReleaseInstance(_body);  // only reports that the body will be destroyed
    _body->destroy();
  }
  _body = nullptr;
  ForgetParts();
}

void Character::Show(bool state) {
  if (_body) _body->setActive(state);
}

void Character::EnableAnimation(bool state) {
  if (animator) animator->setEnabled(state);
}

void Character::SetSpeed(float speed) {
  if (animator) animator->setSpeed(speed);
}

void Character::SetSortIndex(int index) {
  if (_body) _body->setSorting(index);
}

void Character::SetParent(const Ref<SceneObject>& parent) {
  if (!_body) return;
  _body->setParent(parent ? *parent : Scene::current().root());
  _body->setLocalPosition({});
}

void Character::ReplaceAnimation(const Text& name, Ptr<const AnimationClip> clip) {
  if (animator) animator->replaceClip(name, std::move(clip));
}

void Character::Play(const char* trigger) {
  if (animator) animator->setTrigger(trigger);
}

Vec2 Character::Chest() const {
  auto torso = _body->find("torso");
  return (torso ? torso : _body)->worldPosition();
}

// Chooses an attack of this type at random. `figure` is the bonus figure of the chain, if it has one.
Ptr<AttackConfigItem> Character::GetAttackConfig(HitAttackType type, FigureType figure) const {
  if (!_attackConfig) return nullptr;
  switch (type) {
    case HitAttackType::crit: return _attackConfig->GetRandomCritAttack();
    case HitAttackType::bonus: return _attackConfig->GetRandomBonusAttack(figure);
    default: return _attackConfig->GetRandomAttack();
  }
}

// ---- What the fighter wears

// Dresses the fighter, and takes off what isn't in the list. Only a banner stays until another one replaces it.
void Character::SetEquipments(const List<Ptr<ItemData>>& items, int glovesId, int bannerId) {
  for (auto type : HeroSlots::equipment)
    if (_compoundSkin) _compoundSkin->SetPart(RecordOfType(items, type), type);

  SetGlove(GloveInfo::GetGloves(GlovesKeyword(glovesId)));

  auto banner = BannerInfo::GetBanner(bannerId);
  if (banner) SetBanner(banner);
}

void Character::SetGlove(const Ptr<GloveInfo>& visual) {
  if (_glove) _glove->Set(visual);
}

void Character::SetBanner(const Ptr<BannerInfo>& visual) {
  if (_banner) _banner->Set(visual);
}

void Character::SetPartAnimation(const Template& parts) {
  if (!_partAnimation) return;
  _partAnimation->Init(parts);
  if (animator) animator->rebind();
}

// ---- Loading

Template Character::PrefabOf(const Text& skin) {
  Ptr<PlayerInfo> player = ItemController::GetPlayer(skin);
  return player && player->Prefab() ? player->Prefab() : GameSetting::HeroDefaultPrefab();
}

// Returns whether the tasks of the download must run before the fighter can be shown in this outfit.
bool Character::NeedDownload(const Outfit& outfit) const {
  // The tasks also prepare the change to another body. So they must run for a new body even if all is loaded.
  return NeedsNewBody(outfit.skin) || !IsLoaded(outfit);
}

Task<> Character::DownloadSettings(Outfit outfit, Cancellation cancellation) {
  return all(RecordLoads(outfit, cancellation, nullptr));
}

Task<> Character::PreloadPlayerTask(Outfit outfit, Cancellation cancellation, ProgressHandler handler) {
  Loads loads = FileLoads(outfit, NeedsNewBody(outfit.skin), cancellation, handler);
  if (!loads.empty()) Dispose();  // the old outfit mustn't be visible during the download

  co_await all(std::move(loads));
  _currentSkin = outfit.skin;  // PlayerSpawner creates the body with this skin after the last step
}

Task<> Character::DownloadPlayerTask(Outfit outfit, Cancellation cancellation, ProgressHandler handler) {
  Loads loads = TemplateLoads(outfit, cancellation, handler);
  if (!loads.empty()) Dispose();  // the old outfit mustn't be visible during the download
  return all(std::move(loads));
}

// Loads the hero of a player and dresses him. If `parent` is hidden or destroyed meanwhile, creates no body.
Task<> Character::DownloadBattlePlayerTask(Ref<SceneObject> parent, Outfit outfit, Cancellation cancellation,
                                           ProgressHandler handler) {
  bool isNewBody = NeedsNewBody(outfit.skin);
  if (isNewBody) Dispose();

  co_await all(RecordLoads(outfit, cancellation, handler));  // these tell which templates are needed
  co_await all(TemplateLoads(outfit, cancellation, handler));
  if (!parent || !parent->isActive()) co_return;

  if (isNewBody) {
    SetPrefab(parent, PrefabOf(outfit.skin));
    _currentSkin = outfit.skin;
  }
  SetEquipments(outfit.items, outfit.glovesId, outfit.bannerId);
}

// Loads a bot or a boss. If the skin can't be loaded, shows the default body.
Task<> Character::DownloadCharacterTask(Ref<SceneObject> parent, Text skin, Cancellation cancellation,
                                        ProgressHandler handler) {
  Dispose();

  Template prefab;
  if (!skin.empty()) {
    Text path = LoadPath::CHARACTERS_DIR + skin;
    prefab = co_await AddressablesUtility::DownloadAsync<Template>(path, cancellation, handler);
  }
  cancellation.check();  // throws if the download has been cancelled

  SetPrefab(parent, prefab ? prefab : GameSetting::HeroDefaultPrefab());
}

// Loads the templates of one piece of equipment: HelmetPrefab for a helmet, and SkinPrefab for armour and boots.
// Armour can also have a CoatPrefab.
Task<> Character::DowloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation,
                                  ProgressHandler handler) {
  switch (type) {
    case EquipmentType::helmet: co_await record->InitHelmetPrefab(cancellation, handler); break;
    case EquipmentType::boots: co_await record->InitSkinPrefab(cancellation, handler); break;
    case EquipmentType::armor:
      co_await record->InitSkinPrefab(cancellation, handler);
      co_await record->InitCoatPrefab(cancellation, handler);
      break;
    default: break;
  }
}

// Downloads the files of the templates for one piece of equipment, but doesn't load the templates.
Task<> Character::PreloadPartTask(Ptr<SkinInfo> record, EquipmentType type, Cancellation cancellation,
                                  ProgressHandler handler) {
  switch (type) {
    case EquipmentType::helmet: co_await record->PreloadHelmet(cancellation, handler); break;
    case EquipmentType::boots: co_await record->PreloadSkin(cancellation, handler); break;
    case EquipmentType::armor:
      co_await record->PreloadSkin(cancellation, handler);
      co_await record->PreloadCoat(cancellation, handler);
      break;
    default: break;
  }
}
