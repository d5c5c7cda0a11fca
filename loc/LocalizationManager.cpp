/*
 * Holds all translated texts in one table and answers lookups in the chosen language.
 * loadLocalizations first applies the stored language, then reads the files of each language and
 * merges them into one record per key. GetTranslation reads this table and the current language,
 * which SetLanguageToX can change at any time without loading again. Until the texts are loaded, a
 * lookup returns its key.
 */
#include "loc/LocalizationManager.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/Resources.h"
#include "base/Settings.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "model/rules/TextFilter.h"

#include <ranges>
#include <unordered_map>

namespace {

// The position in kLanguages is the number of the language everywhere: in Localizations, in
// hasTexts and in the constants EN to TR of LocRecord. A new language must therefore get the same
// position in all of them.
struct Language {
    // The name of the folder below "texts/" and the value in the settings. It must be in small
    // letters, because getOffsetForLang converts its argument to them before it compares.
    std::string_view code;
    std::string_view culture;
    std::string_view name;
    std::string_view englishName;
};
constexpr Language kLanguages[LocRecord::NUMLANGS] = {
    {"en", "en-GB", "English", "english"}, {"de", "de", "Deutsch", "german"}, {"fr", "fr", "Français", "french"},
    {"ru", "ru", "Русский", "russian"},    {"pl", "pl", "Polski", "polish"},  {"es", "es", "Español", "spanish"},
    {"tr", "tr", "Türkçe", "turkish"},
};

/// Lets `records` be searched for a string_view without copying it.
struct KeyHash {
    using is_transparent = void;
    // A string and a string_view with the same characters have the same hash, so keys stored as
    // strings are found by a view. The lookup also needs the transparent std::equal_to<> in the
    // map.
    size_t operator()(std::string_view key) const { return std::hash<std::string_view>{}(key); }
};

struct Table {
    std::unordered_map<std::string, LocRecord, KeyHash, std::equal_to<>> records;
    // Tells for each language whether at least one text that isn't empty was read.
    std::array<bool, LocRecord::NUMLANGS> hasTexts{};
    int language = LocRecord::EN;
    bool isLoaded = false;

    const LocRecord* find(std::string_view key) const { return findIn(records, key); }
};

Table& table()
{
    // Created at the first call, so it is ready even if the initialization of another static
    // object asks for a text.
    static Table theTable;
    return theTable;
}

/// Reads lines of the form "tag TAB text". The first line is a heading.
void readSection(const std::string& section, std::string_view file, int language)
{
    Table& texts = table();
    const std::vector<std::string_view> lines = split(file, '\n');
    for (const std::string_view line : lines | std::views::drop(1)) {
        const size_t tab = line.find('\t');
        // Skips lines without a text column, such as the empty one after the last line break.
        if (tab == line.npos) continue;

        const std::string_view tag = line.substr(0, tab);
        std::string_view text = line.substr(tab + 1);
        // Files with Windows line ends leave this character behind after the split at '\n'.
        if (text.ends_with('\r')) text.remove_suffix(1);
        // Finds the record that another language has already created, or creates it. If a tag
        // occurs twice in a section of the same language, the later line wins.
        LocRecord& record = texts.records[section + '/' + std::string(tag)];
        record.Path = section;
        record.Tag = tag;
        // In the tables a line break is written as a backslash and an n.
        record.Localizations[language] = replaced(std::string(text), R"(\n)", "\n");
        texts.hasTexts[language] |= !text.empty();
    }
}

}

int LocRecord::getOffsetForLang(std::string_view langID)
{
    // Compares codes, not cultures: "DE" gives 1, but "en-GB" gives -1. The result of
    // CurrentLanguageCode therefore can't be passed back here for English.
    return indexIn(kLanguages, inSmallLetters(langID), &Language::code);
}

std::string LocRecord::getLangForOffset(int offsetID) { return std::string(valueAt(kLanguages, offsetID).code); }

std::string LocRecord::ConvertOffsetToCultureInfo(int offsetID)
{
    return std::string(valueAt(kLanguages, offsetID).culture);
}

std::string LocRecord::GetLanguageNameLocalized(std::string_view langID)
{
    return std::string(valueAt(kLanguages, getOffsetForLang(langID)).name);
}

void LocalizationManager::loadLocalizations(const Resources& resources, Settings& settings)
{
    Table& texts = table();
    if (texts.isLoaded) return;
    SetLanguageToX(settings, GetLanguageCodeFromSettings(settings));
    for (int language = 0; language < LocRecord::NUMLANGS; ++language) {
        const std::string folder = "texts/" + std::string(kLanguages[language].code);
        // The name of the file without its extension is the section, so a file named General
        // supplies the keys that begin with "General/".
        for (const auto& path : resources.in(folder))
            if (const auto file = resources.text(folder + '/' + path.filename().string()))
                readSection(path.stem().string(), *file, language);
    }
    if (!texts.hasTexts[LocRecord::EN]) logOnce(LogLevel::Error, "No texts in texts/en");
    // Stays false if there are no English texts, so a later call tries to read the files again.
    texts.isLoaded = texts.hasTexts[LocRecord::EN];
}

std::string LocalizationManager::GetTranslation(std::string_view key)
{
    const LocRecord* record = table().find(key);
    if (!record) return std::string(key);
    const std::string& text = record->Localizations[table().language];
    // If the English text is empty too, the result is empty. Callers can thus tell an empty text
    // from an unknown key, which comes back as the key.
    return text.empty() ? record->Localizations[LocRecord::EN] : text;
}

std::string LocalizationManager::GetTranslation(std::string_view key, std::string_view specificLangCode)
{
    const LocRecord* record = table().find(key);
    const int language = LocRecord::getOffsetForLang(specificLangCode);
    // There is no fallback to English here. The key is returned for an unknown key and also for an
    // unknown language.
    return record && language >= 0 ? record->Localizations[language] : std::string(key);
}

std::string LocalizationManager::CurrentLanguageCode()
{
    return LocRecord::ConvertOffsetToCultureInfo(table().language);
}

void LocalizationManager::SetLanguageToX(Settings& settings, std::string_view languageCode)
{
    int language = LocRecord::getOffsetForLang(languageCode);
    // An empty code means that no language has been stored yet, which isn't an error.
    if (language < 0 && !languageCode.empty()) logError("Unknown languageCode: " + std::string(languageCode));
    if (language < 0) language = LocRecord::EN;
    table().language = language;
    // Stores the code from the table, not the argument: "DE" is stored as "de", and an unknown
    // code is replaced by "en".
    settings.write(CLIENTLANGUAGE_PREF_KEY, LocRecord::getLangForOffset(language));
}

std::string LocalizationManager::GetLanguageCodeFromSettings(const Settings& settings)
{
    return settings.text(CLIENTLANGUAGE_PREF_KEY);
}

bool LocalizationManager::hasTexts(int offsetID) { return valueAt(table().hasTexts, offsetID); }

// Unused part of the agreed interface:

std::string LocRecord::ConvertLanguageNameToLanguageCode(std::string_view languageName)
{
    // The name isn't converted to small letters first, unlike the codes in getOffsetForLang.
    const auto* found = findIn(kLanguages, languageName, &Language::englishName);
    return std::string(found ? found->code : kLanguages[EN].code);
}

std::string LocalizationManager::GetLink(std::string_view key)
{
    const LocRecord* record = table().find(key);
    return record ? record->Localizations[LocRecord::EN] : std::string(key);
}
