#include "ui/panels/BehaviourTooltipFloat.h"

#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/panels/BehaviourQuestionPanel.h"

#include <utility>

namespace ui {
namespace {

constexpr Seconds kUsualDuration = 5s;
// In units of the canvas
constexpr double kMargin = 12;     // at the screen's edges
constexpr double kTopMargin = 72;  // keeps a new message below the top bar

}

void BehaviourTooltipFloat::Init()
{
    UnHidePanel(/*instant=*/true);
    fader().setBlocksInput(false);
    m_words.hide();
    connect(&canvas, &UICanvasManager::panelsChanged, this, &BehaviourTooltipFloat::hideCoveredNews);
    connect(&canvas, &UICanvasManager::panelsChanged, this, &BehaviourTooltipFloat::makeRoomForQuestion);
}

void BehaviourTooltipFloat::ActivateAsFloatToolTip(const Text& text, bool isBad, bool inMiddleOfScreen,
                                                   Seconds duration)
{
    const QSizeF screen = fader().size();
    // A question occupies the middle, and so does a new building with the buttons to confirm or cancel it.
    const bool isMiddleTaken = canvas.findOpen<BehaviourQuestionPanel>() || canvas.modes.hidesDisplays();
    const QPointF middle(screen.width() / 2, isMiddleTaken ? screen.height() / 6 : screen.height() / 2);
    showMessage(text, isBad, inMiddleOfScreen ? middle : fader().mapFromScene(canvas.pointer()), duration);
}

void BehaviourTooltipFloat::showAtBottom(const Text& text)
{
    showMessage(text, /*isBad=*/false, {fader().width() / 2, fader().height()}, kUsualDuration);
}

void BehaviourTooltipFloat::showNews(const Text& text)
{
    constexpr auto kDuration = 8s;  // longer than other messages, since the player doesn't expect it
    ActivateAsFloatToolTip(text, /*isBad=*/false, /*inMiddleOfScreen=*/true, kDuration);
    m_news = text;
    m_sinceNews.start();
}

Text BehaviourTooltipFloat::takeUnreadNews()
{
    constexpr auto kReadingTime = 4s;
    const Text news = std::exchange(m_news, {});
    return news.isEmpty() || m_sinceNews.hasExpired(kReadingTime / 1ms) ? Text() : news;
}

bool BehaviourTooltipFloat::isTimeForNews(const UICanvasManager& canvas)
{
    return !canvas.isPageOpen() && !BehaviourLoadingScreen::isShownOn(canvas) &&
           !canvas.client.scenes.IsInBattleScene();
}

void BehaviourTooltipFloat::hideCoveredNews()
{
    if (m_news.isEmpty() || isTimeForNews(canvas)) return;
    const Text unread = takeUnreadNews();
    DeactivateToolTip();
    if (!unread.isEmpty()) canvas.news.tell(unread);
}

void BehaviourTooltipFloat::makeRoomForQuestion()
{
    if (!m_words.isShown() || !canvas.findOpen<BehaviourQuestionPanel>()) return;
    m_words.stopTween("y");
    m_words.set("y", kMargin);
}

void BehaviourTooltipFloat::showMessage(const Text& text, bool isBad, QPointF start, Seconds duration)
{
    if (text.isEmpty() || !m_words) return;
    if (duration <= 0s) duration = kUsualDuration;
    const Text unread = takeUnreadNews();
    m_words.setText(text);
    m_words.set("isBad", isBad);
    m_words.show();
    m_words.set("opacity", 1);
    Item(fader().parentItem()).call("hideHint");  // the Overlay's hint may be at the same place

    // Above the finger, and always within the screen.
    constexpr double kAboveFinger = 24;
    constexpr double kRise = 60;
    const QSizeF size = m_words.get()->size();
    const double greatestX = std::max(kMargin, fader().width() - size.width() - kMargin);
    const double greatestY = std::max(kTopMargin, fader().height() - size.height() - kMargin);
    const double x = std::clamp(start.x() - size.width() / 2, kMargin, greatestX);
    const double y = std::clamp(start.y() - size.height() - kAboveFinger, kTopMargin, greatestY);
    m_words.stopTween("y");
    m_words.set("x", x);
    m_words.set("y", y);
    m_words.tween("y", std::max(kMargin, y - kRise), duration);
    m_words.tween(
        "opacity", 0, duration,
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
