#pragma once

#include "model/records/Call.h"
#include "world/CallTable.h"

#include <functional>

/// One of the other citizens has his turn. He acts by the same calls as persons, and the same rules refuse him.
class Turn {
public:
    /// In a peaceful turn nobody does anything against a person: he has only just come back.
    Turn(World& world, CallTable& calls, Citizen& citizen, bool isPeaceful);

    World& world;
    Citizen& citizen;

    /// What he wants of the world; the reply tells whether he got it. After 20 deeds he gets nothing more.
    template <class Params> typename Call<Params>::ReturnData ask(const Params& request)
    {
        if (--m_deedsLeft >= 0) return m_calls.serve(citizen, request);
        typename Call<Params>::ReturnData reply;
        setError(reply, ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE);
        return reply;
    }

    /// Runs it when it was last done so many days ago, or never. What returns false is tried again in his next turn.
    void every(int days, const char* wish, const std::function<bool()>& fulfil);

    /// One resident acts for all of his city: the highest rank, and of equal ones the first.
    bool speaksForCity() const;
    /// Persons are left alone who are new, or who were away for longer than a day.
    bool mayHarm(int64_t userID) const;

private:
    CallTable& m_calls;
    int m_deedsLeft = 20;
    const bool m_isPeaceful;
};

/// With every cycle the next one in the row has his turn. After an hour without cycles everybody is owed one.
void takeTurns(World& world, CallTable& calls, int64_t cycles);
/// Some of them have it, who live in one city: first that for which somebody waits. False when nobody is owed any more,
/// or their city has to live on first.
bool makeUpForTurns(World& world, CallTable& calls);
/// Whether somebody who lives there is owed one.
bool isTurnOwedIn(World& world, int64_t shardID);
