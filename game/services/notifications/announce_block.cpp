#include "game/services/notifications/announce_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/ui/loading/circle_loading.h"
#include "game/ui/widgets/square_buttons.h"

DESCRIBE_COMPONENT(AnnounceBlock);

void AnnounceBlock::Set(Ptr<NotificationData> data) {
  _data = std::move(data);
  _messageText->setText(_data->Message);
  _playerLevelText->setText(_data->PlayerLevel);
  show(_playerLevelText, !_data->TellsLevel);
  _playerName->setText(_data->NickName);
  show(_userContainer, !_data->Skin.empty());
  if (!_data->Skin.empty()) _skin->Init(_data->Skin);
  SetIcon();
}

// Shows the icon of the news. If the icon is still being loaded, shows a loading animation, and calls this function
// again when the icon is there.
void AnnounceBlock::SetIcon() {
  bool isLoading = !_data->Icon && _data->IconHandler;
  show(_icoSwitch, _data->Icon || isLoading);  // contains both the icon and the loading animation
  show(_ico, static_cast<bool>(_data->Icon));
  _ico->setSprite(_data->Icon);

  if (!isLoading) {
    _data->IconAction = nullptr;
    _circleLoading->Show(false);
    return;
  }

  _circleLoading->Init(_data->IconHandler);
  _data->IconAction = [self = Ref(this)](Sprite) {
    if (self) self->SetIcon();
  };
}

void AnnounceBlock::SetClickProfile(std::function<void()> action) {
  show(_button, static_cast<bool>(action));
  _button->ClickDown(std::move(action));
}
