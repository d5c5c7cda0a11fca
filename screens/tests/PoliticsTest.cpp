#include "loc/LocalizationManager.h"
#include "screens/politics/PnlGloryPerDay.h"
#include "ui/Families.h"
#include "ui/tests/Desk.h"

#include <gtest/gtest.h>

// Whoever plans a campaign by this table must find villages under villages, and towns under towns.
TEST(PoliticsScreens, gloryPerDayStandsUnderItsKindOfPlace)
{
    Desk desk;
    LocalizationManager::loadLocalizations(desk.assets, desk.settings);
    ui::registerFamilies(desk.canvas);
    const ui::Item table(&desk.canvas.open<PnlGloryPerDay>(ui::Action(), ui::Action()).fader());
    QStringList villages, towns;
    for (const QVariant& zone : table.value("zones").toList()) {
        villages << zone.toList().value(2).toString();
        towns << zone.toList().value(3).toString();
    }
    EXPECT_EQ(villages.join(" ").toStdString(), "2 2 6 15 75");
    EXPECT_EQ(towns.join(" ").toStdString(), "2 5 12 30 ");
    const QVariantList places = table.value("places").toList();
    EXPECT_EQ(places.value(1).toMap()["name"].toString().toStdString(), "Village");
    EXPECT_EQ(places.value(2).toMap()["name"].toString().toStdString(), "Town");
}
