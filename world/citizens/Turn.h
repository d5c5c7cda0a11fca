#pragma once

#include "model/records/Call.h"
#include "world/CallTable.h"

#include <functional>

constexpr int kProtectionEndsAtRank = 20;  // from then on simulated citizens may harm a player

/// One turn of a simulated citizen, who acts by the same calls and rules as a player.
class Turn {
public:
    /// `isPeaceful`: the citizen must not harm players in this turn, as it makes up for an absence of the server, in
    /// which players couldn't defend themselves.
    Turn(World& world, CallTable& calls, Citizen& citizen, bool isPeaceful);

    World& world;
    Citizen& citizen;

    /// Makes a call for the citizen. After 20 calls in one turn all further ones are refused.
    template <class Params> typename Call<Params>::ReturnData call(const Params& request)
    {
        if (m_callsLeft > 0) {
            --m_callsLeft;
            return m_calls.serve(citizen, request);
        }
        typename Call<Params>::ReturnData reply;
        setError(reply, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE);
        return reply;
    }

    /// Runs `fulfil` unless it has succeeded within the last `days` days. `fulfil` returns whether it succeeded, and so
    /// does this function. The citizen's record keeps the time of the success under the name `wish`.
    bool everyDays(int days, const char* wish, const std::function<bool()>& fulfil);

    /// Returns whether the citizen acts for the whole city, as the resident of the highest rank (the first of equal
    /// ones).
    bool representsCity() const;
    /// Returns whether the citizen has the highest rank of the city's simulated residents. This one acts for them even
    /// if a player has a higher rank.
    bool representsNeighbours() const;
    /// Returns false for players who are new, haven't played within a day, or have just returned after some days. In a
    /// peaceful turn it returns false for all players.
    bool mayHarm(int64_t userID) const;
    bool isPeaceful() const { return m_isPeaceful; }
    /// Returns a turn of another citizen, who joins in.
    Turn turnOf(Citizen& other) const { return {world, m_calls, other, m_isPeaceful}; }

private:
    CallTable& m_calls;
    int m_callsLeft = 20;
    const bool m_isPeaceful;
};

/// Returns the simulated resident of a city who has the highest rank, or nullptr.
const Citizen* highestNeighbour(World& world, int64_t cityShardID);
/// Gives a simulated citizen an early turn, because a player may wait for an answer or for news.
void expectAnswer(World& world, int64_t userID);
/// Gives the next citizen a turn when time has passed. If it was an hour or more, nobody gets one: every citizen is
/// noted as having missed a turn.
void takeTurns(World& world, CallTable& calls, int64_t passedCycles);
/// Lets two citizens of one city make up for missed turns, first where a player waits for the city. Returns false when
/// no turn is left, or when the city has to be simulated first.
bool takeMissedTurns(World& world, CallTable& calls);
/// Returns whether a citizen of this city has a turn to make up for.
bool isTurnMissedIn(World& world, int64_t shardID);
