#pragma once

#include "ui/modes/MapMode.h"

#include <functional>
#include <utility>

namespace ui {

/// The current mode of the map, if there is one. A scene that leaves its map ends it.
class MapModes : public QObject {
    Q_OBJECT

public:
    /// Ends the current mode and begins a new one. Returns nullptr if the new one can't begin; then there is no mode.
    template <class Mode, class... Args> Mode* begin(Args&&... args)
    {
        auto* mode = new Mode(std::forward<Args>(args)...);
        return start(mode) ? mode : nullptr;
    }
    void end();
    /// Ends this mode, unless another one has begun meanwhile.
    void end(const MapMode* mode);

    MapMode* current() const { return m_current; }
    /// Returns the current mode if it is of this class, or nullptr.
    template <class Mode> Mode* as() const { return dynamic_cast<Mode*>(m_current); }
    bool hidesDisplays() const { return m_current && m_current->hidesDisplays(); }

Q_SIGNALS:
    /// A mode has begun or ended, or the current one needs more or less room than before.
    void changed();

private:
    bool start(MapMode* mode);
    void endCurrent();

    MapMode* m_current = nullptr;
};

}
