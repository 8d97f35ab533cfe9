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

// Replaces several spaces in a row by a single one, and removes those at the beginning.
Text WithSingleSpaces(Text text) {
  auto areSpaces = [](char left, char right) { return left == ' ' && right == ' '; };
  auto end = std::unique(text.begin(), text.end(), areSpaces);
  text.erase(end, text.end());

  if (text.starts_with(' ')) text.erase(0, 1);
  return text;
}
}  // namespace

// The base class gets no action for the button, because OnChangeInput() sets it when the name is long enough.
void NickConfirmPopup::InitFree(NickAction action, const Text& textButton) {
  _isFree = true;
  show(_priceSwitch, false);
  ConfirmPopup::InitFree(/*action=*/{}, textButton);
  InitInput(std::move(action));
}

void NickConfirmPopup::InitPrice(NickAction action, ResourceType type, uint64_t price) {
  _isFree = false;
  show(_priceSwitch, true);
  ConfirmPopup::InitBuy(/*action=*/{}, type, price);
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

// Corrects the spaces in the name. Locks the button while the name is too short.
void NickConfirmPopup::OnChangeInput(Text text) {
  text = WithSingleSpaces(text);
  _nickInput->setSilently(text);

  bool isTooShort = IsSmall(text);
  const auto& button = _isFree ? _freeButton : _priceButton;
  Hint::Add(button, LocalizeKey::GetAlertSmallNickname(), isTooShort);
  button->setTint(isTooShort ? styleColor("pressed_tint") : Color{});
  button->setDimmed(isTooShort);
  if (!isTooShort) SetConfirmAction();  // because Hint::Add() has removed it
  ShowRule(ProblemOf(text));

  // The player can buy the missing rubies while this popup is open. Subscribe after SetConfirmAction(), so that
  // this handler runs after the one of ResourceButton, which dims the button.
  if (!_isFree) _buttonResPad->LowResourceAction.add(this, [this](bool) { ShowRule(ProblemOf(_nickInput->text())); });
}

// Shows the problem in red. Without a problem, shows how long a name may be.
void NickConfirmPopup::ShowRule(const Text& problem) {
  bool hasProblem = !problem.empty();
  setText(_ruleText, hasProblem ? problem : JsonLocalization::Localize("Popup.Confirm.nick_rule_label"));
  setColor(_ruleText, styleColor(hasProblem ? "ember_shade" : "text_note"));
  if (!_isFree) ShowPayButton();
}

// Names what a press on the button does: it leads to the shop if the player has too few rubies.
void NickConfirmPopup::ShowPayButton() {
  bool leadsToShop = MissingRubies() > 0;
  _priceButton->setDimmed(IsSmall(_nickInput->text()));  // not for the price, because the shop helps him now
  setText(_payText, JsonLocalization::Localize(leadsToShop ? "Popup.Confirm.nick_rubies_button" : "Global.Change"));
}

// Returns how many rubies the player still needs for the new name.
uint64_t NickConfirmPopup::MissingRubies() const {
  uint64_t price = _buttonResPad->Count();
  uint64_t owned = MainServerData::Own()->GetResource(_buttonResPad->ResourceType());
  return owned < price ? price - owned : 0;
}

// Returns why the player can't take this name, or an empty text. He knows himself that an empty field isn't a name.
Text NickConfirmPopup::ProblemOf(const Text& nick) const {
  if (nick.empty()) return "";
  if (IsSmall(nick)) return JsonLocalization::Localize("Popup.Confirm.nick_short_label");
  if (_isFree) return "";

  uint64_t missing = MissingRubies();
  if (missing == 1) return JsonLocalization::Localize("Popup.Confirm.nick_price_single");
  return missing > 0 ? JsonLocalization::Localize("Popup.Confirm.nick_price_label", {missing}) : "";
}

void NickConfirmPopup::SetConfirmAction() {
  if (_isFree) setClick(_freeButton, this, [this] { OnConfirm(); });
  else _resourceButton->Init(_priceButton, _buttonResPad, [this] { OnConfirm(); });
}

void NickConfirmPopup::OnConfirm() { CallIfSet(_changeNickAction, _nickInput->text()); }

bool NickConfirmPopup::IsSmall(const Text& userName) { return letterCount(userName) < shortestNick; }
