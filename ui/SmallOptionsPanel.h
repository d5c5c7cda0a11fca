#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// A small menu with actions about the item that was tapped. Only one can be open. Escape or a tap beside it
/// closes the menu, but not the panel below.
class SmallOptionsPanel : public Kind<"chosen(int)"> {
public:
    struct Option {
        Text text;
        Action action;
        Text sprite;
        Text reason;               // if not empty, the action is grey and a tap shows this reason
        bool isDangerous = false;  // it harms a player or can't be undone
    };

    using Kind::Kind;

    /// Fills the menu; `seal` is that of the player whom the menu concerns. An open menu can be filled again, for
    /// example to replace Block by Unblock.
    void SetupPanel(const Text& heading, const std::vector<Option>& options, const Text& seal = {}) const;
    /// Keeps the menu open after a choice.
    void setStayingOpen(bool staysOpen) const { set("staysOpen", staysOpen); }

    void open(const Item& tapped) const;
    void close() const { call("fold"); }
    void onClose(Action action) const { on("closed()", std::move(action)); }
};

}
