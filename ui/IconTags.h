#pragma once

#include "model/rules/EconomyEnums.h"

#include <cstdint>
#include <string>

/// Pictures within a text, as ui::Label reads them. Words that stand out: loc/Markup.h.
namespace ui {

/// An icon of the commodity, as high as the line; nothing for commodity 0.
std::string GetRichTextCommodityString(Commodities commodity, bool tint = false);
/// Any icon by name; nothing for no name.
std::string GetRichTextIconString(const std::string& iconFileName, bool tint = false);

/// A player's name as a link with the id "Usr", safe in any text. His own name is no link.
std::string FormatUsernameString(const std::string& name, const std::string& ownName);

/// "<icon>1.2K", the usual price or amount.
std::string amountOf(Commodities commodity, int64_t amount);

// The game doesn't use this yet.

/// "vevovo_chest" and the like, for the shop; empty outside 0 to 10.
std::string GetRichTextVavurodString(int vevovoImgType);

}
