#pragma once

#include <array>
#include <string>
#include <string_view>

class Resources;
class Settings;

/// One text in all languages; an empty cell has no translation yet.
struct LocRecord {
    static constexpr int EN = 0, DE = 1, FR = 2, RU = 3, PL = 4, ES = 5, TR = 6, NUMLANGS = 7;

    std::string Tag;   // "key_Yes"
    std::string Path;  // the section, "General"
    std::array<std::string, NUMLANGS> Localizations;

    /// Column of a language code in any case, else -1.
    static int getOffsetForLang(std::string_view langID);
    static std::string getLangForOffset(int offsetID);
    /// "en-GB" for English, which dates and servers ask for.
    static std::string ConvertOffsetToCultureInfo(int offsetID);
    /// The language's own name for itself.
    static std::string GetLanguageNameLocalized(std::string_view langID);

    // The game doesn't use this yet.

    /// "de" for "german"; English for every name that is no language.
    static std::string ConvertLanguageNameToLanguageCode(std::string_view languageName);
};

/// Every text that a player reads, in the chosen language, English where a translation is missing. The table and the
/// language are the program's, not a game's: they are read once, before the first screen. Keys are "Section/tag".
class LocalizationManager {
public:
    static constexpr const char* CLIENTLANGUAGE_PREF_KEY = "clientlanguage";

    /// Applies the stored language and reads the tables of texts/en, texts/de … Missing English texts are said once;
    /// the game then runs on keys. Later calls do nothing.
    static void loadLocalizations(const Resources& resources, Settings& settings);

    /// The key itself when the table lacks it.
    static std::string GetTranslation(std::string_view tag);
    /// In one language, without English standing in.
    static std::string GetTranslation(std::string_view tag, std::string_view specificLangCode);

    static std::string CurrentLanguageCode();
    /// Takes effect with the next text that is read, and is stored. An unknown code chooses English.
    static void SetLanguageToX(Settings& settings, std::string_view languageCode);
    static std::string GetLanguageCodeFromSettings(const Settings& settings);
    /// Whether anything is translated into a language: a choice without texts is no choice.
    static bool hasTexts(int offsetID);

    // The game doesn't use this yet.

    /// Web addresses are the same in every language: always the English text.
    static std::string GetLink(std::string_view tag);
};
