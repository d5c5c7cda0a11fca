#pragma once

#include "battle/Battle.h"

#include <chrono>
#include <future>
#include <map>
#include <memory>

/// Fights a client's battle again, up to its end. Returns nullptr for an invalid setup.
std::unique_ptr<battle::SBattles> fight(const battle::BattleSetup& setup);

/// Fights battles in threads of their own, as a long one takes some hundred milliseconds.
class Fights {
public:
    using Battle = std::unique_ptr<battle::SBattles>;

    /// Returns a player's battle once it has been fought. Until then it returns nothing and has to be called again.
    std::optional<Battle> take(int64_t userID, const battle::BattleSetup& setup);

private:
    struct Fight {
        battle::BattleSetup setup;
        std::future<Battle> end;
        std::chrono::steady_clock::time_point asked;  // when the player last called take()
        bool isOver() const;
    };
    std::map<int64_t, Fight> m_fights;  // by player
};
