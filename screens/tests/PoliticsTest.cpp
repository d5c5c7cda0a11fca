#include "client/Client.h"
#include "client/politics/PlayerAlliance.h"
#include "loc/LocalizationManager.h"
#include "screens/politics/PnlAlliance.h"
#include "screens/politics/PnlGloryPerDay.h"
#include "ui/Families.h"
#include "ui/Samples.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/tests/Desk.h"

#include <gtest/gtest.h>

namespace {

struct PoliticsScreens : testing::Test {
    Desk desk;

    void SetUp() override
    {
        LocalizationManager::loadLocalizations(desk.assets, desk.settings);
        ui::registerFamilies(desk.canvas);
    }
    void open(const std::string& name)
    {
        ui::Samples samples;
        ui::addSamples(samples);
        for (const auto& sample : samples.all)
            if (sample.name == name) return sample.show(desk.canvas);
        FAIL() << name;
    }
};

TEST_F(PoliticsScreens, gloryPerDayStandsUnderItsPlace)
{
    const ui::Item table(&desk.canvas.open<PnlGloryPerDay>(ui::Action(), ui::Action()).fader(), "mainPanel");
    const QVariantList places = table.value("places").toList();
    const QVariantList innerEmpire = table.value("zones").toList().at(1).toList();  // behind its name
    for (const auto& [place, glory] : {std::pair("Village", "2"), {"Town", "5"}}) {
        int at = 0;
        while (at < places.size() && places.at(at).toMap().value("name") != QString(place)) ++at;
        EXPECT_EQ(innerEmpire.value(at + 1).toString(), QString(glory)) << place;
    }
}

// He is put out of his alliance while he is asked whether he resigns as Dux.
TEST_F(PoliticsScreens, aQuestionKnowsWhatItIsAbout)
{
    open("PnlAlliance, house of its dux");
    const ui::Item sideBar(&desk.canvas.find<PnlAlliance>()->fader(), "mainPanel/Content/sideBar");
    QMetaObject::invokeMethod(sideBar.get(), "gaveUp", Q_ARG(int, 0));
    const auto* question = desk.canvas.find<ui::BehaviourQuestionPanel>();
    ASSERT_TRUE(question);
    desk.client.alliance.setUserAlliance({});
    const ui::Item answers(&question->fader(), "mainPanel/Content/BtnHolder");
    desk.tap(ui::Item(answers.get()->childItems().value(0)));
    EXPECT_TRUE(desk.canvas.find<PnlAlliance>());
}

}
