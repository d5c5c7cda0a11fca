#include "client/account/AccountSession.h"

#include "base/Credentials.h"
#include "base/Settings.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "loc/ErrorTexts.h"
#include "loc/Refusals.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/LoadingMessages.h"
#include "loc/texts/Refusals.h"
#include "model/records/AccountRequests.h"
#include "model/rules/AccountRefusals.h"
#include "model/rules/TextFilter.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"
#include "net/Networking.h"

using enum ProfileCommands;

namespace {

constexpr auto kBetweenRefreshes = 10min;
constexpr auto kBetweenUrgentRefreshes = 1min;  // after a failure, and while the player may be buying aurei
constexpr auto kPurchaseWindow = 10min;         // time for a purchase after opening a payment page
constexpr auto kTokenLife = 20min;
constexpr auto kBetweenSaleRequests = 1h;
constexpr auto kBetweenAureiRequests = 30s;
constexpr int kAureiRequests = kPurchaseWindow / kBetweenAureiRequests;
constexpr size_t kShortestToken = 10;  // a shorter text is no token

/// The key of the guest's account and, on a second line, the key of the account before. While the server runs another
/// world by mistake, guests get new accounts there. With the second key they return to their cities afterwards. Once a
/// guest has registered, the first line is empty. The second one is used if the server restores an earlier backup.
struct GuestKeys {
    explicit GuestKeys(const StoredSecret& secret)
    {
        const std::string text = secret.value_or("");
        const auto lines = split(text, '\n');
        current = lines.front();
        former = valueAt(lines, 1);
    }
    /// The first line stays empty without a current key.
    static std::string toText(const std::string& current, const std::string& former)
    {
        return former.empty() ? current : current + "\n" + former;
    }
    std::string current;
    std::string former;
};

LoginGuestData guestLogin(const std::string& guestKey)
{
    constexpr size_t kPasswordLength = 25;  // the server derives a guest's password in the same way
    return {.device_id = guestKey, .password = guestKey.substr(0, kPasswordLength)};
}

/// Returns whether the account is banned. The answer's message then comes from the game's officials.
bool isBanned(const AccountAnswer& answer)
{
    return answer.error_code == toInt(AccountRefusals::Barred) ||
           answer.error_code == toInt(AccountRefusals::BarredForever);
}

/// Returns DateTime::maximum() for "0" and for an empty text, which both mean never.
DateTime saleTime(const std::string& unixSeconds)
{
    const int64_t seconds = numberIn<int64_t>(unixSeconds).value_or(0);
    const bool isDate = seconds > 0 && seconds < DateTime::maximum().toUnixSeconds();
    return isDate ? DateTime::fromUnixSeconds(seconds) : DateTime::maximum();
}

}

AccountSession::AccountSession(ClientContext& context, ClientUserData& user)
    : clicks(context),
      m_context(context),
      m_user(user)
{
    context.accounts.onEveryAnswer = [this](const AccountAnswer& answer) { takeAnswer(answer); };
    findGuest(m_lifetime, [this](const StoredSecret& guestKey) { m_user.IsGuestAccount = guestKey.has_value(); });
}

void AccountSession::findGuest(const Lifetime& owner, std::function<void(const StoredSecret& guestKey)> then) const
{
    m_context.credentials.read(kGuestKeyName, [then = owner.guard(std::move(then))](const StoredSecret& guestKey) {
        if (guestKey.isUnreadable) return then(guestKey);
        const std::string key = GuestKeys(guestKey).current;
        then(key.empty() ? StoredSecret() : StoredSecret(key));
    });
}

bool AccountSession::isLoggedIn() const { return !m_context.calls.accountToken.empty(); }

void AccountSession::logOut()
{
    m_context.accounts.clear();
    m_context.calls.accountToken.clear();
    m_user.profileAccountID = -1;
    m_user.m_userName.clear();
    m_user.m_email.clear();
    m_user.vavurod = m_user.cardPoints = 0;
    m_user.isProfileSiteAdminAccount = false;
    m_nextRefresh.reset();
    m_tokenExpiry.reset();
    m_refreshAtFirstCity = false;
    m_erasure = {};
    m_aureiRequestsLeft = 0;
    ++m_loginNumber;
}

