#pragma once

#include "client/ClientEnums.h"

#include <cstdint>
#include <string>
#include <vector>

class EmpireVillages;
class PlayerNames;

struct EmpireMapSearchResult {
    int x = -1;  // position on the map; -1 for a player
    int y = -1;
    std::string textString;  // name of the place, province or player
    int64_t iD = -1;         // ID of the place, province or player
    SearchResultType sResultType = SearchResultType::none;
};

/// Compares numbers within names by value: "Legio 2" comes before "Legio 10".
bool comesBefore(const std::string& name, const std::string& other);

/// Finds places, provinces and known players whose name contains the text, in upper or lower case. A number is searched
/// in IDs instead. Rome is also found by its name in the player's language. Exact matches come first, then names that
/// begin with the text. At most 40 results.
std::vector<EmpireMapSearchResult> searchEmpire(const EmpireVillages& empire, const PlayerNames& names,
                                                const std::string& text);
