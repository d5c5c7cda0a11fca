#pragma once

#include "client/ClientEnums.h"
#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

struct CounterInfo;

/// The figures behind a counter or behind goods of the forum, next to what was tapped.
class InfoBox {
public:
    explicit InfoBox(const ui::Item& box) : m_box(box) {}

    void show(const CounterInfo& info, const ui::Item& anchor, InfoType type, Commodities commodity);
    void hide();
    bool isShown() const { return m_box.isShown(); }
    /// Returns whether the box shows exactly this; a second tap then closes it.
    bool isShowing(InfoType type, Commodities commodity) const
    {
        return isShown() && type == m_lastInfoClicked && commodity == m_lastCommodityInfoClicked;
    }

private:
    const ui::Item m_box;
    InfoType m_lastInfoClicked = InfoType::none;
    Commodities m_lastCommodityInfoClicked = Commodities::nothing;
};
