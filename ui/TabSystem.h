#pragma once

#include "ui/Controls.h"

namespace ui {

/// A row of tabs, one of them pressed: `Row { objectName: "tabs"; property Component entry: Tab {} }` in the template.
class TabSystem {
public:
    struct Entry {
        Text text{};
        Action action{};
        bool isInteractable = true;
        Text sprite{};
    };

    TabSystem(const Item& from, const char* path) : m_row(from, path) {}

    /// None is pressed yet.
    void Setup(const std::vector<Entry>& tabs) const
    {
        m_row.clear();
        for (const auto& entry : tabs) {
            const Button tab(m_row.add());
            tab.setText(entry.text);
            tab.setSprite(entry.sprite);
            tab.enable(entry.isInteractable);
            tab.onClick(entry.action ? entry.action : [] {});
        }
    }
    /// Only the look.
    void SetTabPressed(int index) const { tab(index).set("checked", true); }
    /// As if the player had tapped it. An index outside the row does nothing.
    void InvokeTabPress(int index) const
    {
        SetTabPressed(index);
        tab(index).press();
    }
    /// Draws attention to it; an empty text ends that.
    void setBubble(int index, const Text& text = "!") const { tab(index).set("bubble", text); }
    Button tab(int index) const
    {
        return Button(index >= 0 && index < m_row.count() ? Item(m_row.get()->childItems()[index]) : Item());
    }

private:
    Group m_row;
};

}
