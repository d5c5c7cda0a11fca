#include "net/Networking.h"

#include "base/Find.h"
#include "base/StringCompression.h"
#include "model/rules/TextFilter.h"
#include "net/Envelope.h"

#include <algorithm>

namespace {

constexpr auto kLongestWait = 3min;  // for an answer, with all attempts
// The second attempt follows at once, unless a busy server has refused a question. Before each further one there is a
// pause, which doubles every time. It is never longer than eight seconds, so that a player's orders are sent soon after
// the connection works again.
constexpr auto kFirstPause = 1s;
constexpr int kMaxDoublingsOfPause = 3;
// The third attempt, which still follows an outage of half a minute, and each further one wait twice as long for data
// as the one before, because the connection may also be slow.
constexpr int kMaxDoublingsOfSilence = 3;

// Attempts for a question
constexpr int kMaxAttempts = 3;
constexpr int kMaxAttemptsIfBusy = 4;

/// Ignores upper and lower case. `start` is in small letters.
bool startsWith(std::string_view text, std::string_view start)
{
    return inSmallLetters(text.substr(0, start.size())) == start;
}

}

void Networking::post(Message message)
{
    const auto isOutdatedBy = [&message](const auto& entry) {
        return message.kind.isOutdatedBy(entry.second.message.kind);
    };
    if (std::ranges::any_of(m_pending, isOutdatedBy)) return m_postponed.push_back(std::move(message));
    for (auto& [earlierNumber, earlier] : m_pending)
        earlier.isOutdated |= earlier.message.kind.isOutdatedBy(message.kind);

    const int32_t number = m_nextNumber++;
    PostParams envelope = envelopeOf(std::string(message.name), message.request, number);
    if (const auto* suffix = findIn(functionSuffixes, message.name)) envelope.functionName += "#" + *suffix;
    std::string url = message.server + "?debug=" + std::string(message.name) + "-" + std::to_string(userID);
    Pending call{std::move(message), m_clock.machineMilliseconds(), std::move(url), toJson(envelope)};
    transmit(number, m_pending.emplace(number, std::move(call)).first->second);
}

/// Sends a call. While an earlier deed is repeated, a deed waits for its result instead: the server must carry out the
/// player's orders in the order in which they were given, as a later one may revoke an earlier one.
void Networking::transmit(int32_t number, Pending& call)
{
    call.answer.reset();
    call.nextAttempt.reset();
    const auto isRepeatedBefore = [number](const auto& entry) {
        const auto& [otherNumber, other] = entry;
        const bool isRepeated = other.nextAttempt || other.attempts > 1;
        return otherNumber < number && other.message.kind.isDeed() && isRepeated;
    };
    if (call.message.kind.isDeed() && std::ranges::any_of(m_pending, isRepeatedBefore)) {
        call.nextAttempt = m_clock.machineMilliseconds();
        return;
    }
    const int attempt = ++call.attempts;
    const auto longestSilence = kFirstSilence * (1 << std::clamp(attempt - 2, 0, kMaxDoublingsOfSilence));
    HttpRequest message{"POST", call.url, {}, call.body, longestSilence};
    m_http.send(std::move(message), m_lifetime.guard([this, number, attempt](HttpAnswer answer) {
        Pending* call = findIn(m_pending, number);
        const bool isLatestAttempt = call && call->attempts == attempt;
        if (isLatestAttempt) call->answer = std::move(answer);
    }));
}

/// Returns whether to send a call again that has no usable answer. It keeps its number, so that the server carries it
/// out only once and repeats the first answer.
bool Networking::shouldRepeat(const Pending& call) const
{
    const int maxAttempts = call.answer->isBusy() ? kMaxAttemptsIfBusy : call.answer->status == 0 ? kMaxAttempts : 1;
    const bool isWorthRepeating = call.message.kind.isDeed() || call.attempts < maxAttempts;
    return isWorthRepeating && m_clock.machineMilliseconds() - call.sentAt < repeatTime / 1ms;
}

