#pragma once

#include <map>
#include <string>

namespace ui {
class UICanvasManager;
}

namespace ui::SupportServiceManager {

// Help from those who make the game. Phones have a service for it, in which these sections stand; this machine has
// none, and shows the same pages in the browser.

void OpenReportPlayer(UICanvasManager& canvas);
void OpenFAQs(UICanvasManager& canvas);
void OpenContactUs(UICanvasManager& canvas);

using Settings = std::map<std::string, std::string>;
/// How the service is to talk with a player.
Settings GetConversationConfig();

// The game doesn't use this yet.

void OpenSupport(UICanvasManager& canvas);

}
