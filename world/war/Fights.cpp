#include "world/war/Fights.h"

#include <algorithm>
#include <thread>

using namespace std::chrono_literals;

Fights::Battle fight(const battle::BattleSetup& setup)
{
    constexpr int kTicksBeyondTheEnd = 60 * 60;  // the longest time for an end after the battle's own time
    auto battle = battle::setUpBattle(setup).battle;
    const int mostTicks = setup.battleTicks + kTicksBeyondTheEnd;
    for (int tick = 0; battle && tick < mostTicks && !battle->gameOver(); ++tick) battle->update();
    return battle;
}

bool Fights::Fight::isOver() const { return end.wait_for(0s) == std::future_status::ready; }

std::optional<Fights::Battle> Fights::find(int64_t userID, const battle::BattleSetup& setup)
{
    const auto now = std::chrono::steady_clock::now();
    const auto begun = m_fights.find(userID);
    if (begun != m_fights.end()) {
        begun->second.asked = now;
        if (!begun->second.isOver()) return {};
        // The battle is kept, as the request may have to be repeated for another reason.
        if (begun->second.setup == setup) return begun->second.end.get();
    }
    constexpr auto kTimeToFetch = 30s;  // after that the player has disconnected
    std::erase_if(m_fights,
                  [&](const auto& entry) { return entry.second.isOver() && now - entry.second.asked > kTimeToFetch; });
    const auto numRunning = std::ranges::count_if(m_fights, [](const auto& entry) { return !entry.second.isOver(); });
    if (numRunning < std::max(1u, std::thread::hardware_concurrency()))
        m_fights[userID] = {setup, std::async(std::launch::async, [setup] { return fight(setup); }).share(), now};
    return {};
}
