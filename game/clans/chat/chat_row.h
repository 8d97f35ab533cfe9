// One row of the clan's chat. Each kind of message has its own template. A template has only some of the parts
// below, and the setters of the missing parts do nothing.
//
//   auto row = prefab.instantiate(container);
//   row->Init(*message);                         // call this first: it shows the face, the rank and the age
//   row->SetText(text);                          // then the setters for the other parts
#pragma once
#include "engine/scene/component.h"

class AnnounceBlock;
class Button;
class Image;
class Label;
class SkinCharacterItem;
class Sprite;
class TimerChat;
struct ClanMessage;
struct NotificationData;

class ChatRow : public Component {
 public:
  COMPONENT(ChatRow, Component);

  void Init(const ClanMessage& message);
  void activated() override { FitBubble(); }  // a hidden row can't measure its text
  void SetPlayerInfo(const Text& nick, int level);
  void SetSkin(const Text& skin);
  void SetText(const Text& text);
  void SetIcon(const Sprite& sprite);
  void SetPerkIcon(const Sprite& sprite);                      // shows a perk instead of the icon
  void ShowSecondBlock(const Text& text, const Sprite& icon);  // a second text below the first
  void SetAccept(std::function<void()> action);
  void SetReject(std::function<void()> action);
  void SetClickProfile(std::function<void()> action);
  // Fills the part that announces a member's success, for example that he has won a pair of gloves. Only the
  // template ClanChatPage::_announceRow has this part.
  void InitAnnounce(const Ptr<NotificationData>& news, std::function<void()> clickProfile);
  void DeInit() { object().destroy(); }

 private:
  void FitBubble();

  FIELD(_level, Ref<Label>);
  FIELD(_name, Ref<Label>);
  FIELD(_rank, Ref<Label>);
  FIELD(_rankSwitch, Ref<SceneObject>);
  FIELD(_rankPlate, Ref<Image>);
  FIELD(_message, Ref<Label>);
  REQUIRED_FIELD(_timer, Ref<TimerChat>);
  FIELD(_icon, Ref<Image>);
  FIELD(_perkIcon, Ref<Image>);
  FIELD(_rejectButton, Ref<Button>);
  FIELD(_acceptButton, Ref<Button>);
  FIELD(_profileButton, Ref<Button>);
  FIELD(_announceBlock, Ref<AnnounceBlock>);
  FIELD(_skinCharacter, Ref<SkinCharacterItem>);
  FIELD(_messageSecondBlock, Ref<Label>);
  FIELD(_iconSecondBlock, Ref<Image>);
  FIELD(_secondBlockSwitch, Ref<SceneObject>);
  FIELD(_bubble, Ref<SceneObject>);  // contains a text that a member has written
  FIELD(_head, Ref<SceneObject>);    // the line above this text: name, rank and age
};
