#include "model/records/MessageCalls.h"

#include "model/records/BattleCalls.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "world/CallTable.h"
#include "world/calls/Topics.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int mostChatLines = 100;

int countCharacters(std::string_view text)
{
    return static_cast<int>(std::ranges::count_if(text, [](char c) { return (uint8_t(c) & 0xC0) != 0x80; }));
}

/// Remembers whom a player deals with; the oldest contact makes room.
void addContact(Citizen& citizen, const Citizen& other, UserConnections kind, DateTime now)
{
    std::erase_if(citizen.contacts, [&](const UserConnectionInfo& its) {
        return its.userID == other.userID && its.connectionType == kind;
    });
    if (std::ranges::count(citizen.contacts, kind, &UserConnectionInfo::connectionType) >=
        toInt(UserConnections::SETTINGS_Max_Mail_Favourites))
        citizen.contacts.erase(std::ranges::find(citizen.contacts, kind, &UserConnectionInfo::connectionType));
    UserConnectionInfo& contact = citizen.contacts.emplace_back();
    contact.ID = other.userID;
    contact.userID = other.userID;
    contact.userName = other.userName;
    contact.connectionType = kind;
    contact.lastChanged = now;
}

ErrorCodes sendMail(World& world, Citizen& sender, const SendMailParams& request, SendMail_ReturnData& reply)
{
    if (request.title.empty() || countCharacters(request.title) > GameSettings::MAX_MAIL_TITLE_LENGTH)
        return ERROR_CODE_SEND_MAIL__INVALID_TITLE;
    if (request.body.empty() || countCharacters(request.body) > GameSettings::MAX_MAIL_BODY_LENGTH)
        return ERROR_CODE_SEND_MAIL__INVALID_BODY;
    if (request.messageType != MailType::Normal) return ERROR_CODE_SEND_MAIL__INVALID_TYPE;
    if (!request.recipients || request.recipients->empty() ||
        request.recipients->size() > size_t(GameSettings::MAX_GROUP_MAIL_RECIPIENTS))
        return ERROR_CODE_SEND_MAIL__INVALID_RECIPIENT;

    std::vector<Citizen*> recipients;
    for (const std::string& name : *request.recipients) {
        Citizen* recipient = world.citizens.findByName(name);
        if (!recipient || recipient == &sender) return ERROR_CODE_SEND_MAIL__INVALID_RECIPIENT;
        if (std::ranges::find(recipients, recipient) != recipients.end())
            return ERROR_CODE_SEND_MAIL__DUPLICATE_RECIPIENT;
        recipients.push_back(recipient);
    }

    MailItem letter;
    letter.parentMailID = request.parentMailID;
    letter.senderUserID = sender.userID;
    letter.senderUserName = sender.userName;
    letter.title = request.title;
    letter.body = request.body;
    letter.messageType = request.messageType;
    letter.dateSent = world.now();
    letter.ccUserIDs.emplace();
    letter.ccUserNames.emplace();
    for (const Citizen* recipient : recipients) {
        letter.ccUserIDs->push_back(recipient->userID);
        letter.ccUserNames->push_back(recipient->userName);
    }
    for (Citizen* recipient : recipients) {
        addContact(sender, *recipient, UserConnections::Mail_Recent, world.now());
        const bool isBlocked = std::ranges::any_of(recipient->contacts, [&](const UserConnectionInfo& its) {
            return its.userID == sender.userID && its.connectionType == UserConnections::Mail_Blocked;
        });
        if (isBlocked) continue;  // he never learns of it, and the sender neither
        letter.recipientUserID = recipient->userID;
        world.letters.add(recipient->userID, letter);
        recipient->hasNewMail = true;
    }
    letter.recipientUserID = recipients.front()->userID;
    letter.flags = toInt(MailFlags::SentMail);
    letter.read = true;
    world.letters.add(sender.userID, letter);
    reply.sentMail = letter;
    reply.userConnections = sender.contacts;
    return kAccepted;
}

}

