#pragma once

#include "ui/BehaviourPanel.h"

/// The player's own cities: on the empire map a tap chooses the one that claims and collects, and flies there; from
/// another's city it leads home.
class PnlEmpireCitySelector : public ui::Panel<"empire/PnlEmpireCitySelector"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init();

private:
    void Refresh();
    void choose(int64_t shardID) const;

    std::vector<int64_t> m_shown;
    const Group m_items{root, "overall"};
};
