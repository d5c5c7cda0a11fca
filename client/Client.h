#pragma once

#include "base/Lifetime.h"
#include "client/ClientContext.h"

#include <vector>

template <class Params> struct Call;

class AccountSession;
class CityMoves;
class CityWatch;
class ClientBattles;
class ClientPart;
class ClientUserData;
class EmpireReader;
class EmpireVillages;
class Deeds;
class EOWData;
class GameTick;
class Guide;
class Monitors;
class ReportsManager;
class SceneUpdater;
class Shard;
class ShardHandling;
class WorldLogin;
class WorldManagement;
enum class Researches : int32_t;
struct AccountAnswer;
struct CommonReturnData;
struct EmpireChanges;
struct EmpireStatus;
struct Game;
struct Things;
struct WorldDefinition;

/// One player's game without its pictures: all long-lived objects, joined. Whoever draws listens to `notices` and sets
/// the functions of ClientContext. This header stays light: include those of the parts you use.
///     client.session.LoginAccount(name, password, m_lifetime, [&](const AccountAnswer& answer) { ... });
///     client.enterWorld(client.worlds.activeWorlds()[0], m_lifetime, [&] { ... });   // then Topic::CityShown
class Client : public ClientContext {
    struct Parts;
    std::unique_ptr<Parts> m_parts;

public:
    Client(Http& http, const Clock& clock, const ClientSetup& setup = {});
    ~Client();

    /// Works off what has arrived and asks for what is due. Once a frame.
    void update();

    /// Changes something: the rules refuse it at once, or the server is asked. What he grants is taken over before
    /// `then` hears the answer, while its owner lives. False when nothing was sent. Include client/Act.h.
    template <class Deed>
    bool act(typename Deed::Params request, const Lifetime& owner = Lifetime::forever(),
             std::function<void(const typename Deed::ReturnData&)> then = {});
    /// An owner that is gone at once would never hear the answer.
    template <class Deed>
    bool act(typename Deed::Params, Lifetime&&, std::function<void(const typename Deed::ReturnData&)>) = delete;
    /// Would the server refuse it?
    template <class Deed> ErrorCodes check(const typename Deed::Params& request);
    /// Why, in the player's words: "This legion is still on the march. It arrives in 4h 12m." Nothing when he may.
    template <class Deed> std::string explain(const typename Deed::Params& request);
    /// Asks what changes nothing. An answer younger than `milliseconds` is told again, at once.
    template <class Params>
    void ask(const Params& request, const Lifetime& owner,
             std::function<void(const typename Call<Params>::ReturnData&)> then, int64_t milliseconds = 0);

    /// Enters a world and its first city. False while the world is offline. `failed` runs when the player is still
    /// outside; he has been told why.
    bool enterWorld(const WorldDefinition& world, const Lifetime& owner, std::function<void()> failed);
    /// Leaves the world; the account stays logged in.
    void leaveWorld();
    void logOut();

    /// The world ends with the next round; told once on each machine.
    std::function<void()> lastRoundBegins = [] {};

    Game& game;
    ClientUserData& user;
    class PlayerCities& cities;
    class PlayerLegions& legions;
    class PlayerExplorers& explorers;
    class PlayerNames& names;   // of other players
    class ForumStocks& stocks;  // of his other cities
    class BuildingVault& vault;
    class TutorialProgress& tutorial;
    AccountSession& session;
    WorldManagement& worlds;
    ShardHandling& shards;
    ReportsManager& reports;
    EmpireVillages& empire;
    EmpireReader& empireFiles;
    WorldLogin& worldLogin;
    CityWatch& cityWatch;
    CityMoves& cityMoves;
    Monitors& monitors;
    EOWData& eowData;
    GameTick& gameTick;
    SceneUpdater& scenes;
    ClientBattles& battles;
    Things& things;
    Deeds& deeds;

    /// Never none: who doesn't guide allows everything.
    Guide& guide() { return *m_guide; }
    /// None = nobody guides any more.
    void setGuide(std::unique_ptr<Guide> guide);

private:
    std::unique_ptr<Guide> m_guide;
    std::vector<ClientPart*> m_topics;  // in the order in which they hear of everything
    std::vector<std::unique_ptr<ClientPart>> m_ownTopics;
    /// Makes a part out of those it needs.
    template <class Part, class... Needs> Part& add(Needs&... needs);

public:
    // ---- The topics of the player's game: a line for each
    class PlayerAlliance& alliance = add<PlayerAlliance>(*this);
    class PlayerSenate& senate = add<PlayerSenate>(*this);
    class PlayerCards& cards = add<PlayerCards>(user);
    class PlayerSkins& skins = add<PlayerSkins>(user);
    class PlayerQuests& quests = add<PlayerQuests>(user, deeds, shards);
    class PlayerMail& mail = add<PlayerMail>(user, deeds);
    class PlayerResearch& research = add<PlayerResearch>(user, deeds);
    class CityChat& chat = add<CityChat>(user, deeds, shards);
    class CardCollection& cardCollection = add<CardCollection>(user, deeds);
    class LeaderboardManager& leaderboards = add<LeaderboardManager>(*this);
    class Downtime& downtime = add<Downtime>(user);
    class InstallAttributionManager& attribution = add<InstallAttributionManager>(user, session);

private:
    void takeCommonReply(std::string_view callName, const CommonReturnData& reply);
    void takeGift(const AccountAnswer& answer);
    void enterMainWorld();
    void showPlayer();
    void downloadEmpire(const Shard& shard);
    void findMainWorldUpdate();
    void takeEmpire(const EmpireStatus& status, const EmpireChanges& changes);

    Lifetime m_lifetime;
};
