/*
 * Answers the account requests of clients: logins, new accounts, the world list, goods, erasure
 * and a few public files. The constructor fills a table of routes, and answer() takes the first
 * one whose method and path match. Public handlers look after checks and saving themselves;
 * account handlers get an account found by its token, change it in memory and leave the saving to
 * answer(), which skips it after a refusal. Requests with a password are served twice, first to
 * ask for the hash and then with it, so the steps before the hash must bear repetition. Account,
 * wrong-guess and password-check limits are shared by the login and new-account paths.
 */
#include "world/accounts/AccountServer.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "base/Version.h"
#include "model/city/Council.h"
#include "model/politics/GloryRounds.h"
#include "model/records/AccountReplies.h"
#include "model/records/AccountRequests.h"
#include "model/rules/AccountRefusals.h"
#include "model/rules/TextFilter.h"
#include "model/rules/TutorialStages.h"
#include "world/LongWork.h"
#include "world/World.h"
#include "world/gifts/EpochPrizes.h"
#include "world/homes/Homes.h"

#include <algorithm>

using enum AccountRefusals;
using enum ProfileCommands;

namespace {

// Stands in feedInWorld of entries that have no island of their own: the islands themselves, and
// the partner entries that the world list makes up.
constexpr int32_t kNoIsland = -1;
constexpr const char* kUnreadable = "Your account can't be read. Nothing of it has been changed.";

// The JSON body of every answer that refuse() builds.
RECORD(Refusal, Record, (int32_t, error_code), (std::string, message))

/// Returns {"1330":2}, the form in which the client reads its cards and packs.
std::string countsJson(const std::vector<CardCount>& counts)
{
    // The lone brace has size 1, so only later entries get a comma: {1330, 2} and {7, 1} give
    // {"1330":2,"7":1}. An empty list gives {}.
    std::string json = "{";
    for (const auto& [id, count] : counts)
        json += (json.size() > 1 ? ",\"" : "\"") + std::to_string(id) + "\":" + std::to_string(count);
    return json + "}";
}

/// Returns whether a path matches a route. `parts` gets what stands in place of the route's {}.
bool matches(std::string_view pattern, std::string_view path, std::vector<std::string>& parts)
{
    // answer() passes the same vector for route after route, and a route that fails halfway may
    // have captured something already. Without clearing, those leftovers would shift the indexes
    // that handlers use, such as parts[0].
    parts.clear();
    // Compares segment by segment, so paths with different numbers of segments don't match. A {}
    // takes exactly one segment, and it mustn't be empty.
    return std::ranges::equal(split(pattern, '/'), split(path, '/'),
                              [&](std::string_view wanted, std::string_view part) {
                                  if (wanted != "{}") return part == wanted;
                                  parts.emplace_back(part);
                                  return !part.empty();
                              });
}

WebAnswer refuseNewAccount()
{
    // Used for guests and for named accounts, as both draw on the same limit per sender.
    return refuse(429, TooManyAccounts,
                  "Many new accounts have come from your network. Please try again in a few minutes.");
}

WebAnswer refuseTakenName() { return refuse(409, NameTaken, "This user name is taken."); }

// Unknown name, missing password and wrong password share this answer, so its text doesn't tell
// which of them it was.
WebAnswer refuseLogin() { return refuse(401, WrongPassword, "The user name or the password is wrong."); }

/// The part that all login bodies have in common.
RECORD(LoginKind, Record, (std::string, type))

}

WebAnswer answerWithBalances(const Account& account)
{
    return answerWith(ZelcorGameAccountInfo{.name = account.shownName(),
                                            .vavurod = account.goods.vavurod,
                                            .card_points = account.goods.cardPoints,
                                            .id = int32_t(account.id)});
}

WebAnswer refuse(int status, AccountRefusals code, std::string message)
{
    // Turns the enumerator into the number that goes into error_code; the overload below builds
    // the answer.
    return refuse(status, toInt(code), std::move(message));
}

WebAnswer refuse(int status, int code, std::string message)
{
    return {status, toJson(Refusal{.error_code = code, .message = std::move(message)})};
}

