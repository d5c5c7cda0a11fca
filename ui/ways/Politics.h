#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Alliances, houses, the cities' leaders, glory and rankings.
struct Politics {
    Way<> OpenAlliancePanel;    // at the player's own, or at all of them
    Way<int32_t> ShowAlliance;  // by its id
    Way<SenateGods> ShowHouse;
    Way<bool> OpenCityLeaderVotingPanel;               // viewing another city
    Way<Action, Action> OpenDeliverGloryToHousePanel;  // back, exit
    Way<Action, Action> OpenGloryPerDayPanel;          // back, exit
    Way<> OpenGloryRoundWinnersPanel;
    Way<Item> ShowGloryRoundWinners;  // docked: it fills the place
    Way<> OpenLeaderboardsPanel;
    Way<int64_t, Action> ShowInLeaderboards;  // user, exit
    Way<> OpenTributeHallSimplified;
    Way<> CloseTributeHallPanel;
};

}
