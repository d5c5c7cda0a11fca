#pragma once

#include "engine/map/MapCanvas.h"
#include "screens/empire/map/EmpireSprites.h"

/// The landscape between the places, which never changes: mountains, woods, fields, quays.
class CountryLayers {
public:
    CountryLayers(engine::MapCanvas& canvas, const EmpireSprites& sprites);

    /// Called before each frame. `height` is the view's height in map units.
    void update(double height);

private:
    struct Feature {
        const engine::Picture* picture;
        QVector3D position;
        double scale;
        bool hasShadow;
    };
    struct Band {  // a strip from west to east; only bands in view are drawn
        engine::MapLayer* shadows = nullptr;
        engine::MapLayer* pictures = nullptr;
        std::vector<Feature> features;
    };
    std::vector<Band> m_bands;  // from north to south, so that southern bands cover those behind them
};
