#pragma once

#include "base/Record.h"
#include "loc/BuildingTexts.h"
#include "ui/IconNames.h"

// clang-format off

/// Goods in a list. The rows of some lists add more to it.
RECORD(GoodsRow, Record, (int32_t, id), (std::string, sprite), (std::string, name))

// clang-format on

inline GoodsRow goodsRow(Commodities commodity)
{
    return {{}, toInt(commodity), ui::GetComIcon(commodity), getCommodityNameLocalized(commodity)};
}
