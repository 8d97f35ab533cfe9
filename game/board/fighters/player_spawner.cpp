#include "game/board/fighters/player_spawner.h"

#include "engine/motion/animator.h"
#include "game/player/main_pack.h"
#include "game/ui/loading/circle_loading.h"

DESCRIBE_COMPONENT(PlayerSpawner);

namespace {
constexpr int noGloves = -1;
constexpr int noBanner = -1;
}  // namespace

// Shows a character, at once if everything is loaded, and otherwise after the download.
void PlayerSpawner::Init(const Keep<Character>& character, const Text& skin, const List<Ptr<ItemData>>& items,
                         int glovesId, int bannerId, const std::function<void()>& done) {
  Container()->setActive(true);
  HideLoading();  // an earlier call may still show its progress
  if (!character) return;

  unsigned request = character->StartRequest();  // cancels earlier calls that are still loading this character
  int shownGloves = _isHideGloves ? noGloves : glovesId;
  int shownBanner = _isHideBanner ? noBanner : bannerId;
  Outfit outfit{.skin = skin, .items = items, .glovesId = shownGloves, .bannerId = shownBanner};
  if (character->NeedDownload(outfit)) run(InitCharacter(character, outfit, request, done));
  else SetCharacter(*character, outfit, done);
}

void PlayerSpawner::Init(const Keep<Character>& character, const MainPack& hero, const std::function<void()>& done) {
  Init(character, hero.profile->Skin(), hero.GetWearingEquipment(/*visibleOnly=*/true), hero.profile->GlovesId(),
       hero.GetWearingBanner(), done);
}

// Loads the character and then shows it. If Init has been called again for this character meanwhile, doesn't show it.
Task<> PlayerSpawner::InitCharacter(Keep<Character> character, Outfit outfit, unsigned request,
                                    std::function<void()> done) {
  ++_loads;
  AtScopeExit end([this] {
    --_loads;
    if (_loads == 0) HideLoading();  // otherwise, a later call is still loading
  });

  try {
    co_await Load(character, outfit, request);
  } catch (const Cancelled&) {
    co_return;
  } catch (const std::exception& error) {
    logError(error.what());  // the character is shown all the same, without the missing parts
  }
  if (IsWanted(*character, request)) SetCharacter(*character, outfit, done);
}

// Loads the records, which name the files of this outfit. Then downloads these files, while a progress bar is
// shown. Finally loads the templates from them.
Task<> PlayerSpawner::Load(Keep<Character> character, Outfit outfit, unsigned request) {
  co_await character->DownloadSettings(outfit, untilDestroyed());
  if (IsWanted(*character, request)) co_await PreloadTask(character, outfit);
  if (IsWanted(*character, request)) co_await character->DownloadPlayerTask(outfit, untilDestroyed(), _handler);
}

// Returns false if the request has been replaced by a later one for the same character, or if this spawner is
// destroyed.
bool PlayerSpawner::IsWanted(const Character& character, unsigned request) const {
  return isAlive() && character.IsLatestRequest(request);
}

Task<> PlayerSpawner::PreloadTask(Keep<Character> character, Outfit outfit) {
  _handler->Clear();
  if (_loading) _loading->Init(_handler);
  return character->PreloadPlayerTask(outfit, untilDestroyed(), _handler);
}

// Creates the body, dresses it, and shows it in the pose `_startAnimation`.
void PlayerSpawner::SetCharacter(Character& character, const Outfit& outfit, const std::function<void()>& done) {
  character.SetPrefab(Container(), Character::PrefabOf(outfit.skin));
  character.SetEquipments(outfit.items, outfit.glovesId, outfit.bannerId);

  if (auto body = character.Body()) {
    body->setLocalPosition({});
    if (_reverseX) body->setScale({-1, 1});  // lets the character look to the left
  }
  character.Show(true);
  HideLoading();

  bool hasPose = !_startAnimation.empty() && character.animator;
  if (hasPose) character.animator->setFlag(_startAnimation, true);
  if (done) done();
}

void PlayerSpawner::HideLoading() {
  if (_loading) _loading->Show(false);
}
