// A row in the settings with one button: it links the player's account on the platform, or unlinks it.
//
//   row->Init();
//   row->SetClickConnect([this](auto complete) { … });  // links the account, then calls complete()
//   row->SetClickDisconnect([this](auto complete) { … });
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

class Button;
class Image;

class PlayMarketRow : public Component {
 public:
  // Called when the player presses the button. The button is disabled until the action calls `complete`.
  using AccountAction = std::function<void(std::function<void()> complete)>;
  COMPONENT(PlayMarketRow, Component);

  void Init();
  void SetClickConnect(AccountAction click) { _connectAction = std::move(click); }
  void SetClickDisconnect(AccountAction click) { _disconnectAction = std::move(click); }

 private:
  void SetConnectionsButton();  // shows the button that fits: to link the account, or to unlink it
  void OnClick(const Ref<Button>& button, const AccountAction& action);

  REQUIRED_FIELD(_iconImage, Ref<Image>);
  FIELD(_marketIcon, Sprite);
  FIELD(_gameCenterIcon, Sprite);
  REQUIRED_FIELD(_connectButton, Ref<Button>);
  REQUIRED_FIELD(_disconnectButton, Ref<Button>);

  AccountAction _connectAction, _disconnectAction;
};