void AccountSession::LoginAccount(const std::string& username, const std::string& password, const Lifetime& owner,
                                  Handler then)
{
    const ProfileCommsUsernameData data{.username = username, .password = password};
    login(Login, toJson(data), owner.watch(), std::move(then));
}

void AccountSession::LoginGuestAccount(const Lifetime& owner, const Handler& then)
{
    // Logs in with one of the keys, and calls `ifUnknown` if the server doesn't know its account.
    const auto logInWith = [this, watch = owner.watch(), then](const std::string& key, const GuestKeys& keys,
                                                               const std::function<void()>& ifUnknown) {
        m_loginAttempt.end();
        m_context.accounts.profileCall(
            loginGuest, m_loginAttempt,
            [=, this](const AccountAnswer& answer) {
                if (watch.isOver()) return;
                if (answer.success) {
                    if (key != keys.current)
                        m_context.credentials.write(kGuestKeyName, GuestKeys::toText(key, keys.current));
                    return askForDetails(answer, watch, then);
                }
                // After a ban or a failed connection no other guest account may replace this one.
                const bool isUnknown =
                    (answer.httpStatusCode == 401 || answer.httpStatusCode == 404) && !isBanned(answer);
                if (isUnknown) ifUnknown();
                else fail(answer, watch, then);
            },
            /*argument=*/{}, toJson(guestLogin(key)));
    };
    const auto tryStoredKeys = [this, watch = owner.watch(), then, logInWith](const StoredSecret& secret) {
        if (watch.isOver()) return;
        if (secret.isUnreadable) {  // a new guest account would overwrite the old one
            m_context.showMessage(Loc::General::key_Error(), Loc::Error::key_KeyringIsLocked(), [] {});
            return then({});
        }
        const GuestKeys keys(secret);
        const auto createAccount = [this, watch, then, keys] {
            m_formerGuestKey = keys.current.empty() ? keys.former : keys.current;
            loginAsNewGuest(watch, then);
        };
        const auto tryFormerKey = [logInWith, keys, createAccount] {
            if (keys.former.empty()) createAccount();
            else logInWith(keys.former, keys, createAccount);
        };
        if (keys.current.empty()) tryFormerKey();
        else logInWith(keys.current, keys, tryFormerKey);
    };
    m_context.credentials.read(kGuestKeyName, tryStoredKeys);
}

bool AccountSession::isCityLostAtExit() const
{
    return m_user.IsGuestAccount && !m_context.credentials.isKept(kGuestKeyName);
}

void AccountSession::loginAsNewGuest(const Lifetime::Watch& owner, const Handler& then)
{
    const auto createAccount = [this, owner, then] { login(createGuest, toJson(CreateGuestData()), owner, then); };
    if (m_context.credentials.isKept(kGuestKeyName)) return createAccount();
    m_context.showMessage(Loc::General::key_PlayAsGuest(), Loc::General::key_GuestWontBeKept(), createAccount);
}

void AccountSession::CheckUserName(const std::string& name, const Lifetime& owner, std::function<void()> onTaken)
{
    if (!isGoodName(name)) return;
    m_context.accounts.profileCall(
        ProfileCommands::CheckUserName, owner,
        [onTaken = std::move(onTaken)](const AccountAnswer& answer) {
            if (answer.success && answer.nameexists) onTaken();
        },
        /*argument=*/{}, toJson(UserNameCheck{.username = name}));
}

void AccountSession::CheckEmail(const std::string& address, const Lifetime& owner,
                                std::function<void(const std::string& reason)> onRefused)
{
    m_context.accounts.profileCall(
        ProfileCommands::CheckEmail, owner,
        [onRefused = std::move(onRefused)](const AccountAnswer& answer) {
            if (answer.success && (answer.emailExists || answer.emailTemp))
                onRefused(answer.emailExists ? Loc::General::key_EmailAlreadyTaken()
                                             : Loc::General::key_InvalidEmail());
        },
        /*argument=*/{}, toJson(EmailCheck{.email_address = address}));
}

