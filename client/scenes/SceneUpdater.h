#pragma once

#include "base/Lifetime.h"
#include "client/scenes/RScene.h"

#include <array>
#include <cstdint>
#include <functional>
#include <memory>

class Client;

/// What a battle scene shows.
struct BattleOpening {
    enum class Purpose { Fight, PlanLegion, PlanBuilding, Report };
    Purpose purpose = Purpose::Fight;
    int ID = -1;                // the legion or the building
    bool cameFromShard = true;  // and goes back there
};

/// Shows one scene at a time and performs every switch: the old one unloads, then the new one starts, behind the
/// loading screen where there is something to wait for.
class SceneUpdater {
public:
    using Action = std::function<void()>;

    explicit SceneUpdater(Client& client);

    /// How a family's scene is made. What nobody provides can't be opened, and leaves what is shown as it is.
    void provide(SceneKind kind, std::function<std::unique_ptr<RScene>()> make);
    bool canOpen(SceneKind kind) const { return bool(m_makers[toInt(kind)]); }

    SceneKind CurrentScene() const { return m_kind; }
    SceneKind previousScene() const { return m_previous; }
    /// Which of the two he saw last: senate and epochs lead back there, also from one to the other.
    bool cameFromEmpireMap() const { return m_cameFromEmpireMap; }
    bool IsInShardScene() const { return m_kind == SceneKind::Shard; }
    bool IsInBattleScene() const { return m_kind == SceneKind::Battle; }
    bool IsInEmpireScene() const { return m_kind == SceneKind::Empire; }
    bool IsInLoginScene() const { return m_kind == SceneKind::Login; }

    void UpdateFunction();

    void OpenLoginScene(bool force = false);
    /// Another city is loaded behind the loading screen; the player's present one comes back at once.
    void OpenShardScene(int64_t newShardID, bool fromLogin);
    void OpenShardScene(bool fromLogin = false);
    /// The next switch to a city loads it even when it is the one being played: the player has just captured it.
    void ForceShardToChange() { m_forceNextShardToChange = true; }
    void OpenEmpireMap();
    void OpenEpochsScreen();
    void CloseEpochsScreenAndGoToPreviousScreen();
    /// Plays another city while the scene stays: the empire map wants to know its docks.
    void changeShard(int64_t newShardID);
    void OpenSenateScene();
    void OpenBattleMap(const BattleOpening& opening);
    /// From a battle or a plan, to where the player came from.
    void ReturnFromBattle();

    const BattleOpening& battle() const { return m_battle; }

    /// The old scene has gone, the next one is about to start.
    std::function<void(SceneKind next)> switched = [](SceneKind) {};

    /// Whoever draws the loading screen: covers or uncovers everything, then goes on.
    std::function<void(bool isShown, Action then)> showLoadingScreen = [](bool, const Action& then) {
        if (then) then();
    };

private:
    /// Covers the screen first. Dropped when another switch has overtaken it.
    void switchBehindCover(Action open);
    void switchTo(SceneKind kind);
    void cityHasArrived();

    Client& m_client;
    std::array<std::function<std::unique_ptr<RScene>()>, 8> m_makers;
    std::unique_ptr<RScene> m_scene;
    std::unique_ptr<RScene> m_unloaded;  // a scene may end itself from its own work, so it is freed a frame later
    SceneKind m_kind = SceneKind::None;
    SceneKind m_previous = SceneKind::None;
    bool m_cameFromEmpireMap = false;  // and not from a city
    BattleOpening m_battle;
    bool m_forceNextShardToChange = false;
    int m_switches = 0;
    int m_covering = 0;  // the switch that waits for the loading screen; 0 = none
    Lifetime m_lifetime;
};
