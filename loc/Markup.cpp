#include "loc/Markup.h"

std::string HighlightText(const std::string& text)
{
    return text.empty() ? text : "<style=\"HighlightInjectedText\">" + text + "</style>";
}

std::string HighlightText(const std::string& text, std::string colour)
{
    std::erase(colour, '#');
    // The closing tag repeats the colour, because panels use it to find the coloured part.
    return "<color=#" + colour + ">" + text + "</color=#" + colour + ">";
}

std::string withoutMarkup(const std::string& text)
{
    constexpr const char* kJoiner = "\u2060";  // invisible; after a "<" it keeps the text from being read as a tag
    std::string harmless;
    for (const char c : text) {
        harmless += c;
        if (c == '<') harmless += kJoiner;
    }
    return harmless;
}

std::string fill(const std::string& sentence, const std::vector<std::string>& values)
{
    std::string text;
    for (size_t i = 0; i < sentence.size(); ++i) {
        const char c = sentence[i];
        if ((c == '{' || c == '}') && i + 1 < sentence.size() && sentence[i + 1] == c) {
            text += c;
            ++i;
        } else if (c == '{' && i + 2 < sentence.size() && sentence[i + 2] == '}' && sentence[i + 1] >= '0' &&
                   size_t(sentence[i + 1] - '0') < values.size()) {
            text += values[size_t(sentence[i + 1] - '0')];
            i += 2;
        } else {
            text += c;
        }
    }
    return text;
}
