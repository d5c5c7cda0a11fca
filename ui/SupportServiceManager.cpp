#include "ui/SupportServiceManager.h"

#include "base/Log.h"
#include "loc/texts/Extras.h"
#include "ui/Dialogs.h"

namespace ui::SupportServiceManager {
namespace {

// Numbers of sections in the support service.
constexpr const char* kReportPlayerSection = "469";
constexpr const char* kSupportSection = "58";

/// Opens the page in the browser. Phones have a support service instead, to which the other parameters belong.
void openSection(UICanvasManager& canvas, const std::string& section, const Settings&, const std::string& page)
{
    logOnce(LogLevel::Info, "This machine has no support service: its section " + section + " opens in the browser.");
    OpenLink(canvas, page);
}

}

void OpenReportPlayer(UICanvasManager& canvas)
{
    openSection(canvas, kReportPlayerSection, GetConversationConfig(), Loc::Extras::key_ReportPlayerLink());
}
void OpenFAQs(UICanvasManager& canvas)
{
    openSection(canvas, "FAQs", GetConversationConfig(), Loc::Extras::key_FAQLink());
}
void OpenContactUs(UICanvasManager& canvas)
{
    openSection(canvas, "conversation", GetConversationConfig(), Loc::Extras::key_ContactUsLinkNew());
}

Settings GetConversationConfig() { return {{"enableInAppNotification", "false"}, {"enableContactUs", "NEVER"}}; }

// Unused part of the agreed interface:

void OpenSupport(UICanvasManager& canvas)
{
    openSection(canvas, kSupportSection, GetConversationConfig(), Loc::Extras::key_ContactUsLink());
}

}
