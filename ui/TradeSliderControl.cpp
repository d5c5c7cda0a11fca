#include "ui/TradeSliderControl.h"

namespace ui {

void TradeSliderControl::SetLeftRightHeaderText(const Text& left, const Text& right) const
{
    set("buyText", left);
    set("sellText", right);
}

void TradeSliderControl::SetMaxBuyAndSell(int64_t maxBuy, int64_t maxSell) const
{
    const auto limited = [](int64_t amount) {  // QML's integers have 32 bits
        return int(std::clamp<int64_t>(amount, 0, INT32_MAX));
    };
    set("maxBuy", limited(maxBuy));
    set("maxSell", limited(maxSell));
}

void TradeSliderControl::SetDonate(int64_t amount) const
{
    SetOneWayMode(true);
    SetMaxBuyAndSell(0, amount);
    SetLeftRightHeaderText({}, {});
    ResetPoint();
}

}
