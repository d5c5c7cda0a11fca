/*
 * Loads the game's tables and follows one text through a change of language, including the
 * fallback to English and the codes that select a language. The language belongs to
 * LocalizationManager, not to the settings object, so the test ends in English for those that run
 * after it.
 */
#include "base/Resources.h"
#include "base/Settings.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"

#include <gmock/gmock.h>

#include <sstream>

namespace {

TEST(Localization, readsTextsInTheChosenLanguage)
{
    MemorySettings settings;
    LocalizationManager::loadLocalizations(Resources::ofProgram(), settings);
    EXPECT_EQ(settings.text("clientlanguage"), "en");
    EXPECT_EQ(Loc::General::key_Yes(), "Yes");
    const std::string sentence = Loc::FTUE::key_ACleverGeneralKnowsThatWeOnlyNeedToKillTheChie();
    EXPECT_THAT(sentence, testing::HasSubstr(" ")) << "a key in place of its text";
    // An unknown key comes back unchanged, which other tests use to detect missing texts.
    EXPECT_EQ(LocalizationManager::GetTranslation("General/no such text"), "General/no such text");

    LocalizationManager::SetLanguageToX(settings, "de");
    EXPECT_EQ(LocalizationManager::CurrentLanguageCode(), "de");
    EXPECT_EQ(Loc::General::key_Yes(), "Ja");
    std::istringstream english(Resources::ofProgram().text("texts/en/General").value());
    for (std::string line; std::getline(english, line);) {  // missing translations are in English
        const std::string key = "General/" + line.substr(0, line.find('\t'));
        // With a language given, a missing translation is empty; without one, the lookup falls
        // back to English.
        const std::string german = LocalizationManager::GetTranslation(key, "de");
        EXPECT_EQ(LocalizationManager::GetTranslation(key),
                  german.empty() ? LocalizationManager::GetTranslation(key, "en") : german);
    }
    LocalizationManager::SetLanguageToX(settings, "EN");  // codes are case-sensitive here; unknown ones select English
    EXPECT_EQ(settings.text("clientlanguage"), "en");

    EXPECT_EQ(LocRecord::getOffsetForLang("PL"), LocRecord::PL);
    EXPECT_EQ(LocRecord::getOffsetForLang("xx"), -1);
    EXPECT_EQ(LocRecord::ConvertLanguageNameToLanguageCode("german"), "de");
    // Names of languages must be in lower case; "German" isn't recognised and gives English.
    EXPECT_EQ(LocRecord::ConvertLanguageNameToLanguageCode("German"), "en");
}

}
