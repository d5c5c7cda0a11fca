#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/rules/SkinEnums.h"

#include <string>
#include <vector>

class ClientUserData;
struct AccountAnswer;

/// The ornaments of the player's account. Player has their names, since rules ask for them; here they are fetched, and
/// he marks his favourites.
class PlayerSkins : public ClientPart {
public:
    explicit PlayerSkins(ClientUserData& user) : m_user(user) {}

    /// He may have got new ones.
    void fetch();

    bool isSkinAFavourite(const std::string& name) const;
    void SetSkinFavourite(const std::string& name);
    void RemoveSkinFavourite(const std::string& name);

    void enter(const LoginUserAccountToken_ReturnData&) override { fetch(); }
    void forget() override;

    // The game doesn't use this yet.
    /// Those of a kind; all for an unknown one.
    std::vector<std::string> getSkinItems(SkinTypes type) const;

private:
    void tell(bool isFavourite, const std::string& name);

    ClientUserData& m_user;
    std::vector<std::string> m_favourites;
    Lifetime m_lifetime;
};
