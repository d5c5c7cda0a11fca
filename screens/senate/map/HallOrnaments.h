#pragma once

#include "engine/map/MapCanvas.h"
#include "model/rules/SenateEnums.h"

/// The gods' ornaments in the hall: the ruling god in a niche, the banners of the others between the columns, and two
/// wreaths on the floor.
class HallOrnaments {
public:
    /// Draws an icon. The name may end with a colour for its black parts: "IcnGlory@#a9854a".
    using DrawIcon = std::function<QImage(const QString& name, int size)>;
    /// `dyes` are the colours of the seven gods' houses.
    HallOrnaments(engine::MapCanvas& canvas, const DrawIcon& icon, std::vector<QColor> dyes);

    /// Shows the ruling god in the niche. Returns false if nothing has changed.
    bool show(SenateGods ruling);

private:
    /// Adds the picture in a cell of the texture. `size` is its width in steps, the hall's unit of length.
    void put(int cell, QPointF middle, double size);

    const std::vector<QColor> m_dyes;
    SenateGods m_ruling{-1};  // -1 = none shown yet
    engine::MapLayer* m_niche;
    engine::MapLayer* m_pictures;
};
