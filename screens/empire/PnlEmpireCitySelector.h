#pragma once

#include "model/records/Cities.h"
#include "ui/BehaviourPanel.h"

/// The player's cities. On the empire map a tap selects a city and flies there; in another player's city it leads home.
class PnlEmpireCitySelector : public ui::Panel<"empire/PnlEmpireCitySelector"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init();
    /// Returns the row of cities, for panels that lie beside it.
    QQuickItem* row() const { return m_items.get(); }

private:
    /// On the map: founded cities and those that the player may found. In another player's city: one, to lead home.
    /// Elsewhere: none.
    std::vector<PlayerCityData> citiesToShow() const;
    void Refresh();
    void choose(int64_t shardID) const;

    Group m_items{root, "overall"};
};
