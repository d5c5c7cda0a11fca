#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/tests/Desk.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

class Wrong : public ui::Panel<"ui/BehaviourQuestionPanel"> {
public:
    using Panel::Panel;
    void Init()
    {
        m_label.setText("x"), m_slider.onMove([](double) {}), m_slider.tween("x", 1, 1);
    }

private:
    Label m_label{content, "txtNone"};
    Slider m_slider{content, "messageBox/txtMessage"};
};

}

TEST(Panels, MissingChildrenAreToldTogetherAndDoNoHarm)
{
    Desk desk;
    desk.canvas.open<Wrong>();
    QTest::qWait(1);
    EXPECT_THAT(desk.said,
                HasSubstr("ui/BehaviourQuestionPanel lacks: txtNone, messageBox/txtMessage (has no moved())\n"));
}

TEST(Panels, ClosesFromItsOwnButtonAndOpensAgain)
{
    Desk desk;
    int marched = 0;
    auto* question = &desk.canvas.open<ui::BehaviourQuestionPanel>();
    const auto button = question->AddButton("March", [&] { ++marched; });
    const auto watch = question->lifetime.watch();
    QTest::qWait(50);
    desk.tap(button);
    EXPECT_EQ(marched, 1);
    EXPECT_FALSE(
        desk.canvas.find<ui::BehaviourQuestionPanel>());  // at once, though its memory lives until the event is over
    EXPECT_TRUE(watch.isOver());
    QTest::qWait(1);
    EXPECT_FALSE(button);

    question = &desk.canvas.open<ui::BehaviourQuestionPanel>();
    EXPECT_EQ(desk.canvas.find<ui::BehaviourQuestionPanel>(), question);
    EXPECT_EQ(desk.said, "");
}
