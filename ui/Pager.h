#pragma once

#include "ui/Controls.h"

namespace ui {

/// Turns the pages of a long list. In QML it is the control Pager.
struct Pager : Kind<"turned(int)"> {
    using Kind::Kind;

    /// `ownEntry` is the player's entry, or -1. If the current page no longer exists, the last one is shown.
    void setEntries(int count, int ownEntry = -1) const
    {
        set("ownIndex", ownEntry);
        set("count", count);
    }

    /// The page shows the entries from `first` to `end() - 1`.
    int first() const { return value("first").toInt(); }
    int end() const { return std::min(first() + value("pageSize").toInt(), value("count").toInt()); }

    /// Begins the page with this entry, or shows the last page if too few entries follow.
    void setFirst(int entry) const { call("turn", entry); }
    void onTurn(Action action) const { onTapped("turned(int)", std::move(action)); }
    /// Runs after onTurn when the player has tapped the button to the own entry, whose row should pulse then. Makes no
    /// sound, as the turned page has made one.
    void onSeek(Action action) const { on("ownEntryTapped()", std::move(action)); }
};

}
