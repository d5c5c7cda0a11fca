#include "base/Find.h"
#include "base/Resources.h"
#include "base/Texts.h"
#include "loc/LocalizationManager.h"
#include "model/rules/TextFilter.h"

#include <gmock/gmock.h>

#include <cstdio>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>

// Checks the tables as translators edit them, so that mistakes are found before a release.

namespace {

using Rows = std::vector<std::vector<std::string>>;

/// The lines of all tables in a folder without their headings, split at tabs. The first cell is "Section/tag".
Rows readRows(const std::string& folder)
{
    Rows rows;
    for (const auto& table : Resources::ofProgram().in("texts/" + folder)) {
        std::ifstream file(table);
        std::string line;
        std::getline(file, line);
        while (std::getline(file, line)) {
            line.insert(0, table.stem().string() + '/');
            const auto cells = split(line, '\t');
            rows.emplace_back(cells.begin(), cells.end());
        }
    }
    return rows;
}

/// Maps "Section/tag" to the text.
std::map<std::string, std::string> readTexts(const std::string& language)
{
    std::map<std::string, std::string> texts;
    for (const auto& row : readRows(language)) {
        if (row.size() > 2) {
            ADD_FAILURE() << language << ": a line has more than tag and text: " << row[0];
            continue;
        }
        EXPECT_TRUE(texts.emplace(row[0], row.size() == 2 ? row[1] : "").second) << language << ": twice: " << row[0];
    }
    return texts;
}

const std::regex kPlaceholder(R"(\{[^{}]+\})");  // such as "{0}"

/// Returns placeholders like "{0}", and words in braces that the game replaces.
std::set<std::string> placeholdersOf(const std::string& text)
{
    return {std::sregex_token_iterator(text.begin(), text.end(), kPlaceholder), std::sregex_token_iterator()};
}

/// Describes a mistake in the braces or the markup of a text; empty if there is none.
std::string findMistake(std::string text)
{
    text = std::regex_replace(text, kPlaceholder, "");
    if (text.find_first_of("{}") != text.npos) return "a single brace";
    std::vector<std::string> openTags;
    static const std::regex kTag(R"(<(/?)([a-z]+)[^<>]*>)");
    for (std::sregex_iterator tag(text.begin(), text.end(), kTag); tag != std::sregex_iterator(); ++tag) {
        const bool isEndTag = tag->length(1) > 0;
        const std::string name = tag->str(2);
        if (!isEndTag) openTags.push_back(name);
        else if (openTags.empty() || openTags.back() != name) return "</" + name + "> closes nothing";
        else openTags.pop_back();
    }
    if (!openTags.empty()) return "<" + openTags.back() + "> stays open";
    return std::regex_replace(text, kTag, "").find_first_of("<>") != text.npos ? "a lone < or >" : "";
}

struct MaxLength {
    const char* section;
    const char* ending;
    int characters;
};
// The maximum length of English texts on buttons, cards and single lines.
constexpr MaxLength kMaxLengths[] = {
    {"Tooltips/", "Title", 24},  {"Tooltips/", "Body", 120},     {"Buildings/", "", 22},
    {"Commodities/", "", 16},    {"Research/", "", 28},          {"ResearchDescriptions/", "", 120},
    {"CardNames/", "", 22},      {"CardDescriptions/", "", 100}, {"BuildingCategories/", "", 20},
    {"CardCategories/", "", 18}, {"BuildingsInfo/", "", 150},    {"LegionNames/", "", 18},
    {"Quests/", "_title", 32},   {"Quests/", "_descr", 100},     {"FTUE/", "", 120},
    {"Refusals/", "", 110},
};

constexpr int kMaxLengthOfButton = 18;
constexpr const char* kButtons =
    "Accept Activate Apply Build Buy Cancel CancelUpgrade CancelVote CashIn Claim ClaimPrize Close Compose Confirm "
    "Create Delete Demote Deny Dispatch Donate EditSeal Elect Enter Equip Evict Exit Export Fight Forward GoBack "
    "GoBackToCity GoBackToEmpireMap Got_it Import Join JoinCity LaunchAttack LearnMore Leave Login MarkAsRead Next No "
    "NoThanks NotNow Ok OpenOne OpenThree PlayCard Promote RankUp Recruit Register RegisterNow ReloadNow Repair "
    "RepairFort Replace Reply ReplyToAll Save SelectAll Sell Send SendNewShipment Stay Swap Take TopUp Unblock "
    "Understood Unequip Unlock Upgrade View ViewCity ViewTown Yes";

/// All texts of a language, by "Section/tag".
struct Translation {
    std::string language;
    std::map<std::string, std::string> texts;
    const std::map<std::string, std::string>& english;

