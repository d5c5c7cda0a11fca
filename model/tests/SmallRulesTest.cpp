/*
 * Checks small independent rules with tables of examples: names of skins, numbers packed into one
 * value, settings of the world, numbering of statistics, flags of reports and the filter for
 * offensive words. Nothing is shared between the tests, and most of their cases lie at the edges
 * of a rule.
 */
#include "model/rules/Belongings.h"
#include "model/rules/ReportEnums.h"
#include "model/rules/Skins.h"
#include "model/rules/Statistics.h"
#include "model/rules/TextFilter.h"
#include "model/rules/WorldSettings.h"

#include <gtest/gtest.h>

namespace {

TEST(Skins, haveNamesWithANumber)
{
    // A valid name has the right prefix in either case and four digits above zero. The type must
    // match too, unless any is allowed: 9999 is refused as a shield charge but accepted for
    // Unknown.
    const struct {
        const char* name;
        SkinTypes type;  // Unknown = any
        int number;      // -1 = invalid name
    } cases[] = {{"skin_ft_0012", SkinTypes::ForumToppers, 12}, {"skin_ft_0000", SkinTypes::ForumToppers, -1},
                 {"skin_ft_9999", SkinTypes::ShieldCharge, -1}, {"SKIN_FT_9999", SkinTypes::Unknown, 9999},
                 {"skin_ft_12", SkinTypes::ForumToppers, -1},   {"hat__ft_0012", SkinTypes::Unknown, -1}};
    for (const auto& [name, type, number] : cases) EXPECT_EQ(validateSkinItemString(name, type), number) << name;
}

TEST(Belongings, canContainTheNumbersOfALegionAndItsFortPlan)
{
    // The upper 32 bits hold the fort plan and the lower 32 the legion.
    TransientUserData item{.data = (int64_t{7} << 32) + 300};
    EXPECT_EQ(encodedSetupID(item), 7);
    EXPECT_EQ(encodedLegionID(item), 300);
    item.data = -1;  // all bits are set; the plan's number ignores the highest one
    EXPECT_EQ(encodedSetupID(item), INT32_MAX);
    EXPECT_EQ(encodedLegionID(item), -1);
}

TEST(WorldSettings, containTheGoalsOfEpochs)
{
    // Epochs count from 1, so epoch 2 reads the second goal, 20. Without a goal for the epoch, as
    // with an empty list, 0 or 3, the result can't be reached.
    GameSettingsDataCore settings;
    EXPECT_EQ(WorldSettings::GetGloryPerRoundForCurrentEpoch(settings), WorldSettings::kOutOfReach);
    settings.gloryPerRound = {10, 20};
    for (const auto& [epoch, glory] :
         {std::pair(0, WorldSettings::kOutOfReach), {2, 20}, {3, WorldSettings::kOutOfReach}}) {
        settings.currentEpoch = epoch;
        EXPECT_EQ(WorldSettings::GetGloryPerRoundForCurrentEpoch(settings), glory);
    }
}

TEST(WorldSettings, letCitiesYieldLessSoonAfterAnAttack)
{
    const GameSettingsDataCore settings;
    // Halfway through the 720 minutes, the yield is halfway between 10 and 90 percent. It returns
    // to 100 only when no time remains.
    for (const auto& [minutesRemaining, percent] : {std::pair(720, 10), {360, 50}, {1, 90}, {0, 100}})
        EXPECT_EQ(WorldSettings::getCityAttackCooldownPercent(settings, minutesRemaining), percent);
}

TEST(Statistics, ofAGroupAreNumberedByItem)
{
    using enum Statistics;
    // Item 7 becomes 207 in a group with numbered items, whereas a total ignores the item.
    EXPECT_EQ(toInt(getCompositeStatType(STAT_GROUP_TaxCollectedCommodities, 7)), 207);
    EXPECT_EQ(getCompositeStatType(STAT_GROUP_BarbsKilled_ALL, 7), STAT_GROUP_BarbsKilled_ALL);
}

TEST(ReportSections, haveAFlagEach)
{
    int64_t flags = 0;
    NotificationStates::setReportState(flags, ReportSections::TaxCollectors, true);
    // The section None has no flag, so asking for it gives false whatever is set.
    EXPECT_EQ(flags, 1 << 30);
    EXPECT_TRUE(NotificationStates::getFlagState(flags, NotificationStates::Flags::TaxCollectors) &&
                !NotificationStates::getReportState(flags, ReportSections::None));
}

TEST(TextFilter, hidesWordsAsAWhole)
{
    // A star in a pattern stands for any number of letters, even none, and a question mark for
    // exactly one. Patterns cover whole words, so "toga" leaves "togas" alone.
    const Censor censor({"toga", "ВЁДРО", "vas*", "*ovis*", "l?na", "in medias res"});
    const std::pair<const char*, const char*> cases[] = {
        {"My Toga, your TOGA!", "My ****, your ****!"},
        {"togas autotoga", "togas autotoga"},
        {"ведро вёдро", "ведро *****"},
        {"vase vas invas", "**** *** invas"},
        {"Bosoviszzz there", "Bos******* there"},
        {"luna lina lna", "**** **** lna"},
        {"go in medias res now", "go ************* now"},
        {"", ""},
        {"\xFF ok \xE2", "\xFF ok \xE2"},
    };
    // One star replaces each character, not each byte: the five Cyrillic letters give five stars.
    // What a leading wildcard matched stays readable, as in "Bos*******", and invalid UTF-8 passes
    // unchanged.
    for (const auto& [text, censored] : cases) EXPECT_EQ(censor.CensorText(text), censored);
    EXPECT_TRUE(ProfanityDetectedInString("What the FUCK"));
    // Ordinary names and phrases in other languages must not trigger the built-in list.
    for (const char* harmless : {"Lucius Aelius Sejanus", "Unidos con Roma", "Tant pis pour nous", "Mona"})
        EXPECT_FALSE(ProfanityDetectedInString(harmless)) << harmless;
}

}
