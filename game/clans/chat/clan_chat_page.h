// The clan's chat: the oldest message at the top, the newest at the bottom, a line to write in. The list hangs on its
// lower end, so older messages, which it asks for near the top, arrive without moving what is being read.
#pragma once
#include "engine/template/template.h"
#include "game/clans/chat/chat_row.h"
#include "game/ui/popups/popup_page.h"

class Column;
class ScrollView;
class TextInput;
struct LiveClan;
struct MainPack;

class ClanChatPage : public PopupPage {
 public:
  COMPONENT(ClanChatPage, PopupPage);

  Action<Text> _clickProfileAction;
  Action<Text, std::function<void(bool)>> _sendMessageActive;  // (what he has written, told whether it is on its way)
  Action<Ptr<ClanMessage>> _acceptRequestAction, _rejectRequestAction;
  Action<int> _offsetMessageAction;  // (the id of the oldest message that is here)

  void Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main);
  void DeInit();

  void OnFront() override;
  void OnOpen() override;
  void update() override;

 private:
  using Message = const Ptr<ClanMessage>&;
  using Prefab = const TemplateOf<ChatRow>&;

  void LeaveOut(const LiveClan& data);
  void UpdateMessage();
  Task<> AddMessages();
  void OnDeleteMessage(int cmsId);
  Ref<ChatRow> AddMessage(Message message);  // none for one that is there, or that isn't shown
  void OnSubmit(const Text& text);

  // What each kind of message looks like: clan_chat_rows.cpp.
  Ref<ChatRow> CreateRow(Message message);
  Ref<ChatRow> Create(Prefab prefab, Message message, const Text& text);
  Ref<ChatRow> AuthorRow(Prefab prefab, Message message, const Text& text);
  Ref<ChatRow> TargetRow(Prefab prefab, Message message, const Text& text);
  Ref<ChatRow> ActionRow(Message message, const Text& text, const Sprite& icon);
  Ref<ChatRow> NewsRow(Message message, const Text& text, const Sprite& icon);
  Ref<ChatRow> RequestRow(Message message);
  Ref<ChatRow> BuiltRow(Message message);
  Ref<ChatRow> AnnounceRow(Message message);
  Ref<ChatRow> DuelSeasonRow(Message message);

  bool IsLongerThanView() const;
  void ScrollDown();
  void ShiftNewMessage(const ChatRow& row);
  void OnBeginDrag();
  void OnScroll();

  REQUIRED_FIELD(_container, Ref<Column>);
  REQUIRED_FIELD(_chatInput, Ref<TextInput>);
  REQUIRED_FIELD(_scrollRect, Ref<ScrollView>);
  FIELD(_userRowPositive, TemplateOf<ChatRow>);
  FIELD(_userRowNegative, TemplateOf<ChatRow>);
  FIELD(_userRowConfirm, TemplateOf<ChatRow>);
  FIELD(_userRowIcon, TemplateOf<ChatRow>);
  FIELD(_userRowClan, TemplateOf<ChatRow>);
  FIELD(_clanRow, TemplateOf<ChatRow>);
  FIELD(_myClanRow, TemplateOf<ChatRow>);
  FIELD(_announceRow, TemplateOf<ChatRow>);
  FIELD(_duelSeasonRow, TemplateOf<ChatRow>);

  Ptr<LiveClan> _data;
  Ptr<MainPack> _main;
  Map<int, Ref<ChatRow>> _rows;  // by the message's id
  bool _isScrollDown = true, _isScrollDrag = false;
  bool _isAddingMessage = false;
};