void AccountSession::LinkGuestAccount(const LinkGuestData& account, const Lifetime& owner, Handler then)
{
    m_context.accounts.profileCall(
        linkGuest, m_lifetime,
        [this, then = owner.guard(std::move(then)), account](const AccountAnswer& answer) {
            if (answer.success) {
                m_context.settings.write(kAddressToVerify, account.email_address);
                // Fills in the login form, even if the player closes the game before the first login.
                m_context.settings.write(kUserName, account.username);
            }
            // The account has a name and a password now. Its key is only kept for the case of a restored backup.
            if (answer.success && !account.device_id.empty())
                m_context.credentials.write(kGuestKeyName, GuestKeys::toText(/*current=*/{}, account.device_id));
            then(answer);
        },
        /*argument=*/{}, toJson(account));
}

void AccountSession::login(ProfileCommands command, std::string body, Lifetime::Watch owner, Handler then)
{
    m_context.setLoadingMessage(Loc::LoadingMessages::key_LoggingIn());
    m_loginAttempt.end();
    m_context.accounts.profileCall(
        command, m_loginAttempt,
        [this, owner, then = std::move(then)](const AccountAnswer& answer) {
            if (owner.isOver()) return;
            if (answer.success && isLoggedIn()) askForDetails(answer, owner, then);
            else fail(answer, owner, then);
        },
        /*argument=*/{}, std::move(body));
}

void AccountSession::fail(const AccountAnswer& answer, const Lifetime::Watch& owner, const Handler& then)
{
    AccountAnswer refusal = answer;
    if (refusal.message.empty()) refusal.message = Loc::Error::key_ProblemsConnectingToLoginServers();
    if (isBanned(answer))
        m_context.showMessage(Loc::General::key_OfficialMessage(), FormatContactUsURLString(refusal.message), [] {});
    else if (answer.error_code != toInt(AccountRefusals::NotVerified))
        m_context.showMessage(Loc::General::key_Error(), explainRefusal(refusal), [] {});
    if (!owner.isOver()) then(answer);
}

void AccountSession::askForDetails(const AccountAnswer& login, Lifetime::Watch owner, Handler then)
{
    m_context.setLoadingMessage(Loc::LoadingMessages::key_InitialLoginSuccessful());
    m_context.accounts.profileCall(
        GetAccountDetails, m_loginAttempt,
        [this, owner, then = std::move(then), extra = login.extra](const AccountAnswer& answer) {
            if (owner.isOver()) return;
            if (!answer.success || !answer.zelcorAccountInfo) return fail(answer, owner, then);
            AccountAnswer details = answer;
            details.extra = extra;  // only the login tells whether the e-mail address still has to be verified
            askForWorlds(details, owner, then);
        },
        std::to_string(m_user.profileAccountID));
    m_nextRefresh = m_context.clock.machineMilliseconds() + kBetweenRefreshes / 1ms;
}

void AccountSession::askForWorlds(const AccountAnswer& details, Lifetime::Watch owner, const Handler& then)
{
    // Without a handler, since takeAnswer() stores the e-mail address.
    m_context.accounts.profileCall(GetAccountDetailsFromProfileSite, m_lifetime, {});
    m_context.setLoadingMessage(Loc::LoadingMessages::key_GettingAccountDetailsSuccessful());
    m_context.accounts.profileCall(
        GetWorldListOnline, m_loginAttempt, [this, details, owner, then](const AccountAnswer& answer) {
            if (owner.isOver()) return;
            if (!answer.success) return fail(answer, owner, then);
            AccountAnswer complete = details;
            complete.worlds = answer.worlds;
            m_context.setLoadingMessage(Loc::LoadingMessages::key_GettingWorldListSuccessful());
            then(complete);
        });
}