void addMessageCalls(CallTable& calls, World& world)
{
    calls.on<GetMailParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        reply.mail = world.letters.listAbove(citizen.userID, request.highestMailID);
        citizen.hasNewMail = false;
    });
    calls.on<SendMailParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = sendMail(world, citizen, request, reply); refusal != kAccepted)
            setError(reply, refusal);
    });
    calls.on<DeleteMailParams>([&world](Citizen& citizen, const auto& request, auto&) {
        world.letters.remove(citizen.userID, request.mailID);
    });
    calls.on<MarkMailReadParams>([&world](Citizen& citizen, const auto& request, auto&) {
        world.letters.markRead(citizen.userID, request.mailID);
    });

    calls.on<MailUserSearchParams>([&world](Citizen&, const auto& request, auto& reply) {
        reply.usernames.emplace();
        const auto lower = [](std::string text) {
            return std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); }), text;
        };
        for (const int64_t userID : world.citizens.ids())
            if (const Citizen* other = world.citizens.read(userID);
                other && lower(other->userName).find(lower(request.filter)) != std::string::npos)
                reply.usernames->push_back(other->userName);
    });
    calls.on<CreateUserConnectionEntryParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        const Citizen* other = world.citizens.findByName(request.otherUserName);
        if (!other) return setError(reply, ERROR_CODE_CONNECTION_ENTRY__NO_CONNECTION_FOUND);
        if (toInt(request.connectionType) < 1 || toInt(request.connectionType) > 3)
            return setError(reply, ERROR_CODE_CONNECTION_ENTRY__INVALID_TYPE);
        if (request.removeEntry)
            std::erase_if(citizen.contacts, [&](const UserConnectionInfo& its) {
                return its.userID == other->userID && its.connectionType == request.connectionType;
            });
        else addContact(citizen, *other, request.connectionType, world.now());
        reply.otherUserName = request.otherUserName;
        reply.connectionType = request.connectionType;
        reply.removeEntry = request.removeEntry;
    });

    calls.on<SendShardChatParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        City* city = world.city(request.thisShardID);
        if (!city || city->shard.findPlayer(citizen.userID) == PlayerID::Nobody)
            return setError(reply, ERROR_CODE_CHAT__NO_SHARD_PRESENCE);
        if (request.body.empty() || countCharacters(request.body) > GameSettings::MAX_CHAT_LENGTH)
            return setError(reply, ERROR_CODE_CHAT__INVALID_MESSAGE_LENGTH);
        ChatEntry line;
        line.shardID = request.thisShardID;
        line.userID = citizen.userID;
        line.userName = citizen.userName;
        line.message = request.body;
        line.date = world.now();
        world.letters.say(line);
        auto variables = city->shard.variables();
        variables.set_VAR4_Num_Chat_Messages(variables.VAR4_Num_Chat_Messages() +
                                             1);  // the others see that there is news
    });
    calls.on<GetShardChatParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        const City* city = world.cities.read(request.thisShardID);
        if (!city || city->shard.findPlayer(citizen.userID) == PlayerID::Nobody)
            return setError(reply, ERROR_CODE_CHAT__NO_SHARD_PRESENCE);
        const int count = request.numToGet > 0 ? std::min<int>(request.numToGet, mostChatLines) : mostChatLines;
        reply.chat = world.letters.hear(request.thisShardID, std::max<int64_t>(0, request.lastID), count);
    });

    // This world knows no invasions yet: there are none to tell of.
    calls.on<GetLocksOnShardParams>([](Citizen&, const auto& request, auto& reply) {
        reply.shardID = request.thisShardID;
        reply.invasions.emplace();
        reply.lockTimes.emplace();
    });

    calls.on<GetUserInfoDataParams>([&world](Citizen&, const auto& request, auto& reply) {
        const Citizen* other = world.citizens.read(request.targetUserID);
        if (!other) return setError(reply, ERROR_CODE_GENERIC_UNKNOWN_USER);
        UserInfoData& info = reply.userInfo.emplace();
        info.userID = other->userID;
        info.rank = other->rank;
        const Alliance* alliance = world.alliances.allianceOf(other->userID);
        info.allianceID = alliance ? alliance->AllianceID : -1;
        if (alliance) info.alliancePosition = getMemberData(*alliance, other->userID)->positionWithinAlliance;
        info.cachedTime = world.now();
        info.cities.emplace();
        for (const PlayerCityData& entry : other->cityData) {
            const City* city = entry.thisShardID > 0 ? world.cities.read(entry.thisShardID) : nullptr;
            if (!city) continue;
            UserInfoCityInfo& its = info.cities->emplace_back();
            its.shardID = entry.thisShardID;
            const auto forum = city->shard.getBuildingPtr(city->shard.findForum(city->shard.findPlayer(other->userID)));
            if (forum) its.forumLevel = getForumLevel(forum->Type());
            its.numPlayers = static_cast<int32_t>(city->shard.getAllActiveShardResources().size());
        }
    });
}