// The order of these calls is the order in which answer() tries the routes. If two patterns fit
// the same path, the one added first wins.
AccountServer::AccountServer(Worlds& worlds) : m_worlds(worlds)
{
    addLoginRoutes();
    addNewAccountRoutes();
    addWorldRoutes();
    addGoodsRoutes();
    addErasureRoutes();
    addVerificationRoutes();
    addDailyCardRoutes();
    addPackRoutes();
    addCardRoutes();
    addGiftRoutes();
    addFriendRoutes();
    addFriendRewardRoutes();
    addDownloadRoutes();
    addPageRoutes();
}

WebAnswer AccountServer::answer(const WebRequest& request)
{
    Parts parts;
    for (const Route& route : m_routes) {
        // When this line lets a route pass, `parts` holds the values of that route and not those
        // of an earlier try.
        if (route.method != request.method || !matches(route.path, request.path, parts)) continue;
        // Names the work by the route's pattern rather than the path asked for, so the values in
        // place of {} don't appear in it.
        const LongWork work([&] { return std::string(route.method) + " " + std::string(route.path); });
        // Public handlers leave here, before the token check, the search for a repeated order and
        // the save. One that changes an account has to save it itself, as answerLogin() does.
        if (route.publicHandler) return route.publicHandler(request, parts);
        // The handler works on this local object. What it changes there is stored by the save()
        // further down, so handlers needn't save it.
        auto account = m_worlds.accountOf(request.token);
        if (!account) return refuse(403, LogInAgain, "Please log in again.");
        if (account->isUnreadable) return refuse(500, AccountUnreadable, kUnreadable);
        // The client repeats an order whose answer was lost. It gets the same answer again, so nothing is bought twice.
        const std::string order = request.orderNumber + request.token + request.path + request.body;
        if (auto lastAnswer = m_worlds.lastAnswers.find(order)) return {200, *lastAnswer};
        // Copied before the handler runs, to find out afterwards whether the request has changed
        // any goods.
        const AccountGoods formerGoods = account->goods;
        WebAnswer answer = route.accountHandler(*account, request, parts);
        // A handler may refuse after it has changed `account`, and the change is dropped here. An
        // answer of status 200 that reports a failure in its body is still saved.
        if (answer.status != 200) return answer;
        m_worlds.accounts.save(*account);
        // Only orders with a number that have changed goods are kept. Others may be carried out
        // again when repeated, as they have neither spent nor granted anything.
        if (!request.orderNumber.empty() && account->goods != formerGoods)
            m_worlds.lastAnswers.keep(account->id, order, answer.body);
        return answer;
    }
    return refuse(404, NotHere, "This isn't available in a local world.");
}

WebAnswer AccountServer::refuseBusy(const WebRequest& request) const
{
    // Paths below /pages/ get a readable web page, all others the JSON refusal.
    if (request.path.starts_with("/pages/"))
        return {503, m_worlds.pages.show(request.language, "not-now"), "text/html"};
    return refuse(503, TooBusy, "Many players log in just now. Please try again in a moment.");
}

// The common end of all logins, for guests, names and new accounts. The account comes by value
// because bonuses are added to it before it is saved; an empty one means that the login failed and
// gives the 401 answer.
WebAnswer AccountServer::answerLogin(std::optional<Account> account, const std::string& guestID, bool isByName)
{
    if (!account) return refuseLogin();
    if (account->isUnreadable) return refuse(500, AccountUnreadable, kUnreadable);
    // Bonus and bundles come before the reply is built, so the balance in it includes them, and
    // before the save, as public routes aren't saved by answer().
    grantReturnBonus(*account);
    handOutBundles(account->goods, m_worlds.now());
    m_worlds.accounts.save(*account);
    ProfileResponse reply{
        .success = true,
        .is_newly_registered = isByName && account->goods.welcome == WelcomeGift::NewAccount,
        .has_unlocked_guest_reward = isByName && account->goods.welcome == WelcomeGift::GuestNamed,
        .vavurod = account->goods.vavurod,
        .token = m_worlds.accounts.issueToken(account->id, Accounts::kAccountToken, m_worlds.machineNow())};
    // The guid is filled only when a guest has just been created. The client sends this ID later
    // as device_id to log in again; other logins leave it empty.
    reply.account.emplace().id = int32_t(account->id);
    reply.account->guid = guestID;
    reply.extra.must_verify = false;
    reply.extra.starter_pack_just_bought = false;
    return answerWith(reply);
}

