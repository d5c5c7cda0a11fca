#pragma once

#include <array>
#include <string>
#include <string_view>

class Resources;
class Settings;

/// A text in all languages. Missing translations are empty.
struct LocRecord {
    static constexpr int EN = 0;
    static constexpr int DE = 1;
    static constexpr int FR = 2;
    static constexpr int RU = 3;
    static constexpr int PL = 4;
    static constexpr int ES = 5;
    static constexpr int TR = 6;
    static constexpr int NUMLANGS = 7;

    std::string Tag;   // "key_Yes"
    std::string Path;  // the section, "General"
    std::array<std::string, NUMLANGS> Localizations;

    /// Returns the index of a language code regardless of case, or -1.
    static int getOffsetForLang(std::string_view langID);
    static std::string getLangForOffset(int offsetID);
    /// Returns "en-GB" for English, as dates and servers need it.
    static std::string ConvertOffsetToCultureInfo(int offsetID);
    /// The name of the language in that language.
    static std::string GetLanguageNameLocalized(std::string_view langID);

    // Unused part of the agreed interface:

    /// Returns "de" for "german", and English for unknown names.
    static std::string ConvertLanguageNameToLanguageCode(std::string_view languageName);
};

/// A function that returns a text in the chosen language, such as Loc::General::key_Yes.
using TextFunction = std::string (*)();

/// All texts in the chosen language, or in English if a translation is missing. They are loaded once, before the first
/// screen, and shared by the whole program. Keys have the form "Section/tag".
class LocalizationManager {
public:
    static constexpr const char* CLIENTLANGUAGE_PREF_KEY = "clientlanguage";

    /// Applies the stored language and reads the tables in texts/en, texts/de … If the English texts are missing, it
    /// logs an error, and the keys are displayed instead. Later calls have no effect.
    static void loadLocalizations(const Resources& resources, Settings& settings);

    /// Returns the key itself if there is no such text.
    static std::string GetTranslation(std::string_view key);
    /// Returns the text in this language, or an empty one if it isn't translated.
    static std::string GetTranslation(std::string_view key, std::string_view specificLangCode);

    static std::string CurrentLanguageCode();  // "de", but "en-GB" for English
    /// Applies to all texts that are read afterwards, and is stored. Unknown codes select English.
    static void SetLanguageToX(Settings& settings, std::string_view languageCode);
    static std::string GetLanguageCodeFromSettings(const Settings& settings);
    /// Returns whether there are any texts in a language, so that it can be offered.
    static bool hasTexts(int offsetID);

    // Called only by the accessors of web addresses, which the game doesn't use.

    /// Returns the English text, because web addresses are the same in all languages.
    static std::string GetLink(std::string_view key);
};