void AccountSession::takeAnswer(const AccountAnswer& answer)
{
    // Refusals change nothing, except that a refused entry into a world may bring a new token.
    if (!answer.success && answer.command != EnterWorld) return;
    const auto takeToken = [&] {
        if (answer.token.empty()) return;
        m_context.calls.accountToken = answer.token;
        m_tokenExpiry = m_context.clock.machineMilliseconds() + kTokenLife / 1ms;
    };
    switch (answer.command) {
    case Login:
    case loginGuest:
    case createGuest:
    case linkGuest:
        if (!answer.account) break;
        takeToken();
        m_user.profileAccountID = answer.account->id;
        isNewlyRegistered = answer.is_newly_registered;
        hasUnlockedGuestReward = answer.has_unlocked_guest_reward;
        processSaleInfo(answer.schedule_sale);
        m_nextSaleRequest = m_context.clock.machineMilliseconds() + kBetweenSaleRequests / 1ms;
        if (answer.command == createGuest)
            m_context.credentials.write(kGuestKeyName, GuestKeys::toText(answer.account->guid, m_formerGuestKey));
        m_user.IsGuestAccount = answer.command == loginGuest || answer.command == createGuest;
        if (!answer.token.empty()) identified(answer.command == createGuest);
        break;
    case RefreshToken: takeToken(); break;
    case GetAccountDetails:
        if (!answer.zelcorAccountInfo) break;
        m_user.m_userName = answer.zelcorAccountInfo->name;
        m_user.setVavurod(answer.zelcorAccountInfo->vavurod);
        m_user.cardPoints = answer.zelcorAccountInfo->card_points;
        break;
    case GetAccountDetailsFromProfileSite:
        if (answer.zelcorProfileSiteAccountInfo && answer.zelcorProfileSiteAccountInfo->data)
            m_user.m_email = answer.zelcorProfileSiteAccountInfo->data->email_address;
        break;
    case EnterWorld:
        if (!answer.enterWorldData) break;
        // m_tokenExpiry follows at the first city, where the token is renewed.
        if (answer.enterWorldData->token_alt.size() >= kShortestToken)
            m_context.calls.accountToken = answer.enterWorldData->token_alt;
        m_user.isProfileSiteAdminAccount = answer.enterWorldData->isAccountAdmin;
        m_user.tutorial.hasFinishedTutorialOnAnyWorld = answer.enterWorldData->finishedTutorial;
        if (const auto& setup = answer.enterWorldData->clientSetup) playersMessageWritten = setup->popup_pc;
        m_refreshAtFirstCity = true;
        break;
    case GetEpochDetails: m_user.epochRewardsData = answer.epoch; break;
    default: return;
    }
    m_context.notices.changed(Topic::Account);
}

void AccountSession::update()
{
    if (!isLoggedIn()) return;
    const int64_t now = m_context.clock.machineMilliseconds();
    if (!m_context.isFightingBattle()) {
        const bool hasExpired = m_tokenExpiry && now >= *m_tokenExpiry;
        const bool isTokenRejected = m_context.accounts.takeForbidden();
        if (isTokenRejected || hasExpired)
            return m_context.endSession(Loc::General::key_Information(), Loc::Refusals::key_ACCOUNT_LogInAgain());
    }
    if (m_nextSaleRequest && now >= *m_nextSaleRequest) refreshSale();
    if (m_context.accounts.isPurchasing()) return;  // a balance without the order would look like a purchase
    if (m_nextRefresh && now >= *m_nextRefresh) refreshToken();
    if (m_aureiRequestsLeft > 0 && now >= m_nextAureiRequest) {
        --m_aureiRequestsLeft;
        askForAurei();
    }
}

void AccountSession::externalVevovoPurchaseTriggered()
{
    m_aureiRequestsLeft = kAureiRequests;
    m_nextAureiRequest = 0;
}

void AccountSession::askForAurei()
{
    m_nextAureiRequest = m_context.clock.machineMilliseconds() + kBetweenAureiRequests / 1ms;
    m_context.accounts.profileCall(GetVavurod, m_lifetime,
                                   [this, before = m_user.vavurod](const AccountAnswer& answer) {
                                       if (answer.success) takeAurei(answer.vavurod, before);
                                   });
}

