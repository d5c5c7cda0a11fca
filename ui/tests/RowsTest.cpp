#include "base/Find.h"
#include "base/tests/Speed.h"
#include "ui/Dialogs.h"
#include "ui/Reach.h"
#include "ui/Rows.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/tests/Desk.h"

#include <QAbstractItemModelTester>

#include <gmock/gmock.h>

#include <numeric>

RECORD(TestRow, Record, (int, id), (std::string, text), (int, height, 80), (bool, isOn))

namespace {

constexpr const char* kList = R"(import QtQuick; import Rome
    Rows {
        width: 600; height: 400; emptyText: "Nobody"
        delegate: ThingRow {
            required property int index
            required property var modelData
            objectName: "row" + modelData.id
            height: modelData.height
            text: modelData.text
        }
    })";

constexpr int kTitleHeight = 50;  // of a CellTable

/// Returns rows with these ids, in three different heights.
std::vector<TestRow> rowsOf(const std::vector<int>& ids)
{
    std::vector<TestRow> rows;
    for (const int id : ids) rows.push_back({{}, id, "Row " + std::to_string(id), 60 + id % 3 * 20});
    return rows;
}

std::vector<int> upTo(int count)
{
    std::vector<int> ids(size_t(count), 0);
    std::iota(ids.begin(), ids.end(), 0);
    return ids;
}

/// Returns the item of a row; nullptr if there is none, as for rows out of sight ("?" allows that).
QQuickItem* rowWithId(const ui::Item& list, int id)
{
    return ui::Item(ui::Item(list.value("contentItem").value<QQuickItem*>()), ("?row" + std::to_string(id)).c_str())
        .get();
}

/// Scrolls so that the row with this index is the first visible one.
void scrollTo(const ui::Item& list, int index)
{
    constexpr int kBeginning = 0;  // ListView.Beginning
    QMetaObject::invokeMethod(list.get(), "positionViewAtIndex", Q_ARG(int, index), Q_ARG(int, kBeginning));
}

/// Returns a row's distance from the list's upper edge; not a number if there is no such row.
double visibleY(const ui::Item& list, int id)
{
    const auto* row = rowWithId(list, id);
    return row ? row->y() - list.value("contentY").toDouble() : std::nan("");
}

TEST(Rows, updateOnlyChangedRows)
{
    std::vector<int> many = upTo(400);
    std::vector<int> shuffled = many;
    // Always in the same disorder
    for (size_t i = 0; i < shuffled.size(); ++i) std::swap(shuffled[i], shuffled[i * 7 % shuffled.size()]);
    const struct {
        std::vector<int> before;
        std::vector<int> after;
        int inserted;
        int removed;
        int resets;
    } cases[] = {
        {{}, {1, 2, 3}, 3, 0, 0},
        {{1, 2, 3}, {1, 2, 3}, 0, 0, 0},
        {{1, 2, 3}, {}, 0, 3, 0},
        {{1, 2, 3, 4}, {9, 1, 3, 4, 8}, 2, 1, 0},
        {{1, 2, 3, 4}, {2, 3, 4, 1}, 1, 1, 0},  // one row moves to the end; the others stay
        {{1, 2}, {1, 2, 2}, 1, 0, 0},           // the server sends an entry twice
        {many, shuffled, 0, 0, 1},              // too many changes for single rows
    };
    Desk desk;
    for (const auto& sample : cases) {
        const ui::Rows<TestRow> list(desk.add(kList));
        list.show(rowsOf(sample.before));
        auto& model = ui::RowsModel::of(list);
        QAbstractItemModelTester tester(&model, QAbstractItemModelTester::FailureReportingMode::Fatal);
        int inserted = 0;
        int removed = 0;
        int changed = 0;
        int resets = 0;
        QObject::connect(&model, &QAbstractItemModel::rowsInserted,
                         [&](auto, int first, int last) { inserted += last - first + 1; });
        QObject::connect(&model, &QAbstractItemModel::rowsRemoved,
                         [&](auto, int first, int last) { removed += last - first + 1; });
        QObject::connect(&model, &QAbstractItemModel::dataChanged, [&](auto, auto) { ++changed; });
        QObject::connect(&model, &QAbstractItemModel::modelReset, [&] { ++resets; });
        list.show(rowsOf(sample.after));
        EXPECT_EQ(std::tuple(inserted, removed, changed, resets),
                  std::tuple(sample.inserted, sample.removed, 0, sample.resets));
        ASSERT_EQ(size_t(model.rowCount()), sample.after.size());
        for (int i = 0; i < model.rowCount(); ++i)
            EXPECT_EQ(model.data(model.index(i), Qt::UserRole).toMap()["id"].toInt(), sample.after[i]);
        delete list.get();
    }
    const ui::Rows<TestRow> list(desk.add(kList));
    auto rows = rowsOf({1, 2, 3});
    list.show(rows);
    const ui::Item kept = rowWithId(list, 2);
    rows[1].text = "Renamed";
    list.show(rows);
    EXPECT_EQ(kept.value("text").toString(), "Renamed");  // the row's item was kept and shows the new text
    EXPECT_EQ(desk.warnings, "");
}

