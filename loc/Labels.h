#pragma once

#include "model/rules/EmpireMapEnums.h"

#include <string>

/// "Status:", with a space before the colon in French.
std::string withColon(const std::string& label);
/// "Level 4"
std::string levelText(int level);
/// "Rank 12"
std::string rankText(int rank);

/// Returns a region's name, "Inner Empire"; empty for none.
std::string ConvertProvinceZoneToName(ProvinceZones region);
