/*
 * Keeps the counters of the top bar in step with the player's balances. SetupTopBarItems() builds
 * them and tells the canvas where a flying commodity lands; AssignTopBarStats() writes the current
 * values and needs the counters to exist. When something lands, its counter grows by the amount
 * and a pause starts. Updates without `force` wait until flights, animations and the pause are
 * over, so that they don't overtake a gain that is still on its way.
 */
#include "screens/hud/TopBarCounters.h"

#include "client/Client.h"
#include "client/hud/TopBar.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/Tooltips.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using enum InfoType;
using namespace Loc::Tooltips;

namespace {

/// How long a counter keeps its value after a gain.
constexpr auto kReadingTime = 1s;
// The first value has to be 0 and the values may have no gaps, since m_topBarItems is filled in
// this order and then indexed by size_t(type).
const auto kAllCounters = allBetween(Vavurod, Prestige);

}

TopBarCounters::TopBarCounters(ui::UICanvasManager& canvas, const ui::Group& bar, std::function<const Shard*()> city)
    : m_canvas(canvas),
      m_client(canvas.client),
      m_bar(bar),
      m_city(std::move(city))
{
}

Commodities TopBarCounters::commodityOf(InfoType type)
{
    switch (type) {
    case Vavurod: return Commodities::fakeVavurod;
    case Denarii: return Commodities::fakeCoin;
    case CommandPoints: return Commodities::fakeCommandPoints;
    case TacticalPoints: return Commodities::fakeTacticalPoints;
    case ImperialPoints: return Commodities::fakeImperialPoints;
    case SenatePoints: return Commodities::SenatePoints;
    case RelocationPoints: return Commodities::fakeRelocationPoints;
    case Prestige: return Commodities::Prestige;
    default: return Commodities::nothing;
    }
}

ui::Item TopBarCounters::at(InfoType type) const
{
    // A type beyond the list, or a call before the counters are set up, gives an empty item
    // instead of an access out of range.
    const auto index = size_t(type);
    return index < m_topBarItems.size() ? m_topBarItems[index].item : ui::Item();
}

// Call this once: a second call would append another set of counters behind the first, where the
// indexes don't reach.
void TopBarCounters::SetupTopBarItems(std::function<void(InfoType)> onTap, const ui::Item& storeButton)
{
    for (const InfoType type : kAllCounters) {
        const ui::Item counter = m_bar.add();
        m_topBarItems.push_back({counter, ui::TopBarItem(counter, type, [this, type] { return countOf(type); })});
        m_topBarItems.back().topBarItem.SetBtnListener([onTap, type] { onTap(type); });
    }
    m_canvas.flights().counterOf = [this, counters = m_bar, storeButton](
                                       Commodities commodity) -> std::optional<ui::CommodityParticleManager::Counter> {
        if (!counters) return {};  // the counters were destroyed, and this object with them
        // The build teams have `nothing` as their commodity too, so without this line `nothing`
        // would be sent to their counter.
        if (commodity == Commodities::nothing) return {};
        for (const InfoType type : kAllCounters) {
            const ui::Item counter = at(type);
            if (commodityOf(type) != commodity || !counter) continue;
            const auto onArrival = [this, topBarItem = m_topBarItems[size_t(type)].topBarItem](int amount) {
                topBarItem.AnimateIncreaseValue(amount);
                m_pause.begin(m_client.clock);
            };
            return {{counter, onArrival}};
        }
        if (storeButton) return {{storeButton, [](int) {}}};  // for goods; the button shows no amount
        return {};
    };
}

// The city is asked for at each call, so the number of build teams follows the map on show without
// a new setup.
TopBarCount TopBarCounters::countOf(InfoType type) const
{
    return type == BuildTeams ? countBuildTeams(m_client.user, m_city())
                              : GetShortTopBarCount(m_client.user, commodityOf(type));
}

/// Returns whether a counter is animated, is about to be, or shows a new value that the player may still be reading.
bool TopBarCounters::isCounting() const
{
    const bool isPrizeOpen = m_canvas.find("pnlReward") != nullptr;  // its prize will fly to a counter
    return isPrizeOpen || m_canvas.flights().isAnyFlyingToCounter() || !m_pause.isOver(m_client.clock, kReadingTime) ||
           std::ranges::any_of(m_topBarItems, [](const Counter& counter) { return counter.topBarItem.isAnimating(); });
}

void TopBarCounters::AssignTopBarStats(bool shouldAnimate, bool force)
{
    // A skipped update loses nothing: the values are read afresh from the user's data each time,
    // so the next one that gets through shows the current state.
    if (!force && isCounting()) return;
    for (const InfoType type : kAllCounters) {
        const ui::TopBarItem& topBarItem = m_topBarItems[size_t(type)].topBarItem;
        const TopBarCount count = countOf(type);
        // Small regular gains aren't animated.
        const bool isTrickle = type == CommandPoints || type == TacticalPoints || type == ImperialPoints;
        // The text of the build teams also has their total, which can change while the number of free ones doesn't.
        topBarItem.SetTxtDisplValue(count, shouldAnimate && !isTrickle, force || type == BuildTeams);
        // The first argument is false only for build teams without a text. Their hint below then
        // says that build teams are in cities.
        topBarItem.SetToInteractable(type != BuildTeams || !count.theString.empty(), m_client.user.isWorldEnded);
        topBarItem.SetBarFill(count.fill);
        if (type == BuildTeams)
            topBarItem.setHint(key_MainUIBuildTeamsButtonTitle(), count.theString.empty()
                                                                      ? key_BuildTeamsAreInCities()
                                                                      : key_MainUIBuildTeamsButtonBody());
    }
}
