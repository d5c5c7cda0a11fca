#pragma once

#include "ui/BehaviourPanel.h"

#include <QElapsedTimer>

namespace ui {

/// The word in passing: it rises, fades and is gone. There is one, above everything.
class BehaviourTooltipFloat : public Panel<"ui/BehaviourTooltipFloat"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init();

    /// An empty text changes nothing. 0 seconds or less: five.
    void ActivateAsFloatToolTip(const Text& text, bool isBad, bool inMiddleOfScreen, double seconds);
    /// At the foot: it leaves in sight what it is about, in the middle of the map or in a window, and what he owns.
    void showAside(const Text& text);
    /// What happens without his doing. If something takes its place before he can have read it, it comes again.
    void tellNews(const Text& text);
    void DeactivateToolTip();
    bool isSpeaking() const { return m_words.isShown(); }
    /// The map is there, no page lies over it, and no battle takes all his attention.
    static bool isTimeForNews(const UICanvasManager& canvas);

private:
    QPointF top() const;
    void rise(const Text& text, bool isBad, QPointF from, double seconds);
    Text takeUnreadNews();
    void makeWay();

    Label m_words{root, "words"};
    Text m_news;
    QElapsedTimer m_sinceNews;
};

}
