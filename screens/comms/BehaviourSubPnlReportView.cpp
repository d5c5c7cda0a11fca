/*
 * Turns a report or an entry of the glory log into the texts, facts and buttons of one page. Both
 * Init() overloads go through show(), which fills the page; the one for a report also stores its
 * ID and place and connects the buttons. GotoReportShard() relies on canShowPlace(): it calls the
 * ways to other screens without asking whether this build has them, so it may run only from the
 * button that canShowPlace() has admitted. A new kind of place needs a case in both.
 */
#include "screens/comms/BehaviourSubPnlReportView.h"

#include "client/Client.h"
#include "client/city/CityRecords.h"
#include "client/city/ShardHandling.h"
#include "client/comms/ReportsManager.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/comms/PnlReports.h"
#include "ui/Dialogs.h"
#include "ui/PlayerMenu.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Scenes.h"

using namespace Loc::Tooltips;

void BehaviourSubPnlReportView::Init(const Report& report, Action forward)
{
    // The click handlers read m_reportID and m_place later, and canShowPlace() reads m_place a few
    // lines below, so both are set before anything else.
    m_reportID = report.reportID;
    m_place = placeOf(report);
    show(pageOf(client, report));
    m_showPlace.show(canShowPlace());
    m_showPlace.setHint(key_ViewingReportGoToTitle(), key_ViewingReportGoToBody());
    m_showPlace.onClick([this] { GotoReportShard(); });
    m_delete.setHint(key_ViewingReportDeleteTitle(), key_ViewingReportDeleteBody());
    m_delete.onClick([this] { askToDelete(); });
    m_forward.setHint(key_ViewingReportForwardTitle(), key_ViewingReportForwardBody());
    m_forward.onClick(std::move(forward));
    m_replay.setText(Loc::General::key_View());
    m_replay.setHint(key_ViewingReportViewTitle(), key_ViewingReportViewBody());
    // The scene is looked up at the click, not in Init(), since the player may have gone elsewhere
    // while the report was open.
    m_replay.onClick(
        [this] { openBattleReport(client, m_reportID, /*cameFromShard=*/client.scenes.IsInShardScene()); });
}

void BehaviourSubPnlReportView::askToDelete()
{
    using namespace Loc::General;
    const Action deleteReport = [this] { client.reports.deleteReport(m_reportID); };  // the panel returns to the list
    ui::CreateQuestionPanel(*this, {.heading = key_Confirmation(),
                                    .message = Loc::Comms::key_DeleteThisReport(),
                                    .answers = ui::deleteOrCancel(deleteReport)});
}

void BehaviourSubPnlReportView::Init(const GloryAuditEntry& entry, DateTime time) { show(pageOf(client, entry, time)); }

void BehaviourSubPnlReportView::show(const ReportPage& page) const
{
    root.set("report", ui::valuesOf(page));
    std::vector<ui::Fact> facts;
    for (const ReportFact& fact : page.facts) {
        ui::Fact& line = facts.emplace_back();
        line.name = fact.name;
        line.value = fact.value;
        // A fact about nobody, or about the player himself, can't be tapped. The name is copied
        // into the action because `fact` belongs to `page`, which needn't outlive this call.
        if (!fact.player.empty() && fact.player != client.user.m_userName)
            line.onTap = [this, player = fact.player] { ui::openPlayerMenu(canvas, root, player); };
    }
    m_facts.setLines(facts);
}

/// Returns whether the report's city is on the screen.
bool BehaviourSubPnlReportView::isInShownCity() const { return client.scenes.isCityShown(m_place.shardID); }

/// Returns whether the button can show the report's place. It can't if the place is on the screen already, if this
/// build lacks the scene, or if the player has left the newcomers' island, which old reports still name.
bool BehaviourSubPnlReportView::canShowPlace() const
{
    const auto& scenes = canvas.to<ui::ways::Scenes>();
    if (m_place.kind == ReportPlace::Kind::Senate) return bool(scenes.ShowInSenate);
    if (m_place.kind == ReportPlace::Kind::Alliance)
        return canvas.to<ui::ways::Politics>().OpenAlliancePanel && !client.game.isOnFeedInWorld();
    const bool isOnMap = client.user.cities.isUserShard(m_place.shardID) || client.empire.findPlace(m_place.shardID);
    const bool hasLeftIsland = ShardIdentifier::isFeedInShard(m_place.shardID) && !client.game.isOnFeedInWorld();
    // An ID below 1 names no shard. This test comes after those for the Senate and the alliance,
    // which need none.
    if (m_place.shardID < 1 || !isOnMap || hasLeftIsland) return false;
    if (m_place.kind == ReportPlace::Kind::Empire) return bool(scenes.ShowOnEmpireMap);
    // With no tile and userID 0, a report can only lead to the city as a whole, which is pointless
    // if that city is shown. With a tile, or with userID 7, the button stays even there, since it
    // can still lead to the tile or the forum.
    const bool isWholeCity = !m_place.tile.isTile() && m_place.userID < 1;  // the report names no tile and no forum
    return scenes.ShowCity && !(isWholeCity && isInShownCity());
}

void BehaviourSubPnlReportView::GotoReportShard() const
{
    const auto& scenes = canvas.to<ui::ways::Scenes>();
    // This is worked out before the calls below, since they may change which city is shown. If the
    // city is on the screen already, the reports stay open.
    const bool staysInCity = m_place.kind == ReportPlace::Kind::City && isInShownCity();
    if (m_place.kind == ReportPlace::Kind::Senate) scenes.ShowInSenate(m_place.userID);
    else if (m_place.kind == ReportPlace::Kind::Alliance) canvas.to<ui::ways::Politics>().OpenAlliancePanel();
    else if (m_place.kind == ReportPlace::Kind::Empire) scenes.ShowOnEmpireMap(m_place.shardID);
    else if (m_place.userID > 0) scenes.ShowForum(m_place.shardID, m_place.userID);
    else scenes.ShowCity(m_place.shardID, m_place.tile);
    if (staysInCity) return;
    // On a small screen the reports would cover the place.
    canvas.fadeAway<PnlReports>();
}
