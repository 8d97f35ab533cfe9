#include "game/settings/nick_confirm_popup.h"

#include <algorithm>

#include "engine/core/language.h"
#include "engine/template/styles.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/text_input.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/player/main_server_data.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(NickConfirmPopup);

namespace {
constexpr size_t shortestNick = 2;

// Replaces several spaces in a row by a single one, and removes those at the beginning. A space at the end stays,
// because the player may be about to type the next word.
Text WithSingleSpaces(Text text) {
  auto areSpaces = [](char left, char right) { return left == ' ' && right == ' '; };
  auto end = std::unique(text.begin(), text.end(), areSpaces);
  text.erase(end, text.end());

  if (text.starts_with(' ')) text.erase(0, 1);
  return text;
}
}  // namespace

void NickConfirmPopup::InitFree(NickAction action, const Text& textButton) {
  _isFree = true;
  show(_priceSwitch, false);
  ConfirmPopup::InitFree(/*action=*/{}, textButton);      // OnChangeInput() sets the action
  InitInput(std::move(action));
}

void NickConfirmPopup::InitPrice(NickAction action, ResourceType type, uint64_t price) {
  _isFree = false;
  show(_priceSwitch, true);
  ConfirmPopup::InitBuy(/*action=*/{}, type, price);      // OnChangeInput() sets the action
  FollowRubies();
  InitInput(std::move(action));
}

void NickConfirmPopup::InitInput(NickAction action) {
  _currentNick = MainServerData::Own()->profile->nick;
  _changeNickAction = std::move(action);
  setText(_currentText, _currentNick);
  _nickInput->onChange.set(this, [this](const Text& text) { OnChangeInput(text); });
  _nickInput->setSilently("");
  OnChangeInput("");
  _nickInput->focus();
}

// Corrects the spaces in the name, and then shows whether the player can take it.
void NickConfirmPopup::OnChangeInput(Text text) {
  text = WithSingleSpaces(text);
  _nickInput->setSilently(text);

  LockButtonIf(/*isTooShort=*/IsSmall(text));
  ShowProblem();
}

// Locks the button while the name is too short. Otherwise, a press confirms the name.
void NickConfirmPopup::LockButtonIf(bool isTooShort) {
  const auto& button = _isFree ? _freeButton : _priceButton;
  Hint::Add(button, LocalizeKey::GetAlertSmallNickname(), /*isLock=*/isTooShort);
  button->setTint(isTooShort ? styleColor("pressed_tint") : Color{});
  button->setDimmed(isTooShort);
  if (!isTooShort) SetConfirmAction();
}

// Calls ShowProblem() whenever the player's rubies change, for example because he buys the missing ones. Call this
// after ResourceButton::Init(). The resource button dims itself if there are too few rubies. ShowProblem() must run
// later and make it bright again, because a press then leads to the shop.
void NickConfirmPopup::FollowRubies() {
  _buttonResPad->LowResourceAction.add(this, [this](bool) { ShowProblem(); });
}

// Shows one line above the button. If the player can't take the name, it says why, in red. If he can, it is the message
// of the popup. Before he has typed anything, it says how long a name may be.
void NickConfirmPopup::ShowProblem() {
  const Text& nick = _nickInput->text();
  Text problem = ProblemOf(nick);
  bool hasProblem = !problem.empty();
  setText(_ruleText, hasProblem ? problem : JsonLocalization::Localize("Popup.Confirm.nick_rule_label"));
  setColor(_ruleText, styleColor(hasProblem ? "ember_shade" : "text_value"));

  bool canTakeNick = !nick.empty() && !hasProblem;
  show(_ruleText, !canTakeNick);
  show(_messageText, canTakeNick);
  if (!_isFree) ShowPayButton();
}

// Writes on the button what a press does: it buys the new name, or leads to the shop if the player has too few
// rubies. The button works in both cases, so it is dimmed only if the name is too short.
void NickConfirmPopup::ShowPayButton() {
  bool leadsToShop = MissingRubies() > 0;
  bool isTooShort = IsSmall(_nickInput->text());
  _priceButton->setDimmed(isTooShort);
  setText(_payText, JsonLocalization::Localize(leadsToShop ? "Popup.Confirm.nick_rubies_button" : "Global.Change"));
}

// Returns how many rubies the player still needs for the new name.
uint64_t NickConfirmPopup::MissingRubies() const {
  uint64_t price = _buttonResPad->Count();
  uint64_t owned = MainServerData::Own()->GetResource(_buttonResPad->ResourceType());
  return owned < price ? price - owned : 0;
}

// Returns why the player can't take this name, or an empty text if he can. Doesn't complain before he has typed
// anything.
Text NickConfirmPopup::ProblemOf(const Text& nick) const {
  if (nick.empty()) return "";
  if (IsSmall(nick)) return JsonLocalization::Localize("Popup.Confirm.nick_short_label");
  if (_isFree) return "";

  uint64_t missing = MissingRubies();
  if (missing == 1) return JsonLocalization::Localize("Popup.Confirm.nick_price_single");
  return missing > 0 ? JsonLocalization::Localize("Popup.Confirm.nick_price_label", {missing}) : "";
}

void NickConfirmPopup::SetConfirmAction() {
  if (_isFree) {
    setClick(_freeButton, this, [this] { OnConfirm(); });
  } else {
    _resourceButton->Init(_priceButton, _buttonResPad, [this] { OnConfirm(); });
    FollowRubies();
  }
}

void NickConfirmPopup::OnConfirm() { CallIfSet(_changeNickAction, _nickInput->text()); }

bool NickConfirmPopup::IsSmall(const Text& userName) { return letterCount(userName) < shortestNick; }