TEST(Rows, keepTheVisibleRowsInPlace)
{
    Desk desk;
    const ui::Rows<TestRow> list(desk.add(kList));
    list.show(rowsOf(upTo(300)));
    list.choose(152);
    scrollTo(list, 150);
    list.set("contentY", list.value("contentY").toDouble() + 13);  // so that the first row is only partly visible
    const double yBefore = visibleY(list, 151);
    ASSERT_GT(yBefore, 0);

    auto ids = upTo(300);
    ids.insert(ids.begin(), {900, 901, 902});       // new rows at the top
    ids.erase(ids.begin() + 50, ids.begin() + 60);  // some rows above have disappeared
    std::erase(ids, 150);                           // and the first visible row
    ids.insert(std::ranges::find(ids, 155), 903);
    list.show(rowsOf(ids));
    EXPECT_NEAR(visibleY(list, 151), yBefore, 1);
    EXPECT_EQ(list.value("selectedIndex").toInt(), indexIn(ids, 152));

    const double yBeforeReset = visibleY(list, 149);  // partly visible at the upper edge, since row 150 is gone
    ASSERT_LT(yBeforeReset, 0);
    std::ranges::reverse(ids);  // so many rows move that the model is reset
    list.show(rowsOf(ids));
    EXPECT_NEAR(visibleY(list, 149), yBeforeReset, 1);
    list.showAnew(rowsOf(upTo(300)));
    EXPECT_EQ(visibleY(list, 0), 0);
    EXPECT_EQ(list.value("selectedIndex").toInt(), -1);
}

TEST(Rows, keepTheirPlaceWhenTheFirstVisibleRowMoves)
{
    Desk desk;
    const ui::Rows<TestRow> list(desk.add(kList));
    list.show(rowsOf(upTo(30)));
    scrollTo(list, 10);
    const double yBefore = visibleY(list, 11);
    auto ids = upTo(30);
    std::rotate(ids.begin() + 10, ids.begin() + 11, ids.end());  // row 10 moves to the end
    list.show(rowsOf(ids));
    EXPECT_NEAR(visibleY(list, 11), yBefore, 1);
}

TEST(Rows, showNewRowsAtTheTopUntilTheListIsUsed)
{
    Desk desk;
    const ui::Rows<TestRow> list(desk.add(kList));
    list.show(rowsOf({10, 11, 12, 13, 14, 15, 16, 17}));
    list.show(rowsOf({9, 10, 11, 12, 13, 14, 15, 16, 17}));
    EXPECT_EQ(visibleY(list, 9), 0);
    list.focus(Qt::TabFocusReason);
    const double yBefore = visibleY(list, 10);
    list.show(rowsOf({7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17}));
    EXPECT_NEAR(visibleY(list, 10), yBefore, 1);
}

