#include "client/Client.h"
#include "client/city/AncientForums.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "model/shard/Shard.h"
#include "screens/profile/AncientForumInfoPanel.h"
#include "screens/profile/BehaviourPnlResearch.h"
#include "screens/profile/OtherPlayerInfoPanel.h"
#include "screens/profile/PnlPlayerInfoAndRankUp.h"
#include "screens/profile/PnlShieldEditor.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

void register_profile(ui::UICanvasManager& canvas)
{
    auto& ways = canvas.to<ui::ways::Profile>();
    ways.OpenResearchPanel = [&canvas] { canvas.openOnce<BehaviourPnlResearch>(); };
    ways.OpenResearchPanelInCategory = [&canvas](Researches research) {
        canvas.openOnce<BehaviourPnlResearch>().showResearch(research);
    };
    ways.OpenMyPlayerInfoPanel = [&canvas](const ui::Action& goBack) {
        // Both profiles stand at the same place of the screen.
        if (auto* otherProfile = canvas.find<OtherPlayerInfoPanel>()) otherProfile->DestroyPanel();
        canvas.openAnew<PnlPlayerInfoAndRankUp>(goBack);
    };
    ways.OpenOtherPlayerInfoPanel = [&canvas, &ways](int64_t userID, const ui::Action& goBack, bool /*fromWharf*/) {
        if (userID == canvas.client.user.userID) return ways.OpenMyPlayerInfoPanel(goBack);
        // Above the chat, since a name there may have opened it
        canvas.raise(canvas.openAnew<OtherPlayerInfoPanel>(userID, goBack));
    };
    ways.OpenShieldEditorPanel = [&canvas](bool /*fromPanel*/) { canvas.openOnce<PnlShieldEditor>(); };
    ways.OpenPnlPlayerInfoFromBuilding = [&canvas, &ways](IPoint tile) {
        const Shard* shard = canvas.client.shards.playingShard();
        const auto forum = canvas.client.shards.buildingAt(tile);
        if (!forum) return;
        // Opens the profile of the forum's owner. A forum without one is shown as an ancient forum.
        if (const auto owner = shard->getPlayerSlot(forum->Player()); owner && owner->isUsed())
            return ways.OpenPlayer(owner->SR8_UserID());
        canvas.openAnew<AncientForumInfoPanel>(
            GetWhichAncientForumTypeToShow(forum->Player(), canvas.client.game.FeedInHomeShardID));
    };
}
