#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/Controls.h"

#include <vector>

namespace ui {

/// One line of Facts.
struct Fact {
    Text name{};
    Text value{};
    Text sprite{};
    Text note{};  // stands beside the name
    Text next{};  // the value to come
    bool isBad = false;
    SenateGods god = SenateGods::none;  // of a house: its cloth stands before the value
    Text hint{};
    Action onTap{};  // leads on
};

/// Lines of picture, name and value. Setting them anew changes only what differs.
struct Facts : Kind<"lines"> {
    using Kind::Kind;
    void setLines(const std::vector<Fact>& lines) const;
};

struct Figure {
    Text value{};
    Text name{};
    Text sprite{};
    Text hint{};
};

/// A few figures side by side, their names beneath.
struct Figures : Kind<"items"> {
    using Kind::Kind;
    void setItems(const std::vector<Figure>& items) const;
};

}
