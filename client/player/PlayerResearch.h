#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/Research.h"

#include <functional>

class ClientUserData;
class Deeds;

/// What the player researches. The lists themselves are a matter of the rules: Player has them.
class PlayerResearch : public ClientPart {
public:
    static constexpr auto kGrace = 5s;  // the server ends a research first

    PlayerResearch(ClientUserData& user, Deeds& deeds) : m_user(user), m_deeds(deeds) {}

    int32_t getResearchLevel(Researches research) const;

    /// The levels as they will be when all that runs and waits is done.
    std::vector<ResearchItem> ResearchListPlusQueue() const;
    /// The level that the entry `slot` of the queue leads to.
    int32_t GetResearchLevelOfQueuedItem(Researches research, int slot) const;
    /// The how manieth research an entry of the queue will be; below 0 asks for the next one that is added. Each takes
    /// longer.
    int32_t GetNumResearchesCompletedPlusQueue(int indexInQueue) const;
    bool canResearch() const;

    /// `queueID` -1 names the research that runs.
    void cancelResearch(int64_t queueID, Researches research, const Lifetime& owner, std::function<void()> cancelled);
    /// False while another change is on its way.
    bool Research_SwapQueueLocations(int first, int second);
    bool Research_SwapFirstQueueWithMain();

    /// Ends and starts researches by the clock, without waiting for the server.
    void update() override;

    /// With the cards that hurry it. The first seconds are the server's.
    int64_t GetResearchDurationInMS(int numCompleted, int nextLevel, Researches research) const;
    void forget() override;

    // The game doesn't use these yet.
    int32_t GetResearchLevelPlusQueue(Researches research) const;
    bool ResearchIsInProgress(Researches research) const;
    /// Starts a research, or queues it behind the running one. `started` runs when the server has agreed.
    void doResearch(Researches research, const Lifetime& owner, std::function<void()> started);

private:
    void changed();
    bool sendQueue(std::vector<int32_t> order);
    void endCurrentResearch(DateTime now);
    void sendResearchEnded(Researches research);

    ClientUserData& m_user;
    Deeds& m_deeds;
    Researches m_delayedEnd{};  // its effect on the server is asked for a little later
    DateTime m_delayedEndTime;
    Lifetime m_lifetime;
};
