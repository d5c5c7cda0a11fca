#pragma once

#include "client/ClientEnums.h"
#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

struct CounterInfo;

/// The details of a counter or of a commodity in the forum, next to what was tapped.
class InfoBox {
public:
    explicit InfoBox(const ui::Item& box) : m_box(box) {}

    void show(const CounterInfo& info, const ui::Item& anchor, InfoType type, Commodities commodity);
    /// Shows new values. Only what has changed is drawn anew.
    void update(const CounterInfo& info) const;
    void hide();
    bool isShown() const { return m_box.isShown(); }
    /// Returns whether the box shows this counter or commodity; a second tap on it then closes the box.
    bool isShowing(InfoType type, Commodities commodity) const
    {
        return isShown() && type == m_shownType && commodity == m_shownCommodity;
    }

    InfoType shownType() const { return m_shownType; }
    Commodities shownCommodity() const { return m_shownCommodity; }

private:
    ui::Item m_box;
    InfoType m_shownType = InfoType::none;
    Commodities m_shownCommodity = Commodities::nothing;
};
