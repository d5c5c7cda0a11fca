#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Panels about alliances, houses, the leaders of cities, glory and rankings.
struct Politics {
    Way<> OpenAlliancePanel;    // opens at the player's own alliance, or at the list
    Way<int32_t> ShowAlliance;  // alliance ID
    Way<SenateGods> ShowHouse;
    Way<bool> OpenCityLeaderVotingPanel;               // whether it is another player's city
    Way<Action, Action> OpenDeliverGloryToHousePanel;  // actions of back and exit button
    Way<Action, Action> OpenGloryPerDayPanel;          // actions of back and exit button
    Way<> OpenGloryRoundWinnersPanel;
    Way<> OpenLeaderboardsPanel;
    Way<int64_t, Action> ShowInLeaderboards;  // user ID, action of the exit button
    Way<> OpenTributeHallSimplified;          // the senate's hall of tribute

    // Unused part of the agreed interface:
    Way<Item> ShowGloryRoundWinners;  // the item that the panel fills
    Way<> CloseTributeHallPanel;
};

}
