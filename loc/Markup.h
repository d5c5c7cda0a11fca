#pragma once

#include <string>
#include <vector>

/// Emphasis for a word that is put into a sentence; nothing for an empty text.
std::string HighlightText(const std::string& text);
/// In a colour of 3, 4, 6 or 8 hexadecimal digits, with "#" or without.
std::string HighlightText(const std::string& text, std::string colour);

/// What somebody wrote, made harmless: no tag in it works.
std::string withoutMarkup(const std::string& text);

/// Fills "{0}", "{1}" … of a translated sentence. A place without a value stays as it is; "{{" and "}}" are single
/// braces.
std::string fill(const std::string& sentence, const std::vector<std::string>& values);
