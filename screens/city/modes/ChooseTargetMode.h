#pragma once

#include "ui/Item.h"
#include "ui/modes/MapMode.h"

#include <functional>
#include <vector>

class Building;
class CityLegions;
class EPtr;

namespace engine {
class MapPin;
}

/// Marks everything that the selected legion can attack; the next tap chooses the target.
class ChooseTargetMode : public ui::MapMode {
public:
    explicit ChooseTargetMode(CityLegions& legions) : m_legions(legions) {}

    bool begin() override;
    bool tap(QPointF pixel) override;
    void stepBack() override;
    void end() override;

    /// Called after each update of the city, as armies come and go.
    void refresh();

private:
    struct Target {
        QPointF middle;  // on the map
        double radius;   // of the ring around it, in tiles
        double height;   // of its button above the ground
        ui::Action attack;
        std::string name;  // of a building, as a hint of its button
    };
    struct Mark {
        Target target;
        engine::MapPin* pin;
        ui::Item medal;
    };
    void mark(const Target& target);
    void spread();
    void clear();
    void attack(const EPtr& army);
    void attack(const Building& building);

    CityLegions& m_legions;
    std::vector<Mark> m_marks;
};
