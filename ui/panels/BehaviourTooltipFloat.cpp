#include "ui/panels/BehaviourTooltipFloat.h"

#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"

#include <utility>

namespace ui {

void BehaviourTooltipFloat::Init()
{
    UnHidePanel(true);
    fader().setBlocksInput(false);
    m_words.hide();
    connect(&canvas, &UICanvasManager::panelsChanged, this, &BehaviourTooltipFloat::hideForOthers);
}

void BehaviourTooltipFloat::ActivateAsFloatToolTip(const Text& text, bool isBad, bool inMiddleOfScreen, double seconds)
{
    const QSizeF screen = fader().size();
    const bool isQuestionOpen = canvas.findOpen("BehaviourQuestionPanel");  // the question occupies the middle
    const QPointF middle = isQuestionOpen ? upperPlace() : QPointF(screen.width() / 2, screen.height() / 2);
    rise(text, isBad, inMiddleOfScreen ? middle : fader().mapFromScene(canvas.pointer()), seconds);
}

void BehaviourTooltipFloat::showAtBottom(const Text& text)
{
    rise(text, false, {fader().width() / 2, fader().height()}, 5);
}

void BehaviourTooltipFloat::showNews(const Text& text)
{
    constexpr double kSeconds = 8;  // longer than other messages, since the player doesn't expect it
    ActivateAsFloatToolTip(text, false, true, kSeconds);
    m_news = text;
    m_sinceNews.start();
}

Text BehaviourTooltipFloat::takeUnreadNews()
{
    constexpr int kReadingTime = 4'000;  // milliseconds
    const Text news = std::exchange(m_news, {});
    return news.isEmpty() || m_sinceNews.elapsed() > kReadingTime ? Text() : news;
}

bool BehaviourTooltipFloat::isTimeForNews(const UICanvasManager& canvas)
{
    const auto* cover = canvas.find<BehaviourLoadingScreen>();
    return !canvas.isPageOpen() && !(cover && cover->isShown()) && !canvas.client.scenes.IsInBattleScene();
}

void BehaviourTooltipFloat::hideForOthers()
{
    if (m_news.isEmpty() || isTimeForNews(canvas)) return;
    const Text unread = takeUnreadNews();
    DeactivateToolTip();
    if (!unread.isEmpty()) canvas.news.tell(unread);
}

QPointF BehaviourTooltipFloat::upperPlace() const { return {fader().width() / 2, fader().height() / 6}; }

void BehaviourTooltipFloat::rise(const Text& text, bool isBad, QPointF from, double seconds)
{
    if (text.isEmpty() || !m_words) return;
    if (seconds <= 0) seconds = 5;
    const Text unread = takeUnreadNews();
    m_words.setText(text);
    m_words.set("isBad", isBad);
    m_words.show();
    m_words.set("opacity", 1);
    QMetaObject::invokeMethod(fader().parentItem(), "hideHint");  // closes a hint at the same place

    auto& words = *m_words.get();
    const QSizeF screen = fader().size();
    // Above the finger, and always within the screen.
    const double x =
        std::clamp(from.x() - words.width() / 2, 12.0, std::max(12.0, screen.width() - words.width() - 12));
    const double y =
        std::clamp(from.y() - words.height() - 24, 72.0, std::max(72.0, screen.height() - words.height() - 12));
    m_words.stopTween("y");
    m_words.set("x", x);
    m_words.set("y", y);
    m_words.tween("y", std::max(12.0, y - 60), seconds);
    m_words.tween(
        "opacity", 0, seconds,
        [this] {
            m_words.hide();
            m_news.clear();
            canvas.news.showNext();
        },
        QEasingCurve::InExpo);
    if (!unread.isEmpty()) canvas.news.tell(unread);  // shown again after this message
}

void BehaviourTooltipFloat::DeactivateToolTip()
{
    m_words.stopTween("opacity");
    m_words.hide();
    m_news.clear();
}

}
