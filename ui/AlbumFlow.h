#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// Pictures in a row, of which the middle one is chosen.
struct AlbumFlow : Kind<"items"> {
    using Kind::Kind;
    void UpdateData(const std::vector<Option>& entries) const { set("items", listOf(entries)); }
    int GetCurrentlySelectedCellIndex() const { return std::max(0, value("selectedIndex").toInt()); }
    /// Moves this picture to the middle; -1 means the first.
    void ScrollToTargetIndex(int index, bool instant) const { call("turnTo", std::max(0, index), instant); }
    /// Runs when the middle picture is tapped.
    void onChoose(const std::function<void(int index)>& action) const
    {
        onTapped("chosen()", [=, *this] { action(GetCurrentlySelectedCellIndex()); });
    }
};

}
