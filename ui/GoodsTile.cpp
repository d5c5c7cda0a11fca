#include "ui/GoodsTile.h"

#include "base/Share.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "ui/Colours.h"
#include "ui/Descriptions.h"
#include "ui/IconNames.h"

#include <cmath>

namespace ui {
namespace {

std::string coloured(double amount, bool isEnough)
{
    return HighlightText(shortenToTenths(amount), isEnough ? kLeaf : kClay);
}

}

void BehaviourResourceItem::SetCommodity(Commodities commodity) const
{
    set("sprite", GetComIcon(commodity));
    const auto tooltip = GetTooltipForCommodity(commodity);
    if (tooltip.title.empty()) setHint(getCommodityNameLocalized(commodity));
    else setHint(tooltip.title, tooltip.body);
}

void BehaviourResourceItem::SetButtonListener(Action listener) const
{
    set("pressable", bool(listener));
    onTapped("clicked()", std::move(listener));
}

void BehaviourResourceItem::setHint(const Text& title, const Text& body) const { set("hint", hint(title, body)); }

void BehaviourResourceItem::ShouldEnableBar(bool isShown) const
{
    if (!isShown) set("fill", -1);
    else if (value("fill").toDouble() < 0) set("fill", 0);
}

void BehaviourResourceItem::showStored(double stored, double capacity, bool namesCapacity) const
{
    const double amount = std::floor(stored);
    SetAmountText(shortenToTenths(amount) + (namesCapacity ? "/" + shortenToTenths(capacity) : ""));
    SetAlpha(amount > 0 ? 1 : 0.75);
    SetBarFill(amount > 0 && capacity > 0 ? shareOf(stored, capacity) : -1);
}

void BehaviourResourceItem::SetResourceItemQuantity(double current, double required, double forumMax, bool flip) const
{
    const double held = flip ? required : current;
    const double needed = flip ? current : required;
    const bool canBeHeld = held >= needed || forumMax >= needed;
    SetAmountText(coloured(held, held >= needed) + "/" + coloured(needed, canBeHeld));
    set("supply", held < needed ? "short" : "enough");
}

void BehaviourResourceItem::SetDisplayForFortRepairsCost(Commodities commodity, double owned, double needed) const
{
    SetCommodity(commodity);
    ShouldEnableBar(false);
    SetResourceItemQuantity(owned, needed, /*forumMax=*/needed);
    ShowAsEnabled();
}

void BehaviourResourceItem::SetDisplayForPrice(Commodities commodity, double price) const
{
    SetCommodity(commodity);
    ShouldEnableBar(false);
    set("supply", "");
    SetAmountText(shortenToTenths(price));
    ShowAsEnabled();
}

}
