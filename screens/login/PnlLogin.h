#pragma once

#include "screens/login/CreateAccountCont.h"
#include "screens/login/LoginUsernamePasswordCont.h"
#include "screens/login/WorldSelectionUI.h"

struct AccountAnswer;

/// The login panel: the choice of an account, then of a world. It stays visible until the city is drawn, then fades
/// out.
class PnlLogin : public ui::Panel<"login/PnlLogin"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    static constexpr bool kOutlivesWorld = true;
    void Init();
    /// Opens the panel anew in the current language. What the player has typed stays in the forms.
    static void reopen(ui::UICanvasManager& canvas);

    /// Logs out and clears the password, unless it is stored on this machine.
    void LogOut();
    /// Shows the login form again.
    void ReEnableCenter();
    /// Returns from the form for a new account to the login form.
    bool ClosePopup() override;
    void ShowCreateAccountLogin();
    void ShowWorldSelection();

    void Login(const std::string& name, const std::string& password);
    /// Logs in and shows this account in the form, for accounts that are new on this machine.
    void LoginAs(const std::string& name, const std::string& password);
    void CreateGuestAccount();
    void CreateAccount(const NewAccount& account);
    /// Enters a world. If that fails, the list of worlds returns.
    void EnterWorld(const WorldDefinition& world);

    /// Uncovers the next scene and closes the panel.
    void FadeOutPanel();
    bool isFadingOut() const { return m_isFadingOut; }

private:
    void showPage(const char* page);
    void setWaiting(bool isWaiting) const;
    /// Runs the action if this version of the client may play; otherwise shows why not.
    void checkVersion(Action onAccepted);
    void sendNewAccount(const NewAccount& account, const std::string& guestKey);
    void continueLogin(const AccountAnswer& answer);
    void ShowVerificationPopup();
    void leaveWorldWithoutCity();
    void updateEverySecond();
    void showPatchNotesLink();
    void showNews();
    /// Turns a label into a link.
    void setLink(const char* label, const std::string& text, Action open);

    LoginUsernamePasswordCont m_form{*this};
    CreateAccountCont m_create{*this};
    WorldSelectionUI m_worlds{*this};
    bool m_isFadingOut = false;
};
