#pragma once

#include "engine/map/MapCanvas.h"
#include "screens/empire/map/EmpireSprites.h"

class Resources;

/// What stands between the places and never changes: mountains, woods, fields, quays.
class CountryLayers {
public:
    CountryLayers(engine::MapCanvas& canvas, const EmpireSprites& sprites, const Resources& resources);

    /// Before each frame. `height`: of the picture, in map units.
    void update(double height);

private:
    struct Thing {
        const engine::Picture* picture;
        QVector3D at;
        double scale;
        bool isHigh;  // it throws a shadow
    };
    struct Band {  // from west to east, so that only what is in view is drawn
        engine::MapLayer* shadows;
        engine::MapLayer* pictures;
        std::vector<Thing> things;
    };
    std::vector<Band> m_bands;  // from north to south: the nearer ones lie over those behind
};
