/*
 * Lays the current research and the queue out as one chain in time, in which each entry starts
 * when the one before it ends. `planResearch` takes the first link from `runningResearch`, then
 * walks through the places of the queue and carries the start time along in `nextStart`. Free
 * places come last and take no time, so the plan ends with the last queued research.
 */
#include "client/profile/ResearchPlan.h"

#include "base/Texts.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerResearch.h"
#include "client/profile/ResearchOffers.h"
#include "client/world/ServerClock.h"
#include "loc/Labels.h"
#include "loc/ResearchTexts.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"

namespace {

void describe(PlannedResearch& entry, Researches research, int level)
{
    entry.research = toInt(research);
    entry.name = getResearchName(research);
    entry.level = level;
    entry.note = levelText(level);
}

}

PlannedResearch runningResearch(const ClientUserData& user, const PlayerResearch& research)
{
    PlannedResearch running;
    if (user.currentResearch == Researches::NONE) return running;
    // The stored level is the completed one, so a research at level 3 is running towards level 4.
    const int level = getResearchLevel(user.researches, user.currentResearch) + 1;
    describe(running, user.currentResearch, level);
    running.id = PlayerResearch::kRunningResearch;
    running.seconds =
        research.GetResearchDurationInMS(user.numCompletedResearches, level, user.currentResearch) * 1ms / 1.0s;
    running.end = user.researchEndTime + PlayerResearch::kGrace;  // the client completes it after the server
    return running;
}

ResearchPlan planResearch(const ClientUserData& user, const PlayerResearch& research)
{
    ResearchPlan plan{.running = runningResearch(user, research)};
    const DateTime now = user.context.serverClock.getCurrentSystemTime();
    // Without a current research, or when its end has passed, the queue is reckoned from now, so
    // no start lies in the past.
    DateTime nextStart = std::max(now, plan.running.end);

    const size_t numAllowed = isAllResearched(research) ? 0 : size_t(getQueuePlaces(user, now));
    // The queue is longer than allowed when the card that gave the places has ended.
    const size_t numPlaces = std::max(user.researchQueue.size(), numAllowed);
    for (size_t i = 0; i < numPlaces; ++i) {
        // Each place starts out as a free one. Its ID counts down from the one below
        // `kRunningResearch`, so IDs of free places differ from each other and from the current
        // research. Place 0 gets the numeral II.
        PlannedResearch& entry = plan.queue.emplace_back(
            PlannedResearch{.id = PlayerResearch::kRunningResearch - 1 - int64_t(i),
                            .numeral = ToRomanNumeral(int(i) + 2),  // the current research has number I
                            .name = Loc::Tooltips::key_ResearchPanelSelectAResearchTitle(),
                            .isNextFree = i == user.researchQueue.size()});
        if (i >= user.researchQueue.size()) continue;
        const auto& [queued, queueID] = user.researchQueue[i];
        entry.id = queueID;
        describe(entry, queued, research.GetResearchLevelOfQueuedItem(queued, int(i)));
        const int numResearches = research.GetNumResearchesCompletedPlusQueue(int(i));
        // The start time is passed on because the duration is asked for the moment when this entry
        // begins, not for now.
        const auto duration = research.GetResearchDurationInMS(numResearches, entry.level, queued, nextStart) * 1ms;
        entry.seconds = duration / 1.0s;
        entry.time = GetFormattedTimeString(duration / 1s);
        entry.start = nextStart;
        entry.end = nextStart + duration;
        // If the current research ends at 12:00 and two queued ones take 1 and 2 hours, they start
        // at 12:00 and 13:00, and the plan ends at 15:00.
        nextStart = entry.end;
        entry.isLast = i + 1 == user.researchQueue.size();
    }
    plan.end = nextStart;
    return plan;
}
