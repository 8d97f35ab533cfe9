// Paths as text, in whichever style they were written.
#pragma once
#include <source_location>

#include "engine/core/base.h"

namespace Pellion {
namespace Paths {
Text Normalize(std::string_view path);           // "\" becomes "/", blanks around it go; nothing else
Text Combine(const List<Text>& paths);           // a part that is rooted replaces what came before
inline Text Combine(const Text& first, const Text& second) { return Combine(List<Text>{first, second}); }
std::optional<Text> GetDirectoryName(std::string_view path);       // none for a root, "" for a bare name
Text GetFileName(std::string_view path);
}  // namespace Paths

// Source files, as the compiler knew them.
namespace Caller {
inline Text CallerFilePath(std::source_location path = std::source_location::current()) { return path.file_name(); }
inline Text File() { return CallerFilePath(); }
inline Text Directory() { return Paths::GetDirectoryName(File()).value_or(""); }
}  // namespace Caller
}  // namespace Pellion
