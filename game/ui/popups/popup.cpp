/*
 * Close() only runs CloseAction; the callback that PopupManager adds there destroys the popup.
 * Counters and Shown use the last open page, or the popup itself without pages.
 */
#include "game/ui/popups/popup.h"

#include "engine/audio/audio_source.h"
#include "game/core/sound_manager.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/popups/popup_page.h"

DESCRIBE_COMPONENT(Popup);

void Popup::Close() {
  if (isAlive()) CloseAction(this);
}

void Popup::CloseByButton() {
  ClickBackButtonAction();
  ClickBackButtonAction.clear();  // its callbacks run only once, even if the button is pressed again
  Close();
}

void Popup::AllowClosing() {
  useCloseButton = true;
  PopupManager::ShowBackButton();
}

const List<ResourceType>& Popup::Counters() const {
  if (_pages.empty()) return resources;
  return _pages.back()->resources;
}

Ref<Component> Popup::Shown() {
  if (_pages.empty()) return this;
  return _pages.back();
}

// Rounds to the nearest second; by default, 2.5 gives 2 and 3.5 gives 4.
int Popup::GetShownSecond() const { return static_cast<int>(std::nearbyint(gameClock.now() - _startShowTime)); }

void Popup::OnCreate() {
  if (!SoundManager::IsOnSound()) {
    for (const auto& source : object().all<AudioSource>(/*alsoHidden=*/true)) source->setMuted(true);
  }

  // PopupManager::Show skips popups that are already active, so without this OnShow wouldn't run
  // on opening.
  object().setActive(false);  // PopupManager shows the popup afterwards, which calls OnShow
}

void Popup::OnShow() { _startShowTime = gameClock.now(); }
