#pragma once

#include "ui/BehaviourPanel.h"

/// The shop's first bay: a guest takes a name here, everybody else redeems a code.
class StorefrontRegisterPanel : public ui::Panel<"store/StorefrontRegisterPanel"> {
public:
    using Panel::Panel;
    void Init();
    /// He can write his code at once.
    void focusOnCode() const { m_code.input.focus(); }

private:
    /// A field, what is wrong with it by itself, and whether the server is content.
    struct Field {
        Item box;
        Input input{box, "InputF"};
        std::string refused{};  // by the server, and …
        std::string why{};      // … its reason
        int question = 0;       // only the newest answer counts
    };

    void setUpCode();
    void setUpForm();
    void redeem();
    /// Shows what is wrong with each field, and lets him confirm when nothing is.
    void check();
    void askForName();
    void askForEmail();
    void confirm();

    Field m_code{Item(root, "offerCode")};
    Field m_name{Item(root, "username")}, m_email{Item(root, "email1")}, m_emailAgain{Item(root, "email2")};
    Field m_password{Item(root, "password")};
    Toggle m_news{root, "tglSendNewsAndGiveaways"}, m_accept{root, "tglAcceptTOS"};
    Button m_enter{root, "btnEnter"}, m_confirm{root, "btnConfirm"};
};
