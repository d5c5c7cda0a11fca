#include "client/player/PlayerSkins.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "model/records/AccountRequests.h"
#include "model/rules/Skins.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"

void PlayerSkins::fetch()
{
    m_user.context.accounts.profileCall(ProfileCommands::GetSkinItems, m_lifetime, [this](const AccountAnswer& answer) {
        if (!answer.success || !answer.skins || !answer.skins->items) return;
        m_user.skins.clear();
        m_favourites.clear();
        for (const ZelcorSkins& skin : *answer.skins->items) {
            m_user.skins.push_back(skin.name);
            if (skin.is_favourite) m_favourites.push_back(skin.name);
        }
        m_user.context.notices.changed(Topic::Account);
    });
}

bool PlayerSkins::isSkinAFavourite(const std::string& name) const { return contains(m_favourites, name); }

void PlayerSkins::SetSkinFavourite(const std::string& name)
{
    if (isSkinAFavourite(name)) return;
    m_favourites.push_back(name);
    sendFavourite(ProfileCommands::SetSkinFavourite, name);
}

void PlayerSkins::RemoveSkinFavourite(const std::string& name)
{
    if (std::erase(m_favourites, name) > 0) sendFavourite(ProfileCommands::RemoveSkinFavourite, name);
}

/// The favourites have been changed already. The change is undone if the server refuses.
void PlayerSkins::sendFavourite(ProfileCommands command, const std::string& name)
{
    const ZelcorFavouriteSkin request{.item = name};
    const auto onAnswer = [this, command, name](const AccountAnswer& answer) {
        if (answer.success) return;
        if (command == ProfileCommands::SetSkinFavourite) std::erase(m_favourites, name);
        else m_favourites.push_back(name);
        m_user.context.showIfFailed(answer);
        m_user.context.notices.changed(Topic::Account);
    };
    m_user.context.accounts.profileCall(command, m_lifetime, onAnswer, /*argument=*/{}, toJson(request));
    m_user.context.notices.changed(Topic::Account);
}

void PlayerSkins::forget()
{
    m_lifetime.end();  // drops the account server's answers
    m_favourites.clear();
}

// Unused part of the agreed interface:

std::vector<std::string> PlayerSkins::getSkinItems(SkinTypes type) const
{
    return allWhere(m_user.skins, [&](const std::string& name) {
        return type == SkinTypes::Unknown || validateSkinItemString(name, type) >= 0;
    });
}
