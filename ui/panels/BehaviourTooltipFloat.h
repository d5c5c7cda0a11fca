#pragma once

#include "ui/BehaviourPanel.h"

#include <QElapsedTimer>

namespace ui {

/// A short message above all panels, which disappears by itself. There is only one.
class BehaviourTooltipFloat : public Panel<"ui/BehaviourTooltipFloat"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init();

    /// Shows a message. An empty text has no effect, and a `duration` of 0 means five seconds.
    void ActivateAsFloatToolTip(const Text& text, bool isBad, bool inMiddleOfScreen, Seconds duration);
    /// Shows a message at the bottom of the screen, where it covers neither the middle of the map nor the top bar.
    void showAtBottom(const Text& text);
    /// Shows news. If another message replaces it too early to be read, it is shown again.
    void showNews(const Text& text);
    void DeactivateToolTip();
    bool isMessageShown() const { return m_words.isShown(); }
    /// Returns whether news may be shown: a map is visible, no page covers it, and there is no battle.
    static bool isTimeForNews(const UICanvasManager& canvas);

private:
    /// Shows a message above `start`. It rises slowly from there.
    void showMessage(const Text& text, bool isBad, QPointF start, Seconds duration);
    /// Returns the news that is shown if the player can't have read it yet, and forgets it.
    Text takeUnreadNews();
    /// Hides news while something covers the map, and shows it again later.
    void hideCoveredNews();
    /// Moves a message to the top edge when a question opens, so that it doesn't cover the answers.
    void makeRoomForQuestion();

    Label m_words{root, "words"};
    Text m_news;                // the news that is shown at the moment; empty if there is none
    QElapsedTimer m_sinceNews;  // runs since this news was shown
};

}
