#include "net/AccountLine.h"

#include "base/Check.h"
#include "base/Texts.h"
#include "model/records/AccountCommands.h"
#include "model/rules/AccountRefusals.h"
#include "net/AccountAnswer.h"

#include <QRandomGenerator>
#include <QUrl>

using enum ProfileCommands;

namespace {

// HTTP status codes
constexpr int kForbidden = 403;
constexpr int kTooEarly = 425;

// Purchases without an answer are repeated for 45 seconds in all, like the deeds in a world. A busy server gets fewer
// requests.
constexpr std::chrono::seconds kRetryDelays[] = {1s, 3s, 9s, 15s, 17s};
constexpr int kMaxRetriesIfBusy = 3;
constexpr auto kPreparationDelay = 500ms;

std::string randomKey() { return std::to_string(QRandomGenerator::system()->generate64()); }

}

void AccountLine::profileCall(ProfileCommands command, const Lifetime& owner, Handler handler,
                              std::string_view argument, std::string body)
{
    const AccountCommand* info = findAccountCommand(command);
    if (!CHECK(info)) return;
    const bool isLogin = command == Login || command == loginGuest || command == createGuest || command == linkGuest;
    if (isLogin) m_isForbidden = false;  // set by the previous session

    // A request for a new token is only a POST if it also sends the player's taps.
    HttpRequest request{.method = command == RefreshToken && !tokenStatsRecording ? "GET" : info->method};
    const std::string path =
        replaced(std::string(info->path), "{}", QUrl::toPercentEncoding(QString::fromUtf8(argument)).toStdString());
    request.url =
        (info->server == AccountServers::Account ? zelcorProfilePublicAddress : generalProfilePublicAddress) + path;
    if (info->kind != AccountCommand::Kind::Public && !m_accountToken.empty())
        request.headers.emplace_back("Authorization", "Bearer " + m_accountToken);
    if (!deviceIdent.empty()) request.headers.emplace_back("Device", deviceIdent);
    if (const std::string code = language(); !code.empty()) {
        request.headers.emplace_back("Content-Language", code);
        request.headers.emplace_back("Accept-Language", code);
    }
    request.headers.emplace_back("ClientVersion", clientVersion);
    request.headers.emplace_back("Platform", platform);
    // A request may arrive twice if the connection ends before the answer. The key prevents that the player pays twice.
    if (request.method != "GET" || changesGoods(command)) request.headers.emplace_back("Idempotency-Key", randomKey());
    if (request.method != "GET") request.body = std::move(body);

    Order order{command, std::move(request), owner.guard(std::move(handler))};
    if (!changesGoods(command)) return send(std::move(order));
    m_purchases.push_back(std::move(order));
    if (!m_isPurchasing) sendNextPurchase();
}

void AccountLine::sendNextPurchase()
{
    m_isPurchasing = !m_purchases.empty();
    if (!m_isPurchasing) return;
    Order next = std::move(m_purchases.front());
    m_purchases.pop_front();
    send(std::move(next));
}

/// Returns whether a command is repeated until its answer is known. If the answer to a guest's registration were lost,
/// the game would go on with the old key, which then leads to no city.
static bool needsAnswer(ProfileCommands command) { return changesGoods(command) || command == linkGuest; }

/// Returns whether a command does no harm if it is carried out twice. At most a guest remains that nobody knows.
static bool isQuestion(ProfileCommands command)
{
    if (command == AccountEraseRequestResend || command == AccountEraseRequestCancel) return false;  // GET, but orders
    const bool isLogin = command == Login || command == loginGuest || command == createGuest;
    return isLogin || findAccountCommand(command)->method == std::string_view("GET");
}

void AccountLine::send(Order order)
{
    HttpRequest request = order.request;
    const bool isRepeatable = needsAnswer(order.command) || isQuestion(order.command);
    if (++order.attempts == 1 && isRepeatable) request.longestSilence = kFirstSilence;
    order.sentAt = m_clock.machineMilliseconds();
    m_http.send(std::move(request), m_lifetime.guard([this, order = std::move(order)](HttpAnswer answer) {
        m_arrived.push_back({order, std::move(answer)});
    }));
}

/// Returns whether the server has refused a command because it had too much to do: the command is repeated a moment
/// later. A refusal for another reason is shown to the player.
static bool isTooBusy(const HttpAnswer& answer)
{
    ProfileResponse reply;
    const bool hasReason = fromJson(answer.body, reply) && reply.error_code != 0;
    return answer.isBusy() && (!hasReason || reply.error_code == toInt(AccountRefusals::TooBusy));
}

bool AccountLine::sendAgain(Arrived& arrived)
{
    Order& order = arrived.order;
    if (arrived.answer.status == kTooEarly) {
        onPreparing();
        m_waiting.push_back({m_clock.machineMilliseconds() + kPreparationDelay / 1ms, std::move(order)});
        return true;
    }
    const bool hasAnswer = arrived.answer.status != 0;
    // The answer to a question may have been lost once. If there is no connection, the player is told at once.
    const bool wasSilent = m_clock.machineMilliseconds() - order.sentAt > kFirstSilence / 2ms;
    const bool isLostOnce = order.attempts == 1 && wasSilent && isQuestion(order.command);
    const bool isWorthRepeating = hasAnswer ? isTooBusy(arrived.answer) : needsAnswer(order.command) || isLostOnce;
    const int maxRetries = hasAnswer ? kMaxRetriesIfBusy : int(std::size(kRetryDelays));
    if (!isWorthRepeating || order.attempts > maxRetries) return false;
    m_waiting.push_back({m_clock.machineMilliseconds() + kRetryDelays[order.attempts - 1] / 1ms, std::move(order)});
    return true;
}

void AccountLine::clear()
{
    m_lifetime.end();  // answers to the commands sent so far are ignored
    m_arrived.clear();
    m_waiting.clear();
    m_purchases.clear();
    m_isPurchasing = false;
}

void AccountLine::pump()
{
    for (auto waiting = m_waiting.begin(); waiting != m_waiting.end();) {
        if (waiting->due > m_clock.machineMilliseconds()) {
            ++waiting;
            continue;
        }
        Order order = std::move(waiting->order);
        waiting = m_waiting.erase(waiting);
        send(std::move(order));
    }
    // Answers that arrive during the loop wait for the next call. Handlers can also remove answers, by clear().
    for (size_t count = m_arrived.size(); count > 0 && !m_arrived.empty(); --count) {
        Arrived arrived = std::move(m_arrived.front());
        m_arrived.pop_front();  // before the handler, which may send, pump or throw
        if (sendAgain(arrived)) continue;
        if (changesGoods(arrived.order.command)) sendNextPurchase();
        if (arrived.answer.status == kForbidden) m_isForbidden = true;
        AccountAnswer answer = readAnswer(*findAccountCommand(arrived.order.command), arrived.answer);
        if (answer.message.starts_with("Error/key_")) answer.message = translate(answer.message);
        onEveryAnswer(answer);
        arrived.order.handler(answer);
    }
}
