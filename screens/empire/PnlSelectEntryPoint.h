#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"

#include <vector>

/// Lets the player choose a legion's entrance into a stronghold or town.
class PnlSelectEntryPoint : public ui::Panel<"empire/PnlSelectEntryPoint"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(int32_t legionID);

private:
    /// An entrance: its point on the picture, its number for the server, its name.
    struct Entrance {
        double x;
        double y;
        int number;
        std::string text;
    };
    std::vector<Entrance> entrancesOf(int64_t shardID) const;
    void choose(int index);
    void send();

    int32_t m_legionID = 0;
    std::vector<Entrance> m_entrances;
    int m_chosenEntrance = -1;  // index of m_entrances; -1 = none
    ui::PriceButton m_send{content, "BottomButtonsSection"};
};
