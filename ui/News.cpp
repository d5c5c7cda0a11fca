#include "ui/News.h"

#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourInformationPanel.h"
#include "ui/panels/BehaviourTooltipFloat.h"

namespace ui {

News::News(UICanvasManager& canvas) : m_canvas(canvas)
{
    connect(&canvas, &UICanvasManager::panelsChanged, this, &News::goOn);
}

void News::tell(const Text& note)
{
    if (m_notes.split('\n').contains(note)) return;  // the same message is waiting already
    m_notes += (m_notes.isEmpty() ? QString() : QString("\n")) + note;
    goOn();
}

void News::announce(const Text& heading, const Text& message)
{
    m_windows.emplace_back(heading, message);
    goOn();
}

void News::forget()
{
    m_windows.clear();
    m_notes.clear();
}

void News::goOn()
{
    if (!BehaviourTooltipFloat::isTimeForNews(m_canvas)) return;
    if (!m_windows.empty()) {
        const auto [heading, message] = m_windows.front();
        m_windows.pop_front();
        auto& window = m_canvas.open<BehaviourInformationPanel>(heading, message, Action());
        window.SetCloseMaskButtonListener([] {});  // a tap beside the message was probably meant for what it covers
    } else if (const auto* word = m_canvas.findOpen<BehaviourTooltipFloat>();
               !m_notes.isEmpty() && !(word && word->isSpeaking())) {
        // taken first, since opening the message calls this function again
        const Text notes = std::exchange(m_notes, {});
        m_canvas.openOnce<BehaviourTooltipFloat>().tellNews(notes);
    }
}

}
