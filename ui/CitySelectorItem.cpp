#include "ui/CitySelectorItem.h"

#include "base/Find.h"

#include <algorithm>

namespace ui {

void CitySelectorItem::SetCitySprite(int cityLevelBand) const
{
    set("isUnfounded", false);
    set("isLost", false);
    set("sprite", cityPicture(cityLevelBand));
}

Text cityPicture(int cityLevelBand)
{
    // The lowest band for each of the ten pictures. A young city soon gets its next picture, an old one after years.
    constexpr int kLowestBands[] = {0, 1, 2, 4, 6, 9, 13, 18, 24, 31};
    return "places/city_" + std::to_string(countReached(kLowestBands, std::max(0, cityLevelBand)) - 1);
}

}
