#include "game/settings/nick_confirm_popup.h"

#include <algorithm>

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/text_input.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(NickConfirmPopup);

namespace {
constexpr size_t shortestNick = 2;

Text WithSingleSpaces(Text text) {
  auto end = std::unique(text.begin(), text.end(), [](char left, char right) { return left == ' ' && right == ' '; });
  text.erase(end, text.end());
  if (text.starts_with(' ')) text.erase(0, 1);
  return text;
}
}  // namespace

void NickConfirmPopup::InitFree(NickAction action, const Text& textButton) {
  ConfirmPopup::InitFree({}, textButton);
  InitInput(std::move(action));
}

void NickConfirmPopup::InitPrice(NickAction action, ResourceType type, uint64_t price) {
  ConfirmPopup::InitBuy({}, type, price);
  InitInput(std::move(action));
}

void NickConfirmPopup::InitInput(NickAction action) {
  _currentNick = MainServerData::Own()->profile->nick;
  _changeNickAction = std::move(action);
  _nickInput->onChange.set(this, [this](const Text& text) { OnChangeInput(text); });
  _nickInput->setSilently("");
  OnChangeInput("");
  _nickInput->focus();
}

void NickConfirmPopup::OnChangeInput(Text text) {
  text = WithSingleSpaces(text);
  _nickInput->setSilently(text);
  bool isLocked = IsSmall(text);
  const auto& button = isShown(_priceButton) ? _priceButton : _freeButton;
  Hint::Add(button, LocalizeKey::GetAlertSmallNickname(), isLocked);
  if (isLocked) return;
  if (button == _priceButton) _resourceButton->Init(_priceButton, _buttonResPad, [this] { OnConfirm(); });
  else setClick(_freeButton, this, [this] { OnConfirm(); });
}

void NickConfirmPopup::OnConfirm() { CallIfSet(_changeNickAction, _nickInput->text()); }

bool NickConfirmPopup::IsSmall(const Text& userName) { return letterCount(userName) < shortestNick; }
