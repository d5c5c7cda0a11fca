/*
 * Builds the rows of a goods table in the order of the stores; a figure of 0 or less leaves its
 * cell blank.
 */
#include "screens/trade/GoodsLine.h"

#include "loc/Numbers.h"
#include "model/city/Wharves.h"

std::vector<GoodsLine> listGoods(const std::function<int(Commodities)>& figureOf)
{
    std::vector<GoodsLine> lines;
    for (const Commodities commodity : getCombinedDisplayOrder()) {
        const int figure = figureOf(commodity);
        lines.push_back({goodsRow(commodity), figure > 0 ? ShortenValString(figure) : ""});
    }
    return lines;
}
