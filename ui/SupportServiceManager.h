#pragma once

#include <map>
#include <string>

namespace ui {
class UICanvasManager;
}

namespace ui::SupportServiceManager {

// The operators' support for players. Phones have a service with these sections; desktops open the same pages in the
// browser.

void OpenReportPlayer(UICanvasManager& canvas);
void OpenFAQs(UICanvasManager& canvas);
void OpenContactUs(UICanvasManager& canvas);

using Settings = std::map<std::string, std::string>;
/// Returns the settings for a conversation in that service.
Settings GetConversationConfig();

// Unused part of the agreed interface:

void OpenSupport(UICanvasManager& canvas);

}
