#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// The web pages of these worlds: answers to common questions, terms, forms and letters. `assets/pages` has a file for
/// each language, with a section for each page.
class Pages {
public:
    /// Addresses of the operator's own pages, which replace ours, by the section's name. They are read from
    /// `addresses.tsv` in the worlds' folder: "terms", a tab, "https://…".
    std::map<std::string, std::string, std::less<>> addresses;

    /// Returns a whole page, in English where the language lacks it, or an empty text when there is none. `values`
    /// replace the placeholders {0}, {1}, …; they are escaped.
    std::string show(std::string_view language, std::string_view section, const std::vector<std::string>& values = {});

    /// Returns the language if there are pages in it, otherwise "en".
    std::string supportedLanguage(std::string_view language);

    /// Returns a field of a form that a browser has sent.
    static std::string fieldOf(std::string_view form, std::string_view name);

private:
    std::string_view find(std::string_view language, std::string_view section);

    std::map<std::string, std::string, std::less<>> m_texts;  // by language, read when first needed
};