bool AccountServer::hasFinishedGuide(int64_t accountID) const
{
    // One world is enough: who has finished the guide in one city counts as finished in all. The
    // leading :: picks the free function, as the plain name would find this method.
    return std::ranges::any_of(m_worlds.all(), [&](World* world) {
        const Citizen* citizen = world->citizens.findByAccount(accountID);
        return citizen && ::hasFinishedGuide(citizen->tutorialState, citizen->tutorialSectionsActivated);
    });
}

bool AccountServer::isInGuide(int64_t accountID) const
{
    // An account without a citizen anywhere isn't in the guide, although it hasn't finished it
    // either. So this is not simply the opposite of hasFinishedGuide().
    const bool plays =
        std::ranges::any_of(m_worlds.all(), [&](World* world) { return world->citizens.hasAccount(accountID); });
    return plays && !hasFinishedGuide(accountID);
}

bool AccountServer::isPlayersName(const std::string& name) const
{
    // Looks at the citizens of the cities, while Accounts::isTaken() looks at the accounts. A new
    // name has to pass both.
    return std::ranges::any_of(m_worlds.all(), [&](World* world) { return world->citizens.hasSimilarName(name); });
}

// Returns true only when the request brings the right hash. Otherwise `answer` is what the caller
// has to return, which may be a refusal or the wish for a hash. A login thus runs twice: the first
// pass sets passwordToHash and returns false, the second finds passwordHash with the same salt and
// compares it.
bool AccountServer::checkPassword(const WebRequest& request, const Account& account, const std::string& password,
                                  WebAnswer& answer)
{
    constexpr size_t kMaxBytes = 200;
    answer = refuseLogin();  // unless another answer is set below
    const Bytes salt = m_worlds.accounts.saltOf(account.id);
    // Without a salt there is no password to compare with. The length limit keeps huge texts from
    // being hashed; 32 code points take at most 128 bytes in UTF-8, so it leaves ample room for
    // the 32 characters that a new password may have.
    if (salt.empty() || password.size() > kMaxBytes) return false;
    // A known device has its own count of wrong guesses, apart from that of its network address.
    // Guesses by strangers therefore don't use up the tries of an owner who logs in from a known
    // device.
    const bool isKnownDevice = m_worlds.accounts.isKnownDevice(account.id, request.device);
    // Wrong guesses are counted by the salt, so that a new password begins without any.
    const std::string guesser =
        std::string(salt.begin(), salt.end()) + (isKnownDevice ? "device " + request.device : request.sender);
    // Hashing takes long. So the first answer only asks for the hash, and the request is served again with it.
    const bool isHashed = request.passwordHash && request.passwordHash->salt == salt;
    // A hash with another salt counts as none, so a password that is changed between the two
    // passes leads to a new wish for a hash. The limits are only asked here, not used. When a hash
    // is wanted, `answer` keeps the 401 of refuseLogin(), so callers must look at passwordToHash
    // rather than at the status.
    if (!isHashed) {
        if (!m_wrongPasswords.isAllowed(guesser))
            answer = refuse(429, TooManyGuesses, "The password was wrong too often. Please try again in a moment.");
        else if (!isKnownDevice && !m_passwordChecks.isAllowed(request.sender)) answer = refuseBusy(request);
        else answer.passwordToHash = {password, salt};
        return false;
    }
    // Counted in the second pass only, so that one login costs one check and not two. Known
    // devices are exempt, here as well as in the question above.
    if (!isKnownDevice) m_passwordChecks.tryUse(request.sender);
    if (!m_worlds.accounts.isPassword(account.id, *request.passwordHash)) {
        // Many guesses may have been hashed at the same time. tryUse() counts them only up to the limit, so that they
        // don't lock the owner out for longer.
        m_wrongPasswords.tryUse(guesser);
        return false;
    }
    // A success clears the earlier wrong guesses of this guesser only. Remembering the device
    // makes its next login count as one from a known device.
    m_wrongPasswords.reset(guesser);
    m_worlds.accounts.rememberDevice(account.id, request.device, m_worlds.machineNow());
    return true;
}

