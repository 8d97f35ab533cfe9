#include "game/board/fighters/player_spawner.h"

#include "engine/motion/animator.h"
#include "game/player/main_pack.h"
#include "game/ui/loading/circle_loading.h"

DESCRIBE_COMPONENT(PlayerSpawner);

void PlayerSpawner::Init(const Keep<Character>& character, const Text& skin, const List<Ptr<ItemData>>& items,
                         int glovesId, int bannerId, const std::function<void()>& done) {
  Container()->setActive(true);
  HideLoading();
  if (!character) return;

  ++character->ShowRequests;
  Outfit outfit{.skin = skin, .items = items, .glovesId = _isHideGloves ? -1 : glovesId, .bannerId = bannerId};
  if (character->NeedDownload(outfit)) run(InitCharacter(character, outfit, done));
  else SetCharacter(*character, outfit, done);
}

void PlayerSpawner::Init(const Keep<Character>& character, const MainPack& hero, const std::function<void()>& done) {
  Init(character, hero.profile->Skin(), hero.GetWearingEquipment(true), hero.profile->GlovesId(),
       hero.GetWearingBanner(), done);
}

Task<> PlayerSpawner::InitCharacter(Keep<Character> character, Outfit outfit, std::function<void()> done) {
  // A later call of Init, here or in another spawner, changes `ShowRequests`. Then this call shows nothing.
  auto fitting = character->ShowRequests;
  auto isWanted = [&] { return isAlive() && character->ShowRequests == fitting; };

  ++_loads;
  AtScopeExit end([this] {
    --_loads;
    if (_loads == 0) HideLoading();
  });

  try {
    co_await character->DownloadSettings(outfit, untilDestroyed());
    if (isWanted()) co_await PreloadTask(character, outfit);
    if (isWanted()) co_await character->DownloadPlayerTask(outfit, untilDestroyed(), _handler);
  } catch (const Cancelled&) {
    co_return;
  } catch (const std::exception& error) {
    logError(error.what());  // the character is shown with what could be loaded
  }
  if (isWanted()) SetCharacter(*character, outfit, done);
}

Task<> PlayerSpawner::PreloadTask(Keep<Character> character, Outfit outfit) {
  _handler->Clear();
  if (_loading) _loading->Init(_handler);
  return character->PreloadPlayerTask(outfit, untilDestroyed(), _handler);
}

void PlayerSpawner::SetCharacter(Character& character, const Outfit& outfit, const std::function<void()>& done) {
  character.SetPrefab(Container(), Character::PrefabOf(outfit.skin));
  character.SetEquipments(outfit.items, outfit.glovesId, outfit.bannerId);
  if (auto body = character.Body()) {
    body->setLocalPosition({});
    if (_reverseX) body->setScale({-1, 1});
  }
  character.Show(true);
  HideLoading();
  if (!_startAnimation.empty() && character.animator) character.animator->setFlag(_startAnimation, true);
  if (done) done();
}

void PlayerSpawner::HideLoading() {
  if (_loading) _loading->Show(false);
}
