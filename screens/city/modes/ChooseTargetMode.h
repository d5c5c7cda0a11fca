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

/// The next tap says whom the selected legion attacks. All whom it can reach are marked.
class ChooseTargetMode : public ui::MapMode {
public:
    explicit ChooseTargetMode(CityLegions& legions) : m_legions(legions) {}

    bool begin() override;
    bool tap(QPointF pixel) override;
    void stepBack() override;
    void end() override;

    /// After each update of the city: armies march on, and others come.
    void refresh();

private:
    struct Target {
        QPointF middle;  // on the map
        double radius;   // of the ring around it, in tiles
        double height;   // of its button over the ground
        std::function<void()> attack;
        std::string name{};  // of a building: two swords may hang side by side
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
    bool tellOfBattle() const;
    void attack(const Building& building);

    CityLegions& m_legions;
    std::vector<Mark> m_marks;
};
