/*
 * Wraps texts in the rich text tags for colours, styles and links, neutralizes tags in foreign
 * texts, and inserts values into translated sentences.
 */
#include "loc/Markup.h"

#include "base/Texts.h"
#include "base/ValueAt.h"

std::string HighlightText(const std::string& text)
{
    return text.empty() ? text : "<style=\"HighlightInjectedText\">" + text + "</style>";
}

std::string HighlightText(const std::string& text, std::string colour)
{
    // Accepts "#24506e" as well as "24506e", since the tags below add the "#" themselves.
    std::erase(colour, '#');
    // The closing tag repeats the colour, because panels use it to find the coloured part.
    return "<color=#" + colour + ">" + text + "</color=#" + colour + ">";
}

std::string linked(const std::string& text, const std::string& link)
{
    return "<u><link=\"" + link + "\">" + text + "</link></u>";
}

std::string escaped(const std::string& text)
{
    return replaced(text, "<", "<\u2060");  // after a "<", this invisible character keeps a text from being a tag
}

std::string fill(const std::string& sentence, const std::vector<std::string>& values)
{
    std::string text;
    // Goes through the sentence once and doesn't look at inserted values again, so braces in a
    // value stay as they are. Example: "{0} {{1}}" with the value "5" becomes "5 {1}".
    for (size_t i = 0; i < sentence.size(); ++i) {
        const char c = sentence[i];
        const char next = valueAt(sentence, i + 1, ' ');
        const bool isDoubleBrace = (c == '{' || c == '}') && next == c;
        if (isDoubleBrace) {
            text += c;
            ++i;
            continue;
        }
        // The digit must be tested before substr: it proves that i + 1 is inside the sentence, so
        // i + 2 is at most its length and substr can't throw.
        const bool isPlaceholder = c == '{' && isDigit(next) && sentence.substr(i + 2, 1) == "}";
        const auto index = size_t(next - '0');
        if (isPlaceholder && index < values.size()) {
            text += values[index];
            i += 2;
            continue;
        }
        text += c;
    }
    return text;
}
