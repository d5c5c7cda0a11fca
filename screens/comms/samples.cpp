#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/comms/ReportsManager.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/records/BattleReport.h"
#include "model/rules/Reports.h"
#include "model/shard/Shard.h"
#include "screens/comms/PnlReports.h"
#include "screens/comms/SubPnlUsernameSearch.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

namespace {

Report sampleBattle(Report header)
{
    Report_Battle battle;
    static_cast<Report&>(battle) = std::move(header);
    battle.armySetupData.emplace();
    battle.attackingRace = eRace::Roman, battle.defendingRace = eRace::Germanic;
    battle.barbLevel = 4;
    battle.DenariiBattleCost = 120;
    using enum eTroopType;
    battle.startingAttackers = {{{}, romanLegate, 1}, {{}, romanlegionary, 30}, {{}, romanVelite, 20}, {{}, romanArcher, 20}};
    battle.endingAttackers = {{{}, romanLegate, 1}, {{}, romanlegionary, 24}, {{}, romanVelite, 11}, {{}, romanArcher, 20}};
    battle.startingDefenders = {{{}, germanicRabble, 45}, {{}, germanicArcher, 12}};
    return ReportsCommonFunctions::EncodeBattleData(battle);
}

/// One of each kind, as a busy year would bring them.
void fillReports(Client& client)
{
    const Shard* shard = client.shards.playingShard();
    const DateTime now = client.serverClock.getCurrentSystemTime();
    std::vector<ReportHeader> headers;
    std::vector<Report> reports;
    for (int number = toInt(ReportTypes::TAX_COLLECTORS_END); number > 0; --number) {
        const auto type = ReportTypes(number);
        const std::string_view name = nameOf(type);
        const bool isBound = std::ranges::none_of(name, [](char c) { return c >= 'a' && c <= 'z'; });
        if (isBound || getReportSection(type) == ReportSections::None) continue;
        Report report;
        report.reportType = type;
        report.reportID = 10'000 - number;
        report.reportOwnerUserID = report.reportOriginalUserID = client.user.userID;
        report.reportOriginalUsername = "Aurelia Prisca";
        report.otherUsername = "Gaius Marius";
        report.dataString = "Sons of the She-Wolf";
        report.reportGeneratedDate = now.plusSeconds(-int64_t{number} * 977);
        if (shard) report.shardID = shard->ShardID;
        report.reportData1 = 4, report.reportData2 = 1'250;
        if (isBattleReport(type)) report = sampleBattle(report);
        report.read = false;
        headers.push_back(report);
        if (number % 5) reports.push_back(report);
    }
    client.reports.importInitialReportHeaders(headers);
    for (const Report& report : reports) client.reports.importFullReport(report);
    std::deque<bool> news(11);
    news[1] = news[2] = news[8] = true;
    client.reports.importCategoryChanges(news);
}

PnlReports& show(ui::UICanvasManager& canvas, ReportTypes type)
{
    fillReports(canvas.client);
    auto& panel = canvas.open<PnlReports>();
    panel.ShowReport(10'000 - toInt(type));
    return panel;
}

}

void samples_comms(ui::Samples& samples)
{
    samples.add("PnlReports", [](ui::UICanvasManager& canvas) { fillReports(canvas.client), canvas.open<PnlReports>(); });
    samples.add("PnlReports, options", [](ui::UICanvasManager& canvas) {
        fillReports(canvas.client);
        canvas.open<PnlReports>().toggleOptions();
    });
    using enum ReportTypes;
    samples.add("PnlReports, battle", [](auto& canvas) { show(canvas, Battle_Win_Attack_Vs_BarbarianHut); });
    samples.add("PnlReports, goods", [](auto& canvas) { show(canvas, Tax_Collecter_Returned); });
    samples.add("PnlReports, words", [](auto& canvas) { show(canvas, Senate_Attacked); });
    samples.add("PnlReports, forward", [](ui::UICanvasManager& canvas) {
        ui::Item(&show(canvas, Battle_Win_Attack_Vs_Legion).fader(), "mainPanel/Content/subPnlReportView");
        ui::Button(ui::Item(&canvas.find("BehaviourSubPnlReportView")->fader()), "btnSend").press();
    });
    samples.add("PnlReports, section", [](ui::UICanvasManager& canvas) {
        ui::Button(&show(canvas, Battle_Win_Attack_Vs_Legion).fader(), "mainPanel/Content/btnBack").press();
    });
}
