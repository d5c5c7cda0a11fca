#pragma once

#include "ui/modes/MapMode.h"

#include <functional>
#include <utility>

namespace ui {

/// The mode of the map that is shown, if it has one just now. A scene that leaves its map ends it.
class MapModes : public QObject {
    Q_OBJECT

public:
    /// Takes the place of the one before. nullptr: it couldn't begin, and none is left.
    template <class Mode, class... Args> Mode* begin(Args&&... args)
    {
        auto* mode = new Mode(std::forward<Args>(args)...);
        return start(mode) ? mode : nullptr;
    }
    void end();
    /// Only if it is still the one that whoever asks has begun.
    void end(const MapMode* mode);

    MapMode* current() const { return m_current; }
    /// The current one if it is of that kind, or nullptr.
    template <class Mode> Mode* as() const { return dynamic_cast<Mode*>(m_current); }

Q_SIGNALS:
    /// Another one has begun, the last has ended, or the current one needs other room than before.
    void changed();

private:
    bool start(MapMode* mode);
    void retire();

    MapMode* m_current = nullptr;
};

}
