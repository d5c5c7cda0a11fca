#include "ui/UserSealAndSurround.h"

#include "base/Find.h"
#include "base/Share.h"
#include "client/Client.h"
#include "client/city/AncientForums.h"
#include "client/empire/EmpireVillages.h"
#include "client/hud/TopBar.h"
#include "client/player/ClientUserData.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/RankUp.h"
#include "model/shard/ShardResources.h"
#include "ui/ShieldManager.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

namespace ui {
namespace {

/// Returns how far the ring is filled. `ratio` is the player's prestige divided by the cost of the next rank. The ring
/// is full a little before the cost is reached, and empty for the first steps.
double fillOf(double ratio)
{
    constexpr double kEmptyUpTo = 0.05;
    constexpr double kFullFrom = 0.975;
    return shareOf(ratio - kEmptyUpTo, kFullFrom - kEmptyUpTo);
}

}

std::string sealOf(const Client& client, int64_t userID)
{
    if (userID == client.user.userID) return designOf(vectorOf(client.user.shield)).toStdString();
    const Bytes* found = findIn(client.empire.shields(), userID);
    ShieldDefinition shield;
    if (found && importFromBytes(*found, shield)) return designOf(shield).toStdString();
    return designOf(client.user.names.getSeal(userID)).toStdString();
}

Text leaderName(UserSealAndSurroundLeaderType leader)
{
    const bool hasMark =
        leader == UserSealAndSurroundLeaderType::prefectus || leader == UserSealAndSurroundLeaderType::deputy;
    return hasMark ? nameOf(leader) : Text();
}

UserSealAndSurroundLeaderType leaderTypeOf(const std::optional<const ShardResources>& resources)
{
    using enum UserSealAndSurroundLeaderType;
    if (!resources) return notSet;
    if (resources->SR1_Status_IsLeader()) return prefectus;
    if (resources->isDeputy()) return deputy;
    return none;
}

bool UserSealAndSurround::show(const Text& design) const
{
    if (value("seal").toString() == design && !value("empty").toBool()) return false;
    set("empty", false);
    set("seal", design);
    return true;
}

void UserSealAndSurround::UpdateToMySeal() const
{
    if (const auto* canvas = UICanvasManager::of(get())) show(sealOf(canvas->client, canvas->client.user.userID));
}

void UserSealAndSurround::UpdateSealToUserID(int64_t userID, bool andSetInteractable) const
{
    auto* canvas = UICanvasManager::of(get());
    if (!canvas) return;
    show(sealOf(canvas->client, userID));
    const auto& profile = canvas->to<ways::Profile>();
    if (andSetInteractable && profile.canOpenPlayer())
        SetBtnListener([&profile, userID] { profile.OpenPlayer(userID); });
    else SetBtnListener({});
}

void UserSealAndSurround::ShowSealAsAncientForum(AncientForumTypes type) const
{
    const bool isNew = show(designOf(GetAncientForumShieldDefinition(type)));
    // If this forum is shown already, its rank stays, since the caller may have changed it.
    if (isNew) SetTxtAndSurroundRank(GetRankOfAncientForum(type));
}

void UserSealAndSurround::DisplayAsEmpty() const
{
    set("empty", true);
    SetBtnListener({});
}

void UserSealAndSurround::ShowLeaderIcon(UserSealAndSurroundLeaderType leader) const
{
    if (leader != UserSealAndSurroundLeaderType::notSet) set("leader", leaderName(leader));
}

void UserSealAndSurround::ShowLeaderIconFromShardResources(const std::optional<const ShardResources>& resources) const
{
    ShowLeaderIcon(leaderTypeOf(resources));
}

void UserSealAndSurround::SetBtnListener(Action action) const
{
    enable(bool(action));
    onTapped("clicked()", std::move(action));
}

// Unused part of the agreed interface:

void UserSealAndSurround::UpdateMyRankProgress() const
{
    const auto* canvas = UICanvasManager::of(get());
    if (!canvas) return;
    const auto& user = canvas->client.user;
    set("progress", fillOf(rankUpProgress(user)));
    set("isRankUpDue", user.prestigeLevel >= getRankupPrestigeCost(user.rank));
}

}