void AccountServer::addLoginRoutes()
{
    addPublicRoute(Login, [this](const WebRequest& request) {
        // The body is read twice: first for its type alone, then as the record that belongs to
        // this type.
        LoginKind kind;
        LoginGuestData guest;
        ProfileCommsUsernameData user;
        if (!fromJson(request.body, kind)) return refuse(400, RequestUnreadable, "This login can't be read.");
        // An unreadable guest body is treated like an unknown guest and ends in the 401 of
        // answerLogin(), not in a 400.
        if (kind.type == "guest")
            return answerLogin(fromJson(request.body, guest) ? m_worlds.accounts.logInGuest(guest.device_id)
                                                             : std::nullopt);
        if (!fromJson(request.body, user)) return refuse(400, RequestUnreadable, "This login can't be read.");
        const auto account = m_worlds.accounts.findByName(user.username);
        if (!account) return refuseLogin();
        // Unused when the password is right. Otherwise it may carry the wish for a hash, which has
        // to be passed on unchanged or the login could never get to its second pass.
        WebAnswer refusal;
        return checkPassword(request, *account, user.password, refusal)
                   ? answerLogin(account, /*guestID=*/{}, /*isByName=*/true)
                   : refusal;
    });

    // Shared by two routes. It needs no save of its own, since answer() saves the account after a
    // status of 200.
    const auto refresh = [this](Account& account) {
        grantReturnBonus(account);  // players who only close their laptop never log in again
        return answerWith(ProfileResponse{
            .success = true,
            .vavurod = account.goods.vavurod,
            .token = m_worlds.accounts.issueToken(account.id, Accounts::kAccountToken, m_worlds.machineNow())});
    };
    addAccountRoute(RefreshToken, refresh);
    addAccountRoute("GET", findAccountCommand(RefreshToken)->path, refresh);  // from clients that record no clicks
}

// Creates an account with a name and password, either new or out of a guest when device_id is
// given. It runs twice like a login: the first pass ends at the wish for a hash, and the second
// goes through all checks again, as the name may have been taken in the meantime.
WebAnswer AccountServer::createNamed(const WebRequest& request, const LinkGuestData& data)
{
    // Three cases follow from this: an empty device_id means no guest, a known one gives the guest
    // to be named, and an unknown one is refused below unless the request proves to be a
    // repetition.
    const auto guest = data.device_id.empty() ? std::nullopt : m_worlds.accounts.logInGuest(data.device_id);
    // The client repeats a request whose answer was lost. The account then exists already, and its guest doesn't any
    // more.
    if (const auto existing = m_worlds.accounts.findByName(data.username); existing && !guest) {
        WebAnswer refusal;
        // The right password shows that the name belongs to the sender, who is simply logged in.
        // Any other refusal than the wish for a hash, even that of too many guesses, is reported
        // as a taken name.
        if (checkPassword(request, *existing, data.password, refusal)) return answerLogin(existing);
        if (refusal.passwordToHash) return refusal;
        return refuseTakenName();
    }
    // Must come after the search for a repetition: by then the guest has become a named account,
    // and its old ID would be refused here.
    if (!data.device_id.empty() && !guest) return refuse(401, UnknownGuest, "This guest isn't known here.");
    // These checks come before the hash is asked for, so no long work is spent on a name or
    // password that is refused anyway.
    switch (m_worlds.accounts.check(data.username, data.password, data.email_address)) {
    case Accounts::Refusal::NameTaken: return refuseTakenName();
    case Accounts::Refusal::BadName:
        return refuse(400, BadName, "A user name has 4 to 25 letters, digits, blanks or the signs . - _");
    case Accounts::Refusal::BadPassword: return refuse(400, BadPassword, "A password has 4 to 32 characters.");
    case Accounts::Refusal::BadAddress: return refuse(400, BadAddress, "This e-mail address can't be used.");
    case Accounts::Refusal::None: break;
    }
    // check() knows the accounts only; this also keeps newcomers from taking a name like that of a
    // player in one of the cities.
    if (isPlayersName(data.username)) return refuseTakenName();
    if (ProfanityDetectedInString(data.username))
        return refuse(400, ForbiddenWord, "This name contains a word that isn't allowed.");
    // Only asks, since this line runs in both passes; the account is counted once it has been
    // added. Guests are exempt, as they were counted when they were created.
    if (!guest && !m_newAccounts.isAllowed(request.sender)) return refuseNewAccount();
    // The request is served again with the hash.
    if (!request.passwordHash) return {.passwordToHash = {{data.password, Secrets::randomSalt()}}};

    // Reached in the second pass only. The device_id ties the new name to the guest's account, or
    // is empty.
    const int64_t accountID =
        m_worlds.accounts.add(data.username, *request.passwordHash, data.email_address, data.device_id);
    if (guest) {
        // Cities keep player names of their own, so each of them has to be told the new one.
        for (World* world : m_worlds.all()) world->renamePlayer(guest->id, data.username);
    } else {
        m_newAccounts.count(request.sender);
    }
    m_worlds.accounts.rememberDevice(accountID, request.device, m_worlds.machineNow());
    auto account = m_worlds.accounts.find(accountID);
    if (account) {  // there is none when the disk is full
        // This and the name bonus change only the local object; answerLogin() below saves them.
        account->goods.wantsNews = data.emailoptin;
        grantNameBonus(*account, guest.has_value());
    }
    return answerLogin(account);
}

