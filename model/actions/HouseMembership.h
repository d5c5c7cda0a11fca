#pragma once

#include "model/actions/Deed.h"
#include "model/politics/Alliances.h"
#include "model/records/PoliticsCalls.h"
#include "model/rules/GameSettings.h"

/// Checks whether the alliance can join the house at present. Used for the application and again when it is accepted.
ErrorCodes checkJoiningHouse(const Alliances& alliances, const Alliance& alliance, SenateGods house,
                             const Moment& moment);

/// Returns whether the house has as many alliances as the world allows.
bool isHouseFull(const Alliances& alliances, SenateGods house, const Moment& moment);
/// Returns whether the house accepts further alliances without an application.
bool acceptsAtOnce(const Alliances& alliances, SenateGods house, const Moment& moment);

/// An alliance that has joined or left a house has to wait this long before it can join another one.
constexpr auto kTimeBetweenHouses = GameSettings::CHANGE_HOUSE_TIMER_HOURS * 1h;
/// An application that the house hasn't answered in this time is accepted.
constexpr auto kTimeToAnswerApplication = GameSettings::HOUSE_AUTO_ACCEPT_APPLICATIONS_PERIOD_DAYS * 24h;

constexpr int32_t kLeaveHouse = -1;  // in place of a house's ID
/// Lets an alliance join a house, apply to it, or leave its house. Only its Princeps can do this.
struct JoinHouse : DeedOf<JoinHouseParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};

/// Casts the vote of a Princeps on which alliance shall lead the house.
struct CastDuxVote : DeedOf<CastDuxVoteParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Params& request);
};

/// Decisions of a house's leading alliances about its members and applicants.
struct HouseMemberStatusChange : DeedOf<HouseMemberStatusChangeParams, Topic::Alliance> {
    static ErrorCodes check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request);
    static void grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request);
};
