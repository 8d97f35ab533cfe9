/*
 * Fills the label and wires the button, which reads _clickAction only when pressed, so SetClick
 * may follow Init.
 */
#include "game/ui/widgets/copy_pad.h"

#include "engine/ui/ref_helpers.h"
#include "game/core/call.h"

DESCRIBE_COMPONENT(CopyPad);

void CopyPad::Init(const Text& text, const Text& prefix) {
  setText(_valueText, prefix + text);
  setClick(_copyButton, this, [this, text] { CallIfSet(_clickAction, text); });
}