void AccountServer::addNewAccountRoutes()
{
    addPublicRoute(createGuest, [this](const WebRequest& request) {
        LoginKind kind;
        LinkGuestData data;
        if (!fromJson(request.body, kind)) return refuse(400, RequestUnreadable, "This account can't be read.");
        if (kind.type == "guest") {
            // Asks and counts in one step, unlike createNamed(), because a guest has no password
            // and so no second pass.
            if (!m_newAccounts.tryUse(request.sender)) return refuseNewAccount();
            const std::string guestID = m_worlds.accounts.createGuest();
            // The only login that hands out a guest ID. The client needs it to come back, as a
            // guest has neither name nor password.
            return answerLogin(m_worlds.accounts.logInGuest(guestID), guestID);
        }
        if (!fromJson(request.body, data)) return refuse(400, RequestUnreadable, "This account can't be read.");
        return createNamed(request, data);
    });

    addPublicRoute(CheckUserName, [this](const WebRequest& request) {
        UserNameCheck check;
        UsernameCheckResponse reply;
        if (!fromJson(request.body, check)) return refuse(400, RequestUnreadable, "This name can't be read.");
        // The same two tests that createNamed() makes, so a name similar to a player's is reported
        // as existing, too.
        reply.isExist = m_worlds.accounts.isTaken(check.username) || isPlayersName(check.username);
        return answerWith(reply);
    });
    addPublicRoute(CheckEmail, [this](const WebRequest& request) {
        EmailCheck check;
        EmailCheckResponse reply;
        if (!fromJson(request.body, check)) return refuse(400, RequestUnreadable, "This address can't be read.");
        reply.isExist = m_worlds.accounts.isAddressTaken(check.email_address);
        return answerWith(reply);
    });
}

// An erasure goes from asked to confirmed, or is cancelled. These routes start it, send its letter
// again, cancel it and report it; none of them confirms it.
void AccountServer::addErasureRoutes()
{
    using enum accountEraseStatus;
    const auto successWith = [](std::string_view message) {
        return answerWith(ProfileResponse{.success = true, .message = std::string(message)});
    };
    addAccountRoute(AccountEraseRequest, [this, successWith](Account& account, const WebRequest& request) {
        // A second request is refused rather than renewed; a new letter has its own route, with a
        // waiting time.
        if (m_worlds.erasures.find(account.id)) return refuse(400, ErasureAsked, "You have asked for this already.");
        m_worlds.erasures.request(account, request.language);
        return successWith(::nameOf(not_verified_with_login));  // until the letter's page confirms it
    });
    addAccountRoute(AccountEraseRequestResend, [this, successWith](Account& account, const WebRequest& request) {
        // The order of the checks matters: a confirmed request must be answered before the waiting
        // time is looked at, or it would get a refusal instead of a success.
        const auto pending = m_worlds.erasures.find(account.id);
        if (!pending) return refuse(400, NoErasure, "Nobody has asked to delete this account.");
        if (pending->isConfirmed()) return successWith("");  // a new letter would revoke the confirmation
        if (m_worlds.now() < pending->requestedAt + kTimeBetweenErasureLetters)
            return refuse(400, LetterTooSoon, "The last e-mail is younger than a day.");
        m_worlds.erasures.request(account, request.language);
        return successWith("");
    });
    addAccountRoute(AccountEraseRequestCancel, [this, successWith](Account& account) {
        // Cancelling works for confirmed requests as well, as long as they are still pending.
        if (!m_worlds.erasures.find(account.id))
            return refuse(400, NoErasure, "Nobody has asked to delete this account.");
        m_worlds.erasures.cancel(account.id);
        return successWith("");
    });
    addAccountRoute(AccountEraseRequestStatus, [this](Account& account) {
        AccountEraseStatusResponse reply{.success = true};
        // Without a request `data` stays unset while `success` is still true, so the client has to
        // look at `data` to tell whether one is pending.
        if (const auto request = m_worlds.erasures.find(account.id)) {
            reply.data.emplace();
            reply.data->status = ::nameOf(request->isConfirmed() ? verified : not_verified_with_login);
            reply.data->requested_at = request->requestedAt;
            reply.data->time_of_execution = request->executionAt;
        }
        return answerWith(reply);
    });
}

