#include "net/Networking.h"

#include "base/PercentEncoding.h"
#include "base/StringCompression.h"
#include "model/records/Envelope.h"

#include <algorithm>

namespace {

constexpr int longestWait = 180'000;  // milliseconds

/// In any case of letters.
bool startsWith(std::string_view text, std::string_view start)
{
    return text.size() >= start.size() && std::equal(start.begin(), start.end(), text.begin(),
                                                     [](char a, char b) { return a == (b | 0x20) || a == b; });
}

}

void Networking::post(const std::string& server, std::string_view name, const std::string& request, Deliver deliver)
{
    const int32_t number = m_nextNumber++;
    PostParams envelope;
    envelope.functionName = name;
    if (const auto suffix = functionSuffixes.find(name); suffix != functionSuffixes.end())
        envelope.functionName += "#" + suffix->second;
    envelope.unique = number;
    envelope.json = percentEncoded(request);
    std::string url = server + "?debug=" + std::string(name) + "-" + std::to_string(userID);
    m_pending[number] = {
        m_clock.machineMilliseconds(), std::move(deliver), std::move(url), toJson(envelope), false, {}};
    transmit(number);
}

void Networking::transmit(int32_t number)
{
    const Pending& call = m_pending.at(number);
    // Whoever gives up sooner tells the player that nothing has happened while the server is still at it.
    HttpRequest message{"POST", call.url, {}, call.body, longestWait};
    m_http.send(std::move(message), [this, watch = m_lifetime.watch(), number](HttpAnswer answer) {
        if (watch.isOver()) return;
        const auto call = m_pending.find(number);
        if (call != m_pending.end()) call->second.answer = std::move(answer);
    });
}

void Networking::pump()
{
    const int32_t firstOfNextPass = m_nextNumber;  // calls that handlers send now
    for (auto next = m_pending.begin(); next != m_pending.end() && next->first < firstOfNextPass;) {
        const int32_t number = next->first;
        Pending& call = next->second;
        if (!call.answer && m_clock.machineMilliseconds() - call.sentAt > longestWait)
            call.answer = HttpAnswer{0, {}, "no answer in time"};
        else if (call.answer && call.answer->status == 0 && !std::exchange(call.isRepeated, true)) {
            // The line broke. Whether the server has heard it nobody knows, so it gets the same number: it does nothing
            // twice.
            call.answer.reset();
            transmit(number);
        }
        if (call.answer) {
            // Out of the table first: a handler may send, pump, clear or throw, and no call ends twice.
            const Pending finished = std::move(call);
            m_pending.erase(next);
            finished.deliver(number, *finished.answer);
        }
        next = m_pending.upper_bound(number);
    }
}

int Networking::countActiveRPCs() const
{
    return static_cast<int>(std::ranges::count_if(m_pending, [](const auto& entry) { return !entry.second.answer; }));
}

Networking::Failure Networking::read(int32_t number, const HttpAnswer& answer, const RecordInfo& info,
                                     CommonReturnData& reply)
{
    using enum ErrorCodes;

    if (!answer.isGood()) return {ERROR_CODE_CLIENT_CONNECTION_FAILED, answer.failure};

    std::string_view text = answer.body;
    if (startsWith(text, "xerror")) {  // xerror:17:what went wrong
        const size_t message = text.find(':', text.find(':') + 1);
        return {ERROR_CODE_SERVER_SIDE_ERROR,
                std::string(message != text.npos ? text.substr(message + 1) : "Unknown Error Message")};
    }
    if (constexpr std::string_view emptyTail = R"({"d":null})"; text.ends_with(emptyTail))
        text.remove_suffix(emptyTail.size());
    std::optional<std::string> plain;
    if (constexpr std::string_view packed = "xcom1";
        startsWith(text, packed) && (plain = StringCompression::Decompress(text.substr(packed.size()))))
        text = *plain;

    if (!readRecord(text, info, &reply)) return {ERROR_CODE_SERVER_SIDE_ERROR, "unreadable reply"};
    if (reply.unique != number) return {ERROR_CODE_MISMATCHED_UNIQUES, reply.ErrorString};
    return {};
}
