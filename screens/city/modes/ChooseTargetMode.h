#pragma once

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

private:
    void mark(QPointF middle, double radius, double height, std::function<void()> attack);
    void attack(const EPtr& army);
    bool tellOfBattle() const;
    void attack(const Building& building);

    CityLegions& m_legions;
    std::vector<engine::MapPin*> m_marks;
};
