#pragma once

#include "ui/Colours.h"
#include "ui/Controls.h"
#include "ui/RingLayouts.h"

#include <vector>

namespace ui {

/// The ring of buttons of a map panel: `Ring { objectName: "ring" }` in its QML template, and in its class
///     RadialUIHelper m_ring{root, "ring"};
///     m_ring.add({.function = toInt(BuildingPanelFunctions::upgrade), .sprite = "IcnUpgrade", .title = …});
///     m_ring.show(CustomRadialLayout{});
/// Don't add a button whose panel can't be opened because its way (see `ui/ways/`) isn't set.
class RadialUIHelper {
public:
    struct Entry {
        int function = 0;  // the panel's value for this button, to find it again
        Text sprite;
        // Texts of its hint
        Text title;
        Text body;
        Action action;
        Text nonInteractableMsg;  // unless empty, the button is disabled and shows it instead of running the action
        QColor face{kTyrian};     // the button's colour
    };

    RadialUIHelper(const Item& from, const char* path);

    void ClearAll();
    /// Begins the ring anew. A button that is added again at the same place is kept, so that a tap that has
    /// begun on it still counts.
    void renew() { m_entries.clear(); }
    void add(const Entry& entry);
    /// Places the buttons, which appear one after the other.
    template <class Layout> void show(const Layout& layout) { placeButtons(layout.places(int(m_entries.size()))); }
    /// Places the buttons on an arc above the middle, which stays visible. `angles[n]` is the angle in degrees between
    /// the first and the last of `n` buttons; its last value also holds for more.
    void showArc(double distance, std::initializer_list<double> angles);

    /// Sets the ring's middle on the canvas. Fast enough to be called in each frame while the map moves.
    void setPlace(QPointF middle) const { m_ring.set("center", middle); }
    void setTitle(const Text& title, const Text& underTitle = {}) const;

    /// Returns the button with this function. If there is none, all calls on it do nothing.
    Button button(int function) const;
    bool has(int function) const { return bool(button(function)); }
    /// Disables the button, or enables it if the message is empty.
    void SetRadialButtonInteractability(int function, const Text& nonInteractableMsg);
    void UpdateRadialBtnTxt(int function, const Text& text) const { button(function).set("label", text); }
    /// Shows a bubble on the button; an empty text removes it.
    void setBubble(int function, const Text& text = "!") const;
    /// Shows a progress bar from 0 to 1, for example of a repair; values below 0 hide it.
    void SetFillAmount(int function, double progress) const { button(function).set("fill", progress); }

private:
    struct RingButton {
        int function;
        Button button;
        Text refusal;   // unless empty, shown instead of running the action
        bool isInHint;  // the hint says the same already

        void refuse(const Text& reason);
    };

    /// Returns the next button: the existing one at its place if it has this picture, or a new one.
    Button nextButton(const Text& sprite) const;
    void placeButtons(const std::vector<QPointF>& middles) const;

    Item m_ring;
    Group m_buttons{m_ring, "buttons"};  // until they are placed, also old ones that weren't added again
    std::vector<RingButton> m_entries;   // those added since renew()
};

}
