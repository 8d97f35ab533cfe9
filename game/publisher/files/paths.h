// Paths handles paths as texts. It accepts "/" and "\" as separators. Caller tells where a source file is.
#pragma once
#include <source_location>

#include "engine/core/base.h"

namespace Pellion {
namespace Paths {
// Replaces "\" by "/", and removes white space around the path. Parts such as ".." stay.
Text Normalize(std::string_view path);

// Joins the parts by "/". A part that is an absolute path replaces everything before it.
Text Combine(const List<Text>& paths);
inline Text Combine(const Text& first, const Text& second) { return Combine(List<Text>{first, second}); }

// Returns the path without its last part: "a/b" for "a/b/c", and an empty text for "c". Returns nothing for "/"
// or an empty text.
std::optional<Text> GetDirectoryName(std::string_view path);
Text GetFileName(std::string_view path);
}  // namespace Paths

namespace Caller {
// Returns the path of the source file that calls this function. It may be relative, if the build has passed a
// relative path to the compiler.
inline Text CallerFilePath(std::source_location path = std::source_location::current()) { return path.file_name(); }

// Return the path of this header and of its folder.
inline Text File() { return CallerFilePath(); }
inline Text Directory() { return Paths::GetDirectoryName(File()).value_or(""); }
}  // namespace Caller
}  // namespace Pellion
