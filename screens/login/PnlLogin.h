#pragma once

#include "screens/login/CreateAccountCont.h"
#include "screens/login/LoginUsernamePasswordCont.h"
#include "screens/login/WorldSelectionUI.h"

struct AccountAnswer;

/// The way into the game: an account, then a world. It covers the city until that is on the screen, and gives way to
/// it.
class PnlLogin : public ui::Panel<"login/PnlLogin"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    static constexpr bool kOutlivesWorld = true;
    void Init();

    /// His password stays only where this machine remembers it.
    void LogOut();
    /// The form, as it was when the panel opened.
    void ReEnableCenter();
    /// From the new account's form back to the first one.
    bool ClosePopup() override;
    void ShowCreateAccountLogin();
    void ShowWorldSelection();

    void Login(const std::string& name, const std::string& password);
    /// The same for an account that is new on this machine.
    void LoginAs(const std::string& name, const std::string& password);
    void CreateGuestAccount();
    void CreateAccount(const NewAccount& account);
    /// Into a world; the list comes back when that fails.
    void EnterWorld(const WorldDefinition& world);

    /// Nothing hides what follows any more.
    void FadeOutPanel();
    bool isFadingOut() const { return m_isFadingOut; }

private:
    void showPage(const char* page);
    void setWaiting(bool isWaiting) const;
    void ifVersionIsGood(Action then);
    void link(const NewAccount& account, const std::string& guestKey);
    void take(const AccountAnswer& answer);
    void ShowVerificationPopup();
    void sendAwayWithoutPlace();
    void tick();
    void showPatchNotesLink();
    void showNews();
    void setLink(const char* label, const std::string& text, Action open, const std::string& colour);

    LoginUsernamePasswordCont m_form{*this};
    CreateAccountCont m_create{*this};
    WorldSelectionUI m_worlds{*this};
    bool m_isFadingOut = false;
};