TEST(Rows, followTheEndOnlyIfItIsVisible)
{
    Desk desk;
    const ui::Rows<TestRow> list(desk.add(kList));
    list.set("followsEnd", true);
    list.show(rowsOf(upTo(50)));
    list.call("positionViewAtEnd");
    list.show(rowsOf(upTo(51)));
    EXPECT_TRUE(list.value("atYEnd").toBool());
    list.set("contentY", list.value("contentY").toDouble() - 100);
    const double yBefore = list.value("contentY").toDouble();
    list.show(rowsOf(upTo(52)));
    EXPECT_EQ(list.value("contentY").toDouble(), yBefore);
}

TEST(Rows, handleKeysAndTaps)
{
    Desk desk;
    const ui::Rows<TestRow> list(desk.add(kList));
    std::vector<int> tapped;
    list.onTap([&](const TestRow& row) { tapped.push_back(row.id); });
    list.show(rowsOf(upTo(100)));
    QTest::qWait(50);
    desk.pointAt(QPointF(300, 20));
    desk.pointAt(rowWithId(list, 1));
    EXPECT_TRUE(waitFor([&] { return ui::Item(rowWithId(list, 1)).value("hovered").toBool(); }));
    desk.tap(rowWithId(list, 2));
    list.focus(Qt::TabFocusReason);
    for (const auto key : {Qt::Key_Down, Qt::Key_Return, Qt::Key_End, Qt::Key_Return, Qt::Key_Up, Qt::Key_Return,
                           Qt::Key_Home, Qt::Key_Return})
        desk.press(key);
    EXPECT_THAT(tapped, testing::ElementsAre(2, 3, 99, 98, 0));
    EXPECT_TRUE(ui::Item(rowWithId(list, 0)).value("visualFocus").toBool());
    EXPECT_EQ(desk.warnings, "");
}

TEST(Rows, fillTableCellsByMemberName)
{
    Desk desk;
    const ui::Item table = desk.add(R"(import Rome
        CellTable {
            width: 600; height: 400
            columns: [{ title: "Row", cell: "text" }, { kind: "box", cell: "isOn", width: 100 }]
        })");
    const ui::Rows<TestRow> list(table, "rows");
    std::vector<TestRow> rows = rowsOf({4, 5, 6});
    rows[2].isOn = true;
    std::vector<std::string> events;
    list.onTap([&](const TestRow& row) { events.push_back(row.text); });
    list.onAct(
        [&](const TestRow& row, const QString& option) { events.push_back(row.text + " " + option.toStdString()); });
    list.show(rows);
    QTest::qWait(50);
    const auto tap = [&](int x, int row) {
        constexpr double kRowHeight = 76;
        desk.tap(QPointF(x, kTitleHeight + (row + 0.5) * kRowHeight));
    };
    constexpr int kTextColumn = 100;
    constexpr int kBoxColumn = 550;
    tap(kTextColumn, 1);
    tap(kBoxColumn, 0);
    tap(kBoxColumn, 2);
    EXPECT_THAT(events, testing::ElementsAre("Row 5", "Row 4 1", "Row 6 0")) << "boxes ask for 1 (on) or 0 (off)";
    EXPECT_EQ(desk.warnings, "");
}

/// The list has changed just before the tap, so that another row is below the finger.
TEST(Rows, ignoreTapsJustAfterTheyHaveMoved)
{
    Desk desk;
    const ui::Rows<TestRow> list(desk.add(kList));
    std::string events;
    list.onTap([&](const TestRow& row) { events += row.text; });
    const auto tapFirst = [&] {
        desk.tap(QPointF(100, 30));
        return std::exchange(events, {});
    };
    list.show(rowsOf({1, 2, 3}));
    QTest::qWait(50);
    EXPECT_EQ(tapFirst(), "Row 1");
    list.show(rowsOf({1, 2, 3, 4}));
    EXPECT_EQ(tapFirst(), "Row 1") << "nothing has moved";
    list.show(rowsOf({2, 3, 4}));
    EXPECT_EQ(tapFirst(), "");
    EXPECT_TRUE(waitFor([&] { return tapFirst() == "Row 2"; }));
    list.showAnew(rowsOf({7, 8}));
    EXPECT_EQ(tapFirst(), "Row 7") << "it is another list";
}

