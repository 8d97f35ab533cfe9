#include "game/clans/chat/clan_chat_page.h"

#include "engine/core/text.h"
#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_input.h"
#include "game/clans/live_clan.h"
#include "game/clans/search/clan_block.h"
#include "game/core/find.h"
#include "game/core/while_alive.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(ClanChatPage);

namespace {
constexpr int maxTextLength = 255;

// Distances between the scroll position and the ends of the list, in pixels.
constexpr float nearTop = 500;           // if the player is closer to the top, the page loads older messages
constexpr float bottomTolerance = 0.5f;  // if the player is closer to the bottom, the list counts as scrolled down

// The animation of a new row: it moves up into its place.
constexpr float newRowOffset = 12;
constexpr float newRowSeconds = 0.16f;
void SlideIn(ChatRow& row) { shiftFrom(row, {0, -newRowOffset}, newRowSeconds).ease(Ease::cubic_out); }
}  // namespace

// Shows the chat of the clan `data`. If the page shows this chat already, its rows are kept.
void ClanChatPage::Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main) {
  bool isSameClan = _data && _data->clan->id == data->clan->id;
  if (isSameClan) RemoveOldRows(*data);
  else DeInit();

  _data = data;
  _main = main;
  data->UpdateMessageAction.set(this, [this] { UpdateMessage(); });
  data->DeleteMessageAction.set(this, [this](int cmsId) { OnDeleteMessage(cmsId); });
  _welcome->Init(data->clan);
  AddMissingRows();
  InitInput();
}

// Sets what happens when the player writes a text or scrolls.
void ClanChatPage::InitInput() {
  _chatInput->setLongest(maxTextLength);
  _chatInput->onSubmit.set(this, [this](const Text& text) { OnSubmit(text); });
  _scrollRect->onScroll.set(this, [this](Vec2) { OnScroll(); });
  _scrollRect->onDragBegin.set(this, [this] { OnBeginDrag(); });
  _scrollRect->onDragEnd.set(this, [this] { _isScrollDrag = false; });
}

void ClanChatPage::DeInit() {
  _addRowsTask.stop();
  if (_data) _data->UpdateMessageAction.remove(this);
  _data = nullptr;
  _container->object().destroyChildren();
  _rows.clear();
}

// Called before `data` replaces `_data`. Removes the rows of messages that the new data doesn't contain, and of
// requests that have been answered.
void ClanChatPage::RemoveOldRows(const LiveClan& data) {
  _data->UpdateMessageAction.remove(this);  // changes of the old data no longer concern this page

  List<int> outdated;
  for (const auto& [cmsId, row] : _rows) {
    auto message = FindFirst(data.messages, &ClanMessage::cms_id, cmsId);
    bool isAnsweredRequest = message && message->flag != 0;
    if (!message || isAnsweredRequest) outdated.push_back(cmsId);
  }
  for (int cmsId : outdated) DestroyRow(cmsId);
}

void ClanChatPage::DestroyRow(int cmsId) {
  auto entry = _rows.extract(cmsId);
  if (entry) entry.mapped()->DeInit();
}

void ClanChatPage::OnOpen() {
  OnFront();
  _isScrollDrag = false;
  ScrollDown();
}

// Called when the page becomes visible. Shows the messages that have arrived meanwhile, and turns off the red dot.
void ClanChatPage::OnFront() {
  AddMissingRows();
  IndicatorController::RemoveSave(IndicatorMainType::clans_msg);
}

// Sends the text that the player has typed.
void ClanChatPage::OnSubmit(const Text& text) {
  Text message(trimmed(text));
  if (message.empty()) return;

  auto clearInput = [this] { _chatInput->setText(""); };
  auto restoreInput = [this, message] {
    bool hasTypedAgain = !_chatInput->text().empty();
    if (!hasTypedAgain) _chatInput->setText(message);
  };
  Ref<ClanChatPage> page(this);

  // Calls `clearInput` when the text is sent, and `restoreInput` if the server then doesn't accept it.
  _sendMessageActive(message, WhileAlive(page, clearInput), WhileAlive(page, restoreInput));
}

// Adds a row for each message that doesn't have one yet. If the page is visible, the rows appear one after the
// other.
void ClanChatPage::AddMissingRows() {
  if (!_data) return;

  if (isActive()) {
    _addRowsTask.stop();  // an earlier run may not have added all its rows yet
    _addRowsTask = start(AddMessages());
  } else {
    for (const auto& message : _data->messages) AddMessage(message);
  }
}

// Adds the missing rows, and then asks for older messages if they are needed.
Task<> ClanChatPage::AddMessages() {
  co_await AddRowsOneByOne();
  layoutNow();
  OnScroll();  // asks for older messages, for example if the rows don't fill the page
}

// Adds the missing rows one after the other, so that many new messages don't delay the game.
Task<> ClanChatPage::AddRowsOneByOne() {
  Scoped adding(_isAddingMessage, true);
  co_await nextFixedStep();

  auto messages = _data->messages;  // a copy, because new messages may change the list while this task waits
  for (const auto& message : messages) {
    bool isAdded = AddMessage(message);
    if (isAdded) co_await nextFixedStep();
  }
}

