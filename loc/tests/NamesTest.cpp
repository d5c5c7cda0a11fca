#include "base/Resources.h"
#include "base/Settings.h"
#include "loc/BuildingTexts.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/ResearchTexts.h"
#include "model/rules/RuleTables.h"

#include <gtest/gtest.h>

// A name that the table lacks comes back as its key: no value that players meet may do that.
TEST(Names, AreWrittenForAllThatPlayersMeet)
{
    MemorySettings settings;
    LocalizationManager::loadLocalizations(Resources(Resources::defaultFolder()), settings);
    ASSERT_EQ(loadRules(), "");

    const auto expectWritten = [](const std::string& text, std::string_view of) {
        EXPECT_EQ(text.find("/key_"), std::string::npos) << of << ": " << text;
    };
    for (const auto& [name, value] : enumNames<buildingTypes>().entries()) {
        expectWritten(getBuildingName(buildingTypes(value)), name);
        for (const int level : {0, 1}) expectWritten(getBuildingInformation(buildingTypes(value), level), name);
    }
    for (const auto& [name, value] : enumNames<Commodities>().entries())
        expectWritten(getCommodityNameLocalized(Commodities(value)), name);
    for (const auto& [name, value] : enumNames<Researches>().entries()) {
        expectWritten(getResearchName(Researches(value)), name);
        for (const int level : {0, 1}) expectWritten(getResearchDescription(Researches(value), level), name);
    }

    EXPECT_EQ(getBuildingName(buildingTypes::Forum_50), getBuildingName(buildingTypes::Forum));
    EXPECT_EQ(getBuildingName(buildingTypes(137)), "MISSING NAME KEY FOR BUILDING TYPE: 137");
    EXPECT_EQ(getCommodityNameNonLocalized(Commodities::Exotic_plants), "Exotic_plants");
    EXPECT_EQ(getResearchName(Researches::Explorers_CarryCapacity), "MISSING RESEARCH KEY: Explorers_CarryCapacity");
    EXPECT_EQ(GetResearchNameForResearchImage(Researches::Exotic_plants_Warehouse_storage),
              "ExoticPlants_Forum_Storage");
    EXPECT_EQ(fill("{{{0}}} of {1} {2}", {"3", "5"}), "{3} of 5 {2}");
}
