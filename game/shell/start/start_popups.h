// Popups at the start of the game.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class Label;
class Toggle;

// Tells the player that this version of the game is too old for the server, and leads him to the store.
class NewVersionPopup : public Popup {
 public:
  COMPONENT(NewVersionPopup, Popup);
  void activated() override;

 private:
  FIELD(_marketButton, Ref<Button>);
};

// Asks the player before a large download.
class DownloadConfirmPopup : public Popup {
 public:
  COMPONENT(DownloadConfirmPopup, Popup);
  // `size` is the size of the download in bytes. `ready` runs if the player agrees to the download.
  void Init(uint64_t size, std::function<void()> ready);

 private:
  void ClickUpdate(const std::function<void()>& ready);

  FIELD(sizeText, Ref<Label>);
  FIELD(fileText, Ref<Label>);
  FIELD(updateButton, Ref<Button>);
};

// Asks the player to accept the privacy policy and the terms. He can close the popup only by accepting them:
//
//   auto popup = PopupManager::Open<PrivacyPolicyPopup>();
//   co_await popup->CloseTask();  // ends when he has accepted
class PrivacyPolicyPopup : public Popup {
 public:
  COMPONENT(PrivacyPolicyPopup, Popup);
  void created() override;

 private:
  FIELD(_agreeButton, Ref<Button>);
  FIELD(_agreeToggle, Ref<Toggle>);
  FIELD(_linkToPolicy, Ref<Button>);
  FIELD(_linkToTerms, Ref<Button>);
};
