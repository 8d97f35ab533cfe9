/*
 * Fills one chat row from a message and fits its bubble to the text. Init() applies what comes
 * straight from the message, and the page then passes text, author, icons and click actions to the
 * setters. FitBubble() measures the labels as they are at that moment, so it runs once the name is
 * set and again when the row becomes active.
 */
#include "game/clans/chat/chat_row.h"

#include "engine/draw/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/clans/clan_texts.h"
#include "game/hero/skins/skin_character_item.h"
#include "game/player/clan.h"
#include "game/services/notifications/announce_block.h"
#include "game/ui/widgets/timer_chat.h"

DESCRIBE_COMPONENT(ChatRow);

namespace {
constexpr float widestBubble = 884;
}  // namespace

void ChatRow::Init(const ClanMessage& message) {
  object().name = message.type_ + "Row";
  SetSkin(message.prf_skin);
  show(_rankSwitch, message.RankType() != ClanRankType::NONE);
  if (_rank) {
    Color templateColor = _rank->color();
    ClanTexts::ShowRank(*_rank, _rankPlate, message.RankType(), /*officerColor=*/templateColor);
  }
  _timer->SetLocalizeMode(TimerChat::LocalizeMode::now);
  _timer->ShowTime(message.GetUptime());  // the age of the message
}

// Makes the bubble wide enough for its text and for the line above that, which names the author. If the text is
// longer than the widest bubble, it gets several lines.
void ChatRow::FitBubble() {
  if (!_bubble) return;

  // Only _bubble is checked, so a template with a bubble also needs _head, _message and a Column
  // on the bubble.
  float padding = _bubble->get<Column>()->padding().total().x;
  float headWidth = wantedSize(*_head, /*width=*/0).x;  // the width that its labels need
  float contentWidth = std::max(_message->preferredSize().x, headWidth);
  // The limit includes the padding. With a padding of 40, a content width of 300.2 gives 301 + 40
  // = 341, while 870 gives 884 and leaves 844 for the text.
  _bubble->setSize({std::min(std::ceil(contentWidth) + padding, widestBubble), _bubble->size().y});
}

void ChatRow::SetPlayerInfo(const Text& nick, int level) {
  setText(_level, std::to_string(level));
  setText(_name, ClanTexts::OneLine(nick));
  FitBubble();
}

void ChatRow::SetSkin(const Text& skin) {
  if (_skinCharacter) _skinCharacter->Init(skin);
}

// Doesn't fit the bubble itself, so call it before SetPlayerInfo().
void ChatRow::SetText(const Text& text) { setText(_message, ClanTexts::OneLine(text)); }

void ChatRow::SetIcon(const Sprite& sprite) {
  showSprite(_icon, sprite);
  // The two icons exclude each other: the later call wins.
  show(_perkIcon, false);
}

void ChatRow::SetPerkIcon(const Sprite& sprite) {
  showSprite(_perkIcon, sprite);
  show(_icon, false);
}

void ChatRow::ShowSecondBlock(const Text& text, const Sprite& icon) {
  show(_secondBlockSwitch, true);
  setText(_messageSecondBlock, text);
  showSprite(_iconSecondBlock, icon);
}

void ChatRow::SetAccept(std::function<void()> action) { setClick(_acceptButton, this, std::move(action)); }
void ChatRow::SetReject(std::function<void()> action) { setClick(_rejectButton, this, std::move(action)); }
void ChatRow::SetClickProfile(std::function<void()> action) { setClick(_profileButton, this, std::move(action)); }

void ChatRow::InitAnnounce(const Ptr<NotificationData>& news, std::function<void()> clickProfile) {
  if (!_announceBlock) return;
  _announceBlock->Set(news);
  _announceBlock->SetClickProfile(std::move(clickProfile));
}
