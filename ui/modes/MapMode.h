#pragma once

#include <QObject>
#include <QPointF>

namespace ui {

/// What a tap on a map means for the time being: a building follows the pointer, a legion looks for its way. It has a
/// beginning, taps and an end, and there is one at a time:
///     canvas.modes.begin<PlaceBuildingMode>(map, buildingTypes::Well);
/// The city, the empire and a fort have their own modes, in their families.
class MapMode : public QObject {
public:
    /// Puts on the map what belongs to it. False: the rules don't let it begin just now.
    virtual bool begin() { return true; }
    /// Where the player tapped, in pixels of the map. False: that wasn't for this mode, so it means what it always
    /// does.
    virtual bool tap(QPointF pixel) = 0;
    /// Escape: one step back, and after the last step the mode ends.
    virtual void stepBack() = 0;
    /// Takes from the map all that begin() and the taps have put there. The mode does nothing more after it.
    virtual void end() {}

    /// The player's hands are full, so what lies around the map steps back.
    virtual bool needsRoom() const { return false; }
};

}
