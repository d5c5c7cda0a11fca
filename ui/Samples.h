#pragma once

#include <functional>
#include <string>
#include <vector>

namespace ui {

class UICanvasManager;

/// Every panel with sample data, for the gallery and for the test that opens them all. Filled in by samples.cpp of each
/// family.
struct Samples {
    using Step = std::function<void(UICanvasManager& canvas)>;
    struct Sample {
        std::string name;  // the template's, or with a word more: "PnlBuild, empty"
        Step open;
        Step before;  // brings the player to where he opens it; may be empty

        void show(UICanvasManager& canvas) const
        {
            if (before) before(canvas);
            open(canvas);
        }
    };
    std::vector<Sample> all;

    void add(std::string name, Step open, Step before = {})
    {
        all.push_back({std::move(name), std::move(open), std::move(before)});
    }
};

/// Of all families. Made by the build.
void addSamples(Samples& samples);

}
