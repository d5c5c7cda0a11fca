#include "screens/comms/SubPnlChat.h"

#include "client/Client.h"
#include "client/comms/CityChat.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/GameSettings.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"

#include <map>

namespace {

/// What players have typed but not sent, by user ID. It outlives the panel, which closes by a tap beside it.
struct UnsentLines {
    std::map<int64_t, ui::Text> lines;
    Lifetime lifetime{};  // for answers that may arrive after the panel has been closed
};

constexpr auto kLongestPause = 10min;  // after a longer pause, a line of the same player gets its own name and time
constexpr int kLongestLine = GameSettings::MAX_CHAT_LENGTH - 1;  // characters; the server accepts one more

/// Returns how many characters of a text fit into one line of the chat: all of them, or as many whole words as
/// possible.
qsizetype lengthOfLine(const ui::Text& text)
{
    if (text.size() <= kLongestLine) return text.size();
    const qsizetype space = text.lastIndexOf(' ', kLongestLine);
    return space > 0 ? space : firstCharacters(text, kLongestLine).size();
}

}

void SubPnlChat::Init()
{
    m_input.setHint(Loc::General::key_ChatEllipsis());
    showUnsentLine();
    m_input.onEdit([this] { unsentLine() = m_input.text(); });
    m_input.onEnter([this] { SendChatMessage(); });
    m_input.focus();
    m_send.setText(Loc::General::key_Send());
    m_send.setHint(Loc::Tooltips::key_CityChatSendMessageTitle(), Loc::Tooltips::key_CityChatSendMessageBody());
    m_send.onClick([this] { SendChatMessage(); });
    m_lines.setEmptyText(Loc::Comms::key_NobodySpoke());
    onChange({Topic::Chat, Topic::Mail}, [this] { UpdateChat(); });  // by mail, a player may have been blocked
    UpdateChat();
}

void SubPnlChat::UpdateChat()
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    std::vector<ChatRow> rows;
    const ChatEntry* previous = nullptr;
    const std::vector<ChatEntry> lines = client.chat.messages();
    for (const ChatEntry& line : lines) {
        const int days = GetNumDaysSince(line.date, now);
        ChatRow& row = rows.emplace_back();
        row.id = line.messageID;
        row.name = ui::FormatUsernameString(line.userName, client.user.m_userName);
        row.time = (days > 0 ? timeAgo(days * 24h / 1s) + " " : "") + FormatTime(line.date);
        row.date = FormatTimeAndDate(line.date) + " (UTC)";
        row.message = escaped(line.message);
        row.seal = ui::sealOf(client, line.userID);
        row.isOwn = line.userID == client.user.userID;
        row.continuesLast = previous && previous->userID == line.userID && line.date < previous->date + kLongestPause;
        previous = &line;
    }
    m_lines.show(std::move(rows));
    client.chat.markRead();
}

ui::Text& SubPnlChat::unsentLine() const { return canvas.to<UnsentLines>().lines[client.user.userID]; }

void SubPnlChat::showUnsentLine()
{
    // After a refusal the field can hold the refused line and the next one. Its limit grows then, so that it doesn't
    // cut them and has room for another line.
    const int length = int(unsentLine().size());
    m_input.set("maximumLength", length > kLongestLine ? length + kLongestLine : kLongestLine);
    m_input.setText(unsentLine());
}

void SubPnlChat::SendChatMessage()
{
    const Text text = m_input.text().trimmed();
    const Text line = text.first(lengthOfLine(text));
    Text& unsent = unsentLine();  // outlives this panel, and std::map never moves its entries
    const auto onAnswer = [this, panel = lifetime.watch(), &unsent, line](bool wasSent) {
        // A refused line returns to the field, before what the player has typed since.
        if (!wasSent) unsent = unsent.isEmpty() ? line : Text(line + " " + unsent);
        if (panel.isOver()) return;
        if (!wasSent) showUnsentLine();
        m_send.setSent(client.chat.isSending());  // the next line may be on its way already
    };
    if (!client.chat.send(line.toStdString(), canvas.to<UnsentLines>().lifetime, onAnswer)) return;
    unsent = text.sliced(line.size()).trimmed();
    showUnsentLine();  // at once, so that the next line can be typed while this one is on its way
    m_input.focus();
    m_send.setSent();
    UpdateChat();
    m_lines.showEnd();
}
