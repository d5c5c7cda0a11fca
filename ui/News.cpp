#include "ui/News.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/world/Game.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourInformationPanel.h"
#include "ui/panels/BehaviourTooltipFloat.h"

namespace ui {

News::News(UICanvasManager& canvas) : m_canvas(canvas)
{
    connect(&canvas, &UICanvasManager::panelsChanged, this, &News::showNext);
}

void News::tell(const Text& note)
{
    m_notes += note.split('\n');
    m_notes.removeDuplicates();
    showNext();
}

void News::tellOfCity(const Text& note)
{
    m_citiesOfNotes[note] = m_canvas.client.game.PlayingShardID;
    tell(note);
}

void News::announce(const Text& heading, const Text& message)
{
    m_announcements.emplace_back(heading, message);
    showNext();
}

void News::forget()
{
    m_announcements.clear();
    m_notes.clear();
    m_citiesOfNotes.clear();
}

Text News::withoutOtherCities(QStringList notes) const
{
    notes.removeIf([this](const Text& note) {
        const int64_t* city = findIn(m_citiesOfNotes, note);
        return city && *city != m_canvas.client.game.PlayingShardID;
    });
    return notes.join('\n');
}

void News::showNext()
{
    if (!BehaviourTooltipFloat::isTimeForNews(m_canvas)) return;
    const auto* tooltip = m_canvas.findOpen<BehaviourTooltipFloat>();
    const bool isTooltipShown = tooltip && tooltip->isMessageShown();
    if (!m_announcements.empty()) {
        const auto [heading, message] = m_announcements.front();
        m_announcements.pop_front();
        auto& panel = m_canvas.open<BehaviourInformationPanel>(heading, message, Action());
        // A tap beside the panel doesn't close it, since it was probably meant for something that the panel covers.
        panel.SetCloseMaskButtonListener({});
    } else if (!m_notes.isEmpty() && !isTooltipShown) {
        // Taken first, since opening the tooltip calls this function again
        const Text notes = withoutOtherCities(std::exchange(m_notes, {}));
        if (!notes.isEmpty()) m_canvas.openOnce<BehaviourTooltipFloat>().showNews(notes);
    }
}

}
