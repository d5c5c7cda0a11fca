#include "client/comms/CityChat.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/Act.h"
#include "client/Notices.h"
#include "client/world/ServerClock.h"
#include "loc/NeighbourTexts.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Contacts.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TextFilter.h"

#include <ranges>
#include <utility>

namespace {

constexpr int kMaxOnArrival = 50;  // messages that are requested when the player enters a city, or is elsewhere
constexpr int kSpare = 3;          // messages that may have been written since the last update
constexpr auto kPauseAfterFailure = 10s;
constexpr auto kPauseElsewhere = 20s;  // while the player is in a town or sacred space

/// Returns whether the writer is blocked, under the name in the message or under a newer one.
bool isFromBlocked(const ClientUserData& user, const ChatEntry& message)
{
    return isBlocked(user, message.userName) || isBlocked(user, user.names.getUserName(message.userID));
}

}

std::vector<ChatEntry> CityChat::messages() const
{
    std::vector<ChatEntry> messages =
        allWhere(m_messages, [this](const ChatEntry& entry) { return !isFromBlocked(m_user, entry); });
    int64_t nextID = m_messages.empty() ? 1 : m_messages.back().messageID + 1;
    const auto addOwn = [&](const std::string& text) {
        ChatEntry& entry = messages.emplace_back();
        entry.messageID = nextID++;
        entry.userID = m_user.userID;
        entry.userName = m_user.m_userName;
        entry.date = m_user.context.serverClock.getCurrentSystemTime();
        entry.message = CensorString(text);
    };
    for (const std::string& text : m_sent) addOwn(text);
    for (const Outgoing& message : m_outgoing) addOwn(message.text);
    return messages;
}

void CityChat::changed() const { m_user.context.notices.changed(Topic::Chat); }

bool CityChat::hasNews() const
{
    return m_hasUnread && m_user.getNotificationFlag(NotificationStates::Flags::cityChat);
}

void CityChat::markRead()
{
    if (!m_messages.empty()) m_readUntil[m_shardID] = std::max(m_readUntil[m_shardID], m_messages.back().date);
    if (!m_hasUnread) return;
    m_hasUnread = false;
    changed();
}

void CityChat::update()
{
    const Shard* shard = m_shards.playingShard();
    if (!shard) return;
    if (!m_user.cities.isUserShard(shard->ShardID)) {
        if (m_shardID < 1) return;
        if (!ShardIdentifier::isPlayerShard(shard->ShardID)) return pollHomeChat();
        leave();  // the chat of the player's city isn't shown in another player's city
        return changed();
    }
    const int count = shard->variables().VAR4_Num_Chat_Messages();
    if (m_shardID != shard->ShardID) {
        leave();
        m_shardID = shard->ShardID;
        // On the first visit, all earlier messages count as read.
        m_readUntil.try_emplace(m_shardID, m_user.context.serverClock.getCurrentSystemTime());
        m_numInImage = m_numKnown = count;
        m_numToRequest = std::min(count, kMaxOnArrival);
    } else if (setIfDifferent(m_numInImage, count)) {
        m_numToRequest += std::max(0, count - m_numKnown);  // the player's own messages are known already
        m_numKnown = count;
    }
    if (m_numToRequest > 0 && !m_isAsking && m_pause.isOver(m_user.context.clock, kPauseAfterFailure)) askForMessages();
}

/// Keeps the chat of the player's city open in towns and sacred spaces, where neighbours' legions stand side by side.
void CityChat::pollHomeChat()
{
    if (m_isAsking || !m_pause.restartIfOver(m_user.context.clock, kPauseElsewhere)) return;
    m_numToRequest = kMaxOnArrival;  // the displayed place doesn't count the messages at home
    askForMessages();
}

void CityChat::askForMessages()
{
    m_isAsking = true;
    const int numRequested = std::exchange(m_numToRequest, 0);
    // Without a last ID the server sends the latest messages.
    const GetShardChatParams request{.thisShardID = m_shardID, .lastID = 0, .numToGet = numRequested + kSpare};
    // An answer that overtakes the one to send() would contain the player's new message, which would then be shown
    // twice.
    const auto onReply = [this, numRequested](const GetShardChat_ReturnData& reply) {
        m_isAsking = false;
        if (!reply.Success) {
            m_numToRequest += numRequested;
            m_pause.begin(m_user.context.clock);
        } else if (reply.chat) {
            take(*reply.chat);
        }
    };
    m_deeds.ask(CallKind::refresh(Topic::Chat), request, m_lifetime, onReply);
}

void CityChat::take(const std::vector<ChatEntry>& messages)
{
    for (ChatEntry entry : messages) {
        const bool isKnown = contains(m_messages, entry.messageID, &ChatEntry::messageID);
        if (isKnown) continue;
        if (entry.date > m_readUntil[m_shardID] && entry.userID != m_user.userID && !isFromBlocked(m_user, entry))
            m_hasUnread = true;
        if (entry.userID == m_user.userID && !m_sent.empty()) m_sent.pop_front();
        if (entry.userName == "X") entry.userName = " ";  // a message of the city itself
        entry.message = translateNeighbour(CensorString(entry.message.substr(0, entry.message.find_first_of("\r\n"))));
        m_messages.push_back(std::move(entry));
    }
    std::ranges::sort(m_messages, {}, &ChatEntry::messageID);
    changed();
}

bool CityChat::send(const std::string& text, const Lifetime& owner, std::function<void(bool isSent)> then)
{
    if (isBlank(text)) return false;
    if (m_shardID < 1) {  // the player has lost the city while its chat was open
        m_user.context.showError(ErrorCodes::ERROR_CODE_CHAT__NO_SHARD_PRESENCE, {});
        return false;
    }
    m_outgoing.push_back({text, owner.guard(std::move(then))});
    changed();
    if (m_outgoing.size() == 1) sendNext();
    return true;
}

void CityChat::sendNext()
{
    const SendShardChatParams request{.thisShardID = m_shardID, .body = m_outgoing.front().text};
    m_deeds.ask(CallKind::deed(Topic::Chat), request, m_lifetime, [this](const SendShardChat_ReturnData& reply) {
        changed();
        if (!reply.Success) return giveBack(std::exchange(m_outgoing, {}));
        const Outgoing sent = std::move(m_outgoing.front());
        m_outgoing.pop_front();
        m_sent.push_back(sent.text);
        ++m_numKnown;
        ++m_numToRequest;  // update() requests the message now; the city's data counts it later
        if (!reply.quests) count(m_user, Statistics::STAT_ChatMessageSent);  // quests in a reply count it already
        m_user.context.notices.changed(Topic::Quests);
        if (!m_outgoing.empty()) sendNext();
        sent.then(true);
    });
}

void CityChat::giveBack(const std::deque<Outgoing>& messages)
{
    for (const Outgoing& message : messages | std::views::reverse) message.then(false);
}

void CityChat::forget()
{
    leave();
    m_readUntil.clear();
}

void CityChat::leave()
{
    m_lifetime.end();
    m_messages.clear();
    m_sent.clear();
    m_shardID = -1;
    m_numInImage = m_numKnown = m_numToRequest = 0;
    m_pause.end();
    m_hasUnread = m_isAsking = false;
    if (m_outgoing.empty()) return;
    m_outgoing.pop_front();  // is on its way to the server already, so it isn't given back
    giveBack(std::exchange(m_outgoing, {}));
}