void Networking::repeat(int32_t number, Pending call)
{
    const bool isQuestionToBusyServer = !call.message.kind.isDeed() && call.answer->isBusy();
    const bool isImmediate = call.attempts == 1 && !isQuestionToBusyServer;
    const int numDoublings = std::clamp(call.attempts - 2, 0, kMaxDoublingsOfPause);
    const auto pause = isImmediate ? 0s : kFirstPause * (1 << numDoublings);
    call.nextAttempt = m_clock.machineMilliseconds() + pause / 1ms;
    Pending& pending = m_pending.insert_or_assign(number, std::move(call)).first->second;
    if (isImmediate) transmit(number, pending);
}

bool Networking::deliver(int32_t number, const Pending& call, bool isLastAttempt)
{
    if (!call.isOutdated) return call.message.deliver(number, *call.answer, isLastAttempt);
    // The server tells some news only once, such as new cards, so they are taken from the outdated answer, too.
    CommonReturnData news;
    const Failure failure = read(number, *call.answer, kRecordInfo<CommonReturnData>, news);
    if (failure.code == kAccepted) onEveryReply(call.message.name, news);
    return failure.code == kAccepted || failure.isRefusal || isLastAttempt;
}

void Networking::pump()
{
    const int32_t firstOfNextPass = m_nextNumber;  // calls that handlers send during this pass wait for the next one
    for (auto next = m_pending.begin(); next != m_pending.end() && next->first < firstOfNextPass;) {
        const int32_t number = next->first;
        Pending& call = next->second;
        const int64_t now = m_clock.machineMilliseconds();
        const bool isUnderWay = !call.answer && !call.nextAttempt;
        const bool isAbandoned = call.message.kind.isDeed() && call.message.owner.isOver() && !isUnderWay;
        const bool mustEnd = isAbandoned || now - call.sentAt > kLongestWait / 1ms;
        if (call.nextAttempt && now >= *call.nextAttempt && !mustEnd) transmit(number, call);
        if (mustEnd && !call.answer) call.answer = HttpAnswer{.failure = "no answer in time"};
        // A call that waits for its next attempt still has the answer to the previous one.
        if (call.answer && (!call.nextAttempt || mustEnd)) {
            const bool isLastAttempt = mustEnd || !shouldRepeat(call);
            // Remove the call first: a handler may send, pump, clear or throw, and must not be called twice.
            Pending finished = std::move(call);
            m_pending.erase(next);
            const bool isDelivered = deliver(number, finished, isLastAttempt);
            if (!isDelivered) repeat(number, std::move(finished));
            else if (finished.isOutdated) m_postponed.push_back(std::move(finished.message));
        }
        next = m_pending.upper_bound(number);
    }
    for (Message& question : std::exchange(m_postponed, {})) post(std::move(question));
}

void Networking::clear()
{
    m_pending.clear();
    m_postponed.clear();
    m_http.renew();
}

int Networking::countActiveRPCs() const
{
    return int(std::ranges::count_if(m_pending, [](const auto& entry) { return !entry.second.answer; }));
}

Networking::Failure Networking::read(int32_t number, const HttpAnswer& answer, const RecordInfo& info,
                                     CommonReturnData& reply)
{
    using enum ErrorCodes;

    if (!answer.isGood()) return {ERROR_CODE_CLIENT_CONNECTION_FAILED, answer.failure};

    std::string_view text = answer.body;
    if (startsWith(text, "xerror")) {  // for example "xerror:17:text"
        const size_t message = text.find(':', text.find(':') + 1);
        return {.code = ERROR_CODE_SERVER_SIDE_ERROR,
                .text = std::string(message != text.npos ? text.substr(message + 1) : "Unknown Error Message"),
                .isRefusal = true};
    }
    constexpr std::string_view kEmptyTail = R"({"d":null})";  // some servers append it to every reply
    if (text.ends_with(kEmptyTail)) text.remove_suffix(kEmptyTail.size());
    constexpr std::string_view kCompressed = "xcom1";  // the beginning of a compressed reply
    std::optional<std::string> decompressed;
    if (startsWith(text, kCompressed)) decompressed = StringCompression::Decompress(text.substr(kCompressed.size()));
    if (decompressed) text = *decompressed;

    if (!readRecord(text, info, &reply)) return {ERROR_CODE_SERVER_SIDE_ERROR, "unreadable reply"};
    if (reply.unique != number) return {ERROR_CODE_MISMATCHED_UNIQUES, reply.ErrorString};
    return {};
}