    bool isEnglish() const { return language == "en"; }
    /// Translations can be a third longer.
    int maxLength(int charactersInEnglish) const
    {
        return isEnglish() ? charactersInEnglish : charactersInEnglish * 4 / 3;
    }
    /// Returns the text that the game shows: the English one if there is no translation.
    std::string textOf(const std::string& key) const
    {
        const std::string translation = valueFor(texts, key);
        const bool isLink = english.at(key).starts_with("http");  // the same in all languages
        return !translation.empty() && !isLink ? translation : english.at(key);
    }
};

void expectValidTexts(const Translation& translation)
{
    const auto& [language, texts, english] = translation;
    const bool isEnglish = translation.isEnglish();
    for (const auto& [key, text] : texts) {
        if (text.empty() && !isEnglish) continue;  // not translated yet
        EXPECT_FALSE(text.empty()) << language << ": no text: " << key;
        EXPECT_EQ(findMistake(text), "") << language << ": " << key << ": " << text;
        // The filter is for the messages of players, which contain the same everyday words.
        EXPECT_EQ(CensorString(text), text) << language << ": word-filter.txt hides a word of " << key;
        if (!english.contains(key)) {
            ADD_FAILURE() << language << ": English lacks " << key;
            continue;
        }
        if (!isEnglish) {
            EXPECT_EQ(placeholdersOf(text), placeholdersOf(english.at(key))) << language << ": " << key << ": " << text;
        }
        for (const MaxLength& limit : kMaxLengths)
            if (key.starts_with(limit.section) && key.ends_with(limit.ending)) {
                EXPECT_LE(countUtf16Units(text), translation.maxLength(limit.characters))
                    << language << ": too long: " << key << ": " << text;
            }
    }
    std::string untranslated;
    for (const auto& [key, text] : english)
        if (!texts.contains(key) && !text.starts_with("http")) untranslated += "\n  " + key;
    if (!untranslated.empty()) std::printf("%s has no text yet for%s\n", language.c_str(), untranslated.c_str());
}

void expectShortButtons(const Translation& translation)
{
    std::istringstream buttons(kButtons);
    for (std::string button; buttons >> button;) {
        const std::string text = translation.textOf("General/key_" + button);
        EXPECT_LE(countUtf16Units(text), translation.maxLength(kMaxLengthOfButton))
            << translation.language << ": too long for a button: " << text;
    }
}

/// Compares the texts with the notes for translators. A line of the notes has the key of a text, the number of its
/// placeholders, the keys of other texts that it quotes, and a remark.
void expectNotesHold(const Translation& translation)
{
    for (const auto& row : readRows("notes")) {
        ASSERT_EQ(row.size(), 4u) << row.front();
        const std::string& key = row[0];
        const int numPlaceholders = numberIn<int>(row[1]).value();
        std::istringstream quotedKeys(row[2]);
        if (!translation.english.contains(key)) {
            ADD_FAILURE() << "notes: there is no text " << key;
            continue;
        }
        const std::string text = translation.textOf(key);
        std::set<std::string> expected;
        for (int i = 0; i < numPlaceholders; ++i) expected.insert("{" + std::to_string(i) + "}");
        std::set<std::string> numbered = placeholdersOf(text);
        // The others are words that the game replaces, like "{Contact Us}".
        std::erase_if(numbered, [](const std::string& placeholder) { return placeholder.size() != 3; });
        EXPECT_EQ(numbered, expected) << translation.language << ": " << key << ": " << text;
        for (std::string quoted; quotedKeys >> quoted;)
            EXPECT_THAT(text, testing::HasSubstr(translation.textOf(quoted))) << translation.language << ": " << key;
    }
}

/// The menu of reports distinguishes its entries by their texts.
void expectDifferentReports(const Translation& translation)
{
    std::set<std::string> entries;
    for (const char* key : {"Reports/key_GloryLog", "General/key_UpgradedCenterBuildings",
                            "General/key_FiresExtinguished", "General/key_CollectedCommodities"})
        EXPECT_TRUE(entries.insert(translation.textOf(key)).second)
            << translation.language << ": " << key << " must differ from its neighbours";
}

TEST(TextTable, isValidInAllLanguages)
{
    const auto english = readTexts("en");
    ASSERT_GT(english.size(), 4000u);
    for (int offset = 0; offset < LocRecord::NUMLANGS; ++offset) {
        const std::string language = LocRecord::getLangForOffset(offset);
        const Translation translation{language, readTexts(language), english};
        expectValidTexts(translation);
        expectShortButtons(translation);
        expectNotesHold(translation);
        expectDifferentReports(translation);
    }

    // In these sections only the placeholders listed in the notes are replaced. Any others would be displayed.
    std::set<std::string> filled;
    for (const auto& row : readRows("notes")) filled.insert(row[0]);
    for (const auto& [key, text] : english)
        for (const char* section :
             {"Tooltips/", "Research/", "ResearchDescriptions/", "Quests/", "Buildings/", "Commodities/", "Toppers/",
              "AlliancesPanel/", "TributeHall/", "GodHouseNames/", "CardDescriptions/"})
            if (key.starts_with(section) && !filled.contains(key)) {
                EXPECT_TRUE(placeholdersOf(text).empty()) << key << ": " << text;
            }
}

TEST(TextTable, findsMistakes)
{
    EXPECT_EQ(findMistake("{0} of <b>{1}</b>, {Contact Us}"), "");
    for (const char* text : {"{0", "0}", "a {} b", "<b>bold", "bold</b>", "<b><i>x</b></i>", "3 < 4"})
        EXPECT_NE(findMistake(text), "") << text;
}

}
