#include "ui/modes/MapModes.h"

namespace ui {

/// It may have ended itself from within a tap, so its memory goes a little later.
void MapModes::retire()
{
    MapMode* ended = std::exchange(m_current, nullptr);
    if (!ended) return;
    ended->end();
    ended->deleteLater();
}

bool MapModes::start(MapMode* mode)
{
    retire();
    mode->setParent(this);
    m_current = mode;
    if (!mode->begin() && m_current == mode) retire();
    Q_EMIT changed();
    return m_current == mode;
}

void MapModes::end()
{
    if (!m_current) return;
    retire();
    Q_EMIT changed();
}

void MapModes::end(const MapMode* mode)
{
    if (mode && mode == m_current) end();
}

}
