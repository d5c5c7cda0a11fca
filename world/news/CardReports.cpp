#include "world/news/CardReports.h"

#include "world/World.h"

void reportCard(World& world, Citizen& citizen, ReportTypes type, Cards card, int64_t shardID, DateTime time,
                int64_t secondsLeft)
{
    if (!isPerson(citizen)) return;
    Report report;
    report.reportType = type;
    report.shardID = shardID;
    report.reportData1 = toInt(card);
    report.reportData2 = int32_t(secondsLeft);
    world.reports.write(citizen, report, time);
}
