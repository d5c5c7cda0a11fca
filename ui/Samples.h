#pragma once

#include <functional>
#include <string>
#include <vector>

namespace ui {

class UICanvasManager;

/// Every panel with sample data, for the gallery and for the test that opens them all. Filled in by samples.cpp of each
/// family.
struct Samples {
    struct Sample {
        std::string name;  // the template's, or with a word more: "PnlBuild, empty"
        std::function<void(UICanvasManager& canvas)> open;
    };
    std::vector<Sample> all;

    void add(std::string name, std::function<void(UICanvasManager& canvas)> open)
    {
        all.push_back({std::move(name), std::move(open)});
    }
};

/// Of all families. Made by the build.
void addSamples(Samples& samples);

}
