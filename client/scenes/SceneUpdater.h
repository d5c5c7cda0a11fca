#pragma once

#include "base/Lifetime.h"
#include "client/scenes/RScene.h"

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

class Client;
class Shard;

/// What the battle scene shows.
struct BattleOpening {
    enum class Purpose { Fight, PlanLegion, PlanBuilding, Report };
    Purpose purpose = Purpose::Fight;
    int ID = -1;                // of the legion or the building
    bool cameFromShard = true;  // where the player returns to: the city, or the empire map

    bool isPlan() const { return purpose == Purpose::PlanLegion || purpose == Purpose::PlanBuilding; }
};

/// Shows one scene at a time and switches between them: the old one is unloaded, then the new one starts, behind the
/// loading screen if it has to load.
class SceneUpdater {
public:
    explicit SceneUpdater(Client& client);

    /// Sets the function that creates a scene. Without one the scene can't be opened, and the current scene stays.
    void provide(SceneKind kind, std::function<std::unique_ptr<RScene>()> create);
    bool canOpen(SceneKind kind) const { return bool(m_makers[size_t(kind)]); }

    SceneKind CurrentScene() const { return m_kind; }
    SceneKind previousScene() const { return m_previous; }
    /// Returns whether the last map on the screen was the empire map, not a city. The senate and the epochs lead back
    /// to it.
    bool lastMapWasEmpire() const { return m_lastMapWasEmpire; }
    bool IsInShardScene() const { return m_kind == SceneKind::Shard; }
    /// Returns the city on the screen; nullptr in other scenes, and while it is being loaded.
    const Shard* shownCity() const;
    bool isCityShown(int64_t shardID) const;
    bool IsInBattleScene() const { return m_kind == SceneKind::Battle; }
    bool IsInEmpireScene() const { return m_kind == SceneKind::Empire; }
    bool isMapShown() const { return IsInShardScene() || IsInEmpireScene(); }
    bool IsInLoginScene() const { return m_kind == SceneKind::Login; }
    bool IsInSenateScene() const { return m_kind == SceneKind::Senate; }
    bool IsInEpochsScreenScene() const { return m_kind == SceneKind::Epochs; }

    void UpdateFunction();

    void OpenLoginScene(bool force = false);
    /// Shows a city. If it isn't the current one, it is loaded first, behind the loading screen.
    void OpenShardScene(int64_t newShardID, bool fromLogin = false);
    void OpenShardScene(bool fromLogin = false);
    /// Loads the city again at the next switch, even if it is the current one, because the player has just captured it.
    void ForceShardToChange() { m_forceNextShardToChange = true; }
    void OpenEmpireMap();
    void OpenEpochsScreenScene();
    void CloseEpochsScreenAndGoToPreviousScreen();
    /// Loads another city without changing the scene, so that the player's orders on the empire map concern that city.
    void changeShard(int64_t newShardID);
    /// Returns the player's city to which the screens lead back: the current one, otherwise the last one, otherwise the
    /// first. -1 = none.
    int64_t ownCity() const;
    /// Panels call `ui::ways::Scenes::OpenSenateScene`, which first checks whether the player may enter.
    void OpenSenateScene();
    void OpenBattleMap(const BattleOpening& opening);
    /// Returns from a battle or a plan to the scene before it.
    void ReturnFromBattle();

    const BattleOpening& battle() const { return m_battle; }

    /// Called between two scenes: the old one is gone, the next one isn't created yet.
    std::function<void(SceneKind next)> switched = [](SceneKind) {};

    /// Set by the display: shows or hides the loading screen, then calls `then`.
    std::function<void(bool isShown, std::function<void()> then)> showLoadingScreen = [](bool, const auto& then) {
        if (then) then();
    };

private:
    /// Shows the loading screen, then calls `open` unless another switch has begun meanwhile.
    void switchBehindCover(std::function<void()> open);
    void switchTo(SceneKind kind);
    void onCityLoaded();

    Client& m_client;
    static constexpr size_t kNumKinds = toInt(SceneKind::TributeHall) + 1;  // TributeHall is the last kind
    std::array<std::function<std::unique_ptr<RScene>()>, kNumKinds> m_makers;
    std::unique_ptr<RScene> m_scene;
    std::unique_ptr<RScene> m_unloaded;  // freed a frame later, since a scene may end itself
    SceneKind m_kind = SceneKind::None;
    SceneKind m_previous = SceneKind::None;
    bool m_lastMapWasEmpire = false;
    BattleOpening m_battle;
    bool m_forceNextShardToChange = false;
    int64_t m_lastOwnCity = -1;
    Lifetime m_lifetime;
    std::optional<Lifetime> m_waitingSwitch;  // waits until the loading screen is shown; another switch replaces it
};
