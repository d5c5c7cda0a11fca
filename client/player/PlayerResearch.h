#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/Research.h"

#include <functional>
#include <optional>

class ClientUserData;
class Deeds;

/// The player's research. Its lists are stored in Player, since rules read them.
class PlayerResearch : public ClientPart {
public:
    static constexpr auto kGrace = 5s;  // so that the server completes a research first

    PlayerResearch(ClientUserData& user, Deeds& deeds) : m_user(user), m_deeds(deeds) {}

    /// The levels after everything that runs and waits is completed.
    std::vector<ResearchItem> ResearchListPlusQueue() const;
    /// The level that the queue's entry `slot` leads to.
    int GetResearchLevelOfQueuedItem(Researches research, int slot) const;
    /// The number that the queue's entry will have among all completed researches, from 1. Each research takes longer
    /// than the one before. An index below 0 stands for a research that is added to the queue next.
    int GetNumResearchesCompletedPlusQueue(int indexInQueue) const;
    bool canResearch() const;
    bool ResearchIsInProgress(Researches research) const;  // it runs or waits

    static constexpr int64_t kRunningResearch = -1;  // in place of a `queueID`
    void cancelResearch(int64_t queueID, Researches research, const Lifetime& owner, std::function<void()> cancelled);
    /// Returns false while another change is being sent.
    bool Research_SwapQueueLocations(int first, int second);
    bool Research_SwapFirstQueueWithMain();  // with the research that runs

    /// Ends and starts researches by the clock, without waiting for the server.
    void update() override;

    /// Includes kGrace and the cards that shorten a research. A research that begins later, at `start`, isn't shortened
    /// by cards that have ended by then.
    int64_t GetResearchDurationInMS(int numCompleted, int nextLevel, Researches research,
                                    std::optional<DateTime> start = {}) const;
    void forget() override;

    // Unused part of the agreed interface:
    int getResearchLevel(Researches research) const;
    int GetResearchLevelPlusQueue(Researches research) const;
    /// Starts a research, or queues it behind the running one. `started` runs when the server has agreed. The research
    /// panel calls act<StartResearch>() itself.
    void doResearch(Researches research, const Lifetime& owner, std::function<void()> started);

private:
    void changed();
    bool sendQueue(std::vector<int32_t> alteredQueue);

    ClientUserData& m_user;
    Deeds& m_deeds;
    DateTime m_timeToAsk = DateTime::maximum();  // for the new imperial points, which only the server calculates
    Lifetime m_lifetime;
};
