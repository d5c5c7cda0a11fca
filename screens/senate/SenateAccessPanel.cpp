/*
 * Fills in the conditions for entering the senate, marks which of them the player meets, and makes
 * parts of the texts tappable. A tap opens the panel that the link leads to and closes this one.
 */
#include "screens/senate/SenateAccessPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/Senate.h"
#include "ui/Colours.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"
#include "ui/ways/Trade.h"

void SenateAccessPanel::Init()
{
    heading.setText(Loc::General::key_TheSenate());
    const int rank = client.user.settings().SenateEntryRank;
    const std::string link = linked(ui::inRed("<b>" + rankText(rank) + "</b>"), "RankText");
    root.set("rankText", fill(Loc::Senate::key_SenateAccessMessage1(), {link}));
    root.set("provinceText", Loc::Senate::key_SenateAccessMessage2());
    root.set("promiseText", Loc::Senate::key_SenateAccessMessage3());
    // Reaching the entry rank is enough: if it were 20, a player of rank 20 would meet it. Both
    // marks are set once, during the set-up.
    root.set("hasRank", client.user.rank >= rank);
    root.set("hasProvince", client.user.movedFromProtected);
    Label(content, "txt1/txt").onLink([this](const QString&) { PressRankText(); });
    Label(content, "txt2/txt").onLink([this](const QString&) { PressProvinceNameText(); });
}

void SenateAccessPanel::PressRankText()
{
    canvas.to<ui::ways::Profile>().OpenMyPlayerInfoPanel({});
    DestroyPanel();
}

void SenateAccessPanel::PressProvinceNameText()
{
    canvas.to<ui::ways::Trade>().OpenSuburbPlanningPermissions();
    DestroyPanel();
}
