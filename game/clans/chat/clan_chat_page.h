// The clan's chat: a list of messages, the newest at the bottom, and an input for a new message. When the player
// scrolls near the top, the page asks for older messages. Their rows are added above the others, which don't move.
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

  // The page calls these when the player does something.
  Action<Text> _clickProfileAction;  // (the player's id)
  // The player sends a text. The handler must call the callback: with true if the text is being sent, or with false
  // if it has been refused.
  Action<Text, std::function<void(bool)>> _sendMessageActive;
  Action<Ptr<ClanMessage>> _acceptRequestAction;
  Action<Ptr<ClanMessage>> _rejectRequestAction;
  Action<int> _offsetMessageAction;  // (the id of the oldest loaded message) asks for older messages

  void Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main);  // a second call for the same clan keeps the rows
  void DeInit();

  void OnFront() override;
  void OnOpen() override;
  void update() override;

 private:
  using Message = const Ptr<ClanMessage>&;
  using Prefab = const TemplateOf<ChatRow>&;

  // Updating the list of messages.
  void RemoveOldRows(const LiveClan& data);
  void UpdateMessage();
  Task<> AddMessages();
  Ref<ChatRow> AddMessage(Message message);
  void OnDeleteMessage(int cmsId);
  void OnSubmit(const Text& text);

  // The rows for each kind of message. These functions are defined in clan_chat_rows.cpp.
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

  // Scrolling the list of messages.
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
  Map<int, Ref<ChatRow>> _rows;   // by the message's id
  bool _isScrollDown = true;      // the newest message is in view
  bool _isScrollDrag = false;     // the player drags the list
  bool _isAddingMessage = false;  // AddMessages runs
};
