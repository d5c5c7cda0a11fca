#pragma once

#include "base/Lifetime.h"
#include "client/ClientContext.h"
#include "net/CallKind.h"

#include <chrono>
#include <vector>

template <class Params> struct Call;

class ClientPart;
class Guide;
class Shard;
struct AccountAnswer;
struct CommonReturnData;
struct EmpireChanges;
struct EmpireStatus;
struct WorldDefinition;

/// One player's game without its display: creates and connects all long-lived objects. The display listens to `notices`
/// and sets the functions of ClientContext. This header only declares the parts: include the headers of those that you
/// use.
///     client.session.LoginAccount(name, password, m_lifetime, [&](const AccountAnswer& answer) { ... });
///     // Topic::CityShown announces success.
///     client.enterWorld(client.worlds.activeWorlds()[0], m_lifetime, /*failed=*/[&] { ... });
class Client : public ClientContext {
    std::vector<std::shared_ptr<void>> m_parts;  // each may use the earlier ones
    std::vector<ClientPart*> m_listeners;        // all that are a ClientPart, in the order in which they are called
    /// Creates a part. `needs`: the arguments of its constructor, mostly earlier parts.
    template <class Part, class... Needs> Part& add(Needs&&... needs);

public:
    Client(Http& http, const Clock& clock, const ClientSetup& setup = {});
    ~Client();

    /// Handles what has arrived and sends the requests that are due. Called once a frame.
    void update();

    // ---- Deeds and questions of the player. client/Deeds.h explains them; include client/Act.h to use them.
    template <class Deed>
    bool act(typename Deed::Params request, const Lifetime& owner = Lifetime::forever(),
             std::function<void(const typename Deed::ReturnData&)> then = {});
    template <class Deed> ErrorCodes check(const typename Deed::Params& request);
    template <class Deed> std::string explain(const typename Deed::Params& request);
    template <class Params>
    void ask(CallKind kind, const Params& request, const Lifetime& owner,
             std::function<void(const typename Call<Params>::ReturnData&)> then = {},
             std::chrono::milliseconds maxAge = {});

    /// Enters a world and its first city. Returns false while the world is offline. `failed` runs if the player
    /// couldn't enter, after a message has told why.
    bool enterWorld(const WorldDefinition& world, const Lifetime& owner, std::function<void()> failed);
    /// Leaves the world; the account stays logged in.
    void leaveWorld();
    void logOut();

    /// Called when the world's last round begins; once on each machine.
    std::function<void()> lastRoundBegins = [] {};

    /// Always exists; without a tutorial it allows everything.
    Guide& guide() { return *m_guide; }
    /// nullptr ends the guidance.
    void setGuide(std::unique_ptr<Guide> guide);

    // ---- The parts
    struct Game& game = add<Game>();
    struct Things& things = add<Things>();
    class ClientUserData& user = add<ClientUserData>(*this, game, things);
    class AccountSession& session = add<AccountSession>(*this, user);
    class WorldManagement& worlds = add<WorldManagement>(*this);
    class ShardHandling& shards = add<ShardHandling>(*this, user, game);
    class EmpireVillages& empire = add<EmpireVillages>(user);
    class EmpireReader& empireFiles = add<EmpireReader>(*this);
    class WorldLogin& worldLogin = add<WorldLogin>(*this, game, user, shards, empire);
    class Deeds& deeds = add<Deeds>(*this, user, shards);
    class GameTick& gameTick = add<GameTick>(clock, serverClock);
    class EOWData& eowData = add<EOWData>(settings);
    class SceneUpdater& scenes = add<SceneUpdater>(*this);
    class ClientBattles& battles = add<ClientBattles>(*this);
    class ReportsManager& reports = add<ReportsManager>(*this);
    class CityOwnership& cityOwnership = add<CityOwnership>(user, empire);
    class CityMoves& cityMoves = add<CityMoves>(user, shards, empire, cityOwnership, deeds);
    class PlayerAlliance& alliance = add<PlayerAlliance>(*this);
    class PlayerSenate& senate = add<PlayerSenate>(*this);
    class TributeHall& tributeHall = add<TributeHall>(*this);
    class PlayerBalances& balances = add<PlayerBalances>(user);
    class PlayerCards& cards = add<PlayerCards>(user);
    class PlayerSkins& skins = add<PlayerSkins>(user);
    class PlayerQuests& quests = add<PlayerQuests>(user, deeds, shards);
    class PlayerMail& mail = add<PlayerMail>(user, deeds);
    class PlayerResearch& research = add<PlayerResearch>(user, deeds);
    class CityChat& chat = add<CityChat>(user, deeds, shards);
    class CardCollection& cardCollection = add<CardCollection>(user, session, deeds);
    class LeaderboardManager& leaderboards = add<LeaderboardManager>(*this);
    class Downtime& downtime = add<Downtime>(user);
    class InstallAttributionManager& attribution = add<InstallAttributionManager>(user, session);

private:
    void takeCommonReply(std::string_view callName, const CommonReturnData& reply);
    void fetchGift(const AccountAnswer& answer);
    void enterMainWorld();
    void showPlayerInCity();
    void downloadEmpire(const Shard& shard);  // the file that belongs to this city's update
    void takeEmpire(const EmpireStatus& status, const EmpireChanges& changes);

    std::unique_ptr<Guide> m_guide;
    Lifetime m_lifetime;
};
