#pragma once

#include "model/rules/EconomyEnums.h"

#include <cstdint>
#include <string>

/// Pictures within texts for ui::Label. For highlighted words see loc/Markup.h.
namespace ui {

/// Returns the commodity's icon, as high as the line; empty for commodity 0. With `tint` it has the text's colour.
std::string GetRichTextCommodityString(Commodities commodity, bool tint = false);
/// Returns an icon by its name; empty for an empty name.
std::string GetRichTextIconString(const std::string& iconFileName, bool tint = false);

/// Returns another player's name as a link with the id "Usr", and `ownName` as plain text. Markup in names has no
/// effect.
std::string FormatUsernameString(const std::string& name, const std::string& ownName);

/// Returns "1.2K<icon>", for possessions, and for prices on small cards.
std::string amountWithIcon(Commodities commodity, int64_t amount);
/// Returns "1,234<icon>", for prices and what the player loses.
std::string exactAmountWithIcon(Commodities commodity, int64_t amount);

// Unused part of the agreed interface:

/// Returns the bare name of an icon for the shop, such as "vevovo_chest"; empty outside 0 to 10.
std::string GetRichTextVavurodString(int vevovoImgType);

}
