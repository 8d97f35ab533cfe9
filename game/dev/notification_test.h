// Tests notifications. The tester enters a number of seconds, and presses a button for a notification with or
// without icons. The screen shows the log of NotificationGame.
#pragma once
#include "engine/ui/button.h"

class Label;
class TextInput;

class NotificationTest : public Component {
 public:
  COMPONENT(NotificationTest, Component);
  void started() override;

 private:
  void Send(int id, const Text& smallIcon, const Text& largeIcon);

  FIELD(_statusText, Ref<Label>);
  FIELD(_timeInput, Ref<TextInput>);
  FIELD(_iconButton, Ref<Button>);
  FIELD(_plainButton, Ref<Button>);
};
