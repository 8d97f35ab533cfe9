/*
 * Writes a double in its shortest exact form: 2.50 becomes "2.5".
 */
#include "game/core/text_arg.h"

#include <fmt/format.h>

TextArg::TextArg(double number) : text(fmt::format("{}", number)) {}
