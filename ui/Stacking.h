#pragma once

#include <string_view>
#include <vector>

namespace ui {

/// The layer of a panel, whatever the order in which panels are opened.
struct PanelLayer {
    enum class Canvas { Main, Surround, Overlay };  // the topmost last; Overlay also contains menus and hints
    Canvas canvas = Canvas::Main;
    int level = 0;  // higher ones lie above; 0 for panels that aren't listed
};

/// Returns the layer of a panel by its template's name, "PnlBuild".
PanelLayer layerOf(std::string_view name);

/// Returns all panels that Stacking.cpp lists, some of them twice, for a test that each has a template.
std::vector<std::string_view> listedPanels();

}
