#include "world/war/Fights.h"

#include "base/Find.h"
#include "base/Futures.h"

#include <algorithm>
#include <thread>

Fights::Battle fight(const battle::BattleSetup& setup)
{
    constexpr int kMaxOvertime = 60 * battle::kTicksPerSecond;  // for a battle that isn't decided in its own time
    auto battle = battle::setUpBattle(setup).battle;
    const int maxTicks = setup.battleTicks + kMaxOvertime;
    for (int tick = 0; battle && tick < maxTicks && !battle->gameOver(); ++tick) battle->update();
    return battle;
}

bool Fights::Fight::isOver() const { return isReady(result); }

std::optional<Fights::Battle> Fights::findOrStart(int64_t userID, const battle::BattleSetup& setup)
{
    const auto now = std::chrono::steady_clock::now();
    if (Fight* begun = findIn(m_fights, userID)) {
        begun->lastAsked = now;
        if (!begun->isOver()) return {};
        // The battle isn't removed: if the request has to wait for something else, it asks for the battle again.
        if (begun->setup == setup) return begun->result.get();
    }
    constexpr auto kTimeToFetch = 30s;  // after that the player has disconnected
    std::erase_if(m_fights, [&](const auto& fight) {
        return fight.second.isOver() && now - fight.second.lastAsked > kTimeToFetch;
    });
    // While all processors are busy, no battle starts. The caller asks again.
    const auto numRunning = std::ranges::count_if(m_fights, [](const auto& fight) { return !fight.second.isOver(); });
    if (numRunning < std::max(1u, std::thread::hardware_concurrency()))
        m_fights[userID] = {setup, std::async(std::launch::async, [setup] { return fight(setup); }).share(), now};
    return {};
}
