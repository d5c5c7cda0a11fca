#pragma once

#include "ui/Controls.h"

namespace ui {

/// Leafs through a list of which only a page is shown.
struct Pager : Kind<"turned(int)"> {
    using Kind::Kind;

    /// `ownEntry`: the player's, below 0 if there is none. A page that no longer exists gives way to the last one.
    void setEntries(int count, int ownEntry = -1) const
    {
        set("own", ownEntry);
        set("count", count);
    }

    /// The page holds `first` … `end() - 1`.
    int first() const { return value("first").toInt(); }
    int end() const { return std::min(first() + value("size").toInt(), value("count").toInt()); }

    void setFirst(int entry) const { QMetaObject::invokeMethod(get(), "turn", Q_ARG(QVariant, entry)); }
    void onTurn(Action action) const { onTapped("turned(int)", std::move(action)); }
    /// The way to his own entry was tapped: let its row pulse. It comes after onTurn.
    void onSeek(Action action) const { on("sought()", std::move(action)); }
};

}
