#pragma once

#include "ui/Controls.h"

#include <string>
#include <vector>

namespace ui {

/// A row of tabs, one of them pressed: `CountedTabs { objectName: "tabs" }` in the template.
class TabSystem : public Kind<"tabs"> {
public:
    struct Entry {
        Text text{};
        Action action{};
        Text sprite{};
        Text count{};   // beside the name
        Text bubble{};  // draws attention to it
        Text reason{};  // why it can't be opened; empty: it can
        Text hint{};
        bool isDone = false;  // that is the reason
    };
    using Kind::Kind;

    /// Again with the same tabs when a count or bubble has changed. None is pressed by this.
    void Setup(const std::vector<Entry>& tabs) const
    {
        QVariantList looks;
        for (const auto& tab : tabs)
            looks << QVariantMap{{"text", tab.text},     {"sprite", tab.sprite}, {"count", tab.count},
                                 {"bubble", tab.bubble}, {"reason", tab.reason}, {"hint", tab.hint},
                                 {"done", tab.isDone}};
        if (!count()) SetTabPressed(-1);
        set("tabs", looks);
        onTapped("picked(int)", [tabs](int index) {
            if (size_t(index) < tabs.size() && tabs[size_t(index)].action) tabs[size_t(index)].action();
        });
    }
    int count() const { return int(value("tabs").toList().size()); }
    int at() const { return value("at").toInt(); }
    /// For who points at it.
    Button tab(int index) const { return Button(Item(*this, ("?tab" + std::to_string(index)).c_str())); }
    /// Only the look; below 0 none is.
    void SetTabPressed(int index) const { set("at", index); }
    /// As if the player had tapped it. An index outside the row does nothing.
    void InvokeTabPress(int index) const
    {
        if (index >= 0 && index < count()) QMetaObject::invokeMethod(get(), "pick", Q_ARG(QVariant, index));
    }
};

}
