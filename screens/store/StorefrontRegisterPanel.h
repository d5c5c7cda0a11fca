#pragma once

#include "ui/BehaviourPanel.h"

/// The shop's first bay: a form where guests register, or for other players a field to redeem codes.
class StorefrontRegisterPanel : public ui::Panel<"store/StorefrontRegisterPanel"> {
public:
    using Panel::Panel;
    void Init();
    /// Sets the keyboard focus to the field for codes.
    void focusOnCode() const { m_code.input.focus(); }
    /// Replaces the invitation to register by the form.
    void openForm() const;

private:
    /// A text field whose value the server may refuse.
    struct Field {
        Item box;
        Input input{box, "InputF"};
        QString refused;     // the last value that the server has refused
        std::string reason;  // the reason of the refusal

        QString text() const { return input.text().trimmed(); }
    };

    void setUpCode();
    void setUpForm();
    /// Also accepts a friend's link, which ends with the code.
    std::string enteredCode() const;
    void redeem();
    /// Shows why the server has refused the code. `reason` is its message code; an empty one removes the text.
    void showRefusal(const std::string& reason);
    /// Shows errors at the fields. If there are none and the terms are accepted, the form can be confirmed.
    void check();
    /// Takes the server's refusal of a value, unless the player has changed it meanwhile.
    void refuse(Field& field, const QString& value, const std::string& reason);
    void askIfNameIsFree();
    void askIfEmailIsFree();
    void confirm();

    Field m_code{Item(root, "offerCode")};
    Field m_name{Item(root, "username")};
    Field m_email{Item(root, "email1")};
    Field m_emailAgain{Item(root, "email2")};
    Field m_password{Item(root, "password")};
    Toggle m_news{root, "tglSendNewsAndGiveaways"};
    Toggle m_accept{root, "tglAcceptTOS"};
    Button m_enter{root, "btnEnter"};      // redeems the code
    Button m_confirm{root, "btnConfirm"};  // registers
};
