// Where the player is kept between runs. The file belongs to one server at a time, and whatever was in it is never
// thrown away unasked. What goes wrong with it is said in words for the player, who reads them on the terminal.
#pragma once
#include "engine/files/folder_lock.h"

class SaveFile {
 public:
  // Without a path nothing is kept. Throws std::runtime_error when another server has the folder, or may not write
  // there.
  explicit SaveFile(Text path);

  std::optional<Text> read() const;          // none: nobody has played yet. Throws when it is closed to this server
  void setAside(const Text& why);            // what can't be understood is kept for whoever wants to mend it
  void write(const Text& text);              // what can't be written now is written with the next change

 private:
  Text path_;
  std::optional<FolderLock> lock_;
  Text written_;
  bool isFailing_ = false;
};
