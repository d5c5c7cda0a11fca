#pragma once

#include "ui/Samples.h"

#include <QEventLoop>
#include <QTimer>

#include <chrono>

/// For tools that run the whole game in its window and play it automatically.
namespace autoplay {

/// Implemented by the tool; called once the player's city has opened. The program ends afterwards.
void play(ui::UICanvasManager& canvas);

/// Runs the event loop. The gallery uses this function, too.
inline void wait(std::chrono::milliseconds time)
{
    QEventLoop loop;
    QTimer::singleShot(time, &loop, &QEventLoop::quit);
    loop.exec();
}

/// Runs `action` as an event, like a tap. A panel that it closes is soon deleted, whereas one that play() closes
/// directly stays in memory until play() returns.
void act(const std::function<void()>& action);

/// Returns false if the condition isn't met within a minute.
bool waitFor(const std::function<bool()>& condition);

/// Closes the open panels one after the other, as Escape does.
void closePanels(ui::UICanvasManager& canvas);

/// The panels that players open most, with the data of the player who has logged in. They close with stepBack().
ui::Samples everydayPanels();

}
