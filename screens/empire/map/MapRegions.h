#pragma once

#include "engine/map/MapCanvas.h"

#include <array>

/// A layer for each region of the map, so that only regions in view are drawn, and one for shapes that span several.
class MapRegions {
public:
    static constexpr int kAcross = 6;
    static constexpr int kDown = 5;
    static constexpr int kWhole = kAcross * kDown;  // the layer for shapes that span several regions
    static constexpr int kCount = kWhole + 1;

    explicit MapRegions(engine::MapCanvas& canvas, const engine::TexturesPtr& textures = {});

    /// Returns the region of a point.
    static size_t of(QPointF point);
    engine::MapLayer& at(size_t region) const { return *m_layers[region]; }

    void setOpacity(double opacity);
    void setScale(double scale);
    /// Called after a change: each layer is drawn anew when it is next in view.
    void markChanged();

private:
    std::array<engine::MapLayer*, kCount> m_layers;
};
