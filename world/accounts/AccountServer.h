#pragma once

#include "model/records/AccountReplies.h"
#include "model/records/AccountRequests.h"
#include "model/records/Worlds.h"
#include "model/rules/AccountRefusals.h"
#include "model/rules/CardEnums.h"
#include "world/Brake.h"
#include "world/Worlds.h"

#include <concepts>
#include <functional>

/// An answer that tells why not.
WebAnswer refuse(int status, AccountRefusals code, std::string message);
WebAnswer refuse(int status, int code, std::string message);

/// The account servers: logging in, the list of worlds, and what a person owns in all of them. A refusal carries a code
/// and a sentence; a token that isn't good is answered with 403, which sends the client back to its login screen.
class AccountServer {
public:
    explicit AccountServer(Worlds& worlds);

    WebAnswer answer(const WebRequest& request);
    /// For a request whose password nobody could hash in time.
    WebAnswer refuseBusy(const WebRequest& request) const;

private:
    using Parts = std::vector<std::string>;  // what stood in the places of the stars
    using Open = std::function<WebAnswer(const WebRequest& request)>;
    using Personal = std::function<WebAnswer(Account& account, const WebRequest& request, const Parts& parts)>;

    struct Route {
        std::string_view method;
        std::string_view path;  // a star stands for one part
        Open open;              // for everybody, or …
        Personal personal;      // … for who has a token; what he changes in the account is kept
    };

    void forAnybody(std::string_view method, std::string_view path, Open answer)
    {
        m_routes.push_back({method, path, std::move(answer), {}});
    }
    /// Only with a token that is good. An answer names what it needs of request and parts.
    template <class Answer> void forAccount(std::string_view method, std::string_view path, Answer answer)
    {
        m_routes.push_back(
            {method, path, {}, [answer](Account& account, const WebRequest& request, const Parts& parts) {
                 if constexpr (std::invocable<Answer, Account&>) return answer(account);
                 else if constexpr (std::invocable<Answer, Account&, const WebRequest&>)
                     return answer(account, request);
                 else return answer(account, parts);
             }});
    }
    void addLogins();
    void addNewAccounts();
    void addWorlds();
    void addDownloads();
    void addPages();
    void addGoods();
    void addErasure();
    void addVerification();
    void addDailyCards();
    void addPacks();
    void addCards();
    void addGifts();
    void addFriends();

    /// Whether somebody in one of the worlds is called so, whom no account belongs to.
    bool isCitizensName(const std::string& name) const;
    ZelcorWorldResponse describe(World& world, const std::optional<Account>& account) const;

    /// No pack: a daily card.
    std::vector<int32_t> drawCards(int rank, CardPacksEnum pack);
    ZelcorFreeCardsBase freeCards(const Account& account) const;

    /// Whether the request's password is the account's. `answer` is what the caller returns unless it is.
    bool isPassword(const WebRequest& request, const Account& account, const std::string& password, WebAnswer& answer);
    /// Makes an account with a name, or gives a guest's account one.
    WebAnswer createNamed(const WebRequest& request, const LinkGuestData& wish);

    /// Lets somebody in, or not.
    WebAnswer welcome(std::optional<Account> account, const std::string& guestID = {}, bool isByName = false);
    /// For the days since his last visit.
    void welcomeBack(Account& account) const;
    /// He has a name now.
    void welcomeNamed(Account& account, bool wasGuest) const;
    OfferCodes::Answer enterCode(const Account& account, const WebRequest& request, const std::string& code);
    OfferCodes::Answer enterFriendsCode(const Account& account, const std::string& code) const;

    /// Somebody still leads him by the hand.
    bool isGuided(int64_t accountID) const;
    int bestRank(int64_t accountID) const;  // in any world
    std::string nameOf(int64_t accountID) const;

    /// Counts nothing for this machine itself: all players may seem to come from it.
    static bool isFree(const Brake& brake, const WebRequest& request)
    {
        return request.sender.empty() || brake.isFree(request.sender);
    }
    static bool allows(Brake& brake, const WebRequest& request)
    {
        return request.sender.empty() || brake.allows(request.sender);
    }

    Worlds& m_worlds;
    std::vector<Route> m_routes;

    Brake m_wrongPasswords{5, 50s};   // by account and sender: others aren't locked out
    Brake m_passwords{300, 1h};       // of all accounts, by sender
    Brake m_newAccounts{20, 1h};      // by sender
    Brake m_lettersAskedFor{20, 1h};  // by sender
    Brake m_wordsToUs{20, 1h};        // by sender
    Brake m_unknownCodes{10, 10min};  // by account, and by sender
};
