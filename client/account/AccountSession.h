#pragma once

#include "base/Credentials.h"
#include "base/DateTime.h"
#include "base/Lifetime.h"
#include "client/account/ClickTracker.h"
#include "model/rules/AccountEnums.h"
#include "net/AccountLine.h"

class ClientContext;
class ClientUserData;
struct LinkGuestData;
struct ProfileSaleInfo;

/// The player's account: login, guest accounts, and the token that all other calls need and that has to be renewed.
class AccountSession {
public:
    using Handler = AccountLine::Handler;

    AccountSession(ClientContext& context, ClientUserData& user);

    /// Logs in, then requests the account's details and its worlds. `then` receives the result once; after a success it
    /// has `zelcorAccountInfo` and `worlds`. Errors have been shown already, except for an e-mail address that isn't
    /// verified yet (AccountRefusals::NotVerified), which the login form handles.
    void LoginAccount(const std::string& username, const std::string& password, const Lifetime& owner, Handler then);

    /// Logs in with the guest account of this machine. Creates one if there is none or the server doesn't know it any
    /// more.
    void LoginGuestAccount(const Lifetime& owner, const Handler& then);

    /// Reads the key of the guest account on this machine.
    void findGuest(const Lifetime& owner, std::function<void(const StoredSecret& guestKey)> then) const;

    /// Returns whether the player is a guest whose key can't be stored, so that the city is lost when the program ends.
    bool isCityLostAtExit() const;

    /// Calls `onTaken` if an account has this name already. This warns the player while typing; the server checks again
    /// when it creates the account.
    void CheckUserName(const std::string& name, const Lifetime& owner, std::function<void()> onTaken);
    /// The same for an e-mail address, which also has to be a lasting one.
    void CheckEmail(const std::string& address, const Lifetime& owner,
                    std::function<void(const std::string& reason)> onRefused);

    /// Creates an account with a name. If `device_id` holds a guest's key, that guest account becomes a full one.
    void LinkGuestAccount(const LinkGuestData& account, const Lifetime& owner, Handler then);

    bool isLoggedIn() const;
    /// Differs after each login, also of the same account.
    int loginNumber() const { return m_loginNumber; }
    void logOut();

    /// Renews the token when it is time, and ends the session when it has expired. Called once a frame.
    void update();

    /// Called for each loaded city. The first one in a world renews the token; afterwards the usual interval applies.
    void setInitialTokenRefresh();
    /// Called when the player may be buying on a web page. For ten minutes the token is renewed every minute. Also
    /// calls externalVevovoPurchaseTriggered().
    void openedPaymentPage();
    /// Requests the balance every half minute until it rises, up to 20 times.
    void externalVevovoPurchaseTriggered();
    /// Requests the balance, and reports a purchase if it has risen.
    void askForAurei();
    /// Called with the number of aurei that a purchase has added.
    std::function<void(int32_t aurei)> purchased = [](int32_t) {};

    /// Called at each login, when the server has told the account's ID.
    std::function<void(bool isNewGuest)> identified = [](bool) {};

    /// Counts the player's taps. The user interface reports them, except those at the login screen.
    ClickTracker clicks;

    /// A time in which aurei are sold with a bonus.
    struct Sale {
        float bonusMultiplier = 0;  // 0.2 = 20 % more aurei
        DateTime start;
        DateTime end;
        std::string type;  // for example "Summer Sale"

        bool isOn(DateTime now) const { return start <= now && now < end; }
    };
    const Sale& sale() const { return m_sale; }

    /// The state of a request to delete the account. Without a request both dates are DateTime::maximum().
    struct Erasure {
        accountEraseStatus status = accountEraseStatus::notBeingErased;
        DateTime requestedAt = DateTime::maximum();
        DateTime executionAt = DateTime::maximum();
    };
    const Erasure& erasure() const { return m_erasure; }
    /// Asks the server. If it doesn't answer, the known state remains.
    void GetEraseStatus(const Lifetime& owner, std::function<void()> then);

    // Whether the player has yet to be told of a reward: for a new account, or for a guest who has chosen a name
    bool isNewlyRegistered = false;
    bool hasUnlockedGuestReward = false;
    int64_t playersMessageWritten = 0;  // when the makers wrote their latest message to all players, in Unix seconds

private:
    void takeAnswer(const AccountAnswer& answer);
    void login(ProfileCommands command, std::string body, Lifetime::Watch owner, Handler then);
    void loginAsNewGuest(const Lifetime::Watch& owner, const Handler& then);
    void fail(const AccountAnswer& answer, const Lifetime::Watch& owner, const Handler& then);
    void askForDetails(const AccountAnswer& login, Lifetime::Watch owner, Handler then);
    void askForWorlds(const AccountAnswer& details, Lifetime::Watch owner, const Handler& then);
    void refreshToken();
    /// `before`: the balance that the client knew when it asked.
    void takeAurei(int32_t aurei, int32_t before);
    void refreshSale();
    void processSaleInfo(const std::optional<ProfileSaleInfo>& info);

    ClientContext& m_context;
    ClientUserData& m_user;

    // Times are in milliseconds of the machine's clock, since account servers don't run faster in a fast world.
    std::optional<int64_t> m_nextRefresh;  // none while logged out
    std::optional<int64_t> m_tokenExpiry;
    int64_t m_purchaseWindowEnd = 0;  // until then the player may be buying aurei on a web page
    std::optional<int64_t> m_nextSaleRequest;
    int m_aureiRequestsLeft = 0;
    int64_t m_nextAureiRequest = 0;
    bool m_refreshAtFirstCity = false;  // renew the token as soon as a city is loaded
    Sale m_sale;
    Erasure m_erasure;
    std::string m_formerGuestKey;  // is stored beside the key of a new guest account
    int m_loginNumber = 0;
    Lifetime m_lifetime;
    Lifetime m_loginAttempt;  // the latest one: answers to earlier ones are dropped
};
