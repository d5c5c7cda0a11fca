#include "screens/comms/BehaviourSubPnlReportView.h"

#include "client/Client.h"
#include "client/city/CityRecords.h"
#include "client/city/ShardHandling.h"
#include "client/comms/ReportsManager.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "ui/RecordValues.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Scenes.h"

using namespace Loc::Tooltips;

void BehaviourSubPnlReportView::Init(const Report& report, Action forward)
{
    m_reportID = report.reportID;
    m_place = placeOf(report);
    show(pageOf(client, report));
    m_eye.show(leadsSomewhere());
    m_eye.setHint(key_ViewingReportGoToTitle(), key_ViewingReportGoToBody());
    m_eye.onClick([this] { GotoReportShard(); });
    m_delete.setHint(key_ViewingReportDeleteTitle(), key_ViewingReportDeleteBody());
    m_delete.onClick([this] { client.reports.deleteReport(m_reportID); });  // the list comes back by itself
    m_send.setHint(key_ViewingReportForwardTitle(), key_ViewingReportForwardBody());
    m_send.onClick(std::move(forward));
    m_general.setText(Loc::General::key_View());
    m_general.setHint(key_ViewingReportViewTitle(), key_ViewingReportViewBody());
    m_general.onClick([this] {
        openBattleReport(client, m_reportID, client.scenes.IsInShardScene());
        if (!client.scenes.IsInBattleScene()) return;
        if (auto* reports = canvas.find("PnlReports")) reports->FadeAwayAndDestroyPanel();  // the field is his again
    });
}

void BehaviourSubPnlReportView::Init(const GloryAuditEntry& entry, DateTime time) { show(pageOf(client, entry, time)); }

void BehaviourSubPnlReportView::show(const ReportPage& page) const
{
    root.set("report", ui::valuesOf(recordInfo<ReportPage>, &page));
    std::vector<ui::Fact> facts;
    for (const ReportFact& fact : page.facts) {
        ui::Fact& line = facts.emplace_back();
        line.name = fact.name;
        line.value = fact.value;
        if (!fact.player.empty())
            line.onTap = [this, player = fact.player] { ui::Rich().follow(root.get(), Text("Usr:" + player)); };
    }
    m_facts.setLines(facts);
}

/// Not to where he is already looking, nor to what this game has no screen for.
bool BehaviourSubPnlReportView::leadsSomewhere() const
{
    const auto& to = canvas.to<ui::ways::Scenes>();
    switch (m_place.kind) {
    case ReportPlace::Kind::Senate: return bool(to.ShowInSenate);
    case ReportPlace::Kind::Empire: return m_place.shardID > 0 && to.ShowOnEmpireMap;
    case ReportPlace::Kind::City: break;
    }
    const Shard* shard = client.shards.playingShard();
    const bool isHere = client.scenes.IsInShardScene() && shard && shard->ShardID == m_place.shardID;
    return m_place.shardID > 0 && to.ShowCity && !(isHere && m_place.x <= 0 && m_place.userID <= 0);
}

void BehaviourSubPnlReportView::GotoReportShard() const
{
    const auto& to = canvas.to<ui::ways::Scenes>();
    if (m_place.kind == ReportPlace::Kind::Senate) return to.ShowInSenate(m_place.userID);
    if (m_place.kind == ReportPlace::Kind::Empire) return to.ShowOnEmpireMap(m_place.shardID);
    int x = m_place.x, y = m_place.y;
    const Shard* shard = client.shards.playingShard();
    if (m_place.userID > 0 && shard && shard->ShardID == m_place.shardID) {
        const IPoint forum = shard->findForumXYForUserID(m_place.userID);
        if (forum.x > 0) x = forum.x, y = forum.y;
    }
    to.ShowCity(m_place.shardID, x, y);
}
