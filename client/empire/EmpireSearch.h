#pragma once

#include "client/ClientEnums.h"

#include <cstdint>
#include <string>
#include <vector>

class EmpireVillages;
class PlayerNames;

struct EmpireMapSearchResult {
    int x = -1, y = -1;      // on the map; -1 for a player
    std::string textString;  // his or its name
    int64_t iD = -1;         // place, player or province
    SearchResultType sResultType = SearchResultType::none;
};

/// Numbers within names count as such: "Legio 2" comes before "Legio 10".
bool comesBefore(const std::string& name, const std::string& other);

/// Places, provinces and known players whose name holds the text, in any case; digits look for ids. First what is so
/// called, then what begins so. At most 40.
std::vector<EmpireMapSearchResult> searchEmpire(const EmpireVillages& empire, const PlayerNames& names,
                                                const std::string& text);
