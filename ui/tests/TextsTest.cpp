#include "base/Texts.h"
#include "loc/tests/LoadTexts.h"
#include "model/city/CityHistory.h"
#include "ui/Descriptions.h"
#include "ui/Dialogs.h"
#include "ui/Forms.h"
#include "ui/IconNames.h"
#include "ui/IconPictures.h"
#include "ui/IconTags.h"
#include "ui/RankIcons.h"
#include "ui/RichText.h"
#include "ui/RingLayouts.h"
#include "ui/SmallOptionsPanel.h"
#include "ui/tests/Messages.h"

#include <QClipboard>
#include <QGuiApplication>

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

TEST(Texts, largeAmountsHaveSeparators)
{
    loadTexts();
    const ShardHistory gift{
        .amount = 12'500, .type = ShardHistoryTypes::Donation, .Commodity = Commodities::fakeCoin, .userName = "Anna"};
    EXPECT_THAT(ui::ConvertShardHistoryToString(gift, /*withBuildingName=*/false), HasSubstr("12,500"));
}

TEST(Texts, markupIsConvertedToHtml)
{
    const auto span = [](const char* css, const char* text) {
        return QString("<span style=\"%1\">%2</span>").arg(css, text);
    };
    constexpr double kTextSize = 20;
    const struct {
        QString markup;
        QString html;
    } cases[] = {
        {"Fish & chips", "Fish &amp; chips"},
        {"<color=#11223380>a</color>b", span("color:#80112233;", "a") + "b"},
        {"<color=#0f0>a</color=#0f0>", span("color:#00ff00;", "a")},
        {"<color=red>a</color>", span("color:#a5432a;", "a")},
        {"<size=150%>a<size=-5>b</size></size>", span("font-size:30px;", "a") + span("font-size:25px;", "b")},
        {"a<b>b", "a" + span("font-weight:bold;", "b")},
        {"<b>a<i>b</b>c</i>", span("font-weight:bold;", "a") + span("font-weight:bold;font-style:italic;", "b") +
                                  span("font-style:italic;", "c")},
        {"<link=\"Usr\">a</link>", "<a href=\"Usr:a\">a</a>"},
        {"<color=#0f0><link=\"Usr\">a</link>", R"(<a href="Usr:a" style="color:#00ff00;">a</a>)"},
        {"1 <2> 3 <bold>", "1 &lt;2&gt; 3 &lt;bold&gt;"},
        {"in <nobr>2h : 3m</nobr> or so", "in 2h\u00a0:\u00a03m or so"},
        // A picture is a little taller than the text. The font size in its style centres it on the capitals.
        {R"(40<sprite="Goods" name="wood" tint=0> 2)",
         R"(40&#8239;<img src="image://icon/Goods/wood~23" height="23" align="middle" style="font-size:60px"> 2)"},
        {"a<alpha=#00>b<color=#0f0>c", "a" + span("color:#00000000;", "b") + span("color:#00000000;", "c")},
        // Tags in texts by players are shown as text.
        {"<b>" + escaped(QString("<size=900>x</b>")),
         span("font-weight:bold;", "&lt;\u2060size=900&gt;x&lt;\u2060/b&gt;")},
        {ui::Text(ui::FormatUsernameString("<link=\"https://bad.example\">Anna", "Bruno")),
         "<a href=\"Usr:&lt;\u2060link=&quot;https://bad.example&quot;&gt;Anna\" "
         "style=\"text-decoration:underline;\">"
         "&lt;\u2060link=&quot;https://bad.example&quot;&gt;Anna</a>"},
    };
    for (const auto& [markup, html] : cases)
        EXPECT_EQ(ui::richText(markup, kTextSize).toStdString(), html.toStdString());
    constexpr double kDensity = 1;
    const QColor linkColour("#f0cf86");  // for links without a colour of their own
    const QString links =
        ui::richText(R"(<link="Usr">a</link> <color=#0f0><link="Usr">b</link>)", kTextSize, kDensity, linkColour);
    EXPECT_EQ(links.count("color:#f0cf86"), 1);
    EXPECT_EQ(links.count("color:#00ff00"), 1);
}

TEST(Texts, onlySafeAddressesAreOpened)
{
    Desk desk;
    for (const char* address : {"", "http://pomerium.example", "file:///etc/passwd", "javascript:alert(1)", "https://",
                                "https://good.example@bad.example/", "mailto:a@b.c", "pomerium.example"})
        EXPECT_FALSE(ui::OpenLink(desk.canvas, address)) << address;
}

TEST(Texts, commonLinksAreHandledByTheLabel)
{
    Desk desk;
    ui::Item item = desk.add("import Rome; Label { objectName: 'news'; font.pixelSize: 40 }");
    const ui::Label label(item);
    QString asked;
    label.onLink([&](const QString& link) { asked = link; });
    const auto tap = [&](const std::string& markup) {
        label.setText(markup);
        desk.tap(QPointF(30, 25));
    };
    tap(ui::FormatUsernameString("<b>Anna", "Bruno"));
    const ui::SmallOptionsPanel menu(desk.canvas.unfolded());
    ASSERT_TRUE(menu);
    constexpr int kCopyName = 0;  // the only option, as this test has no panels for profiles and letters
    emitIndex(menu, "chosen", kCopyName);
    menu.close();
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "<b>Anna");
    EXPECT_NE(messageText(desk.canvas), "");
    EXPECT_EQ(asked, "");
    tap("<link=\"RankText\">Rank 3</link>");
    EXPECT_EQ(asked, "RankText");
}

TEST(Texts, emailAddressesAreChecked)
{
    for (const char* valid : {"a@b.cd", "anna.b@mail.example.org", "anna@b\u00fccher.example"})
        EXPECT_TRUE(ui::IsValidEmail(valid)) << valid;
    for (const char* invalid : {"", " ", "a@b", "a+b@c.de", "@b.cd", "a b@c.de", "a@b@c.de", "a@.de", "a@b.", "a.b.cd"})
        EXPECT_FALSE(ui::IsValidEmail(invalid)) << invalid;
}

TEST(Texts, everyCommodityHasATooltip)
{
    loadTexts();
    for (const auto& entry : enumNames<Commodities>().entries()) {
        const auto commodity = Commodities(entry.value);
        const auto [title, body] = ui::GetTooltipForCommodity(commodity);
        EXPECT_THAT(title, testing::Not(HasSubstr("key_"))) << "a key in place of its text";
        EXPECT_FALSE((isGoods(commodity) || isService(commodity)) && body.empty()) << title;
    }
}

TEST(Texts, allowedRegionsAreNamed)
{
    loadTexts();
    const struct {
        int highestLevel;
        std::vector<int> regions;  // region 1, the homeland, is only named if no other is allowed
    } cases[] = {{1, {1}}, {2, {2}}, {3, {2, 3}}, {5, {2, 3, 4, 5}}};
    for (const auto& [highestLevel, regions] : cases) {
        std::string names;
        for (const int region : regions) addPart(names, ", ", ui::GetProvinceNameColoured(ProvinceZones(region)));
        EXPECT_THAT(ui::GetStringOfAllowedProvinceLevelsForFounding(highestLevel), HasSubstr(": " + names + "\n"))
            << highestLevel;
    }
}

TEST(Ranks, haveALevelAndAnEmblem)
{
    EXPECT_TRUE(ui::rankLayers(0).isEmpty());
    const struct {
        int rank;
        int level;
        int layers;  // parts of the emblem: the fifth is a star
    } cases[] = {{-5, 1, 4},   {9, 1, 4},    {19, 1, 4},   {20, 2, 4},   {459, 45, 4},
                 {460, 46, 5}, {519, 51, 5}, {520, 52, 5}, {9999, 52, 5}};
    for (const auto& [rank, level, layers] : cases) {
        EXPECT_EQ(ui::rankLevel(rank), level) << rank;
        EXPECT_EQ(ui::rankLayers(rank).size(), layers) << rank;
    }
}

/// Each name that the game's values lead to has a picture.
TEST(Icons, existForAllNames)
{
    const ui::IconPictures pictures;
    std::vector<std::string> names;
    const auto addAll = [&]<class Enum>(std::string (*nameFor)(Enum)) {
        for (const auto& entry : enumNames<Enum>().entries()) names.push_back(nameFor(Enum(entry.value)));
    };
    addAll(&ui::GetComIcon);
    addAll(&ui::GetExtraIcon);
    addAll(&ui::GetQuestImage);
    addAll(&ui::GetAdvisorSprite);
    addAll(&ui::GetCityAttackTypeSprite);
    addAll(&ui::GetAttackTypeBannerImage);
    addAll(&ui::GetTroopStatTypeSprite);
    addAll(&ui::GetTroopEntTypeSprite);
    addAll(&ui::GetTacticalPowerSprite);
    addAll(&ui::GetTacticalPowerCategorySprite);
    addAll(&ui::GetSpriteFromToppersSheet);
    addAll(&ui::GetVerticalGodImage);
    addAll(&ui::GetLeaderIcon);
    names.push_back(ui::GetNumberCircleSprite(7, ui::TroopRankImageColour::gold));
    for (int rank = 1; rank <= 520; rank += 10)
        for (const auto& layer : ui::rankLayers(rank)) names.push_back(layer.toStdString());
    for (int level = 1; level <= 8; ++level)
        for (const auto& name :
             {ui::GetCardFront(level), ui::GetCardBack(level), ui::GetCardEffectContainerSprite(level),
              ui::GetCardTimeContainerSprite(level), ui::GetCardPointContainerSprite(level), ui::GetLegionIcon(level)})
            names.push_back(name);
    for (const auto& entry : enumNames<Researches>().entries())
        names.push_back(ui::GetResearchImage(Researches(entry.value)));
    for (const int level : {1, 42, 250}) names.push_back(ui::GetTroopRankImage(level, ui::TroopRankImageColour::gold));
    for (const auto& name : names) EXPECT_TRUE(name.empty() || !pictures.file(ui::Text(name)).isEmpty()) << name;
    // The icon's name is singular, unlike the commodity's.
    EXPECT_EQ(ui::GetComIcon(Commodities::Mosaics), "ResourceIconsSheet/resource_icon_Mosaic");
}

TEST(Rings, placeTheirButtons)
{
    const auto four = ui::CustomRadialLayout{.fDistance = 140, .StartAngle = 0}.places(4);
    EXPECT_NEAR(four[0].x(), 140, 0.01);
    EXPECT_NEAR(four[1].y(), -140, 0.01);
    EXPECT_NEAR(four[2].x(), -100, 0.01);  // for the second and third of four buttons, x is divided by 1.4

    const auto rows =
        ui::CustomCurvedLayout{
            .itemSize = 90, .extraSpacingBetweenChildren = 10, .maxNumItemsOnRow = 3, .rowHeight = 100}
            .places(5);
    ASSERT_EQ(rows.size(), 5u);
    EXPECT_EQ(rows[0], QPointF(-100, 0));
    EXPECT_EQ(rows[2], QPointF(100, 0));
    EXPECT_EQ(rows[3], QPointF(-50, 100));

    for (const double bend : {40.0, -40.0}) {  // rows don't touch each other
        const auto bent =
            ui::CustomCurvedLayout{.CurveOffsetVec3{0, bend}, .maxNumItemsOnRow = 3, .rowHeight = 100}.places(6);
        for (int i = 3; i < 6; ++i)
            for (int j = 0; j < 3; ++j) EXPECT_GE(std::abs(bent[i].y() - bent[j].y()), 60) << bend << " " << i << j;
    }
}

}
