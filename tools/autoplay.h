#pragma once

#include "ui/Samples.h"

#include <chrono>

/// For tools that are the whole game in its own window, and play it by themselves.
namespace autoplay {

/// What the tool does, once the game has started. The program ends with it.
void play(ui::UICanvasManager& canvas);

void wait(std::chrono::milliseconds time);

/// What a tap sets off. It runs within the event loop, as for a player: closed panels go when that loop comes round,
/// and a tool's own loop never does.
void act(const std::function<void()>& deed);

/// False when it hasn't come true within a minute.
bool waitFor(const std::function<bool()>& condition);

/// Through the first page of the game into the first world.
bool enter(ui::UICanvasManager& canvas);

/// The panels that a player opens most, with what is his. Each is there at once, and closes by stepping back.
ui::Samples everydayPanels();

/// In megabytes, as the system sees it.
int memory();

}
