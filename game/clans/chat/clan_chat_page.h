// The clan's chat: a list of messages, the newest at the bottom, and an input for a new message. When the player
// scrolls near the top, the page asks for older messages.
//
//   page->SetSendMessage(…);        // and the other callbacks
//   page->Init(data, main);         // shows the messages in `data`, and all that are added to `data` later
//   page->Init(newData, main);      // shows newer data. If it is about the same clan, the rows are kept.
//   page->DeInit();                 // removes the rows when the clan tab closes, or when the player has no clan
#pragma once
#include "engine/template/template.h"
#include "game/clans/chat/chat_row.h"
#include "game/ui/popups/popup_page.h"

class ClanTitleBlock;
class Column;
class ScrollView;
class TextInput;
struct LiveClan;
struct MainPack;

class ClanChatPage : public PopupPage {
 public:
  using Done = std::function<void()>;
  COMPONENT(ClanChatPage, PopupPage);

  void Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main);
  void DeInit();

  // Sets the action that sends the text that the player has typed. The action must call `clearInput` when it begins
  // to send the text. If the server then refuses the text, the action must call `restoreInput`.
  void SetSendMessage(std::function<void(Text text, Done clearInput, Done restoreInput)> action) {
    _sendMessageActive.set(std::move(action));
  }
  // Sets the action that loads the messages before `oldestId`, and adds them to the data that Init() has got.
  void SetLoadOlder(std::function<void(int oldestId)> action) { _offsetMessageAction.set(std::move(action)); }
  // These functions set what happens when the player accepts or rejects somebody's request to join the clan.
  void SetAcceptRequest(std::function<void(Ptr<ClanMessage> request)> action) {
    _acceptRequestAction.set(std::move(action));
  }
  void SetRejectRequest(std::function<void(Ptr<ClanMessage> request)> action) {
    _rejectRequestAction.set(std::move(action));
  }
  void SetClickProfile(std::function<void(Text userId)> action) { _clickProfileAction.set(std::move(action)); }

  void OnFront() override;
  void OnOpen() override;
  void update() override;

 private:
  using Message = const Ptr<ClanMessage>&;
  using Prefab = const TemplateOf<ChatRow>&;

  void InitInput();

  // --- Updating the list of messages ---

  void RemoveOldRows(const LiveClan& data);
  void DestroyRow(int cmsId);
  void UpdateMessage() { AddMissingRows(); }
  void AddMissingRows();
  Task<> AddMessages();
  Task<> AddRowsOneByOne();
  bool AddMessage(Message message);
  void OnDeleteMessage(int cmsId);
  void OnSubmit(const Text& text);

  // --- Creating the row for each kind of message (defined in clan_chat_rows.cpp) ---

  Ref<ChatRow> CreateRow(Message message);
  Ref<ChatRow> MemberRow(Message message);
  Ref<ChatRow> FortRow(Message message);
  Ref<ChatRow> ContestRow(Message message);
  Ref<ChatRow> Create(Prefab prefab, Message message, const Text& text);
  Ref<ChatRow> AuthorRow(Prefab prefab, Message message, const Text& text);
  Ref<ChatRow> AffectedMemberRow(Prefab prefab, Message message, const Text& text);
  Ref<ChatRow> RankRow(Prefab prefab, Message message, const Sprite& arrow);
  Ref<ChatRow> ActionRow(Message message, const Text& text, const Sprite& icon);
  Ref<ChatRow> NewsRow(Message message, const Text& text, const Sprite& icon);
  Ref<ChatRow> SuccessRow(Message message, const Text& text, const Sprite& icon);
  Ref<ChatRow> WrittenRow(Message message);
  Ref<ChatRow> TokensRow(Message message);
  Ref<ChatRow> RequestRow(Message message);
  Ref<ChatRow> BuiltRow(Message message);
  Ref<ChatRow> AnnounceRow(Message message);
  Ref<ChatRow> DuelSeasonRow(Message message);

  // --- Scrolling the list of messages ---

  bool IsLongerThanView() const;
  float HeightBelowView() const;
  float HeightAboveView() const;
  bool NeedsOlderMessages() const;
  void ScrollDown();
  void ScrollAfterAdding(const ClanMessage& message, ChatRow& row);
  void ShiftNewMessage(const ChatRow& newRow);
  void OnBeginDrag();
  void OnScroll();
  void LoadOlderMessages();

  REQUIRED_FIELD(_container, Ref<Column>);
  REQUIRED_FIELD(_chatInput, Ref<TextInput>);
  REQUIRED_FIELD(_welcome, Ref<ClanTitleBlock>);  // the clan's flag, shown above a short chat
  REQUIRED_FIELD(_scrollRect, Ref<ScrollView>);
  FIELD(_userRowPositive, TemplateOf<ChatRow>);
  FIELD(_userRowNegative, TemplateOf<ChatRow>);
  FIELD(_userRowConfirm, TemplateOf<ChatRow>);
  FIELD(_userRowIcon, TemplateOf<ChatRow>);
  FIELD(_userRowClan, TemplateOf<ChatRow>);
  FIELD(_successRow, TemplateOf<ChatRow>);
  FIELD(_clanRow, TemplateOf<ChatRow>);
  FIELD(_myClanRow, TemplateOf<ChatRow>);
  FIELD(_announceRow, TemplateOf<ChatRow>);
  FIELD(_duelSeasonRow, TemplateOf<ChatRow>);

  Ptr<LiveClan> _data;
  Ptr<MainPack> _main;
  Map<int, Ref<ChatRow>> _rows;   // by the message's id, so the newest row comes last
  bool _isScrollDown = true;      // the newest message is in view
  bool _isScrollDrag = false;     // the player drags the list
  bool _isAddingMessage = false;  // AddRowsOneByOne() is running
  Routine _addRowsTask;           // the last call of AddMessages()

  Action<Text, Done, Done> _sendMessageActive;  // the action that sends a text
  Action<int> _offsetMessageAction;  // loads older messages
  Action<Ptr<ClanMessage>> _acceptRequestAction;
  Action<Ptr<ClanMessage>> _rejectRequestAction;
  Action<Text> _clickProfileAction;
};
