#pragma once

#include "ui/BehaviourPanel.h"

struct AccountAnswer;

/// The way into the game: name and password, or a guest's account, then a world.
class PnlLogin : public ui::Panel<"login/PnlLogin"> {
public:
    using Panel::Panel;
    void Init();

private:
    void login();
    void take(const AccountAnswer& answer);
    void showWorlds();
    void enterWorld(size_t index);
    void updateButtons(bool isWaiting = false);

    Item m_form{content, "form"};
    Input m_name{m_form, "inpName"};
    Input m_password{m_form, "inpPassword"};
    Toggle m_remember{m_form, "tglRemember"};
    Label m_note{m_form, "txtNote"};
    Button m_login{m_form, "btnLogin"};
    Button m_register{m_form, "btnRegister"};
    Button m_guest{m_form, "btnGuest"};
    Item m_worldsPage{content, "worlds"};
    Group m_worlds{m_worldsPage, "rows"};
};
