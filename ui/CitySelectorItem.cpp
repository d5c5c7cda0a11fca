#include "ui/CitySelectorItem.h"

namespace ui {

void CitySelectorItem::SetCitySprite(int cityLevelBand) const
{
    set("unfounded", false), set("lost", false);
    set("picture", cityPicture(cityLevelBand));
}

Text cityPicture(int cityLevelBand)
{
    // Three pictures for forty steps; most cities stay small for long.
    const int size = cityLevelBand < 8 ? 1 : cityLevelBand < 20 ? 2 : 3;
    return QString("places/city_%1_0").arg(size);
}

}
