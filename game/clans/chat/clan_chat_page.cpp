#include "game/clans/chat/clan_chat_page.h"

#include "engine/core/text.h"
#include "engine/motion/changes.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_input.h"
#include "game/clans/live_clan.h"
#include "game/core/find.h"
#include "game/core/while_alive.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"

DESCRIBE_COMPONENT(ClanChatPage);

namespace {
constexpr int maxTextLength = 255;
constexpr float nearOldest = 500;                // pixels above the view from which older messages are asked for
constexpr float atBottom = 0.5f;                 // pixels
constexpr float rise = 12, riseTime = 0.16f;
}  // namespace

// What he reads stays in its place while the chat is still the same.
void ClanChatPage::Init(const Ptr<LiveClan>& data, const Ptr<MainPack>& main) {
  if (_data && _data->clan->id == data->clan->id) LeaveOut(*data);
  else DeInit();
  _data = data;
  _main = main;
  data->UpdateMessageAction.set(this, [this] { UpdateMessage(); });
  data->DeleteMessageAction.set(this, [this](int cmsId) { OnDeleteMessage(cmsId); });
  UpdateMessage();
  _chatInput->setLongest(maxTextLength);
  _chatInput->onSubmit.set(this, [this](const Text& text) { OnSubmit(text); });
  _scrollRect->onScroll.set(this, [this](Vec2) { OnScroll(); });
  _scrollRect->onDragBegin.set(this, [this] { OnBeginDrag(); });
  _scrollRect->onDragEnd.set(this, [this] { _isScrollDrag = false; });
}

void ClanChatPage::DeInit() {
  stopRoutines();
  if (_data) _data->UpdateMessageAction.remove(this);
  _data = nullptr;
  _container->object().destroyChildren();
  _rows.clear();
}

// The rows of messages that are missing there, or that have been answered meanwhile.
void ClanChatPage::LeaveOut(const LiveClan& data) {
  _data->UpdateMessageAction.remove(this);
  std::erase_if(_rows, [&data](const auto& entry) {
    auto message = FindFirst(data.messages, &ClanMessage::cms_id, entry.first);
    if (message && !message->flag) return false;
    entry.second->object().destroy();
    return true;
  });
}

void ClanChatPage::OnOpen() {
  OnFront();
  _isScrollDrag = false;
  ScrollDown();
}

// A screen that covered the page has stopped its rows from coming.
void ClanChatPage::OnFront() {
  UpdateMessage();
  IndicatorController::RemoveSave(IndicatorMainType::clans_msg);
}

// The line holds what he has typed until it can be sent, and gets it back when it wasn't taken.
void ClanChatPage::OnSubmit(const Text& text) {
  Text message(trimmed(text));
  auto setOnItsWay = [this, message](bool isOnItsWay) {
    if (isOnItsWay) _chatInput->setText("");
    else if (_chatInput->text().empty()) _chatInput->setText(message);
  };
  if (!message.empty()) _sendMessageActive(message, WhileAlive(Ref<ClanChatPage>(this), setOnItsWay));
}

void ClanChatPage::UpdateMessage() {
  if (!_data) return;
  if (!isActive()) {
    for (const auto& message : _data->messages) AddMessage(message);
  } else {
    stopRoutines();
    start(AddMessages());
  }
}

// One row in a step, however many messages have come at once.
Task<> ClanChatPage::AddMessages() {
  {
    Scoped adding(_isAddingMessage, true);
    co_await nextFixedStep();
    for (auto messages = _data->messages; const auto& message : messages)
      if (AddMessage(message)) co_await nextFixedStep();
  }
  layoutNow();
  OnScroll();
}

void ClanChatPage::OnDeleteMessage(int cmsId) {
  if (auto entry = _rows.extract(cmsId)) entry.mapped()->DeInit();
  UpdateMessage();                               // rows that still wait may be this one
}

Ref<ChatRow> ClanChatPage::AddMessage(Message message) {
  if (_rows.contains(message->cms_id)) return {};
  auto row = CreateRow(message);
  if (!row) return {};
  auto entry = _rows.emplace(message->cms_id, row).first;
  row->object().setSiblingIndex(static_cast<size_t>(std::distance(_rows.begin(), entry)));
  if (entry == _rows.begin() || !isActive()) return row;
  bool isNewest = std::next(entry) == _rows.end();
  if (isNewest && message->prf_id == _main->profile->id) ScrollDown();
  else if (!_isScrollDown && !_isScrollDrag) ShiftNewMessage(*row);
  if (isNewest) shiftFrom(*row, {0, -rise}, riseTime).ease(Ease::cubic_out);
  return row;
}

bool ClanChatPage::IsLongerThanView() const { return _container->object().size().y > _scrollRect->viewSize().y; }

// A short chat stands still on the table.
void ClanChatPage::update() {
  _scrollRect->setDirections(false, IsLongerThanView());
  if (!IsLongerThanView() && _scrollRect->contentPosition() != Vec2{}) ScrollDown();
}

void ClanChatPage::ScrollDown() {
  _isScrollDown = true;
  _scrollRect->setMovement(ScrollMovement::clamped);
  _container->object().setPosition({});
  _scrollRect->stop();
}

void ClanChatPage::ShiftNewMessage(const ChatRow& row) {
  layoutNow();
  auto& list = _container->object();
  list.setPosition(list.position() - Vec2{0, row.object().size().y + _container->spacing()});
}

void ClanChatPage::OnBeginDrag() {
  _isScrollDrag = true;
  _scrollRect->setMovement(ScrollMovement::elastic);
}

// Older messages are asked for when he scrolls up to them, or can't because the page isn't full yet. Beyond its top the
// list is free only while they will fill that room.
void ClanChatPage::OnScroll() {
  if (!_data) return;
  const auto& list = _container->object();
  float below = -list.position().y, above = list.size().y - _scrollRect->viewSize().y - below;
  _isScrollDown = below < atBottom;
  bool wantsOlder = above <= nearOldest && !_data->IsAllMessagesReceived() && !(_isScrollDown && IsLongerThanView());
  _scrollRect->setMovement(wantsOlder && !_isScrollDown ? ScrollMovement::free : ScrollMovement::elastic);
  if (!wantsOlder || _isAddingMessage) return;
  if (auto oldest = _data->GetFirstMessage()) _offsetMessageAction(oldest->cms_id);
}