void AccountSession::takeAurei(int32_t aurei, int32_t before)
{
    const int numAdded = aurei - before;
    const bool mayLackOrder = m_user.vavurod != before;  // the player has paid since the question
    if (aurei < 0 || numAdded == 0 || mayLackOrder) return;
    const bool wasKnown = before > 0;  // 0 may mean that the server hasn't told the balance yet
    const bool isPurchaseExpected = wasKnown && m_context.clock.machineMilliseconds() < m_purchaseWindowEnd;
    m_user.setVavurod(aurei);
    if (numAdded < 0) return;  // an order's price
    m_aureiRequestsLeft = 0;
    if (isPurchaseExpected) purchased(numAdded);
}

void AccountSession::refreshToken()
{
    const int64_t now = m_context.clock.machineMilliseconds();
    m_nextRefresh = now + (now < m_purchaseWindowEnd ? kBetweenUrgentRefreshes : kBetweenRefreshes) / 1ms;

    m_context.accounts.profileCall(
        RefreshToken, m_loginAttempt,
        [this, before = m_user.vavurod](const AccountAnswer& answer) {
            if (answer.success) return takeAurei(answer.vavurod, before);
            const bool hasNoConnection = answer.httpStatusCode == 0;
            const bool isServerBusy = HttpAnswer{answer.httpStatusCode}.isBusy();
            if (hasNoConnection || isServerBusy) {  // the token stays valid
                m_nextRefresh = m_context.clock.machineMilliseconds() + kBetweenUrgentRefreshes / 1ms;
                return;
            }
            // Perhaps the server has refused the statistics, so the next refresh has none.
            m_context.accounts.tokenStatsRecording = false;
            m_nextRefresh.reset();
            m_context.endSession(Loc::General::key_Error(), explainRefusal(answer));
        },
        /*argument=*/{}, toJson(clicks.takeReport()));
}

void AccountSession::setInitialTokenRefresh()
{
    if (!m_refreshAtFirstCity) return;
    m_refreshAtFirstCity = false;
    m_nextRefresh = m_context.clock.machineMilliseconds();
}

void AccountSession::openedPaymentPage()
{
    const int64_t now = m_context.clock.machineMilliseconds();
    m_purchaseWindowEnd = now + kPurchaseWindow / 1ms;
    m_nextRefresh = now + kBetweenUrgentRefreshes / 1ms;
    externalVevovoPurchaseTriggered();
}

void AccountSession::GetEraseStatus(const Lifetime& owner, std::function<void()> then)
{
    m_context.accounts.profileCall(AccountEraseRequestStatus, m_lifetime,
                                   [this, then = owner.guard(std::move(then))](const AccountAnswer& answer) {
                                       if (answer.accountEraseStatus) {
                                           m_erasure = {.status = GetAccountEraseStatus(*answer.accountEraseStatus)};
                                           const auto& request = answer.accountEraseStatus->data;
                                           if (request && m_erasure.status != accountEraseStatus::notBeingErased) {
                                               m_erasure.requestedAt = request->requested_at;
                                               m_erasure.executionAt = request->time_of_execution;
                                           }
                                       }
                                       then();
                                   });
}

void AccountSession::refreshSale()
{
    m_nextSaleRequest = m_context.clock.machineMilliseconds() + kBetweenSaleRequests / 1ms;
    m_context.accounts.profileCall(GetSaleInfo, m_lifetime, [this](const AccountAnswer& answer) {
        if (answer.success) processSaleInfo(answer.schedule_sale);
    });
}

void AccountSession::processSaleInfo(const std::optional<ProfileSaleInfo>& info)
{
    m_sale = info ? Sale{info->bonus_multiplier, saleTime(info->start_date), saleTime(info->end_date), info->sale_type}
                  : Sale{};
    m_context.notices.changed(Topic::Account);
}
