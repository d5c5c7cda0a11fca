#pragma once

#include "model/records/Cities.h"
#include "ui/BehaviourPanel.h"

/// The player's own cities: on the empire map a tap chooses the one that claims and collects, and flies there; from
/// another's city it leads home.
class PnlEmpireCitySelector : public ui::Panel<"empire/PnlEmpireCitySelector"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init();
    QQuickItem* row() const { return m_items.get(); }

private:
    /// Those that stand, and those that he may found.
    std::vector<PlayerCityData> citiesToShow() const;
    void Refresh();
    void choose(int64_t shardID) const;

    const Group m_items{root, "overall"};
};
