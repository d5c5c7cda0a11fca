#pragma once

#include "model/rules/CardEnums.h"
#include "model/rules/Cards.h"

#include <string>

/// What cards and packs are called and say, for every screen that shows them.

std::string GetCategoryName(CardCategories category);

/// Empty for a card that has no name.
std::string GetCardNameString(const CardDefinitionData& card);
/// A delivery of goods goes on after its amount: "delivered to your forum at once."
std::string GetCardDescriptionString(const CardDefinitionData& card);
/// How strong it is: "x2", "+25", "1h".
std::string GetCardEffectString(const CardDefinitionData& card);
/// How long it works; empty for one that works at once or until it is used.
std::string GetCardTimeString(const CardDefinitionData& card);

std::string GetCardPackName(CardPacksEnum pack);
std::string GetCardPackHeading(CardPacksEnum pack);
std::string GetCardPackDescription(CardPacksEnum pack);
/// The account server's word for a kind of pack, letter for letter. None for any other.
CardPacksEnum GetCardPackEnumFromProfileSystemNameIdent(std::string_view ident);
