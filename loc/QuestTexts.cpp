/*
 * Finds the title and description of a quest stage, and the names of quest branches and types. The
 * key of a stage text is built from the name of the stage and an ending, then passed once through
 * a table of shared texts, because many stages differ just in a number and use the same text. That
 * table is written in a compact form and expanded into a map at the first lookup. Stages that
 * aren't in it use the key built from their own name.
 */
#include "loc/QuestTexts.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "loc/texts/General.h"

#include <unordered_map>

namespace {

// Keys of texts, and the keys that use the same text, all without "key_". "Place_Well_#_title 4 5" stands for
// Place_Well_4_title and Place_Well_5_title, and "2-9" for the numbers from 2 to 9.
// clang-format off
constexpr struct {
    // The text that is displayed. It is written out in full with its ending, because a title may
    // borrow a description: Recruit_Tax_Collector_title uses Recruit_Tax_Collector_descr.
    const char* key;
    // Words separated by single spaces. A number belongs to the last name before it, so the order
    // of the words matters: in "A_# 5 B_# 2-4" the 5 belongs to A_# and the range to B_#.
    const char* alsoFor;
} kSharedTexts[] = {
    {"Centre_Building_Donation_10_descr", "Centre_Building_Donation_#_descr 2-9"},
    {"Centre_Building_Donation_1_title",
     "Centre_Building_Donation_#_title 2-10 Centre_Building_Donation_Wood_1_title Centre_Building_Donation_title"},
    {"Centre_Building_Upgrade_100_title", "Centre_Building_Upgrade_#_title 1-5 10 50 200 500"},
    {"Collected_Commodities_Any_1_descr", "Collected_Commodities_Any_#_descr 2 3"},
    {"Collected_Commodities_Any_1_title", "Collected_Commodities_Any_#_title 2 3"},
    {"Commodities_Exported_1_title", "Commodities_Exported_#_title 2-6"},
    {"Commodities_Imported_1_title", "Commodities_Imported_#_title 2 3"},
    {"Destroy_Barb_Huts", "Destroy_Barb_Huts_#_descr 75000 100000 200000 300000 400000 500000 750000 900000 1000000"},
    {"Destroy_Barb_Huts_1000000_descr",
     "Destroy_Barb_Huts_#_title 2-6 10 15 20 25 30 50 75 80 100 150 250 300 400 500 1000 2000 5000 75000 100000 "
     "200000 300000 400000 500000 750000 900000 1000000 Destroy_Level24_Barb_Huts_#_title 1 50 100 "
     "Destroy_Level36_Barb_Huts_#_title 1 50 100 Destroy_Level3_Barb_Huts_#_title 1 2 "
     "Destroy_Level4_Barb_Huts_#_title 1 2 Destroy_Level5_Barb_Huts_1_title"},
    {"IPs_To_Town_1_title", "IPs_To_Town_#_title 2-7"},
    {"IPs_To_Village_1_title", "IPs_To_Village_#_title 2-7"},
    {"Own_City_In_Province_1_title", "Own_City_In_Province_#_title 2 3"},
    {"Own_Num_Cities_1_title", "Own_Num_Cities_2_title"},
    {"Place_House_2_title", "Place_House_#_title 3-6"},
    {"Place_Shrine_1_1_descr", "Place_Shrine_1_3_descr"},
    {"Place_Shrine_1_1_title", "Place_Shrine_1_3_title"},
    {"Place_Taverna_1_title", "Place_Taverna_2_title"},
    {"Place_Timber_Yard_1_title", "Place_Timber_Yard_2_title"},
    {"Place_Well_3_title", "Place_Well_#_title 4 5"},
    {"Play_Card_Category_1_title", "Play_Card_Category_#_title 2-4 Play_Num_Cards_Production_Rate_Boost_#_title 3 5"},
    {"Rank_Up_1000_descr", "Rank_Up_#_descr 500 2000"},
    {"Rank_Up_1000_title", "Rank_Up_#_title 3-15 25 50 75 100 200 500 2000"},
    {"Recruit_Tax_Collector_descr", "Recruit_Tax_Collector_title"},
    {"Research_BasicFurniture_Warehouse_storage_1_title", "Research_BasicFurniture_Warehouse_storage_2_title"},
    {"Research_City_Fort_Points_10_title", "Research_City_Fort_Points_#_title 1-3 5 20 30"},
    {"Research_Coin_Cap_2_title", "Research_Coin_Cap_#_title 3-6"},
    {"Research_Explorers_MaxPerCity_1_title", "Research_Explorers_Speed_#_title 2-4"},
    {"Research_FireTowers_10_title", "Research_FireTowers_1_title"},
    {"Research_Firepots_10_title", "Research_Firepots_1_title"},
    {"Research_Imperial_Points_Cap_1_descr", "Research_Imperial_Points_Cap_#_title 1-8"},
    {"Research_Import_Commission_1_descr", "Research_Import_Commission_2_descr"},
    {"Research_Import_Commission_1_title", "Research_Import_Commission_2_title"},
    {"Research_Legion_Fort_Points_10_title", "Research_Legion_Fort_Points_#_title 1-3 5 20 30"},
    {"Research_Maximum_Houses_2_title", "Research_Maximum_Houses_#_title 3-6"},
    {"Research_Number_Of_Formations_In_A_Legion_1_descr",
     "Research_Number_Of_Formations_In_A_Legion_#_descr 2-5 Research_Number_Of_Formations_In_A_Legion_#_title 1-5"},
    {"Research_Onager_10_title", "Research_Onager_1_title"},
    {"Research_Scorpio_10_title", "Research_Scorpio_1_title"},
    {"Research_Shrine_1_Num_Place_1_descr", "Research_Shrine_1_Num_Place_3_descr"},
    {"Research_Shrine_1_Num_Place_1_title", "Research_Shrine_1_Num_Place_3_title"},
    {"Research_Stake_Traps_10_title", "Research_Stake_Traps_1_title"},
    {"Research_Stone_Production_1_title", "Research_Stone_Production_2_title"},
    {"Research_TacticalPower_ArrowVolley_2_title", "Research_TacticalPower_ArrowVolley_3_title"},
    {"Research_TacticalPower_Deploy_15_title", "Research_TacticalPower_Deploy_#_title 2-5 25 30"},
    {"Research_TacticalPower_Heal_10_title", "Research_TacticalPower_Heal_1_title"},
    {"Research_TacticalPower_Rally_1_title", "Research_TacticalPower_Rally_#_title 2 3"},
    {"Research_TacticalPower_Sabotage_10_title", "Research_TacticalPower_Sabotage_#_title 1 5"},
    {"Research_Taverna_Num_Place_1_descr", "Research_Taverna_Num_Place_#_title 1 2"},
    {"Research_Towers_10_title", "Research_Towers_1_title"},
    {"Research_Troop_Captain_2_title", "Research_Troop_Captain_#_title 3 5"},
    {"Research_Troop_LightCavalry_1_title", "Research_Troop_LightCavalry_5_title"},
    {"Research_Troop_LightInfantry_10_title", "Research_Troop_LightInfantry_#_title 1 5"},
    {"Research_Troop_Rabble_2_title", "Research_Troop_Rabble_3_title"},
    {"Research_Troop_RangedArcher_3_title", "Research_Troop_RangedArcher_1_title"},
    {"Research_Troop_RangedVelite_1_title", "Research_Troop_RangedVelite_5_title"},
    {"Research_Troop_Sapper_10_title", "Research_Troop_Sapper_5_title"},
    {"Research_Walls_10_title", "Research_Walls_#_title 1 5 20 30"},
    {"Research_Wood_Warehouse_storage_2_title", "Research_Wood_Warehouse_storage_#_title 3 4"},
    {"Sell_Fish_To_City_1_title", "Sell_Goods_To_City_2_title Sell_Goods_To_City_title"},
    {"Tactics_Heal_1_title",
     "Tactics_Catapult_1_title Tactics_Heal_2_title Tactics_Rally_1_title Tactics_Sabotage_1_title"},
    {"Tax_Collected_Commodities_Any_1500_title", "Tax_Collected_Commodities_Any_#_title 2000 3000"},
    {"Tax_Collected_Commodities_Water_200_title", "Tax_Collected_Commodities_Water_80_title"},
    {"Tax_Collected_Commodities_Wood_100_title", "Tax_Collected_Commodities_Wood_#_title 200 300"},
    {"Upgrade_2_ClayPit_To_Level_10_title",
     "Upgrade_2_ClayPit_To_Level_#_title 5 20 30 Upgrade_ClayPit_To_Level_#_title 2-4"},
    {"Upgrade_2_Fish_Farm_2_title", "Upgrade_2_Fish_Farm_3_title Upgrade_3_Fish_Farm_#_title 4-7"},
    {"Upgrade_2_Timber_Yard_To_Level_5_title", "Upgrade_Timber_Yard_To_Level_#_title 3 5"},
    {"Upgrade_2_Timber_Yard_To_Level_6_title",
     "Upgrade_2_Timber_Yard_To_Level_#_title 7-9 Upgrade_3_Timber_Yard_To_Level_10_title "
     "Upgrade_5_Timber_Yard_To_Level_#_title 20 30"},
    {"Upgrade_3_House_To_Level_23_title",
     "Upgrade_2_House_To_Level_6_title Upgrade_3_House_To_Level_#_title 6 8 31 57 "
     "Upgrade_4_House_To_Level_#_title 8-10"},
    {"Upgrade_3_Well_To_Level_3_title", "Upgrade_3_Well_To_Level_#_title 4 5 Upgrade_4_Well_To_Level_5_title"},
    {"Upgrade_Forum_To_Level_10_title", "Upgrade_Forum_To_Level_#_title 3-9 15 20 25 30 40 50"},
    {"Upgrade_FurnitureMakers_To_Level_2_title", "Upgrade_FurnitureMakers_To_Level_#_title 3-5"},
    {"Upgrade_House_To_Level_10_title", "Upgrade_House_To_Level_#_title 6-9 11-15 20 30 40 50 60"},
    {"Upgrade_IronMine_To_Level_10_title", "Upgrade_IronMine_To_Level_#_title 5 20 30 40 50"},
    {"Upgrade_Stone_Quarry_To_Level_3_title", "Upgrade_Stone_Quarry_To_Level_#_title 4-7"},
    {"Upgrade_VegFarm_To_Level_2_title", "Upgrade_VegFarm_To_Level_#_title 3-5"},
};
// clang-format on

std::unordered_map<std::string, std::string> readSharedTexts()
{
    // Maps each key that has no text of its own to the key whose text it uses. Both sides include
    // "key_". If a key were listed twice, the later entry would win.
    std::unordered_map<std::string, std::string> shared;
    for (const auto& [key, alsoFor] : kSharedTexts) {
        const std::string target = std::string("key_") + key;
        // The last name that was read. It must outlive the inner loop's single steps, since the
        // numbers after it refer to it, but it starts empty for each entry of the table.
        std::string pattern;
        for (const std::string_view word : split(alsoFor, ' ')) {
            // A single number such as "5" gives one part, which is then both front and back. The
            // names in the table contain no minus sign, so they remain whole.
            const std::vector<std::string_view> range = split(word, '-');
            // Tells names from numbers: the names in the table begin with a letter and therefore
            // give no number. A name that begins with a digit could be mistaken for one.
            const auto first = numberIn<int>(range.front());
            if (!first) {
                pattern = "key_" + std::string(word);
                // A name without "#" is already a complete key and is entered at once. One with
                // "#" is just remembered until its numbers follow; without any numbers it would
                // have no effect.
                if (pattern.find('#') == pattern.npos) shared[pattern] = target;
                continue;
            }
            // For "2-9" this is 9, and the loop below enters eight keys. For "5" it is 5 again, so
            // the loop runs once.
            const int last = numberIn<int>(range.back()).value_or(*first);
            // Example: "Place_Well_#_title 4 5" enters key_Place_Well_4_title and then
            // key_Place_Well_5_title, both with the target key_Place_Well_3_title. The last number
            // is included.
            for (int number = *first; number <= last; ++number)
                shared[replaced(pattern, "#", std::to_string(number))] = target;
        }
    }
    return shared;
}

/// Returns the key of the text to use. Must not be applied twice: Destroy_Barb_Huts_2_title becomes
/// Destroy_Barb_Huts_1000000_descr, which would become Destroy_Barb_Huts.
std::string replaceQuestTextDups(std::string key)
{
    // Built at the first call and kept until the program ends, so the table is expanded just once.
    static const auto kShared = readSharedTexts();
    // The key is also the default value, so a key that isn't shared comes back unchanged.
    return valueFor(kShared, key, key);
}

}

