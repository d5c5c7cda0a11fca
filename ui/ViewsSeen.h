#pragma once

#include "ui/BehaviourPanel.h"

#include <functional>
#include <optional>
#include <vector>

namespace ui {

/// The history of a panel's views, for its back button and for Escape. The button is hidden while there is no earlier
/// view. A panel has this member, and calls show() to change the view:
///     ViewsSeen<View> m_views{*this, [this](View view) { draw(view); }};
///     m_views.show(View::Members);
/// A view with parameters is a struct with `==`: { View::House, SenateGods::Mars }.
template <class View> class ViewsSeen {
public:
    ViewsSeen(BehaviourPanel& panel, std::function<void(const View&)> draw) : m_panel(panel), m_draw(std::move(draw)) {}

    /// Shows a view. The back button will return to the previous one, unless `andRemember` is false, as after a form
    /// that was sent.
    void show(View view, bool andRemember = true)
    {
        if (m_shown && andRemember && *m_shown != view) m_seen.push_back(*m_shown);
        else if (!m_seen.empty() && m_seen.back() == view) m_seen.pop_back();  // the player has returned to it
        m_shown = view;
        updateButton();
        m_draw(view);
    }
    /// Draws the current view again.
    void refresh()
    {
        if (m_shown) m_draw(*m_shown);
    }
    void goBack()
    {
        if (!m_seen.empty()) show(m_seen.back(), /*andRemember=*/false);
    }
    /// Forgets all earlier views, so that there is no back button.
    void forget()
    {
        m_seen.clear();
        updateButton();
    }

    const std::optional<View>& shown() const { return m_shown; }

private:
    void updateButton()
    {
        m_panel.SetBackButtonListener([this] { goBack(); }, !m_seen.empty());
    }

    BehaviourPanel& m_panel;
    std::function<void(const View&)> m_draw;
    std::vector<View> m_seen;  // in the order of their visits
    std::optional<View> m_shown;
};

}
