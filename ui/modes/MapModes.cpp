#include "ui/modes/MapModes.h"

namespace ui {

/// Ends the current mode. It is deleted later, since it may have ended itself while handling a tap.
void MapModes::endCurrent()
{
    MapMode* ended = std::exchange(m_current, nullptr);
    if (!ended) return;
    ended->end();
    ended->deleteLater();
}

bool MapModes::start(MapMode* mode)
{
    endCurrent();
    mode->setParent(this);
    m_current = mode;
    // begin() may itself have ended the mode or started another one.
    if (!mode->begin() && m_current == mode) endCurrent();
    Q_EMIT changed();
    return m_current == mode;
}

void MapModes::end()
{
    if (!m_current) return;
    endCurrent();
    Q_EMIT changed();
}

void MapModes::end(const MapMode* mode)
{
    if (mode && mode == m_current) end();
}

}