std::string getQuestTitleKey(Quest_Stage_Name questStage)
{
    // Example: a stage named Place_Well_4 gives "key_Place_Well_4_title", which is replaced by
    // "key_Place_Well_3_title". The result has no section yet; the functions that fetch the text
    // put "Quests/" before it.
    return replaceQuestTextDups("key_" + wordOf(questStage) + "_title");
}

std::string getQuestDescriptionKey(Quest_Stage_Name questStage)
{
    // Titles and descriptions are shared independently: Place_Well_4 borrows its title, but its
    // description keeps its own key, because the table lists none for it.
    return replaceQuestTextDups("key_" + wordOf(questStage) + "_descr");
}

std::string getQuestTitleLocalized(Quest_Stage_Name questStage)
{
    // There is no replacement for an empty title, unlike for descriptions. A key that isn't in the
    // tables is displayed itself.
    return LocalizationManager::GetTranslation("Quests/" + getQuestTitleKey(questStage));
}

std::string getQuestDescriptionLocalized(Quest_Stage_Name questStage)
{
    const std::string text = LocalizationManager::GetTranslation("Quests/" + getQuestDescriptionKey(questStage));
    // Names the stage, not the key, so that the stage can be identified even if its text is
    // shared. This happens if the key exists but its text is empty in the chosen language and in
    // English; an unknown key comes back as the key and isn't empty.
    return text.empty() ? "MISSING QUEST DESCRIPTION KEY: " + wordOf(questStage) : text;
}

std::string getQuestBranchLocalized(Quest_Branches qBranch)
{
    switch (qBranch) {
    case Quest_Branches::Build: return Loc::General::key_QuestBranchBuildQuests();
    case Quest_Branches::Combat: return Loc::General::key_QuestBranchCombatQuests();
    case Quest_Branches::Misc: return Loc::General::key_QuestBranchMiscQuests();
    // Reached by every value without a case above. wordOf supplies its name, or its number if it
    // has none, so the message tells which value lacks a text.
    default: return "MISSING QUEST BRANCH KEY: " + wordOf(qBranch);
    }
}

// Unused part of the agreed interface:

std::string getQuestTypeLocalized(Quest_Type qType)
{
    // Types have their own section and don't go through the shared texts. As with descriptions,
    // the message below appears for an empty text, not for an unknown key.
    const std::string text = LocalizationManager::GetTranslation("Quest_Types/key_" + wordOf(qType));
    return text.empty() ? "MISSING QUEST TYPE KEY: " + wordOf(qType) : text;
}
