/*
 * Checks that what players can read has a real text behind it: names of buildings, quests, gods
 * and troops, and the sentences that explain refusals. Most tests walk through the entries of an
 * enum, call the lookup for each and search the result for traces of a raw key. Others compare
 * chosen values with exact texts. Each test that needs texts loads them first, and those that read
 * rule tables also call loadRules, whose empty result means success. The current language is
 * shared by all tests, so one that changes it has to finish in English.
 */
#include "base/Resources.h"
#include "base/Settings.h"
#include "loc/ArmyTexts.h"
#include "loc/BuildingTexts.h"
#include "loc/ConquestTexts.h"
#include "loc/ErrorTexts.h"
#include "loc/GodTexts.h"
#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/QuestTexts.h"
#include "loc/Refusals.h"
#include "loc/ResearchTexts.h"
#include "loc/TopperTexts.h"
#include "loc/TroopStatTexts.h"
#include "loc/tests/LoadTexts.h"
#include "model/city/Docks.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/Player.h"
#include "model/rules/QuestScript.h"
#include "model/rules/Reports.h"
#include "model/rules/RuleTables.h"
#include "model/rules/TextFilter.h"
#include "model/rules/Troops.h"

#include <gmock/gmock.h>

namespace {

std::string text(const std::string& key) { return LocalizationManager::GetTranslation(key); }

/// Some quests use a description as their title, so it must be short.
TEST(Names, questTitlesFitOnALine)
{
    // The limit is the same for every language, whereas the check of the text tables lets
    // translations be a third longer. A title of 40 UTF-16 units could pass there and would fail
    // here.
    constexpr int kCharactersOfLine = 36;
    loadTexts();
    ASSERT_EQ(loadRules(), "");
    MemorySettings settings;
    // The condition compares before it decrements, so the body sees NUMLANGS - 1 down to 0.
    // Counting upwards would leave the last language selected for the tests that follow.
    for (int offset = LocRecord::NUMLANGS; offset-- > 0;) {  // English is the last one, which the other tests expect
        const std::string language = LocRecord::getLangForOffset(offset);
        LocalizationManager::SetLanguageToX(settings, language);
        for (const Quest_Branches branch : kQuestBranches)
            for (const QuestItem& quest : getQuestBranch(branch)) {
                if (quest.isMarker()) continue;
                const std::string title = getQuestTitleLocalized(quest.stageName);
                EXPECT_LE(countUtf16Units(title), kCharactersOfLine) << language << ": " << title;
            }
    }
}

/// Missing names are returned as their keys. This must not happen for any value that players can see.
TEST(Names, existForAllVisibleValues)
{
    loadTexts();
    ASSERT_EQ(loadRules(), "");

    // A failed lookup returns its key, such as "Quests/key_4000_title", so "/key_" in a result
    // reveals a missing text. The second argument only names the value in the failure message.
    const auto expectTranslated = [](const std::string& text, std::string_view value) {
        EXPECT_THAT(text, testing::Not(testing::HasSubstr("/key_"))) << value;
    };
    // Walking through the enum's entries means that a new enumerator is checked without a change
    // here, and fails until the tables have its texts.
    for (const auto& [name, value] : enumNames<buildingTypes>().entries()) {
        expectTranslated(getBuildingName(buildingTypes(value)), name);
        for (const int level : {0, 1}) expectTranslated(getBuildingInformation(buildingTypes(value), level), name);
    }
    for (const auto& [name, value] : enumNames<Commodities>().entries())
        expectTranslated(getCommodityNameLocalized(Commodities(value)), name);
    for (const auto& [name, value] : enumNames<Researches>().entries()) {
        expectTranslated(getResearchName(Researches(value)), name);
        for (const int level : {0, 1}) expectTranslated(getResearchDescription(Researches(value), level), name);
    }
    for (const Quest_Branches branch : kQuestBranches)
        for (const QuestItem& quest : getQuestBranch(branch)) {
            if (quest.isMarker()) continue;
            expectTranslated(getQuestTitleLocalized(quest.stageName), nameOf(quest.stageName));
            expectTranslated(getQuestDescriptionLocalized(quest.stageName), nameOf(quest.stageName));
        }
    for (const auto& [name, value] : enumNames<ForumTopperIDs>().entries()) {
        expectTranslated(GetTopperName(ForumTopperIDs(value)), name);
        expectTranslated(GetTopperDescription(ForumTopperIDs(value)), name);
    }
    for (const SenateGods god : kAllGods) {
        // The functions are called through pointers in one list, so another one can join only if
        // it has the same signature.
        for (const auto lookup :
             {getHouseNameShort, getHouseGodNameShort, getHouseNameShortVerbose, getHouseNameFull, getHouseNameVerbose,
              getHouseDeactivateGodString, GetGodSmallDescription, GetUnlockSenateGodResearchString})
            expectTranslated(lookup(god), nameOf(god));
        // The third argument stays at Princeps here. It matters too: with Deputy, a HouseDux gets
        // the text of a member, which haveTheRightKeys checks.
        for (const auto position :
             {AlliancePositions::Member, AlliancePositions::HouseDux, AlliancePositions::HouseDuxDeputy})
            expectTranslated(getHouseNameMember(god, position, AlliancePositions::Princeps), nameOf(god));
    }
    // From here to the placement errors the enumerator's name is itself part of the key. Renaming
    // an enumerator therefore requires renaming its row in the tables.
    for (const auto& [name, value] : enumNames<AlliancePositions>().entries())
        expectTranslated(text("General/key_" + std::string(name)), name);
    // Values that isReport rejects need no text under "Reports/".
    for (const auto& [name, value] : enumNames<ReportTypes>().entries())
        if (isReport(ReportTypes(value))) expectTranslated(text("Reports/key_" + std::string(name)), name);
    for (const auto& [name, value] : enumNames<PlacementErrors>().entries())
        if (value != 0) expectTranslated(text("Error/key_" + std::string(name)), name);
    // Powers are counted from 1, and NUM_POWERS is the end of the range, not a power.
    for (int power = 1; power < toInt(eTacticalPowers::NUM_POWERS); ++power)
        expectTranslated(GetLocalizedPower(eTacticalPowers(power)), nameOf(eTacticalPowers(power)));
    // Only Roman troops have these lines. Empty parameters are enough, because only the presence
    // of the text is checked; the numbers filled into it are compared in haveTheRightKeys.
    for (const auto& [name, value] : enumNames<eTroopType>().entries())
        for (const auto line :
             {TroopStatTypes::strengths, TroopStatTypes::weaknesses, TroopStatTypes::specialAbilities})
            if (name.starts_with("roman"))
                expectTranslated(GetTroopStatValueLocalized(eTroopType(value), line, {}), name);
    for (const auto& [name, value] : enumNames<eTroopType>().entries()) {
        expectTranslated(GetTroopNameLocalized(eTroopType(value)), name);
        if (name.starts_with("roman")) expectTranslated(GetTroopDescriptionLocalized(eTroopType(value)), name);
    }
    for (const auto& [name, value] : enumNames<eEntType>().entries())
        if (value != 0) expectTranslated(GetTroopTypeLocalized(eEntType(value)), name);
    // Legions, numbers and places are counted from 1, but the brackets of houses and the docks
    // below from 0.
    for (int number = 1; number <= 10; ++number) {
        expectTranslated(GetLegionName(number), "legions");
        expectTranslated(GetNumberStringFromNumber(number), "numbers");
        expectTranslated(GetWhichFinishedX(number), "places");
    }
    for (int number = 0; number < kNumHouseBrackets; ++number)
        expectTranslated(GetHousingBracketName(number), "sizes of houses");
    for (int number = 0; number < kNumDocks; ++number) expectTranslated(GetDockNameString(number), "docks");
}

TEST(Markup, fillKeepsDoubleBracesAndPlaceholdersWithoutValue)
{
    // Doubled braces become single ones around the value, so "{{{0}}}" gives "{3}". {1} takes the
    // second value, and {2} stays as it is because only two values are passed.
    EXPECT_EQ(fill("{{{0}}} of {1} {2}", {"3", "5"}), "{3} of 5 {2}");
}

/// Texts whose key differs from the name of the value, is shared, or is missing on purpose.
TEST(Names, haveTheRightKeys)
{
    loadTexts();
    ASSERT_EQ(loadRules(), "");
    using enum Quest_Stage_Name;
    // The lookups run while this array is built, so texts and rules must be loaded before it.
    // Several rows cast numbers that have no enumerator, such as topper 1025, to pin down what is
    // returned instead of a name. Expected values that come from text() hold for any wording in
    // the tables; the literal ones fix the wording or the key itself.
    const std::pair<std::string, std::string> cases[] = {
        {getBuildingName(buildingTypes::Forum_50), getBuildingName(buildingTypes::Forum)},
        {getBuildingName(buildingTypes(137)), "MISSING NAME KEY FOR BUILDING TYPE: 137"},
        {getCommodityNameNonLocalized(Commodities::Exotic_plants), "Exotic_plants"},
        {getResearchName(Researches::Explorers_CarryCapacity), "MISSING RESEARCH KEY: Explorers_CarryCapacity"},
        {GetResearchNameForResearchImage(Researches::Exotic_plants_Warehouse_storage), "ExoticPlants_Forum_Storage"},
        {getQuestTitleKey(Rank_Up_3), "key_Rank_Up_1000_title"},
        {getQuestDescriptionKey(Rank_Up_3), "key_Rank_Up_3_descr"},
        {getQuestTitleKey(Destroy_Barb_Huts_1000000), "key_Destroy_Barb_Huts_1000000_descr"},  // isn't replaced again
        {getQuestDescriptionKey(Destroy_Barb_Huts_1000000), "key_Destroy_Barb_Huts"},
        {getQuestTitleKey(Centre_Building_Donation_9), "key_Centre_Building_Donation_1_title"},
        {getQuestTitleKey(Research_Troop_RangedArcher_5), "key_Research_Troop_RangedArcher_5_title"},
        {getQuestTitleLocalized(Quest_Stage_Name(4000)), "Quests/key_4000_title"},
        {getQuestBranchLocalized(Quest_Branches::none), "MISSING QUEST BRANCH KEY: none"},
        {GetTopperName(ForumTopperIDs::stoneWorld3), text("Toppers/key_StoneWorld3Name")},
        {GetTopperName(ForumTopperIDs::stoneWorld4), text("Toppers/key_StoneWorld4Name")},
        {GetTopperDescription(ForumTopperIDs::bronzeWorld1), text("Toppers/key_BronzeWorldDescription")},
        {GetTopperName(ForumTopperIDs(1025)), "MISSING NAME FOR 1025"},
        {getHouseNameFull(SenateGods::none), text("General/key_Unaligned")},
        {getHouseNameFull(SenateGods(8)), ""},
        {getHouseNameMember(SenateGods::Mars, AlliancePositions::HouseDux, AlliancePositions::Deputy),
         text("GodHouseNames/key_HouseOfMarsMember")},
        {getHouseNameMember(SenateGods::Mars, AlliancePositions::HouseDuxDeputy, AlliancePositions::Princeps),
         text("GodHouseNames/key_HouseOfMarsOfficialis")},
        {getCityAttackTypeExplanation(CityAttackPrizeTypes::Raze), text("General/key_ExileExplanation")},
        {getCityAttackTypeLocalized(CityAttackPrizeTypes::CaptureBuilding_3),
         "MISSING CityAttackTypes KEY: CaptureBuilding_3"},
        {GetStrongholdStateStatusString(strongholdState::dominated),
         "<b>Status:</b> <color=#F90>Dominated</color=#F90>"},
        {GetStrongholdStateNOSTATUSString(strongholdState::none, true), "UNKNOWN STRONGHOLD STATE (none)"},
        {GetLocalizedCityLostReason(CityLostReasons(7)), "7"},
        {GetTroopStatValueLocalized(eTroopType::romanlegionary, TroopStatTypes::specialAbilities, {}),
         text("Battles/key_LegionaryAbilitiesValue") + " – 40s"},
        {GetTroopStatValueLocalized(eTroopType::romanHeavyCav, TroopStatTypes::specialAbilities,
                                    {.damage = 2.5f, .chargeBonus = 3}),
         fill(text("Battles/key_HeavyCavalryAbilitiesValue"), {"450"})},
        {GetHousingBracketName(6), "MISSING_HOUSING_BRACKET_6"},
        {GetDockNameString(4), ""},
        {GetErrorString(5, false), "INVALID_SESSION"},
        {GetErrorString(5, true), "Error 5:\nINVALID_SESSION"},
        {GetErrorString(5207, true), text("Error/key_PLAY_CARD__NO_BUILDING_TO_COMPLETE")},
    };
    for (const auto& [found, expected] : cases) EXPECT_EQ(found, expected);
}

// Goes through all error codes and then through single cases: shared texts, figures, messages from
// the server and advice about limits.
TEST(Refusals, areSentences)
{
    loadTexts();
    for (const auto& [name, value] : enumNames<ErrorCodes>().entries()) {
        const std::string sentence = explainRefusal(ErrorCodes(value));
        // A general sentence ends with the number of its code instead of a full stop, so code 77
        // would end with "77".
        const bool isGeneralSentence = sentence.ends_with(std::to_string(value));  // for codes without a text
        EXPECT_TRUE(sentence.ends_with('.') || isGeneralSentence) << name << ": " << sentence;
        // An underscore would mean that the name of an enumerator or a key got into the sentence.
        EXPECT_THAT(sentence, testing::Not(testing::HasSubstr("_"))) << name;
    }
    using enum ErrorCodes;
    // Both codes say that points are lacking and share a text. The two codes for lack of space
    // below mean different things, so their texts must differ.
    EXPECT_EQ(explainRefusal(ERROR_CODE_DO_BATTLE__NOT_ENOUGH_COMMAND_POINTS),
              explainRefusal(ERROR_CODE_CREATE_WORKER_COMMAND__NOT_ENOUGH_POINTS));
    EXPECT_NE(explainRefusal(ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE), explainRefusal(ERROR_CODE_WHARF_TRADE__NO_SPACE));
    // Times in refusals have at most two units, joined by a no-break space so that a line can't
    // end between them. 4h 12min 5s loses its seconds, and 4h 5s becomes "4h 0m" because the zero
    // minutes still count as the second unit.
    const struct {
        int64_t seconds;
        const char* time;
    } times[] = {
        {(4h + 12min + 5s) / 1s, "4h\u00a012m"}, {(4h + 5s) / 1s, "4h\u00a00m"}, {65, "1m\u00a05s"}, {1, "1s"}};
    for (const auto& [seconds, time] : times)
        EXPECT_EQ(explain(ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING, {{Figure::Form::Time, seconds}}),
                  std::string("This legion is still on the march. It arrives in ") + time + ".");
    // Without the figure the sentence can't name a time, so the general explanation is used.
    EXPECT_EQ(explain(ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING, {}),
              explainRefusal(ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING));
    EXPECT_NE(explainRefusal(ERROR_CODE_FEATURE_UNAVAILABLE), GetErrorString(6, false))
        << "6 has another meaning on the account server";
    // For a code without a text of its own, the message passed along is shown. For a known code it
    // is ignored, as the last check of this test shows with "NO_POWER".
    EXPECT_EQ(explainRefusal(ErrorCodes(77), "The cook is ill."), "The cook is ill.");
    for (const int32_t code : {202, 207, 208})  // account servers refuse to open a daily card's place with these
        EXPECT_THAT(explainWithoutCode({.error_code = code}), testing::EndsWith(".")) << code;

    // The player can hold 3 imperial points. A price of 5 can't be reached by waiting, so advice
    // to raise the limit is due; a price of 3 just fits and gets none.
    Player player;
    player.imperialPointsCap = player.imperialPointsBase = 3;
    // The last row has a high price too, but its refusal isn't about a resource, so no advice may
    // appear. Only the first row spells out std::tuple, which sets the type for the others.
    for (const auto& [refusal, price, isAboveLimit] : {std::tuple(ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_IP, 5, true),
                                                       {ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_IP, 3, false},
                                                       {ERROR_CODE_MAKE_EXPLORER__NOT_ENOUGH_COIN, 4000, true},
                                                       {ERROR_CODE_MAKE_EXPLORER__NOT_ENOUGH_COIN, 100, false},
                                                       {ERROR_CODE_SENATE__NO_POWER, 4000, false}})
        EXPECT_EQ(!adviseToRaiseLimit(refusal, player, price).empty(), isAboveLimit) << price;
    EXPECT_EQ(explainRefusal(ERROR_CODE_SENATE__NO_POWER, "NO_POWER"), explainRefusal(ERROR_CODE_SENATE__NO_POWER));
}

}
