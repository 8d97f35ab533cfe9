// Small values that are still there when the program starts again. Each has a name:
//
//   Preferences::current().setInt("volume", 5);
//   int volume = Preferences::current().getInt("volume");
//
// Changes are saved at the end of each frame.
#pragma once
#include "engine/core/base.h"

class Preferences {
 public:
  static Preferences& current();

  bool has(std::string_view name);
  int getInt(std::string_view name, int otherwise = 0);
  float getFloat(std::string_view name, float otherwise = 0);
  Text getText(std::string_view name, const Text& otherwise = "");

  void setInt(const Text& name, int value) { setText(name, std::to_string(value)); }
  void setFloat(const Text& name, float value);
  void setText(const Text& name, const Text& value);
  void erase(std::string_view name);
  void eraseAll();

  // Saves now instead of at the end of the frame. The file is written on another thread.
  void save();

 private:
  Preferences();
  Map<Text, Text>& values();
  void switchTo(const Text& file);

  Map<Text, Text> values_;
  Text file_;                    // the file from which values_ were read
  bool hasChanged_ = false;
  double nextTry_ = 0;           // when to save again after a failure, in real time
};
