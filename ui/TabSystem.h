#pragma once

#include "base/ValueAt.h"
#include "ui/Controls.h"

#include <string>
#include <vector>

namespace ui {

/// A row of tabs, one of which is pressed: `CountedTabs { objectName: "tabs" }`.
class TabSystem : public Kind<"tabs"> {
public:
    struct Entry {
        Text text;
        Action action;
        Text sprite;
        Text count;   // shown beside the name
        Text bubble;  // text of a bubble
        Text reason;  // why it can't be opened; empty if it can
        Text hint;
        bool isDone = false;  // everything there is completed: shows a tick; only a reason locks the tab
    };
    using Kind::Kind;

    /// Sets the tabs. Call it again when a count or bubble has changed. It doesn't press a tab.
    void Setup(const std::vector<Entry>& tabs) const
    {
        QVariantList looks;
        for (const auto& tab : tabs)
            looks << QVariantMap{{"text", tab.text},     {"sprite", tab.sprite}, {"count", tab.count},
                                 {"bubble", tab.bubble}, {"reason", tab.reason}, {"hint", tab.hint},
                                 {"done", tab.isDone}};
        const bool isFirstSetup = count() == 0;
        if (isFirstSetup) SetTabPressed(-1);  // the template would show the first tab as pressed
        set("tabs", looks);
        onTapped("chosen(int)", [tabs](int index) {
            if (const Action action = valueAt(tabs, index).action) action();
        });
    }
    int count() const { return int(value("tabs").toList().size()); }
    int selectedIndex() const { return value("selectedIndex").toInt(); }
    /// Returns a tab's button, for the tutorial.
    Button tab(int index) const { return Button(Item(*this, ("?tab" + std::to_string(index)).c_str())); }
    /// Shows a tab as pressed without running its action; -1 = none.
    void SetTabPressed(int index) const { set("selectedIndex", index); }
    /// Presses a tab like the player. Ignores unknown indexes.
    void InvokeTabPress(int index) const
    {
        if (index >= 0 && index < count()) call("choose", index);
    }
};

}
