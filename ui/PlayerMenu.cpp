#include "ui/PlayerMenu.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"
#include "ui/Dialogs.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Profile.h"

using namespace Loc::General;

namespace ui {

std::vector<SmallOptionsPanel::Option> optionsAbout(UICanvasManager& canvas, int64_t userID, const std::string& name)
{
    const auto& profile = canvas.to<ways::Profile>();
    const auto& comms = canvas.to<ways::Comms>();
    std::vector<SmallOptionsPanel::Option> options;
    if (userID > 0 && profile.canOpenPlayer())
        options.push_back({.text = key_Profile(),
                           .action = [&profile, userID] { profile.OpenPlayer(userID); },
                           .sprite = "IcnRegister"});
    if (comms.OpenCommunicationsPanel)
        options.push_back({.text = key_Message(),
                           .action = [&comms, name] { comms.OpenCommunicationsPanel(Panels::compose, name, {}); },
                           .sprite = "IcnMail"});
    return options;
}

void openPlayerMenu(UICanvasManager& canvas, const Item& tapped, const Text& name)
{
    const int64_t userID = canvas.client.user.names.getUserIDFromUserName(name.toStdString());
    auto options = optionsAbout(canvas, userID, name.toStdString());
    options.push_back({.text = key_CopyName(),
                       .action = [&canvas, name] { copyText(canvas, name, key_UsernameCopied()); },
                       .sprite = "IcnCompose"});

    // Any parent would do, since an open menu moves to the overlay.
    const SmallOptionsPanel menu(canvas.make("SmallOptionsPanel", canvas.mapArea()));
    menu.SetupPanel(escaped(name), options, userID > 0 ? sealOf(canvas.client, userID) : Text());
    menu.onClose([menu] { menu.get()->deleteLater(); });
    menu.open(tapped);
}

}