/// Without e-mail there is nothing to verify: each address counts as verified.
void AccountServer::addVerificationRoutes()
{
    addAccountRoute(CheckIfEmailIsVerified, [](Account&) {
        return answerWith(CheckIfEmailIsVerifiedResponse{.success = true, .authenticated = true});
    });
    addAccountRoute(ResendEmailVerification, [](Account&) {
        return answerWith(SendNewEmailToVerifyResponse{.success = true, .message_code = "already_verified"});
    });
}

void AccountServer::addDownloadRoutes()
{
    // Client and world are built together, so the client's version is always the newest.
    addPublicRoute("GET", kVersionFile, [](const WebRequest&) {
        // A key without a matching number gets 0. With the version "1.4" a third key would thus
        // read 0.
        const auto numbers = split(kVersion, '.');
        std::string text;
        for (size_t i = 0; i < std::size(kVersionKeys); ++i)
            text += std::string(kVersionKeys[i]) + "=" + std::string(valueAt(numbers, i, "0")) + "\n";
        return WebAnswer{200, text, "text/plain"};
    });
    // Static, so that the joined text outlives this call and a route may keep a mere view of it.
    static const std::string kChangeLog = std::string(kReleaseFolder) + kChangeLogFile;
    addPublicRoute("GET", kChangeLog, [this](const WebRequest&) {
        return m_worlds.changeLog.empty() ? WebAnswer{404} : WebAnswer{200, m_worlds.changeLog};
    });
    // The operator's pages are loaded later, so the routes refer to the members that will hold them.
    const auto addPage = [this](const char* path, const std::string& page) {
        // The lambda refers to the caller's string and not to a copy. Only strings that live as
        // long as the routes may be passed; a temporary would leave it dangling.
        addPublicRoute("GET", path, [&page](const WebRequest&) {
            return page.empty() ? WebAnswer{404} : WebAnswer{200, page, "text/html"};
        });
    };
    addPage(kNewsPage, m_worlds.newsPage);
    addPage(kMessagePage, m_worlds.playersMessage.page);
}

/// Counts the persons who have been here as recently as the active citizens of a city.
static int32_t countActivePlayers(World& world)
{
    int32_t number = 0;
    world.citizens.forEach([&](const Citizen& citizen) {
        // Adds 1 or 0. The limit depends on the rank: if it were 7 days, a person seen within the
        // last 168 hours would count.
        number += isPerson(citizen) && !world.isAway(citizen, getDaysUntilInactive(citizen.rank) * 24h);
    });
    return number;
}

