#pragma once

#include "loc/Numbers.h"
#include "model/rules/EmpireMapEnums.h"

#include <concepts>
#include <string>

/// "Status:", with a space before the colon in French.
std::string withColon(const std::string& label);
/// "Status: Lawless"
std::string withColon(const std::string& label, const std::string& value);
std::string withColon(const std::string& label, std::integral auto value)
{
    return withColon(label, FormatNumberToStringWithCommas(int64_t(value)));
}
/// "Level 4"
std::string levelText(int level);
/// "Rank 12"
std::string rankText(int rank);

/// Returns a region's name, "Inner Empire"; empty for none.
std::string ConvertProvinceZoneToName(ProvinceZones region);
