#include "world/news/CardReports.h"

#include "world/World.h"

void reportCard(World& world, Citizen& citizen, ReportTypes what, Cards card, int64_t shardID, DateTime time)
{
    if (!isPerson(citizen)) return;
    Report report;
    report.reportType = what;
    report.shardID = shardID;
    report.reportData1 = toInt(card);
    world.reports.write(citizen, report, time);
}