ZelcorWorldResponse AccountServer::describe(World& world, const std::optional<Account>& account) const
{
    ZelcorWorldResponse reply;
    reply.worldID = world.plan.worldID;
    reply.worldName = world.plan.name;
    // Marks only the name in the reply; the plan keeps its own.
    if (world.hasEnded()) reply.worldName += kEndedMark;
    reply.host = reply.fileHost = m_worlds.address.host;
    reply.hostPort = m_worlds.address.port;
    reply.fileHostPort = m_worlds.address.port;
    reply.hostProtocol = reply.fileHostProtocol = m_worlds.address.protocol;
    reply.path = world.plan.callPath;
    reply.mapName = world.plan.mapName;
    // Names the island from the plan alone, whether or not that island runs here. The world list
    // adds an entry for it when it doesn't.
    reply.feedInWorld = world.plan.isIsland() ? kNoIsland : WorldPlan::islandOf(world.plan).worldID;
    reply.online = true;
    reply.acceptingNewPlayers = hasRoomForNewcomers(world);
    // Clients compare these dates with their own clock, which a faster world runs ahead of.
    const auto lead = world.now() - world.machineNow();
    // Shifts the date so that its age stays right on the client's clock. With the world at hour
    // 50, the machine at hour 20 and the start at hour 10, the lead is 30 and hour -20 is sent: 40
    // hours ago for the client, as in the world.
    reply.worldStartDate = (world.settings().worldStartDate - lead).toUnixSeconds();
    reply.epoch = std::min(world.settings().currentEpoch, world.settings().numEpochs);  // after the end, the last one
    reply.gloryRound = world.settings().currentRound;
    const House* leader = leadingHouse(world.alliances);
    // With no points scored there is no leader yet, and the field stays unset.
    if (leader && leader->Points > 0) reply.leadingHouse = leader->HouseID;
    reply.activePlayer = countActivePlayers(world);
    // The city itself is searched first, so a player who has moved there is described by that
    // citizen. Without an account nobody is searched for.
    const Citizen* citizen = account ? world.citizens.findByAccount(account->id) : nullptr;
    if (World* island = islandOf(world); island && account && !citizen)
        citizen = island->citizens.findByAccount(account->id);  // a player on the island has a place here, too
    // Own worlds are recommended even when they have no room for newcomers, but an ended world
    // never is.
    reply.recommended = !world.hasEnded() && (citizen || reply.acceptingNewPlayers);
    reply.playingNow = citizen;
    // The default date means that there is no last visit, and shifting it would send a meaningless
    // time. Others are shifted like the start date.
    if (citizen && citizen->lastSeen != DateTime()) reply.lastSeen = (citizen->lastSeen - lead).toUnixSeconds();
    return reply;
}

void AccountServer::addWorldRoutes()
{
    addPublicRoute(GetWorldListOnline, [this](const WebRequest& request) {
        // The route is public, so the list can be had before a login. Without a valid token the
        // entries just lack what concerns the player.
        const auto account = m_worlds.accountOf(request.token);
        ZelcorWorldsResponse reply;
        // Creates the lists, so that they are sent as empty ones when nothing is added to them.
        reply.messages.emplace();
        reply.normal.emplace();
        reply.feed.emplace();
        for (World* world : m_worlds.all())
            (world->plan.isIsland() ? reply.feed : reply.normal)->push_back(describe(*world, account));
        // The client lists a world only together with an island for newcomers. A world without one gets an entry that
        // no player is sent to.
        for (const ZelcorWorldResponse& world : *reply.normal) {
            // Once the first world has got a made-up partner, a second world with the same island
            // finds it here, and no duplicate is added. Only `feed` grows in this loop, so walking
            // through `normal` stays valid.
            if (contains(*reply.feed, world.feedInWorld, &ZelcorWorldResponse::worldID)) continue;
            ZelcorWorldResponse partner = world;
            // describe() has set feedInWorld for every entry in `normal`, so it can be read
            // without a check.
            partner.worldID = *world.feedInWorld;
            partner.mapName = WorldPlan::island().mapName;
            partner.feedInWorld = kNoIsland;
            reply.feed->push_back(partner);
        }
        return answerWith(reply);
    });

    addAccountRoute(EnterWorld, [this](Account& account, const Parts& parts) {
        // The client only lets players skip the guide if they have finished it before. Here everybody may skip it.
        ZelcorEnterWorldResponse reply{.finishedTutorial = true};
        reply.clientSetup.emplace();
        // Clients don't show a message that is dated in the future.
        const auto& message = m_worlds.playersMessage;
        // Without a message the latest possible date is sent, which lies in the future for every
        // client, so nothing pops up.
        const DateTime written = message.page.empty() ? DateTime::maximum() : message.written;
        reply.clientSetup->popup_mob = reply.clientSetup->popup_pc = written.toUnixSeconds();
        // A part that isn't a number becomes 0 and goes through the same search. A world that
        // isn't found is reported within a reply of status 200, not as a refusal.
        World* world = m_worlds.find(numberIn<int>(parts[0]).value_or(0));
        if (!world) {
            reply.error_code = toInt(ListIsOld);
            return answerWith(reply);
        }
        // Newcomers play on their island until they move. Players who know the game from another world need no island.
        World* island = islandOf(*world);
        // Who has a citizen in the city goes there. Otherwise a citizen on the island goes back to
        // it, even if it is full or the guide is finished. Anyone else starts on the island only
        // if it has a free plot and the guide isn't finished in any world.
        reply.feedIn =
            island && !world->citizens.hasAccount(account.id) &&
            (island->citizens.hasAccount(account.id) || (hasFreePlot(*island) && !hasFinishedGuide(account.id)));
        World& worldToEnter = reply.feedIn ? *island : *world;
        // Comes before the token and before any change to the account. As the status isn't 200,
        // answer() saves nothing, and the whole request can be repeated later.
        if (!worldToEnter.isReadyFor(account.id)) return WebAnswer{WebAnswer::kTooEarly};
        // Issued for the world that is really entered, which may be the island, and not for the
        // one asked for.
        reply.token = m_worlds.accounts.issueToken(account.id, worldToEnter.plan.worldID, m_worlds.machineNow());
        // `world` is still the one asked for, so lastWorld names the city even when the player is
        // sent to its island.
        if (!world->plan.isIsland()) {
            reply.epoch = describeEpochs(*world, account.goods);
            account.goods.lastWorld = world->plan.worldID;
        }
        // feedIn is true only if there is an island, so the pointer is used only when it is set.
        const bool isNewHere = reply.feedIn && !island->citizens.hasAccount(account.id);
        // The account has the welcome gift already; `welcome` only makes the client announce it after entering. During
        // the guide the client doesn't announce it, so a later login has to name the gift again.
        if (!isNewHere && !isInGuide(account.id)) account.goods.welcome = WelcomeGift::None;
        return answerWith(reply);
    });
}

