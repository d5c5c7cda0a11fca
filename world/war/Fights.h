#pragma once

#include "battle/Battle.h"

#include <future>
#include <map>
#include <memory>

/// The same battle as on the player's machine, up to its end; none when it can't be one.
std::unique_ptr<battle::SBattles> fight(const battle::BattleSetup& setup);

/// Fights battles beside the rules: a long one takes some hundred milliseconds, in which nobody else would be served.
class Fights {
public:
    using Battle = std::unique_ptr<battle::SBattles>;

    /// Hands over a player's battle once it has been fought. Until then there is none, and it has to be asked for
    /// again.
    std::optional<Battle> take(int64_t userID, const battle::BattleSetup& setup);

private:
    struct Fight {
        battle::BattleSetup setup;
        std::future<Battle> end;
        bool isOver() const;
    };
    std::map<int64_t, Fight> m_fights;  // by player
};