TEST(Rows, areNotCoveredByTheTablesTitles)
{
    Desk desk;
    const ui::Item table = desk.add(R"(import QtQuick; import Rome
        CellTable {
            width: 600; height: 400
            topComponent: Component { Item { height: 100 } }
            columns: [{ title: "Row", cell: "text" }]
        })");
    const ui::Rows<TestRow> list(table, "rows");
    list.show(rowsOf(upTo(60)));
    QTest::qWait(50);
    list.focus(Qt::TabFocusReason);
    desk.press(Qt::Key_End);
    for (int i = 0; i < 20; ++i) desk.press(Qt::Key_Up);
    const auto* row = list.value("currentItem").value<QQuickItem*>();
    ASSERT_TRUE(row);
    EXPECT_GE(row->y() - list.value("contentY").toDouble(), kTitleHeight);
}

/// The second button lies below the fold. A page above the view covers both.
TEST(Reach, buttonsInACoveredViewCantBeScrolledTo)
{
    Desk desk(nullptr, {400, 300});
    const ui::Item page = desk.add(R"(import QtQuick; import Rome
        Item {
            width: 400; height: 300
            Scroll {
                width: 400; height: 100
                Button { width: 300; height: 120 }
                Button { objectName: "last"; width: 300; height: 90 }
            }
            MouseArea { objectName: "cover"; anchors.fill: parent; visible: false }
        })");
    QQuickItem* last = page.get()->findChild<QQuickItem*>("last");
    ASSERT_TRUE(last);
    EXPECT_FALSE(ui::isWithinReach(*last));
    EXPECT_TRUE(ui::canBeScrolledTo(*last));
    ui::Item(page, "cover").show();
    EXPECT_FALSE(ui::canBeScrolledTo(*last));
}

TEST(Rows, tabSkipsTheRows)
{
    Desk desk;
    auto& question = ui::CreateQuestionPanel(desk.canvas, {.answers = {{"Yes"}, {"No"}}});
    const ui::Rows<TestRow> list(desk.add(kList));
    list.get()->setParentItem(ui::Item(&question.fader(), "mainPanel/Content").get());
    list.set("y", -420);  // higher up than the answers, since Tab skips buttons that the list covers
    list.show(rowsOf(upTo(20)));
    QTest::qWait(50);
    list.focus(Qt::TabFocusReason);
    const auto isInList = [&] { return list.get()->isAncestorOf(desk.view.activeFocusItem()); };
    EXPECT_TRUE(isInList());
    desk.press(Qt::Key_Tab);
    EXPECT_FALSE(isInList());
    desk.press(Qt::Key_Backtab);
    EXPECT_TRUE(isInList());
    desk.press(Qt::Key_Backtab);
    EXPECT_FALSE(isInList());
}

TEST(Speed, DISABLED_longLists)
{
    Desk desk;
    const char* const people = R"(import QtQuick; import Rome
        Rows {
            width: 900; height: 900; emptyText: "Nobody"
            delegate: PersonRow {
                required property var modelData
                text: modelData.text
                rank: 12
                god: 3
            }
        })";
    {  // loads the QML files, which isn't measured
        const ui::Rows<TestRow> first(desk.add(people));
        first.show(rowsOf({1}));
        QTest::qWait(50);
        delete first.get();
    }
    for (const int count : {10, 5000, 10'000}) {
        std::vector<TestRow> rows = rowsOf(upTo(count));
        ui::Item list;
        measure("ui: a list of " + std::to_string(count) + " opens", count > 5000 ? 50 : 20, 1, [&] {
            list = desk.add(people);
            ui::Rows<TestRow>(list).show(rows);
            list.call("forceLayout");
        });
        rows.insert(rows.begin(), rowsOf({-1}).front());
        measure("ui: a row is added to it", 10, 1, [&] { ui::Rows<TestRow>(list).show(rows); });
        delete list.get();
    }
}

}
