#pragma once

#include "base/Lifetime.h"
#include "client/ClickLock.h"
#include "model/records/Research.h"

#include <functional>

class ClientUserData;

/// What the player researches now and next. What he has researched is a matter of the rules, too: `researches` of
/// Player.
class PlayerResearch {
public:
    explicit PlayerResearch(ClientUserData& user);

    std::vector<ResearchQueueItem> researchQueue;  // behind the one that runs
    Researches currentResearch{};
    DateTime researchEndTime = DateTime::maximum();
    int32_t numResearchPoints = 0;
    int32_t numCompletedResearches = 0;

    int32_t getResearchLevel(Researches research) const;

    /// The levels as they will be when all that runs and waits is done.
    std::vector<ResearchItem> ResearchListPlusQueue() const;
    int32_t GetResearchLevelPlusQueue(Researches research) const;
    /// The level that the entry `slot` of the queue leads to.
    int32_t GetResearchLevelOfQueuedItem(Researches research, int slot) const;
    bool ResearchIsInProgress(Researches research) const;
    /// The how manieth research an entry of the queue will be; below 0 asks for the next one that is added. Each takes
    /// longer.
    int32_t GetNumResearchesCompletedPlusQueue(int indexInQueue) const;
    bool canResearch() const { return numResearchPoints >= 1 && currentResearch == Researches{}; }

    /// Starts a research, or queues it behind the running one. `started` runs when the server has agreed.
    void doResearch(Researches research, const Lifetime& owner, std::function<void()> started);
    /// `queueID` -1 names the research that runs.
    void cancelResearch(int64_t queueID, Researches research, const Lifetime& owner, std::function<void()> cancelled);
    /// False while another change is on its way.
    bool Research_SwapQueueLocations(int first, int second);
    bool Research_SwapFirstQueueWithMain();

    /// The part that every reply about research has.
    template <class Reply> void takeOver(const Reply& reply)
    {
        researchQueue = reply.researchQueue.value_or(std::vector<ResearchQueueItem>());
        currentResearch = reply.currentResearch;
        numResearchPoints = reply.researchPoints;
        numCompletedResearches = reply.numCompletedResearches;
        researchEndTime = reply.researchEndTime;
        changed();
    }

    /// Ends and starts researches by the clock, without waiting for the server. Once a frame.
    void update();

    /// One level more, as when a research ends.
    void addLocalResearch(Researches research);
    /// With the cards that hurry it. The first seconds are the server's.
    int64_t GetResearchDurationInMS(int numCompleted, int nextLevel, Researches research) const;
    void forget();

private:
    void changed();
    /// `first` and `second` have changed places here already, and do so again when the server refuses.
    void sendQueue(std::vector<int32_t> order, int first, int second);
    void endCurrentResearch(DateTime now);
    void sendResearchEnded(Researches research);

    ClientUserData& m_user;
    ClickLock m_researchLock;
    Researches m_delayedEnd{};  // its effect on the server is asked for a little later
    DateTime m_delayedEndTime;
    Lifetime m_lifetime;
};
