// A row with news about a player: portrait, name and level, a sentence, and a picture of what the player has won.
#pragma once
#include "engine/scene/component.h"
#include "game/services/notifications/notification_data.h"

class CircleLoading;
class Image;
class Label;
class SkinCharacterItem;
class SquareButtons;

class AnnounceBlock : public Component {
 public:
  COMPONENT(AnnounceBlock, Component);

  void Set(Ptr<NotificationData> data);
  void SetClickProfile(std::function<void()> action);

 private:
  void SetIcon();

  REQUIRED_FIELD(_playerName, Ref<Label>);
  REQUIRED_FIELD(_playerLevelText, Ref<Label>);
  REQUIRED_FIELD(_messageText, Ref<Label>);
  REQUIRED_FIELD(_ico, Ref<Image>);
  REQUIRED_FIELD(_icoSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_skin, Ref<SkinCharacterItem>);
  REQUIRED_FIELD(_circleLoading, Ref<CircleLoading>);
  REQUIRED_FIELD(_userContainer, Ref<SceneObject>);
  REQUIRED_FIELD(_button, Ref<SquareButtons>);  // covers the row; shown only if SetClickProfile has set an action

  Ptr<NotificationData> _data;
};
