#include "model/records/MessageCalls.h"

#include "base/Find.h"
#include "model/actions/ChangeContact.h"
#include "model/actions/SendMail.h"
#include "model/politics/Members.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Belongings.h"
#include "model/rules/Buildings.h"
#include "model/rules/Contacts.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Quests.h"
#include "model/rules/TextFilter.h"
#include "world/CallTable.h"
#include "world/calls/Groups.h"
#include "world/citizens/Chat.h"
#include "world/citizens/Standing.h"
#include "world/citizens/Turn.h"
#include "world/homes/Homes.h"
#include "world/news/Neighbours.h"
#include "world/news/Readers.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int kMaxChatLines = 100;

UserConnectionInfo contactWith(const Citizen& other, UserConnections kind, DateTime now)
{
    return {.ID = other.userID,
            .userID = other.userID,
            .userName = other.userName,
            .connectionType = kind,
            .lastChanged = now};
}

/// Returns the readers of a letter, each once and without the sender, or nothing when a name is unknown.
std::optional<std::vector<Citizen*>> recipientsOf(World& world, const Citizen& sender, const SendMailParams& request)
{
    std::vector<Citizen*> readers;
    const auto add = [&](Citizen* reader) {
        if (reader && reader != &sender) addOnce(readers, reader);
    };
    if (request.messageType == MailType::Normal) {
        for (const std::string& name : *request.recipients) {
            Citizen* reader = findReader(world, name);
            if (!reader) return {};
            add(reader);
        }
        return readers;
    }
    const Alliance* ownAlliance = world.alliances.allianceOf(sender.userID);
    for (const Alliance& alliance : world.alliances.alliances) {
        const bool isAddressed =
            alliance.AllianceID == ownAlliance->AllianceID ||
            (SendMail::isForHouse(request.messageType) && alliance.HouseID == ownAlliance->HouseID);
        if (!isAddressed) continue;
        for (const AllianceMember& member : membersOf(alliance))
            if (request.messageType != MailType::HousePrinceps || IsPrincep(member))
                add(world.citizens.find(member.UserID));
    }
    return readers;
}

/// Finds the same letter among those sent a moment ago: the client repeats it when the answer was lost.
std::optional<MailItem> findSent(World& world, const Citizen& sender, const MailItem& letter)
{
    constexpr auto kResendWindow = 10min;
    constexpr int kNumCompared = 20;
    const auto hasSameContent = [&letter](const MailItem& sent) {
        return sent.title == letter.title && sent.body == letter.body && sent.parentMailID == letter.parentMailID &&
               sent.messageType == letter.messageType && sent.ccUserIDs == letter.ccUserIDs;
    };
    for (const MailItem& sent : world.letters.newest(sender.userID, kNumCompared)) {
        const bool isOwn = hasFlag(sent.flags, MailFlags::SentMail);
        if (isOwn && sent.dateSent + kResendWindow >= world.now() && hasSameContent(sent)) return sent;
    }
    return {};
}

ErrorCodes sendMail(World& world, Citizen& sender, const SendMailParams& request, SendMail_ReturnData& reply)
{
    if (const ErrorCodes refusal = SendMail::check(sender, world.alliances, request); refusal != kAccepted)
        return refusal;
    const auto readers = recipientsOf(world, sender, request);
    if (!readers || readers->empty()) return ERROR_CODE_SEND_MAIL__INVALID_RECIPIENT;
    const bool namesReaders = request.messageType == MailType::Normal;  // others go to an alliance or a house

    MailItem letter{.parentMailID = request.parentMailID,
                    .senderUserID = sender.userID,
                    .recipientUserID = readers->front()->userID,
                    .senderUserName = sender.userName,
                    .title = request.title,
                    .body = request.body,
                    .messageType = request.messageType,
                    .flags = toInt(MailFlags::SentMail) | toInt(MailFlags::Read),
                    .dateSent = world.now()};
    if (namesReaders) letter.ccUserNames = partOfEach(*readers, &Citizen::userName);
    letter.ccUserIDs = partOfEach(*readers, &Citizen::userID);  // for findSent(), as an alliance may have new members
    if (auto sent = findSent(world, sender, letter)) {
        reply.sentMail = std::move(*sent);
        reply.userConnections = sender.contacts;
        return kAccepted;
    }
    // The limit is by the machine's time, in which simulated citizens may write for years: see lifeplay.
    if (isPerson(sender) && !world.letters.countLetterIfAllowed(sender.userID, *letter.ccUserIDs))
        return ERROR_CODE_SEND_MAIL__MAIL_ERROR;
    for (Citizen* reader : *readers) {
        if (namesReaders && !isBlocked(sender, reader->userName))
            addContact(sender, contactWith(*reader, UserConnections::Mail_Recent, world.now()));
        if (isBlocked(*reader, sender.userName)) continue;  // neither side learns of it
        if (!isPerson(*reader) && SendMail::isForHouse(request.messageType))
            continue;  // simulated citizens don't answer these
        world.letters.deliver(*reader, letter);
        expectAnswer(world, reader->userID);
    }
    world.letters.add(sender.userID, letter);
    SendMail::updateStatistics(sender, request, reply);
    reply.sentMail = letter;
    reply.userConnections = sender.contacts;
    return kAccepted;
}

