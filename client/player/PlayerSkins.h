#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/rules/AccountEnums.h"
#include "model/rules/SkinEnums.h"

#include <string>
#include <vector>

class ClientUserData;

/// The player's skins: ornaments for the forum and the shield. Their names are stored in Player, since rules read them;
/// this class fetches them and marks the player's favourites.
class PlayerSkins : public ClientPart {
public:
    explicit PlayerSkins(ClientUserData& user) : m_user(user) {}

    /// Asks the server for the skins. Call it when new ones may have been added.
    void fetch();

    bool isSkinAFavourite(const std::string& name) const;
    void SetSkinFavourite(const std::string& name);
    void RemoveSkinFavourite(const std::string& name);

    void enter(const LoginUserAccountToken_ReturnData&) override { fetch(); }
    void forget() override;

    // Unused part of the agreed interface:
    /// The skins of one kind; all of them for an unknown kind.
    std::vector<std::string> getSkinItems(SkinTypes type) const;

private:
    void sendFavourite(ProfileCommands command, const std::string& name);

    ClientUserData& m_user;
    std::vector<std::string> m_favourites;
    Lifetime m_lifetime;
};
