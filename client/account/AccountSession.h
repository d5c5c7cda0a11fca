#pragma once

#include "base/Credentials.h"
#include "base/DateTime.h"
#include "base/Lifetime.h"
#include "client/account/ClickTracker.h"
#include "net/AccountEnums.h"
#include "net/AccountLine.h"

class ClientContext;
class ClientUserData;
struct LinkGuestData;
struct ProfileSaleInfo;

/// The player's account: logging in, guests, and the token that opens every other door and has to be kept fresh.
class AccountSession {
public:
    using Handler = AccountLine::Handler;

    AccountSession(ClientContext& context, ClientUserData& user);

    /// Logs in, then asks for the account's details and its worlds. `done` hears the outcome once; a good one carries
    /// `zelcorAccountInfo` and `worlds`. What went wrong has been shown already, except that the e-mail address is not
    /// verified yet (`kNeedsVerification`): the login form asks for that itself.
    void LoginAccount(const std::string& username, const std::string& password, const Lifetime& owner, Handler done);
    static constexpr int32_t kNeedsVerification = 101;

    /// The guest account of this machine. It is made where there is none, or where the server knows it no longer.
    void LoginGuestAccount(const Lifetime& owner, Handler done);

    /// The key of the guest who has played on this machine.
    void findGuest(const Lifetime& owner, std::function<void(const StoredSecret& deviceID)> then) const;

    /// He plays as a guest whom this machine won't know again: his city is lost with the program's end.
    bool isGuestForgotten() const;

    /// Whether somebody has this name already, asked while the player types on. The server has the last word when the
    /// account is made.
    void CheckUserName(const std::string& name, const Lifetime& owner, std::function<void()> isTaken);

    /// A new account with a name. With a guest's key in `device_id` it is his, and he is a guest no longer.
    void LinkGuestAccount(const LinkGuestData& account, const Lifetime& owner, Handler done);

    bool isLoggedIn() const;
    void logOut();

    /// Asks for a new token when it is time, and ends the session when the old one has died. Once a frame.
    void update();

    /// The first city of a world has arrived: a new token now, later ones as ever.
    void setInitialTokenRefresh();
    /// The player may be buying on a web page: his balance is asked for every minute for a while.
    void openedPaymentPage();
    /// Until it has changed, every half minute.
    void externalVevovoPurchaseTriggered();
    /// So many aurei have come meanwhile.
    std::function<void(int32_t aurei)> purchased = [](int32_t) {};

    /// The server has said whose account it is, at each login.
    std::function<void(bool isNewGuest)> identified = [](bool) {};

    /// Whoever draws counts them, outside the login screen.
    ClickTracker clicks;

    struct Sale {
        float bonusMultiplier = 0;
        DateTime start, end;
        std::string type;  // "Summer Sale"
    };
    const Sale& sale() const { return m_sale; }

    /// How far a wish to have the account deleted has come. No wish: the dates lie at the end of time.
    struct Erasure {
        accountEraseStatus status = accountEraseStatus::notBeingErased;
        DateTime requestedAt = DateTime::maximum(), executionAt = DateTime::maximum();
    };
    const Erasure& erasure() const { return m_erasure; }
    /// Asks the server; without an answer what was known stays.
    void GetEraseStatus(const Lifetime& owner, std::function<void()> then);

    bool isNewlyRegistered = false;
    bool hasUnlockedGuestReward = false;
    int64_t playersMessageWritten = 0;  // the makers' latest to all players, in Unix seconds

private:
    void takeAnswer(const AccountAnswer& answer);
    void login(ProfileCommands command, std::string body, Lifetime::Watch owner, Handler done);
    void beginAsGuest(const Lifetime::Watch& owner, const Handler& done);
    void fail(const AccountAnswer& answer, const Lifetime::Watch& owner, const Handler& done);
    void askForDetails(const AccountAnswer& login, Lifetime::Watch owner, Handler done);
    void askForWorlds(const AccountAnswer& details, Lifetime::Watch owner, Handler done);
    void refreshToken();
    void askForVavurod();
    void takeVavurod(int32_t vavurod);
    void refreshSale();
    void processSaleInfo(const ProfileSaleInfo* info);

    ClientContext& m_context;
    ClientUserData& m_user;

    // All by this machine's clock, in milliseconds: the account servers live no faster in a quick world.
    std::optional<int64_t> m_nextRefresh;  // none while nothing is to be refreshed
    std::optional<int64_t> m_tokenDies;
    int64_t m_fastUntil = 0;
    std::optional<int64_t> m_nextSale;
    int m_vavurodQuestions = 0;  // left to ask
    int64_t m_nextVavurod = 0;
    bool m_refreshAtFirstCity = false;
    Sale m_sale;
    Erasure m_erasure;
    int m_login = 0;  // answers to an earlier attempt are dropped
    Lifetime m_lifetime;
};
