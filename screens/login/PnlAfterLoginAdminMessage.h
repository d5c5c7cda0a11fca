#pragma once

#include "ui/BehaviourPanel.h"

/// A message from the game's operators to all players, which is a page of their web server.
class PnlAfterLoginAdminMessage : public ui::Panel<"login/PnlAfterLoginAdminMessage"> {
public:
    using Panel::Panel;
    void Init(const std::string& page);
};

/// Converts a web page to the markup of labels: text, paragraphs, bold, italic and links.
ui::Text markupOfPage(const ui::Text& html);
