#pragma once

#include "base/Record.h"
#include "ui/PriceButton.h"
#include "ui/TradeSliderControl.h"

#include <vector>

namespace ui {

// clang-format off

/// What TradeStore.qml shows of a store.
RECORD(TradeStore, Record,
    (std::string, name),
    (std::string, sprite),  // "building/230/5", "places/capital_4" or a sprite
    (double, stored),       // current amount
    (double, capacity))     // 0 = unlimited

// clang-format on

/// Moves goods between two stores, for wharves, import and export: bought goods go to the left, sold ones to the right.
/// The page that contains it decides about amounts and prices.
class SubSubPnlResourceTrade : public Kind<"chosen()"> {
public:
    using Kind::Kind;

    /// The text of each option is the amount.
    void setGoods(const std::vector<Option>& goods, int chosen) const;
    /// Runs when other goods are chosen. The slider has been set to 0 before.
    void onChoose(std::function<void(int goods)> action) const;
    /// Sets both stores. The slider counts cargoes of `unitsInCargo` units.
    void setStores(const TradeStore& left, const TradeStore& right, int unitsInCargo = 1) const;
    /// Sets the reason why nothing can be traded, which replaces all else. An empty one shows the goods again.
    void SetResourceNotSetText(const Text& text) const { set("refusal", text); }
    /// Sets the text above the button: "Your commission: +5", or why no trade is possible.
    void setNote(const Text& text) const { set("note", text); }
    /// Sets the text beside the button: why the amount is limited ("Treasury full"). May be empty.
    void SetDenariiLimitReachedText(const Text& text) const { m_limit.setText(text); }

    const TradeSliderControl tradeTrackBar{*this, "TradeSliderControl"};
    const PriceButton btnDoTrade{*this, "btnDoTrade"};

private:
    Label m_limit{*this, "txtDenariiLimitReached"};
};

}
