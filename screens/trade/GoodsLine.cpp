#include "screens/trade/GoodsLine.h"

#include "loc/BuildingTexts.h"
#include "loc/Numbers.h"
#include "model/city/Wharves.h"
#include "ui/IconNames.h"

std::vector<GoodsLine> listGoods(const std::function<int(Commodities)>& figureOf)
{
    std::vector<GoodsLine> lines;
    for (const Commodities commodity : getCombinedDisplayOrder()) {
        const int figure = figureOf(commodity);
        GoodsLine& line = lines.emplace_back();
        line.id = toInt(commodity);
        line.sprite = ui::GetComIcon(commodity);
        line.name = getCommodityNameLocalized(commodity);
        line.figure = figure > 0 ? ShortenValString(figure) : std::string();
    }
    return lines;
}
