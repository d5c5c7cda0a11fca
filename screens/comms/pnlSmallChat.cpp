#include "screens/comms/pnlSmallChat.h"

#include "client/Client.h"
#include "client/comms/CityChat.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Comms.h"
#include "ui/Colours.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/ShownNews.h"

using enum ui::ChatPopupSettingEnum;

namespace {

constexpr size_t numChatsToShow = 5;
constexpr auto kLongestAge = 12h;     // older lines aren't shown
constexpr auto updateFrequency = 3s;  // between two checks of the newest line's age
constexpr auto kTimeAtStart = 10s;    // how long recent lines are shown when the city opens

}

ui::ChatPopupSettingEnum pnlSmallChat::popupSetting(const Settings& settings)
{
    const auto stored = ui::ChatPopupSettingEnum(settings.number(kPopupSetting));
    const bool isValid = !nameOf(stored).empty();
    return isValid ? stored : OpensWithNewMessages;
}

void pnlSmallChat::Init()
{
    onChange({Topic::Chat, Topic::Mail}, [this] { UpdateChat(); });  // by mail, a player may have been blocked
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] {
        root.set("isRaised", canvas.findOpen("EntitySelectedCanvas") != nullptr);
        root.set("hidesForRing", canvas.findOpen("PnlBuildingRadialUI") != nullptr);
    });
    UpdateChat();
    hideIfOld();
    every(updateFrequency, [this] { hideIfOld(); });
    root.after(kTimeAtStart, [this, start = client.serverClock.getCurrentSystemTime()] {
        const bool hasNewLine = m_newestTime > start;
        if (popupSetting(canvas.settings) == OpensWithNewMessages && !hasNewLine) ShouldShow(false);
    });
}

void pnlSmallChat::UpdateChat()
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    std::vector<ChatEntry> lines = client.chat.messages();
    std::erase_if(lines, [now](const ChatEntry& line) { return now - line.date > kLongestAge; });
    if (lines.size() > numChatsToShow) lines.erase(lines.begin(), lines.end() - numChatsToShow);
    QVariantList entries;
    for (const ChatEntry& line : lines)  // as HTML, since only such a text can end with "…" after two lines
        entries << Text(FormatTime(line.date)) + "&nbsp; <font color=\"" + ui::kGold + "\"><b>" +
                       Text(line.userName).toHtmlEscaped() + "</b></font>&nbsp; " + Text(line.message).toHtmlEscaped();
    root.set("entries", entries);
    const int64_t newestID = lines.empty() ? -1 : lines.back().messageID;
    m_newestTime = lines.empty() ? DateTime() : lines.back().date;
    if (newestID > m_newestID) {
        UpdateChatPopupSetting();  // shows the panel, unless the player wants it closed
        if (canvas.to<ui::ways::ShownNews>().recordOnce(client.user.userID, Topic::Chat, newestID))
            showOnEmpireMap(lines.back());
    }
    m_newestID = newestID;
}

/// Shows a new line as a notice on the empire map, where this panel is hidden.
void pnlSmallChat::showOnEmpireMap(const ChatEntry& line) const
{
    const bool showsLines = popupSetting(canvas.settings) != AlwaysClosed;
    const bool isNews = client.chat.hasNews() && line.userID != client.user.userID;
    if (client.scenes.IsInEmpireScene() && showsLines && isNews)
        canvas.news.tell(fill(Loc::Comms::key_SaidAtHome(), {escaped(line.userName), escaped(line.message)}));
}

void pnlSmallChat::UpdateChatPopupSetting()
{
    ShouldShow(popupSetting(canvas.settings) != AlwaysClosed && !client.user.isWorldEnded);
}

/// Hides the panel if its newest line is more than a minute old.
void pnlSmallChat::hideIfOld()
{
    const bool isOld = client.serverClock.getCurrentSystemTime() > m_newestTime + 1min;
    if (popupSetting(canvas.settings) == OpensWithNewMessages && isOld) ShouldShow(false);
}
