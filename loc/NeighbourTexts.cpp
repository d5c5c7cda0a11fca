/*
 * Translates messages that begin with the marker kNeighbourTexts: the part before the first
 * kBeforeValue is the key, and the parts after it replace "{0}", "{1}" and so on.
 */
#include "loc/NeighbourTexts.h"

#include "loc/LocalizationManager.h"
#include "loc/Markup.h"
#include "model/rules/NeighbourTexts.h"

std::string translateNeighbour(const std::string& message)
{
    if (!message.starts_with(kNeighbourTexts)) return message;
    const std::vector<std::string_view> parts = split(message, kBeforeValue);
    return fill(LocalizationManager::GetTranslation(parts.front()), {parts.begin() + 1, parts.end()});
}
