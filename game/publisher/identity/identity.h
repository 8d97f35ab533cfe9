// Names that are this application's alone, for keys in stores that several applications share.
#pragma once
#include "engine/core/base.h"

namespace Pellion::Identity {
Text CompanyName();
Text ProductName();
Text Value();                                    // "Tarvel_Kestrow"
// "x2_Tarvel_Kestrow_Game_Save" for the type "Game.Save" and the prefix "x2".
Text GetUniqueId(std::string_view typeName, std::string_view prefix = "", std::string_view suffix = "");
}  // namespace Pellion::Identity
