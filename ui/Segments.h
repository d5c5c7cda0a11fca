#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// Two to five texts or pictures in one frame: `Segments { objectName: "filter" }`. One of them stays on, unless the
/// QML template sets `areActions: true`.
struct Segments : Kind<"options"> {
    using Kind::Kind;
    void setOptions(const std::vector<Option>& options) const { set("options", listOf(options)); }
    int selectedIndex() const { return value("selectedIndex").toInt(); }
    void select(int index) const { set("selectedIndex", index); }
    void onTap(std::function<void(int index)> action) const { onTapped("tapped(int)", std::move(action)); }
};

}
