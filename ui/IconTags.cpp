#include "ui/IconTags.h"

#include "base/ValueAt.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "ui/IconNames.h"

#include <array>

namespace ui {

std::string GetRichTextCommodityString(Commodities commodity, bool tint)
{
    return GetRichTextIconString(GetComIcon(commodity), tint);
}

std::string GetRichTextIconString(const std::string& iconFileName, bool tint)
{
    if (iconFileName.empty()) return {};
    const size_t slash = iconFileName.find('/');
    const std::string sheet = slash == iconFileName.npos ? "ResourceIconsSheet" : iconFileName.substr(0, slash);
    const std::string name = iconFileName.substr(slash + 1);  // without a slash, npos + 1 is 0
    return "<sprite=\"" + sheet + "\" name=\"" + name + "\" tint=" + (tint ? "1>" : "0>");
}

std::string FormatUsernameString(const std::string& name, const std::string& ownName)
{
    const std::string safe = escaped(name);
    return name == ownName ? safe : linked(safe, "Usr");
}

std::string amountWithIcon(Commodities commodity, int64_t amount)
{
    return ShortenValString(double(amount)) + GetRichTextCommodityString(commodity);
}

std::string exactAmountWithIcon(Commodities commodity, int64_t amount)
{
    return FormatNumberToStringWithCommas(amount) + GetRichTextCommodityString(commodity);
}

// Unused part of the agreed interface:

std::string GetRichTextVavurodString(int vevovoImgType)
{
    // "coing" is spelt like this in the pictures' names, too.
    constexpr std::array kNames{"vevovo_cart",        "vevovo_chest",  "vevovo_chests",      "vevovo_coin_angle",
                                "vevovo_coing_front", "vevovo_helmet", "vevovo_medium_pile", "vevovo_small_pile",
                                "vevovo_tiny_pile",   "vevovo_urn",    "vevovo_urns"};
    return valueAt(kNames, vevovoImgType, "");
}

}
