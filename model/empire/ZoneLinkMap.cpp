/*
 * Stores the links between places as a graph and answers questions about distance and routes with
 * breadth-first searches. `addNewLink` builds the graph; the other methods only read it, so all
 * links should be added before the first search. The searches rely on links running both ways and
 * follow them in the order of insertion.
 */
#include "model/empire/ZoneLinkMap.h"

#include "base/Find.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>

using ShardIdentifier::getXYID;

void ZoneLinkMap::addNewLink(int64_t shardID1, int64_t shardID2)
{
    // The pair is handled once in each direction, and a place is created when its first link is
    // added. Adding the same link again would store it twice, as nothing here checks for
    // duplicates.
    for (const auto& [from, to] : {std::pair(shardID1, shardID2), {shardID2, shardID1}}) {
        Place* place = m_places.find(getXYID(from));
        if (!place) place = &m_places.set(getXYID(from), {from});
        place->links.push_back(to);
    }
}

std::vector<int64_t> ZoneLinkMap::getNeighbouringShards(std::span<const int64_t> userShards, int depth) const
{
    std::vector<int64_t> neighbours;
    // Starting with `userShards` in the set keeps them out of the result, and also prevents a
    // neighbour of several shards from being listed twice.
    std::set<int64_t> seen(userShards.begin(), userShards.end());
    std::vector<int64_t> frontier(userShards.begin(), userShards.end());
    // A depth of 0 or less counts as 1.
    for (int step = 0; step < std::max(1, depth) && !frontier.empty(); ++step) {
        std::vector<int64_t> nextFrontier;
        for (const int64_t shardID : frontier)
            for (const int64_t neighbour : getShardLinks(shardID))
                if (seen.insert(neighbour).second) nextFrontier.push_back(neighbour);
        append(neighbours, nextFrontier);
        frontier = std::move(nextFrontier);
    }
    return neighbours;
}

// Unused part of the agreed interface:

std::vector<int32_t> ZoneLinkMap::getXYLinks(int64_t shardID) const
{
    return partOfEach(getShardLinks(shardID), getXYID);
}

int ZoneLinkMap::routeToTargetZone(int64_t startShardID, std::span<const int32_t> destinationXYs) const
{
    std::map<int32_t, int> steps{{getXYID(startShardID), 0}};
    std::vector<int32_t> queue{getXYID(startShardID)};
    for (size_t i = 0; i < queue.size(); ++i) {
        const int32_t xyID = queue[i];
        for (const int64_t neighbour : getShardLinksFromXY(xyID)) {
            const int32_t neighbourXYID = getXYID(neighbour);
            if (steps.contains(neighbourXYID)) continue;
            // Returns the steps to the place before the destination, which is the number of places
            // in between: on A – B – C, C is found from B, which is 1 step from A, so the result
            // is 1. A direct neighbour gives 0. The start is already in `steps` and is therefore
            // never accepted as a destination.
            if (contains(destinationXYs, neighbourXYID)) return steps[xyID];
            steps[neighbourXYID] = steps[xyID] + 1;
            queue.push_back(neighbourXYID);
        }
    }
    return -1;
}

std::optional<std::vector<int64_t>> ZoneLinkMap::generateRoute(int32_t startXYID, int32_t endXYID,
                                                               std::span<const int32_t> waypoints) const
{
    std::vector<int32_t> stops{startXYID};
    append(stops, waypoints);
    stops.push_back(endXYID);
    // Checked up front for all stops, so that an unknown one gives no route at all, whereas a
    // known but unreachable stop only leaves out its leg.
    if (std::ranges::any_of(stops, [&](int32_t stop) { return !m_places.contains(stop); })) return {};

    std::vector<int64_t> route;
    for (size_t leg = 0; leg + 1 < stops.size(); ++leg) {
        const int32_t from = stops[leg];
        const int32_t to = stops[leg + 1];
        // Later stops and places that have been visited are avoided.
        std::set<int32_t> avoided(stops.begin() + ptrdiff_t(leg) + 2, stops.end());
        for (const int64_t shardID : route) avoided.insert(getXYID(shardID));

        std::map<int32_t, int> depths{{from, 1}};  // 1 at the start, one more with each step
        std::vector<int32_t> queue{from};
        std::vector<int32_t> path;  // from the end to the start
        for (size_t i = 0; i < queue.size() && path.empty(); ++i) {
            for (const int64_t neighbour : getShardLinksFromXY(queue[i])) {
                const int32_t neighbourXYID = getXYID(neighbour);
                // Tested before `avoided`, so that a stop can still be reached if an earlier leg
                // has passed through it.
                if (neighbourXYID == to) {
                    path = {to, queue[i]};
                    break;
                }
                if (avoided.contains(neighbourXYID) || !depths.emplace(neighbourXYID, depths[queue[i]] + 1).second)
                    continue;
                queue.push_back(neighbourXYID);
            }
        }
        if (path.empty()) continue;  // unreachable stop: the next leg starts there anyway
        // Walks back from the place before `to`, always to a neighbour that is one step nearer to
        // the start. On A – B – C the depths are A = 1 and B = 2; the path begins as C, B, gains
        // A, loses it again below, and is added in reverse as B, C. Such a neighbour exists
        // because each place got its depth from one that links to it, and links run both ways.
        while (depths[path.back()] > 1) {
            for (const int64_t neighbour : getShardLinksFromXY(path.back())) {
                if (valueFor(depths, getXYID(neighbour)) != depths[path.back()] - 1) continue;
                path.push_back(getXYID(neighbour));
                break;
            }
        }
        path.pop_back();  // the start
        for (const int32_t xyID : path | std::views::reverse) route.push_back(m_places[xyID].shardID);
    }
    return route;
}
