/*
 * Joins translated words with values to form short labels such as "Level 4", and looks up the
 * names of regions and reports by keys built from their values.
 */
#include "loc/Labels.h"

#include "base/Texts.h"
#include "loc/LocalizationManager.h"
#include "loc/texts/General.h"
#include "model/rules/Reports.h"

std::string withColon(const std::string& label)
{
    // The space is a non-breaking one, so that a line never begins with the colon.
    return label + (LocalizationManager::CurrentLanguageCode() == "fr" ? "\u00a0:" : ":");
}

std::string withColon(const std::string& label, const std::string& value) { return withColon(label) + " " + value; }

std::string ConvertProvinceZoneToName(ProvinceZones region)
{
    // The number of the region is part of the key, so values outside this range must not get as
    // far as the lookup.
    return isBetween(region, ProvinceZones::region0TutorialIsland, ProvinceZones::region5Rome)
               ? LocalizationManager::GetTranslation("RegionNames/key_Region" + std::to_string(toInt(region)) + "Name")
               : "";
}

std::string FormatReportString(ReportTypes type)
{
    return LocalizationManager::GetTranslation("Reports/key_" + std::string(nameOfReport(type)));
}

std::string levelText(int level) { return Loc::General::key_Level() + " " + std::to_string(level); }

std::string suburbNumeral(int32_t cityID) { return ToRomanNumeral(cityID + 1); }

std::string rankText(int rank) { return Loc::General::key_Rank() + " " + std::to_string(rank); }
