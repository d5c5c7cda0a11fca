/*
 * Writes what a client knows as labelled lines, so that two clients can be compared as strings and
 * a difference shows under its label. One generic writer turns each value into text, whatever its
 * type; it is fed from the user data, the alliance, mail, reports and the map, and the bytes of
 * the city come last. Knowledge that isn't written here escapes the comparison, so new data of the
 * client needs a line of its own.
 */
#pragma once

#include "client/tests/LocalGame.h"

/// Returns the client's whole knowledge of its player as one text, to compare two states.
inline std::string describeKnownState(Client& client)
{
    std::string text;
    const auto write = [&](const char* label, const auto& value) {
        text += label;
        using Value = std::decay_t<decltype(value)>;
        // The order of the cases matters: a string is also a range of characters, so it must be
        // caught before the loop that takes ranges.
        if constexpr (std::is_base_of_v<Record, Value>) text += toJson(value);
        else if constexpr (std::is_arithmetic_v<Value>) text += std::to_string(value);
        else if constexpr (std::is_same_v<Value, std::string>) text += value;
        else if constexpr (requires { value.has_value(); }) text += value ? toJson(*value) : "none";
        else
            for (const auto& entry : value) text += toJson(entry) + ",";
        text += "\n";
    };
    const ClientUserData& user = client.user;
    // The cast picks the part of the user data that is written as one record.
    write("player ", static_cast<const PlayerState&>(user));
    write("account ", user.m_userName);
    write("vavurod ", user.vavurod);
    write("card points ", user.cardPoints);
    write("settings ", user.gameSettingsData);
    write("events ", user.messageEvents);
    write("downtime ", user.downtimeStart.ticks);
    write("notified of reports ", int(user.getNotificationFlag(NotificationStates::Flags::reports)));

    write("places ", user.cities.userShardEntries());
    // Notes for the provinces 0 to 49 whether an exile is known, but not when it ends.
    for (int province = 0; province < 50; ++province) write("exile ", int(user.cities.exileEnd(province).has_value()));
    write("legions ", user.legions.AllCurrentLegions());
    write("settlements ", user.explorers.lastFeedInSettlements());
    for (const auto& entry : user.names.FindUsersFromNameString("")) write("knows ", entry.name);

    const Alliance* alliance = client.alliance.UserAlliance();
    // A missing alliance becomes an empty optional, which is written as "none".
    write("alliance ", alliance ? std::optional(*alliance) : std::nullopt);
    write("applied to ", client.alliance.allianceIDAppliedTo());
    write("senate ", client.senate.senateData);
    write("letters ", int(client.mail.newMailAvailable));
    for (const MailItem* letter : client.mail.inbox()) write("letter ", *letter);
    write("chat ", client.chat.messages());
    write("cards ", client.cardCollection.totalCards());
    write("packs ", client.cardCollection.cardPackCatalogue());
    write("reports ", client.reports.countReports(ReportSections::None));
    write("new reports ", int(client.reports.NewReportsAvailable));
    write("collected ", client.reports.CollectionData);
    write("research ", int(client.research.canResearch()));
    write("alliances ", client.things.alliances);
    write("seats ", client.things.senate);
    write("markets ", client.things.markets);
    write("map ", client.things.places);
    if (const Shard* shard = client.shards.playingShard())  // `innerSpace`: all bytes of the city
        text.append(shard->innerSpace.begin(), shard->innerSpace.end());
    return text;
}
