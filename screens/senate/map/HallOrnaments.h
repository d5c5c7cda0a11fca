#pragma once

#include "engine/map/MapCanvas.h"
#include "model/rules/SenateEnums.h"

/// What belongs to the gods in the hall: the ruling one in his niche, the others' cloths
/// between the columns, and two wreaths laid into the floor.
class HallOrnaments {
public:
    using DrawIcon = std::function<QImage(const QString& name, int size)>;
    /// `dyes`: the houses' colours.
    HallOrnaments(engine::MapCanvas& canvas, const DrawIcon& icon, std::vector<QColor> dyes);

    /// False when he stands there already.
    bool show(SenateGods ruling);

private:
    void put(int cell, QPointF middle, double size);

    const std::vector<QColor> m_dyes;
    SenateGods m_ruling{-1};
    engine::MapLayer* m_niche;
    engine::MapLayer* m_pictures;
};
