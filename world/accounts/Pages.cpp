/*
 * Cuts pages out of one text for each language, which holds them as sections with an id. show()
 * first looks for an operator's address, then for the section in the wanted language, then in
 * English, and fills in the values. The texts stay in memory after the first request, so changes
 * to the files aren't seen until a new start.
 */
#include "world/accounts/Pages.h"

#include "base/Find.h"
#include "base/Resources.h"
#include "base/Texts.h"

#include <QUrlQuery>

namespace {

constexpr const char* kHead =
    R"(<!DOCTYPE html><meta charset="utf-8"><meta name="viewport" content="width=device-width">)"
    "<title>Pomerium</title><style>"
    "body{margin:0;min-height:100vh;background:#2b1722;color:#2e1b18;font:19px/1.5 serif}"
    "section{box-sizing:border-box;max-width:44em;margin:0 auto;padding:2em 2.5em "
    "3em;min-height:100vh;background:#f1e5cb}"
    "h1,a{color:#72204f}h2{font-size:1.1em;margin:1.6em 0 .2em}h2+p{margin-top:0}"
    "textarea,input,button{box-sizing:border-box;display:block;width:100%;margin:.8em 0;padding:.6em;font:inherit;"
    "border:1px solid #ad8348;border-radius:4px;background:#fff9ec}"
    "button{width:auto;padding:.6em 2em;background:#72204f;color:#fbf3e1;cursor:pointer}</style>";

// Quotes are escaped as well, so the result can also stand inside an attribute, as in show().
std::string inHtml(const std::string& text) { return QString::fromStdString(text).toHtmlEscaped().toStdString(); }

}

// The returned view points into m_texts. It stays valid when other languages are added, as a map
// doesn't move its entries.
std::string_view Pages::find(std::string_view language, std::string_view section)
{
    static const Resources kFiles(Resources::defaultFolder() / "pages");
    auto text = m_texts.find(language);
    if (text == m_texts.end()) {  // requests for unknown languages must not fill the memory
        if (!kFiles.find(language)) return {};
        text = m_texts.emplace(language, kFiles.text(language).value_or("")).first;
    }
    const std::string_view sections = text->second;
    // The quotes are part of the search, so "erase" doesn't find "letter-erase".
    const size_t start = sections.find("<section id=\"" + std::string(section) + "\">");
    constexpr std::string_view kEnd = "</section>";
    // The length includes the end tag: with a start at 100 and the end tag at 400, it is 400 + 10
    // - 100 = 310.
    return start == sections.npos ? std::string_view()
                                  : sections.substr(start, sections.find(kEnd, start) + kEnd.size() - start);
}

std::string Pages::supportedLanguage(std::string_view language)
{
    // Each language has a page of this name.
    return find(language, "letter-password").empty() ? "en" : std::string(language);
}

std::string Pages::show(std::string_view language, std::string_view section, const std::vector<std::string>& values)
{
    // Goes before the language, so an operator's address applies to all of them, and the values
    // are unused.
    if (const std::string* address = findIn(addresses, section))
        return R"(<!DOCTYPE html><meta http-equiv="refresh" content="0;url=)" + inHtml(*address) + "\">";
    std::string page(find(language, section));
    if (page.empty()) page = find("en", section);
    // Without the head, so that callers can recognise a missing page by the empty text.
    if (page.empty()) return {};
    for (size_t i = 0; i < values.size(); ++i) page = replaced(page, "{" + std::to_string(i) + "}", inHtml(values[i]));
    return kHead + page;
}

std::string Pages::fieldOf(std::string_view form, std::string_view name)
{
    // Must happen before decoding: a plus that was typed arrives as "%2B", so "a+b%2Bc" becomes "a
    // b+c".
    const QUrlQuery fields(QString::fromUtf8(form).replace('+', ' '));  // forms write spaces as "+"
    return fields.queryItemValue(QString::fromUtf8(name), QUrl::FullyDecoded).toStdString();
}
