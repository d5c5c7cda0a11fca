/*
 * Fills the panel with the version and one text made of the log's sections, in a fixed order:
 * additions, fixes, changes, extras.
 */
#include "screens/login/BehaviourPnlPatchNotes.h"

#include "base/Texts.h"
#include "client/account/ChangeLog.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"

using namespace Loc::General;

void BehaviourPnlPatchNotes::Init(const ClientDataText& log)
{
    heading.setText(key_PatchNotes());
    Label(content, "txtMessage").setText(fill(key_VersionNumber(), {log.Version}));
    std::string text;
    // A section without text is left out together with its title, so a log that has only fixes
    // shows a single title. The blank line is passed as a separator, not written into the parts.
    for (const auto& [title, section] : {std::pair(key_PatchNote_Additions(), log.Additions),
                                         {key_PatchNote_Fixes(), log.Fixes},
                                         {key_PatchNote_Changes(), log.Changes},
                                         {key_PatchNote_Extra(), log.Extra}})
        if (!section.empty()) addPart(text, "\n\n", "<b>" + title + "</b>\n" + section);
    Label(content, "txtMessageText").setText(text);
    m_understood.setText(key_Understood());
    m_understood.onClick([this] { FadeAwayAndDestroyPanel(); });
    m_understood.focus(Qt::TabFocusReason);
}