// Removes the row of a message. If the message has only changed, it gets a new row.
void ClanChatPage::OnDeleteMessage(int cmsId) {
  DestroyRow(cmsId);
  AddMissingRows();
}

// Adds the row of a message. Returns false if the message has a row already, or if the chat doesn't show this
// kind of message.
bool ClanChatPage::AddMessage(Message message) {
  if (_rows.contains(message->cms_id)) return false;
  auto row = CreateRow(message);
  if (!row) return false;

  // `_rows` is sorted from the oldest to the newest message, like the list on the screen.
  auto entry = _rows.emplace(message->cms_id, row).first;
  auto rowsAbove = std::distance(_rows.begin(), entry);
  row->object().setSiblingIndex(static_cast<size_t>(rowsAbove));

  if (isActive()) ScrollAfterAdding(*message, *row);
  return true;
}

// Called when a row has been added to the visible list. The bottom of the list is fixed, so a new row moves all
// rows above it upwards.
void ClanChatPage::ScrollAfterAdding(const ClanMessage& message, ChatRow& row) {
  bool hasRowsAbove = message.cms_id != _rows.begin()->first;
  if (!hasRowsAbove) return;

  bool isNewest = message.cms_id == _rows.rbegin()->first;
  bool isOwn = message.prf_id == _main->profile->id;
  bool isJustSent = isNewest && isOwn;
  bool isReadingOlder = !_isScrollDown;

  if (isJustSent) ScrollDown();
  else if (isReadingOlder) ShiftNewMessage(row);  // moves the list down again, so that the older rows stay in place

  if (isNewest) SlideIn(row);
}

bool ClanChatPage::IsLongerThanView() const { return _container->object().size().y > _scrollRect->viewSize().y; }

// Returns how much of the list is hidden below the visible area. If the player scrolls up, the list moves down from
// the position 0.
float ClanChatPage::HeightBelowView() const { return -_container->object().position().y; }

float ClanChatPage::HeightAboveView() const {
  return _container->object().size().y - _scrollRect->viewSize().y - HeightBelowView();
}

// Allows scrolling only if the chat is longer than the page. If it is much shorter, shows the clan's flag above it.
void ClanChatPage::update() {
  bool isScrollable = IsLongerThanView();
  _scrollRect->setDirections(/*horizontal=*/false, /*vertical=*/isScrollable);

  // The list may still be scrolled from the time when it was longer.
  bool isScrolled = _scrollRect->contentPosition() != Vec2{};
  if (!isScrollable && isScrolled) ScrollDown();

  float freeHeight = _scrollRect->viewSize().y - _container->object().size().y;
  _welcome->object().setActive(freeHeight >= _welcome->object().size().y);
}

void ClanChatPage::ScrollDown() {
  _isScrollDown = true;
  _scrollRect->setMovement(ScrollMovement::clamped);
  _container->object().setPosition({});
  _scrollRect->stop();
}

// Called when a new row has moved the rows above it up. Moves the list down by the height of the new row, so that
// the messages that the player is reading stay at their place on the screen.
void ClanChatPage::ShiftNewMessage(const ChatRow& newRow) {
  if (_isScrollDrag) return;  // while the player drags the list, each move of his finger sets its position

  layoutNow();
  auto& list = _container->object();
  float addedHeight = newRow.object().size().y + _container->spacing();
  list.setPosition(list.position() - Vec2{0, addedHeight});
}

void ClanChatPage::OnBeginDrag() {
  _isScrollDrag = true;
  _scrollRect->setMovement(ScrollMovement::elastic);
}

// Returns true if the player has scrolled near the top, or if the messages don't fill the visible area yet.
bool ClanChatPage::NeedsOlderMessages() const {
  if (_data->IsAllMessagesReceived()) return false;

  bool hasEmptySpace = !IsLongerThanView();
  if (hasEmptySpace) return true;

  if (_isScrollDown) return false;  // the player reads the newest messages
  return HeightAboveView() <= nearTop;
}

// Called when the list has moved or has got new rows. Loads older messages if they are needed.
void ClanChatPage::OnScroll() {
  if (!_data) return;

  _isScrollDown = HeightBelowView() < bottomTolerance;
  bool needsOlder = NeedsOlderMessages();  // near the top, or if the list is too short to scroll
  bool hasScrolledToTop = needsOlder && !_isScrollDown;

  // The player can drag the list so far that there is empty space above it, where the older messages will appear.
  // While they are loading, the list stays there and doesn't spring back.
  if (hasScrolledToTop) _scrollRect->setMovement(ScrollMovement::free);
  else _scrollRect->setMovement(ScrollMovement::elastic);

  if (needsOlder) LoadOlderMessages();
}

void ClanChatPage::LoadOlderMessages() {
  if (_isAddingMessage) return;  // OnScroll() runs again when all rows have been added

  auto oldest = _data->GetFirstMessage();
  if (oldest) _offsetMessageAction(oldest->cms_id);
}
