// Builds names that belong to this application alone. Use them as keys in a store that several applications share.
#pragma once
#include "engine/core/base.h"

namespace Pellion::Identity {
Text CompanyName();
Text ProductName();
Text Value();                            // the company and the product: "Tarvel_Kestrow"

// Joins the prefix, the company, the product, the name of the type and the suffix: GetUniqueId("Game.Save", "x2")
// returns "x2_Tarvel_Kestrow_Game_Save".
Text GetUniqueId(std::string_view typeName, std::string_view prefix = "", std::string_view suffix = "");
}  // namespace Pellion::Identity
