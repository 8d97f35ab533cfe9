// Scrambles texts so that they can't be read at a glance. This is no protection: who wants to read them can.
#pragma once
#include "engine/core/base.h"

namespace B64X {
// With a key of this run: only the same run reads them back.
Text Encode(std::string_view text);
Text Encode(int value);
Text Decode(std::string_view text);
int DecodeInt(std::string_view text);            // 0 for an empty text

// With a key of one's own.
Text Encrypt(std::string_view value, std::string_view key);
Text Decrypt(std::string_view value, std::string_view key);

// Every byte changed by the key's; doing it twice gives the first bytes back.
Text Encode(Text bytes, std::string_view key);

Text Sha1String(std::string_view text);          // in lower-case hexadecimal
Text Sha1Byte(std::string_view text);            // of its UTF-16 form, as bytes
}  // namespace B64X
