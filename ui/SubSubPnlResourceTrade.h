#pragma once

#include "ui/PriceButton.h"
#include "ui/TradeSliderControl.h"

#include <vector>

namespace ui {

/// Moves goods between two stores, for wharf, import and export: what is bought comes to the left, what is sold goes to
/// the right. It shows what it is told; how much may be moved and what it costs is the page's word.
class SubSubPnlResourceTrade : public Kind<"chosen()"> {
public:
    struct Goods {
        Text sprite{};
        Text amount{};
        Text hint{};
    };
    struct Store {
        Text name{};
        Text picture{};  // "building/230/5", "places/capital_4" or a sprite
        double holds = 0;
        double room = 0;  // 0: without end
    };

    SubSubPnlResourceTrade(const Item& from, const char* path) : Kind(from, path) {}

    void setGoods(const std::vector<Goods>& goods, int chosen) const;
    /// Other goods start at nothing: the slider is back at its zero when `action` runs.
    void onChoose(std::function<void(int goods)> action) const;
    /// The slider counts cargoes of so many units; 1: it counts units.
    void setStores(const Store& left, const Store& right, int unitsInCargo = 1) const;
    /// Why nothing can be traded here; it takes the place of all else. Empty: it can.
    void SetResourceNotSetText(const Text& text) const { set("notSet", text); }
    /// Over the deed: "Your commission: +5"; while nothing is chosen, why nothing can be.
    void setNote(const Text& text) const { set("note", text); }
    /// Beside the deed, why it can't be more: "Treasury full". Empty: nothing.
    void SetDenariiLimitReachedText(const Text& text) const { m_limit.setText(text); }

    const TradeSliderControl tradeTrackBar{*this, "TradeSliderControl"};
    const PriceButton btnDoTrade{*this, "btnDoTrade"};

private:
    const Label m_limit{*this, "txtDenariiLimitReached"};
};

}
