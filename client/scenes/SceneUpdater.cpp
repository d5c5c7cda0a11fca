/*
 * Moves the window from one scene to the next. The public methods decide whether a switch is
 * allowed and whether it must wait behind the loading screen; `switchTo` then does the exchange
 * itself. A switch that needs cover waits in `m_waitingSwitch`, and any later switch cancels it.
 * Cities arrive on their own, so `onCityLoaded` hides the loading screen once both the city and
 * its scene are there, and also leads on from the login screen.
 */
#include "client/scenes/SceneUpdater.h"

#include "base/Log.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/battle/ClientBattles.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "model/rules/Belongings.h"

SceneUpdater::SceneUpdater(Client& client) : m_client(client)
{
    client.notices.listen(Topic::CityShown, m_lifetime, [this] { onCityLoaded(); });
}

void SceneUpdater::provide(SceneKind kind, std::function<std::unique_ptr<RScene>()> create)
{
    m_makers[size_t(kind)] = std::move(create);
}

void SceneUpdater::UpdateFunction()
{
    // Frees the scene that was replaced since the last frame. Here none of its methods started by
    // this class is still running.
    m_unloaded.reset();
    if (m_scene) m_scene->UpdateFunction();
}

void SceneUpdater::switchBehindCover(std::function<void()> open)
{
    // `emplace` ends the lifetime of an earlier waiting switch, so its callback no longer runs.
    // The callback clears the member before `open`, because `onCityLoaded` keeps the loading
    // screen as long as a switch is waiting.
    showLoadingScreen(true, m_waitingSwitch.emplace().guard([this, open = std::move(open)] {
        m_waitingSwitch.reset();
        open();
    }));
}

void SceneUpdater::switchTo(SceneKind kind)
{
    if (!canOpen(kind)) return logError("No scene " + wordOf(kind));
    // Without this, a switch that still waits for the loading screen would later replace the scene
    // opened now.
    m_waitingSwitch.reset();
    if (m_scene) m_scene->OnUnload();
    m_unloaded = std::move(m_scene);
    m_previous = m_kind;
    // The new kind is set before `switched` and the maker run, so both already see it in
    // `CurrentScene()`.
    m_kind = kind;
    // Scenes other than the two maps leave the flag alone: after the empire map and then the
    // senate it is still true.
    if (isMapShown()) m_lastMapWasEmpire = IsInEmpireScene();
    switched(kind);
    m_scene = m_makers[size_t(kind)]();
    m_scene->Initialise();
}

void SceneUpdater::OpenLoginScene(bool force)
{
    if (force || m_kind != SceneKind::Login) switchTo(SceneKind::Login);
}

const Shard* SceneUpdater::shownCity() const { return IsInShardScene() ? m_client.shards.playingShard() : nullptr; }
bool SceneUpdater::isCityShown(int64_t shardID) const
{
    return IsInShardScene() && m_client.shards.playingShard(shardID);
}

void SceneUpdater::OpenShardScene(bool fromLogin) { OpenShardScene(m_client.game.PlayingShardID, fromLogin); }

/// Does nothing during a battle: late answers call this, too, and must not interrupt it.
void SceneUpdater::OpenShardScene(int64_t newShardID, bool fromLogin)
{
    if (!canOpen(SceneKind::Shard) || m_client.battles.isBeingFought()) return;
    const bool mustLoad = newShardID != m_client.game.PlayingShardID || m_forceNextShardToChange;
    const auto open = [this, newShardID, mustLoad] {
        if (mustLoad) changeShard(newShardID);
        switchTo(SceneKind::Shard);
        // The city may be loaded before its scene is shown, so the check runs here as well as on
        // the notice.
        onCityLoaded();
    };
    // The loading screen hides the scene until the city is loaded. After a login the city is loaded already.
    const bool isLoaded = !mustLoad && m_client.shards.playingShard();
    if (isLoaded || fromLogin) open();
    else switchBehindCover(open);
}

void SceneUpdater::changeShard(int64_t newShardID)
{
    m_forceNextShardToChange = false;
    // Must come before the new ID is set, since `ownCity` reads the current one.
    m_lastOwnCity = ownCity();
    m_client.game.PlayingShardID = newShardID;
    m_client.shards.changeActiveShard(newShardID);
}

int64_t SceneUpdater::ownCity() const
{
    // If the player looks at a foreign city 7 and came from the own city 4, the result is 4. A
    // lost city is passed over, too.
    for (const int64_t city : {m_client.game.PlayingShardID, m_lastOwnCity})
        if (findSuburbAt(m_client.user, city)) return city;
    return homeOf(m_client.user);
}

void SceneUpdater::onCityLoaded()
{
    // `OpenShardScene` calls this method again, but the kind is then Shard, so the second call
    // goes on to the loading screen.
    if (m_kind == SceneKind::Login && m_client.shards.playingShard()) {
        // A player without a city chooses a place on the map.
        const bool hasCity = m_client.user.cities.isUserShard(m_client.game.PlayingShardID);
        if (!hasCity && canOpen(SceneKind::Empire)) return OpenEmpireMap();
        return OpenShardScene(/*fromLogin=*/true);
    }
    // The loading screen must stay while the next scene waits behind it.
    if (shownCity() && !m_waitingSwitch) showLoadingScreen(false, {});
}

void SceneUpdater::OpenEmpireMap()
{
    if (!canOpen(SceneKind::Empire) || m_client.battles.isBeingFought()) return;
    switchTo(SceneKind::Empire);
    showLoadingScreen(false, {});  // it may have been shown after a battle
}

void SceneUpdater::OpenEpochsScreenScene()
{
    if (canOpen(SceneKind::Epochs) && m_kind != SceneKind::Epochs) switchTo(SceneKind::Epochs);
}

void SceneUpdater::CloseEpochsScreenAndGoToPreviousScreen()
{
    if (m_kind != SceneKind::Epochs) return;
    // From any other scene, such as a battle, the way leads to the city.
    const bool canReturn = (m_previous == SceneKind::Empire || m_previous == SceneKind::Senate) && canOpen(m_previous);
    if (canReturn) switchTo(m_previous);
    else OpenShardScene();
}

void SceneUpdater::OpenSenateScene()
{
    if (canOpen(SceneKind::Senate) && m_kind != SceneKind::Senate) switchTo(SceneKind::Senate);
}

void SceneUpdater::OpenBattleMap(const BattleOpening& opening)
{
    if (!canOpen(SceneKind::Battle)) return;
    // The opening is copied, since a plan's switch can run after the caller has returned. Until
    // then `battle()` keeps the old value.
    const auto open = [this, opening] {
        m_battle = opening;
        switchTo(SceneKind::Battle);
        showLoadingScreen(false, {});
    };
    // Battles and reports are ready at once; a plan takes a moment to prepare.
    if (opening.isPlan()) switchBehindCover(open);
    else open();
}

void SceneUpdater::ReturnFromBattle()
{
    if (!IsInBattleScene()) return;
    switchBehindCover([this] {
        if (!m_battle.cameFromShard && canOpen(SceneKind::Empire)) return OpenEmpireMap();
        OpenShardScene();
    });
}
