#pragma once

#include "ui/BehaviourPanel.h"

/// The makers' message to all players, a page of their web server.
class PnlAfterLoginAdminMessage : public ui::Panel<"login/PnlAfterLoginAdminMessage"> {
public:
    using Panel::Panel;
    void Init(const std::string& page);
};

/// A web page as the game's labels show it: its words, paragraphs, what is bold or italic, and links. On dark ground
/// links need a colour of their own.
ui::Text markupOfPage(const ui::Text& html, const ui::Text& linkColour = {});
