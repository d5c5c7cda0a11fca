#pragma once

#include "battle/Battle.h"

#include <chrono>
#include <future>
#include <map>
#include <memory>

/// Fights battles in threads of their own, as a long one takes some hundred milliseconds.
class Fights {
public:
    using Battle = std::shared_ptr<const battle::SBattles>;

    /// Returns a player's battle once it has been fought, nullptr for an invalid setup. The first call starts the
    /// fight. Until it is over, this returns nothing and has to be called again.
    std::optional<Battle> findOrStart(int64_t userID, const battle::BattleSetup& setup);

private:
    struct Fight {
        battle::BattleSetup setup;
        std::shared_future<Battle> result;
        std::chrono::steady_clock::time_point lastAsked;  // when findOrStart() was last called for the player
        bool isOver() const;
    };
    std::map<int64_t, Fight> m_fights;  // by player
};

/// Fights a client's battle again, up to its end. Returns nullptr for an invalid setup.
Fights::Battle fight(const battle::BattleSetup& setup);
