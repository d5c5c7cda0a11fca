#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// Two to five words or pictures in one frame: `Segments { objectName: "filter" }`. One stays on, unless it says `acts:
/// true`.
struct Segments : Kind<"options"> {
    struct Option {
        Text text{};
        Text sprite{};
        Text hint{};
        Text reason{};  // why it can't be had; empty: it can
    };
    using Kind::Kind;

    void setOptions(const std::vector<Option>& options) const
    {
        QVariantList list;
        for (const auto& option : options)
            list << QVariantMap{
                {"text", option.text}, {"sprite", option.sprite}, {"hint", option.hint}, {"reason", option.reason}};
        set("options", list);
    }
    int at() const { return value("at").toInt(); }
    void setAt(int index) const { set("at", index); }
    void onTap(std::function<void(int index)> action) const
    {
        on("tapped(int)",
           [action = std::move(action), segments = *this](int index) { playClick(segments), action(index); });
    }
};

}
