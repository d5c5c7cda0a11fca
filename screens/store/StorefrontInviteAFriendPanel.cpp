/*
 * Shows the player's invite link, with a button that copies it and one that leads to the managing
 * of invites. Init sets the texts and asks for the link; the answer fills the field from which the
 * copy button reads.
 */
#include "screens/store/StorefrontInviteAFriendPanel.h"

#include "client/Client.h"
#include "client/account/Invitations.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "net/QtHttp.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

using namespace Loc::ShopPanel;

void StorefrontInviteAFriendPanel::Init()
{
    root.set("title", key_YourInviteLinkHeading());
    Label(root, "txtMsg").setText(key_ShopInviteMessage1() + " " + key_ShopInviteMessage2());
    m_copy.setText(key_CopyLink());
    m_copy.enable(false);  // until the link is known
    m_copy.onClick([this] { ui::copyText(canvas, m_link.text(), Loc::General::key_CopiedToClipboard()); });
    m_manage.setText(key_ManageInvites());
    m_manage.onClick([this] { canvas.to<ui::ways::Store>().OpenManageInvitesPanel(); });
    // An empty answer leaves the copy button disabled. A link to this machine would not lead a
    // friend elsewhere to the game, so the message is replaced in that case.
    askInviteLink(client, lifetime, [this](const std::string& url) {
        m_link.setText(url);
        m_copy.enable(!url.empty());
        if (QtHttp::isOnThisMachine(m_link.text())) Label(root, "txtMsg").setText(key_InviteOnThisMachine());
    });
}
