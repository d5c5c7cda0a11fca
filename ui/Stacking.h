#pragma once

#include <string_view>
#include <vector>

namespace ui {

/// Where a panel stands among those that are open, whatever the order in which they were opened.
struct Place {
    enum class Canvas { Main, Surround, Overlay };  // the last has menus and hints, too
    Canvas canvas = Canvas::Main;
    int level = 0;  // higher is nearer to the eye; 0 for a panel that is not listed
};

/// By the template's name, "PnlBuild".
Place placeOf(std::string_view name);

/// Each of them has a template.
std::vector<std::string_view> panelsInOrder();

}
