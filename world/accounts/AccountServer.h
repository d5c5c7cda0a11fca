#pragma once

#include "model/records/AccountCommands.h"
#include "model/records/AccountReplies.h"
#include "model/records/AccountRequests.h"
#include "model/records/Worlds.h"
#include "model/rules/AccountRefusals.h"
#include "model/rules/CardEnums.h"
#include "world/RateLimiter.h"
#include "world/Worlds.h"

#include <concepts>
#include <functional>

template <class Reply> WebAnswer answerWith(const Reply& reply) { return {200, toJson(reply)}; }
WebAnswer answerWithBalances(const Account& account);
/// Returns an answer with an error code and a message.
WebAnswer refuse(int status, AccountRefusals code, std::string message);
WebAnswer refuse(int status, int code, std::string message);

/// Answers the requests to the account servers: logins, the list of worlds, and what an account owns in all worlds. A
/// refusal has a code and a message. An invalid token is answered with 403, which sends the client back to its login
/// screen.
class AccountServer {
public:
    explicit AccountServer(Worlds& worlds);

    WebAnswer answer(const WebRequest& request);
    /// Returns the answer for a request whose password can't be hashed soon.
    WebAnswer refuseBusy(const WebRequest& request) const;

private:
    using Parts = std::vector<std::string>;  // what a request's path has where its route has {}
    using PublicHandler = std::function<WebAnswer(const WebRequest& request, const Parts& parts)>;
    using AccountHandler = std::function<WebAnswer(Account& account, const WebRequest& request, const Parts& parts)>;

    struct Route {
        std::string_view method;
        std::string_view path;          // {} stands for any one part
        PublicHandler publicHandler;    // needs no token; empty if `accountHandler` is set
        AccountHandler accountHandler;  // needs a token; changes of the account are saved
    };

    /// Registers a handler that takes the request and, as needed, the path's parts.
    template <class Handler> void addPublicRoute(std::string_view method, std::string_view path, const Handler& handler)
    {
        m_routes.push_back({method, path, [handler](const WebRequest& request, const Parts& parts) {
                                if constexpr (std::invocable<Handler, const WebRequest&>) return handler(request);
                                else return handler(request, parts);
                            }});
    }
    template <class Handler> void addPublicRoute(ProfileCommands command, const Handler& handler)
    {
        const AccountCommand& form = *findAccountCommand(command);
        addPublicRoute(form.method, form.path, handler);
    }
    /// Registers a handler of requests with a valid token. It takes the account and, as needed, the request or the
    /// path's parts.
    template <class Handler>
    void addAccountRoute(std::string_view method, std::string_view path, const Handler& handler)
    {
        m_routes.push_back(
            {method, path, {}, [handler](Account& account, const WebRequest& request, const Parts& parts) {
                 if constexpr (std::invocable<Handler, Account&>) return handler(account);
                 else if constexpr (std::invocable<Handler, Account&, const WebRequest&>)
                     return handler(account, request);
                 else return handler(account, parts);
             }});
    }
    template <class Handler> void addAccountRoute(ProfileCommands command, const Handler& handler)
    {
        const AccountCommand& form = *findAccountCommand(command);
        addAccountRoute(form.method, form.path, handler);
    }

    void addLoginRoutes();
    void addNewAccountRoutes();
    void addWorldRoutes();
    void addDownloadRoutes();
    void addPageRoutes();
    void addGoodsRoutes();
    void addErasureRoutes();
    void addVerificationRoutes();
    void addDailyCardRoutes();
    void addPackRoutes();
    void addCardRoutes();
    void addGiftRoutes();
    void addFriendRoutes();
    void addFriendRewardRoutes();

    /// Returns whether a player in one of the worlds has this name.
    bool isPlayersName(const std::string& name) const;
    ZelcorWorldResponse describe(World& world, const std::optional<Account>& account) const;

    /// Draws the cards of some packs and adds them to the account. CardPacksEnum::None stands for a daily card.
    std::vector<Cards> giveCards(Account& account, CardPacksEnum pack, int numPacks);
    ZelcorFreeCardsBase freeCards(const Account& account) const;

    /// Returns whether the request's password is the account's. If it isn't, or its hash is still needed, `answer` is
    /// what the caller has to return.
    bool checkPassword(const WebRequest& request, const Account& account, const std::string& password,
                       WebAnswer& answer);
    /// Creates an account with a name, or gives a guest's account a name.
    WebAnswer createNamed(const WebRequest& request, const LinkGuestData& data);

    /// Returns the answer to a login: the account's profile, or a refusal without an account. `guestID` is set for a
    /// new guest, whose client logs in with it from now on. Only a login by name announces the gift for choosing a
    /// name.
    WebAnswer answerLogin(std::optional<Account> account, const std::string& guestID = {}, bool isByName = false);
    /// Grants the bonus for the days since the last visit.
    void grantReturnBonus(Account& account) const;
    /// Grants the bonus for choosing a name.
    void grantNameBonus(Account& account, bool wasGuest) const;
    OfferCodes::Answer enterCode(const Account& account, const WebRequest& request, const std::string& code);
    OfferCodes::Answer enterFriendsCode(const Account& account, const std::string& code) const;
    /// Returns whether an invited friend has settled in.
    bool hasSettled(const Friends::Friend& invited) const;

    /// Returns whether the player has completed the guide, or ended it, in any world.
    bool hasFinishedGuide(int64_t accountID) const;
    /// Returns whether the player still has lessons of the guide ahead. They don't count once the player has finished
    /// the guide in another world.
    bool isInGuide(int64_t accountID) const;
    int bestRank(int64_t accountID) const;  // the highest in all worlds
    std::string nameOf(int64_t accountID) const;

    Worlds& m_worlds;
    std::vector<Route> m_routes;

    // Limits of how often each of these may happen:
    RateLimiter m_wrongPasswords{5, 50s};   // by account and sender, so that a stranger can't lock out the owner
    RateLimiter m_passwordChecks{300, 1h};  // by sender, for all accounts; known devices don't count
    // By sender, which may be a whole school. Idle guests keep their plots for kLongestIdlenessOfGuests, three days.
    // By then a sender has created at most 800: 200 at once and 200 on each day. The homeland has 1,088 plots.
    RateLimiter m_newAccounts{200, 24h};
    RateLimiter m_requestedLetters{20, 1h};          // by sender
    RateLimiter m_messagesToOperator{20, 1h};        // by sender
    RateLimiter m_unknownCodes{10, 10min};           // by account
    RateLimiter m_unknownCodesOfSender{100, 10min};  // of all the sender's accounts together
};
