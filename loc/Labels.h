#pragma once

#include "loc/Numbers.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/ReportEnums.h"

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

/// The number that a suburb has for the player. IDs begin at 0, the player's numbers at "I".
std::string suburbNumeral(int32_t cityID);

/// Returns a region's name, "Inner Empire"; empty for none.
std::string ConvertProvinceZoneToName(ProvinceZones region);
/// Returns the title of reports of this type.
std::string FormatReportString(ReportTypes type);
