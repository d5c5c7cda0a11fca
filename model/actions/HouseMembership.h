#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/GameSettings.h"

/// May the alliance come into this house now? Asked when it applies, and again when it is taken in.
ErrorCodes mayJoinHouse(const Alliances& alliances, const Alliance& alliance, SenateGods house, const Moment& moment);

constexpr auto kTimeBetweenHouses = GameSettings::CHANGE_HOUSE_TIMER_HOURS * 1h;
constexpr auto kTimeToAnswerAlliance = GameSettings::HOUSE_AUTO_ACCEPT_APPLICATIONS_PERIOD_DAYS * 24h;

/// A Princeps takes his alliance into a house, asks to be let in, or leaves it (house -1).
struct JoinHouse : DeedOf<JoinHouseParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};

/// A Princeps says which alliance shall lead the house.
struct CastDuxVote : DeedOf<CastDuxVoteParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Params& request);
};

/// What the leading alliances decide about those of their house, and about those that want to come.
struct HouseMemberStatusChange : DeedOf<HouseMemberStatusChangeParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};
