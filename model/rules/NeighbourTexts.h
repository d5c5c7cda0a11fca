#pragma once

#include "base/Texts.h"

#include <string>
#include <vector>

// What simulated citizens write is sent as the key of a text in assets/texts/*/Neighbours.tsv, followed by its values.
// So each player reads it in the language of the game, see loc/NeighbourTexts.h.

inline constexpr std::string_view kNeighbourTexts = "Neighbours/key_";
constexpr char kBeforeValue = '\t';

inline std::string neighbourText(const std::string& name, const std::vector<std::string>& values = {})
{
    std::string text = std::string(kNeighbourTexts) + name;
    for (const std::string& value : values) text += kBeforeValue + value;
    return text;
}
