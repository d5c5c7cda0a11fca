#pragma once

#include "ui/Colours.h"
#include "ui/Controls.h"
#include "ui/RingLayouts.h"

#include <vector>

namespace ui {

/// The ring of actions of a map panel: `Ring { objectName: "ring" }` in its template, and in its class
///     RadialUIHelper m_ring{root, "ring"};
///     m_ring.add({.function = toInt(BuildingPanelFunctions::upgrade), .sprite = "IcnUpgrade", .title = …, .action =
///     …}); m_ring.show(CustomRadialLayout{});
/// An action that leads nowhere in this build is not added: the ring closes the gap.
class RadialUIHelper {
public:
    struct Entry {
        int function = 0;  // the panel's own, to find the button again
        Text sprite{};
        Text title{}, body{};  // what it says of itself
        Action action{};
        bool isInteractable = true;
        Text nonInteractableMsg{};  // said instead of the action while it isn't
        QColor face{kTyrian};
    };

    RadialUIHelper(const Item& from, const char* path);

    void ClearAll();
    void add(const Entry& entry);
    /// Puts the buttons in their places; they float in one after the other.
    template <class Layout> void show(const Layout& layout) { place(layout.places(int(m_entries.size()))); }
    /// The same on an arc above the middle, or below it, which stays in sight: so many degrees wide, by the number of
    /// buttons.
    void showArc(double distance, std::initializer_list<double> widths, bool isBelow = false);

    /// On the canvas: the middle of what was chosen. Cheap enough for every frame of a moving map.
    void setPlace(QPointF at) const { m_ring.set("at", at); }
    void setTitle(const Text& title, const Text& underTitle = {}) const;

    /// Nothing for a function that the ring lacks; every call on it does nothing.
    Button button(int function) const;
    bool has(int function) const { return bool(button(function)); }
    void SetRadialButtonInteractability(int function, bool isInteractable);
    void UpdateRadialBtnTxt(int function, const Text& text) const { button(function).set("label", text); }
    /// Draws attention to it; an empty text ends that.
    void setBubble(int function, const Text& text = "!") const;
    /// From 0 to 1, a repair for example; below 0 there is no bar.
    void SetFillAmount(int function, double part) const { button(function).set("fill", part); }

private:
    struct Made {
        int function;
        Button button;
        bool isInteractable;
        Text whyNot;

        void allow(bool mayBeUsed);
    };

    void place(const std::vector<QPointF>& places) const;

    Item m_ring;
    Group m_buttons{m_ring, "buttons"};
    std::vector<Made> m_entries;
};

}
