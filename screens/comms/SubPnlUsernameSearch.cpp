/*
 * Turns typed text into a list of names and forwards the report given to Init() to the chosen one.
 * m_names keeps the order of the hits on screen, so the index of a hit leads Send() back to its
 * name. A text like the officials' name skips the search: it becomes the single hit, and Send()
 * hands the report to the admins instead of a player.
 */
#include "screens/comms/SubPnlUsernameSearch.h"

#include "client/Act.h"
#include "client/comms/ReportsManager.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "model/rules/GameSettings.h"
#include "model/rules/TextFilter.h"
#include "screens/comms/NameSearch.h"

namespace {

constexpr int64_t kUnknownID = -1;  // the server finds the player by name

/// Reports forwarded to this name go to the operators of the world.
bool isOfficialsName(std::string_view name) { return areAlike(name, kOfficialsName); }

}

void SubPnlUsernameSearch::Init(int64_t reportID, Action onFinished)
{
    m_reportID = reportID;
    m_onFinished = std::move(onFinished);
    root.set("title", Loc::General::key_Forward());
    Button(root, "btnClose").onClick([this] { m_onFinished(); });
    m_search.setHint(Loc::General::key_SearchUsernames());
    m_search.set("minLength", GameSettings::MIN_USERNAME_SEARCH_LENGTH);
    m_search.focus();
    m_search.setNoHitsText(Loc::Refusals::key_GENERIC_UNKNOWN_USER());
    // An emptied field has no hits. setHits() would also say that nobody was found.
    m_search.onAsk([this](const QString& text) { ShowSearchResults(text); },
                   /*onEmptied=*/[this] { m_search.set("hits", QVariantList()); });
    m_search.onChoose([this](int hit) { Send(hit); });
}

void SubPnlUsernameSearch::ShowSearchResults(const QString& text)
{
    // Keeps a copy of the text, because the names may arrive later and setHits() needs the text
    // that they belong to.
    const auto showNames = [this, text](std::vector<std::string> names) {
        std::vector<ui::Search::Hit> hits;
        // Escaped for display only. m_names keeps the plain names, which Send() compares and
        // passes on.
        for (const std::string& name : names) hits.emplace_back().text = escaped(name);
        m_names = std::move(names);
        m_search.setHits(text, hits);
    };
    if (isOfficialsName(text.toStdString())) return showNames({kOfficialsName});
    searchNames(client, m_search, lifetime, showNames);
}

void SubPnlUsernameSearch::Send(int hit) const
{
    // The cast turns a negative index into a huge number, so one comparison rejects both ends, and
    // also a choice from an empty list.
    if (size_t(hit) >= m_names.size()) return;
    const std::string& name = m_names[hit];
    if (isOfficialsName(name)) client.reports.forwardReportToAdmin(m_reportID);
    else client.reports.forwardReport(m_reportID, kUnknownID, name);
    m_onFinished();
}
