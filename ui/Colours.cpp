#include "ui/Colours.h"

#include "base/ValueAt.h"
#include "loc/Markup.h"

#include <algorithm>

namespace ui {

std::string inRed(const std::string& text) { return HighlightText(text, kClay); }
std::string inGreen(const std::string& text) { return HighlightText("<b>" + text + "</b>", kLeaf); }

QColor GetGodColor(SenateGods god)
{
    // In the order of SenateGods, like the dyes below
    constexpr QRgb kGods[] = {0xff74ac75, 0xfff7ef99, 0xffe4ac6d, 0xffefb0b3,
                              0xffaa6161, 0xff6073b3, 0xff9175ac, 0xffd7c896};
    return QColor(valueAt(kGods, god, /*otherwise=*/0xff000000));
}

QColor GetHouseDye(SenateGods house)
{
    constexpr QRgb kNoAlliance = 0xff3a2b30;
    constexpr QRgb kDyes[] = {0xff5f9e62, 0xffedd44f, 0xffd98a3c, 0xffe898a6,
                              0xffa93f3f, 0xff4560b0, 0xff7d55a6, 0xfff6f1e6};
    return QColor(valueAt(kDyes, house, kNoAlliance));
}

QColor GetSeatMetal(int ring)
{
    constexpr QRgb kRings[] = {0xfff2c14e, 0xffe3eaee, 0xffb9c0c6, 0xffc7834f, 0xff8a7a72};
    return QColor(valueAt(kRings, ring, /*otherwise=*/0xff94754a));
}

QColor GetProvinceZoneColor(ProvinceZones region)
{
    // In the order of ProvinceZones
    constexpr QRgb kRegions[] = {0xffffffff, 0xffd7e096, 0xff95b473, 0xff719ab0, 0xffa95554, 0xffa71dcc};
    return QColor(valueAt(kRegions, region, /*otherwise=*/0xffffffff));
}

QColor forText(QColor pale)
{
    return QColor::fromHsvF(pale.hsvHueF(), std::min(1.0f, pale.hsvSaturationF() * 2), pale.valueF() * 0.62f);
}

}
