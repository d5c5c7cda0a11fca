#pragma once

#include "model/rules/CardEnums.h"
#include "model/rules/Cards.h"

#include <string>

// The names and texts of cards and packs.

std::string GetCategoryName(CardCategories category);

/// Empty for cards without a name.
std::string GetCardNameString(const CardDefinitionData& card);
/// For a delivery of goods this is the text below the amount: "delivered to your forum at once."
std::string GetCardDescriptionString(const CardDefinitionData& card);
/// The strength of the effect: "x2", "+25", "1h".
std::string GetCardEffectString(const CardDefinitionData& card);
/// The duration of the effect; empty if it is immediate or lasts until it is used.
std::string GetCardTimeString(const CardDefinitionData& card);
/// The bold name with effect and duration: "Forced march x2 · 1h".
std::string headingOf(const CardDefinitionData& card);

std::string GetCardPackName(CardPacksEnum pack);
std::string GetCardPackHeading(CardPacksEnum pack);
std::string GetCardPackDescription(CardPacksEnum pack);
/// Converts the identifier of a pack on the account server; None if it is unknown.
CardPacksEnum GetCardPackEnumFromProfileSystemNameIdent(std::string_view ident);
