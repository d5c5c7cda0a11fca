/*
 * Checks that battle reports survive the way from text to Report_Battle and back, that damaged
 * texts are refused, that older versions can still be read, and that report types fall into the
 * right section. The battle tests start from kSmall and swap parts of it with replaced(), so an
 * edit of kSmall must keep the parts that they search for.
 */
#include "base/Texts.h"
#include "model/records/BattleReport.h"
#include "model/rules/Reports.h"

#include <gmock/gmock.h>

using namespace ReportsCommonFunctions;

namespace {

/// A battle's text in the newest version. The values of each section follow its tag; lists begin with their length.
const std::string kSmall =
    "VER:16:CFS:2:2,4:6,4:TACT:1:4,-1,0,6558,37627,0:ATTRES:2:0:4:SETDATA:3:0,0,255,:ATTCARDS:0::"
    "DEFCARDS:1:12,:MISC:189.5:0:0:3:1:0:-1:0:-1:0:0:0:0:0:0:0:-1:0:0:250:1:3,40,50:"
    "RPT:2,8,1,2,8,1,25,1,2,8,1,2,5,0,:FIN";

std::optional<Report_Battle> decode(const std::string& text)
{
    const Report report{.dataString = text};
    return DecodeBattleData(report);
}

TEST(BattleReport, readsWhatItHasWritten)
{
    const auto battle = decode(kSmall);
    ASSERT_TRUE(battle);
    EXPECT_EQ(battle->attackerDefs.size(), 2u);
    EXPECT_EQ(battle->tacticals.front().y, 37627);
    EXPECT_EQ(battle->armySetupData, Bytes({0, 0, 255}));
    EXPECT_EQ(battle->DenariiBattleCost, 250);
    EXPECT_EQ(battle->randomRewardFullAmounts->front(), 50);
    EXPECT_EQ(battle->endingAttackers.back().count, 5);
    EXPECT_TRUE(battle->FIXUP_ArcherDamage);
    // Demands the same text to the character, including the final commas of lists and the form of
    // 189.5.
    EXPECT_EQ(EncodeBattleData(*battle).dataString, kSmall);
}

TEST(BattleReport, rejectsDamagedTexts)
{
    // Takes every proper beginning of the text, from the empty one to the one that lacks just the
    // N of FIN.
    for (size_t length = 0; length < kSmall.size(); ++length) EXPECT_FALSE(decode(kSmall.substr(0, length))) << length;
    // In turn: a list of two with one entry and no comma after it, a negative length, two lengths
    // that the text can't fill, and an unknown tag.
    for (const auto& [part, replacement] : {std::pair("ATTCARDS:0:", "ATTCARDS:2:5"),
                                            {"SETDATA:3", "SETDATA:-1"},
                                            {"SETDATA:3", "SETDATA:2000000000"},
                                            {"CFS:2", "CFS:2000000000"},
                                            {"RPT", "RPX"}})
        EXPECT_FALSE(decode(replaced(kSmall, part, replacement))) << replacement;
    // A cohort with one number too many is left out, and a card without a number is read as 0.
    EXPECT_EQ(decode(replaced(kSmall, "2,4:", "2,4,1:"))->attackerDefs.size(), 1u);
    // The comma makes the difference to the refused text above: it opens a second entry, which is
    // empty.
    EXPECT_THAT(decode(replaced(kSmall, "ATTCARDS:0:", "ATTCARDS:2:5,"))->attackerCards, testing::ElementsAre(5, 0));
}

TEST(BattleReport, readsOlderVersions)
{
    // Has to match the values after MISC in kSmall exactly, or there is nothing to replace.
    const std::string newestResults = "189.5:0:0:3:1:0:-1:0:-1:0:0:0:0:0:0:0:-1:0:0:250:1:3,40,50";
    const auto decodeVersion = [&](const std::string& version, const std::string& results) {
        return decode(replaced(replaced(kSmall, "VER:16", "VER:" + version), newestResults, results));
    };
    // This version has 18 values instead of 22. The numbers 5 to 9 occur once each, so a value
    // read from the wrong position shows up.
    const auto version12 = decodeVersion("12", "1:2:0:3:1:0:4:99:5:6:7:8:9:0:1:-1:0:0");
    ASSERT_TRUE(version12);
    EXPECT_EQ(version12->gloryReward, -1);  // the stored 99 had another meaning before version 15
    EXPECT_EQ(version12->gloryRewardHouse, -1);
    EXPECT_EQ(version12->IPBattleCost, 0);
    EXPECT_EQ(version12->numCommoditiesPillagedReceived, 9);
    EXPECT_TRUE(version12->cityCaptured);
    // The reward has two numbers here, 3 and 40, but three in the newest version: 3, 40 and 50.
    // The full amount is the last one in both cases.
    const auto version5 = decodeVersion("5", "1:2:1:1:3,40");
    ASSERT_TRUE(version5);
    EXPECT_EQ(version5->attackingRace, eRace::Germanic);
    EXPECT_EQ(version5->defendingRace, eRace::Roman);
    EXPECT_EQ(version5->randomRewardFullAmounts->front(), 40);
}

TEST(BattleReport, readsInvalidNumbersAsZero)
{
    // The whole text has to be a number, so no 12 is taken from "12x" or " 12". The value 1e999
    // exceeds the range of a double.
    for (const char* text : {"", "x", "12x", " 12", "nan", "inf", "1e999"}) {
        EXPECT_EQ(getInt32FromString(text), 0) << text;
        EXPECT_EQ(getDoubleFromString(text), 0) << text;
    }
    EXPECT_EQ(getInt32FromString("-12"), -12);
    EXPECT_EQ(getDoubleFromString("189.5"), 189.5);
}

TEST(Reports, belongToTheSectionOfTheirNumber)
{
    using enum ReportSections;
    // Looks at both sides of the limits: attacks end at 498 and defences at 997, and the number
    // after each belongs to no section.
    for (const auto& [type, section] : {std::pair(-1, None),
                                        {0, Attacks},
                                        {498, Attacks},
                                        {499, None},
                                        {500, Defences},
                                        {997, Defences},
                                        {998, None},
                                        {3000, Research},
                                        {8001, TaxCollectors}})
        EXPECT_EQ(getReportSection(ReportTypes(type)), section) << type;
}

TEST(Reports, areVictoriesIfTheirNameSaysSo)
{
    // Goes through the names of the enum, so a new type whose name starts with Battle_Win must be
    // known to isBattleReportWin as well.
    for (const auto& [name, value] : enumNames<ReportTypes>().entries())
        EXPECT_EQ(isBattleReportWin(ReportTypes(value)), std::string_view(name).starts_with("Battle_Win")) << name;
}

}