/// Adds a skin that the account owns to its favourites, or removes it.
static WebAnswer setFavourite(Account& account, const WebRequest& request, bool isFavourite)
{
    ZelcorFavouriteSkin data;
    ZelcorGenericResponse reply;
    const auto& skins = account.goods.skins;
    // The body must be read before its item is looked up, which the order of && ensures. An
    // unreadable body and a skin that isn't owned both give success = false with status 200.
    reply.success = fromJson(request.body, data) && contains(skins, data.item, &OwnedSkin::name);
    if (reply.success) {
        // Removing first keeps each skin in the list at most once, even if it is added again; it
        // then moves to the end.
        std::erase(account.goods.favouriteSkins, data.item);
        if (isFavourite) account.goods.favouriteSkins.push_back(data.item);
    }
    return answerWith(reply);
}

void AccountServer::addGoodsRoutes()
{
    // Handlers that only read take the account as const. answer() still saves it afterwards, but
    // keeps no answer for repetition, since the goods are unchanged.
    addAccountRoute(GetVavurod, [](const Account& account) {
        return answerWith(ProfileResponse{.success = true, .vavurod = account.goods.vavurod});
    });
    addAccountRoute(GetCardPoints, [](const Account& account) {
        return answerWith(ZelcorGetCardPointResponse{.cardpoints = account.goods.cardPoints});
    });
    addAccountRoute(GetAccountDetails, answerWithBalances);
    addAccountRoute(GetAccountDetailsFromProfileSite, [](const Account& account) {
        ZelcorProfileSiteAccountInfo reply{.success = true};
        reply.data.emplace();
        reply.data->game_account_id = int32_t(account.id);
        reply.data->email_address = account.email;
        reply.data->username = account.name;
        return answerWith(reply);
    });
    // A JSON null rather than an empty body, so the client still gets something it can parse.
    addAccountRoute(GetSaleInfo, [](const Account&) { return WebAnswer{200, "null"}; });
    addAccountRoute(GetCards, [](const Account& account) { return WebAnswer{200, countsJson(account.goods.cards)}; });
    addAccountRoute(GetCardPacks, [](const Account& account) {
        return WebAnswer{200, countsJson(account.goods.packs)};
    });
    addAccountRoute(GetSkinItems, [](const Account& account) {
        ZelcorSkinsResponse reply;
        reply.items.emplace();
        // Favourites are a separate list of names, so each skin is looked up there to get its
        // mark.
        for (const OwnedSkin& skin : account.goods.skins)
            reply.items->push_back({.name = skin.name,
                                    .unlocked_at = skin.since,
                                    .is_favourite = contains(account.goods.favouriteSkins, skin.name)});
        return answerWith(reply);
    });
    addAccountRoute(SetSkinFavourite, [](Account& account, const WebRequest& request) {
        return setFavourite(account, request, /*isFavourite=*/true);
    });
    addAccountRoute(RemoveSkinFavourite, [](Account& account, const WebRequest& request) {
        return setFavourite(account, request, /*isFavourite=*/false);
    });
}
