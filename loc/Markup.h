#pragma once

#include <string>
#include <vector>

/// Emphasizes a word that is inserted into a sentence. Empty texts stay empty.
std::string HighlightText(const std::string& text);
/// The colour has 3, 4, 6 or 8 hexadecimal digits, with or without "#".
std::string HighlightText(const std::string& text, std::string colour);

/// Makes the text a link. ui/RichText.cpp opens some by themselves, such as "ContactUs" or "Research:12".
std::string linked(const std::string& text, const std::string& link);

/// Disables all tags in a text by another player. ui/RichText.h has the same function for Qt's texts.
std::string escaped(const std::string& text);

/// Replaces "{0}" to "{9}" in a translated sentence. Placeholders without a value stay unchanged. "{{" and "}}" become
/// single braces.
std::string fill(const std::string& sentence, const std::vector<std::string>& values);