/// Returns names that begin with the text, then names that contain it.
std::vector<std::string> findNames(World& world, const Citizen& searcher, const std::string& filter)
{
    constexpr size_t kMaxNames = 50;
    const int length = countUtf16Units(filter);
    if (length < GameSettings::MIN_USERNAME_SEARCH_LENGTH || length > GameSettings::MAX_USERNAME_LENGTH) return {};
    const std::string searched = inSmallLetters(filter);
    std::vector<std::string> names;  // that begin with the text
    std::vector<std::string> namesInside;
    world.citizens.forEach([&](const Citizen& other) {
        if (other.userID == searcher.userID) return;
        const size_t position = inSmallLetters(other.userName).find(searched);
        if (position == 0) names.push_back(other.userName);
        else if (position != searched.npos) namesInside.push_back(other.userName);
    });
    std::ranges::sort(names);
    std::ranges::sort(namesInside);
    append(names, namesInside);
    names.resize(std::min(names.size(), kMaxNames));
    return names;
}

void addChatCalls(CallTable& calls, World& world)
{
    calls.on<SendShardChatParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        City* city = world.city(request.thisShardID);
        if (!city || !city->shard.isHomeOf(citizen.userID)) return setError(reply, ERROR_CODE_CHAT__NO_SHARD_PRESENCE);
        if (isBlank(request.body) || countUtf16Units(request.body) > GameSettings::MAX_CHAT_LENGTH)
            return setError(reply, ERROR_CODE_CHAT__INVALID_MESSAGE_LENGTH);
        if (!world.letters.countChatLineIfAllowed(citizen.userID))
            return setError(reply, ERROR_CODE_SEND_MAIL__MAIL_ERROR);
        addToChat(world, city->shard, citizen, request.body);
        if (isPerson(citizen)) expectAnswersInChat(world, city->shard, citizen, request.body);
        count(citizen, Statistics::STAT_ChatMessageSent);
    });
    calls.on<GetShardChatParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        const City* city = world.cities.read(request.thisShardID);
        if (!city || !city->shard.isHomeOf(citizen.userID)) return setError(reply, ERROR_CODE_CHAT__NO_SHARD_PRESENCE);
        const int count = request.numToGet > 0 ? std::min<int>(request.numToGet, kMaxChatLines) : kMaxChatLines;
        reply.chat = world.letters.listChat(request.thisShardID, std::max<int64_t>(0, request.lastID), count);
        for (ChatEntry& line : *reply.chat) updateNames(world, line);
    });
}

/// Returns what all players may know of another one.
UserInfoData describePlayer(World& world, const Citizen& player)
{
    UserInfoData info;
    info.userID = player.userID;
    info.rank = player.rank;
    const Alliance* alliance = world.alliances.allianceOf(player.userID);
    info.allianceID = idOf(alliance);
    if (alliance) info.alliancePosition = getMemberData(*alliance, player.userID)->positionWithinAlliance;
    info.senatePosition = world.senate.seatOf(player.userID);
    info.cachedTime = world.now();
    info.cities.emplace();
    for (const int64_t home : foundedCities(player)) {
        UserInfoCityInfo& cityInfo = info.cities->emplace_back();
        cityInfo.shardID = home;
        const Place place = world.places.stateOf(home);
        cityInfo.glory = place.glory;
        cityInfo.numPlayers = int32_t(place.residents.size());
        const City* city = world.cities.read(home);
        const auto forum = city ? city->shard.getUserForum(player.userID) : std::nullopt;
        // Simulated citizens can live in a city whose map isn't made yet. Their forums will begin at this level.
        const int futureLevel = forumLevelAt(player.rank);
        cityInfo.forumLevel = forum ? forum->getEffectiveForumUpgradeRank(city->shard.gameTick()) : futureLevel;
    }
    return info;
}

}

void addMessageCalls(CallTable& calls, World& world)
{
    addChatCalls(calls, world);
    calls.on<GetMailParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        reply.mail = world.letters.listAfter(citizen.userID, request.highestMailID);
        for (MailItem& letter : *reply.mail) updateNames(world, letter);
        std::erase_if(*reply.mail, [&](const MailItem& letter) {
            return letter.senderUserID != citizen.userID && isBlocked(citizen, letter.senderUserName);
        });
        citizen.hasNewMail &= request.isGlance;  // letters that were only glanced at are still new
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

    calls.on<MailUserSearchParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        reply.usernames = findNames(world, citizen, request.filter);
    });
    calls.on<CreateUserConnectionEntryParams>([&world](Citizen& citizen, const auto& request, auto& reply) {
        if (const ErrorCodes refusal = ChangeContact::check(citizen, request); refusal != kAccepted)
            return setError(reply, refusal);
        const Citizen* other = findReader(world, request.otherUserName);
        // The client may still show a former name. If the other player was deleted, the list has the requested name.
        const std::string name = other ? other->userName : request.otherUserName;
        const bool isContact = contains(citizen.contacts, name, &UserConnectionInfo::userName);
        const bool isPossible = request.removeEntry ? isContact : other && other != &citizen;
        if (!isPossible) return setError(reply, ERROR_CODE_CONNECTION_ENTRY__NO_CONNECTION_FOUND);
        if (request.removeEntry) removeContact(citizen, name, request.connectionType);
        else addContact(citizen, contactWith(*other, request.connectionType, world.now()));
        reply.otherUserName = name;
        reply.connectionType = request.connectionType;
        reply.removeEntry = request.removeEntry;
    });

    calls.on<GetUserInfoDataParams>([&world](Citizen&, const auto& request, auto& reply) {
        World* home = world.citizens.read(request.targetUserID) ? &world : counterpartOf(world);
        const Citizen* other = home ? home->citizens.read(request.targetUserID) : nullptr;
        if (!other) return setError(reply, ERROR_CODE_GENERIC_UNKNOWN_USER);
        reply.userInfo = describePlayer(*home, *other);
    });
}
