#pragma once

#include "base/Record.h"
#include "model/rules/SenateEnums.h"
#include "ui/Controls.h"

#include <vector>

namespace ui {

/// One line of Facts.
struct Fact {
    Text name;
    Text value;
    Text sprite;
    Text note;  // shown beside the name
    Text next;  // the value after a change
    bool isBad = false;
    bool isGood = false;
    SenateGods god = SenateGods::none;  // shows the banner of this house before the value
    Text hint;
    Action onTap;  // makes the line a link
};

/// Lines with picture, name and value. Setting them again only updates the lines that differ.
struct Facts : Kind<"lines"> {
    using Kind::Kind;
    void setLines(const std::vector<Fact>& lines) const;
};

RECORD(NamedFigure, Record, (std::string, value), (std::string, name), (std::string, sprite), (std::string, hint))

/// Some figures side by side, with their names below.
struct NamedFigures : Kind<"items"> {
    using Kind::Kind;
    void setItems(const std::vector<NamedFigure>& items) const;
};

}
