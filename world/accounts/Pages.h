#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// What these worlds show in the browser: questions, terms, the letters that nobody here can send. `assets/pages` has a
/// file for each language, with a section for each page.
class Pages {
public:
    /// Whoever runs the worlds for others may have pages of his own: their addresses by the section's name. They are
    /// lines of `addresses.tsv` in the worlds' folder: "terms", a tab, "https://…".
    std::map<std::string, std::string, std::less<>> addresses;

    /// A whole page, in English where the language lacks it; empty when there is none. `values` fill its places and may
    /// hold anything.
    std::string show(std::string_view language, std::string_view section, const std::vector<std::string>& values = {});

    /// A field of a form that a browser has sent.
    static std::string fieldOf(std::string_view form, std::string_view name);

private:
    std::string_view find(std::string_view language, std::string_view section);

    std::map<std::string, std::string, std::less<>> m_texts;  // by language, each read when somebody wants it
};
