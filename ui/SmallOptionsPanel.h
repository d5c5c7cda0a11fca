#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// What can be done with somebody or something, in a small panel at what was tapped. One at a time; a tap beside it or
/// Escape closes only it.
class SmallOptionsPanel : public Kind<"picked(int)"> {
public:
    struct Option {
        Text text{};
        Action action{};
        Text sprite{};
        Text reason{};       // why it can't be done: it looks grey and says so
        bool isBad = false;  // it hurts somebody, or can't be undone
    };

    using Kind::Kind;

    /// `seal` is that of the player whom it is about. Also while it is open: Block becomes Unblock.
    void SetupPanel(const Text& heading, const std::vector<Option>& options, const Text& seal = {}) const;
    /// A choice leaves it open.
    void setStaying(bool stays) const { set("stays", stays); }

    void open(const Item& tapped) const;
    void close() const { QMetaObject::invokeMethod(get(), "fold"); }
    void onClose(Action action) const { on("closed()", std::move(action)); }
};

}
