#pragma once

#include <QObject>
#include <QPointF>

namespace ui {

/// A mode that changes the meaning of taps on a map, such as placing a building or sending a legion. There is one at a
/// time:
///     canvas.modes.begin<PlaceBuildingMode>(map, buildingTypes::Well);
/// The modes are in screens/city and screens/empire.
class MapMode : public QObject {
public:
    /// Begins the mode and adds its items to the map. Returns false if the rules don't allow it at the moment.
    virtual bool begin() { return true; }
    /// Handles a tap, in pixels of the map. Returns false if the tap has its usual meaning.
    virtual bool tap(QPointF pixel) = 0;
    /// Handles Escape by one step back. After the last step the mode ends.
    virtual void stepBack() = 0;
    /// Removes all that the mode has added to the map. The mode does nothing more afterwards.
    virtual void end() {}

    /// Returns whether the displays around the map make room for the mode.
    virtual bool hidesDisplays() const { return false; }
};

}
