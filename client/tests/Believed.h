/*
 * Flattens what a client holds about its player into labelled lines of text, so that a test can
 * compare two states as strings and find the difference by its label. A local lambda picks the
 * text form of each value by its type. The function then goes through the user data, the alliance,
 * letters, cards, reports and the map, and ends with the content of the shard being played, if
 * there is one.
 */
#pragma once

#include "client/tests/LocalGame.h"

/// Returns the client's whole knowledge of its player as one text, to compare two states.
inline std::string believed(Client& client)
{
    std::string text;
    const auto say = [&](const char* label, const auto& value) {
        text += label;
        using Value = std::decay_t<decltype(value)>;
        // A string has to be caught before the final loop, which would hand its single characters
        // to toJson.
        if constexpr (std::is_base_of_v<Record, Value>) text += toJson(value);
        else if constexpr (std::is_arithmetic_v<Value>) text += std::to_string(value);
        else if constexpr (std::is_same_v<Value, std::string>) text += value;
        else if constexpr (requires { value.has_value(); }) text += value ? toJson(*value) : "none";
        else
            for (const auto& entry : value) text += toJson(entry) + ",";
        text += "\n";
    };
    const ClientUserData& user = client.user;
    // The cast makes the lambda deduce the base type, so this line holds that part of the user
    // alone.
    say("player ", static_cast<const PlayerMeans&>(user));
    say("account ", user.m_userName);
    say("vavurod ", user.vavurod);
    say("card points ", user.cardPoints);
    say("settings ", user.gameSettingsData);
    say("events ", user.messageEvents);
    say("downtime ", user.downtimeStart.ticks);
    say("sacred ", user.lastSacredSpaceExit.ticks + user.sacredSpaceExpiryDate.ticks);
    say("told of attacks ", int(user.getNotificationFlag(NotificationStates::Flags::reports)));

    say("cities ", user.cities.cityData);
    say("places ", user.cities.userShardEntries());
    // Two flags share one number: 2 means that just the second one is set, 3 both.
    say("moved ", int(user.cities.freeMigrateUsed) + 2 * int(user.cities.movedFromProtectedZone));
    for (int province = 0; province < 50; ++province) say("exile ", int(user.cities.exileEnd(province).has_value()));
    say("legions ", user.legions.AllCurrentLegions());
    say("collectors ", user.explorers.ShardExplorers());
    say("settlements ", user.explorers.lastFeedInSettlements());
    say("parent ", user.stocks.resourceShardParentInfo());
    for (const auto& known : user.names.FindUsersFromNameString("")) say("knows ", known.name);
    say("guide ", std::string(nameOf(user.tutorial.CurrentTutorialState)));
    say("lessons ", user.tutorial.tutorialSectionsActivated);

    const Alliance* alliance = client.alliance.UserAlliance();
    // A null pointer becomes an empty optional, which the lambda writes as "none".
    say("alliance ", alliance ? std::optional(*alliance) : std::nullopt);
    say("applied to ", client.alliance.allianceIDAppliedTo());
    say("senate ", client.senate.senateData);
    say("letters ", int(client.mail.newMailAvailable));
    say("contacts ", user.contacts);
    for (const MailItem* letter : client.mail.inbox()) say("letter ", *letter);
    say("chat ", client.chat.lines());
    say("cards ", client.cardCollection.totalCards());
    say("packs ", client.cardCollection.cardPackCatalogue());
    say("reports ", client.reports.countReports(ReportSections::None));
    say("new reports ", int(client.reports.NewReportsAvailable));
    say("collected ", client.reports.CollectionData);
    say("research ", int(client.research.canResearch()));
    say("alliances ", client.things.alliances);
    say("seats ", client.things.senate);
    say("markets ", client.things.markets);
    say("map ", client.things.places);
    // The content is appended as it is, without a label or a line break.
    if (const Shard* shard = client.shards.playingShard())
        text.append(shard->innerSpace.begin(), shard->innerSpace.end());
    return text;
}
