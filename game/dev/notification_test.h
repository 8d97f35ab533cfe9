// Schedules notifications, with and without icons, after a time that the tester enters. Shows the log of
// NotificationGame.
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
