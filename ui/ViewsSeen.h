#pragma once

#include "ui/BehaviourPanel.h"

#include <functional>
#include <optional>
#include <vector>

namespace ui {

/// The views of one panel that the player has seen, for its Back button and for Escape. No view is remembered twice in
/// a row, and when none is left there is no button:
///     ViewsSeen<View> m_views{*this, [this](View view) { draw(view); }};     // in the panel
///     m_views.show(View::Members);
/// A view that is about something is a record with `==`: { View::House, SenateGods::Mars }.
template <class View> class ViewsSeen {
public:
    ViewsSeen(BehaviourPanel& panel, std::function<void(const View&)> draw) : m_panel(panel), m_draw(std::move(draw)) {}

    /// Shows a view. `andRemember`: the back button will return to the view that is left. Use false for forms that were
    /// sent.
    void show(View view, bool andRemember = true)
    {
        if (m_shown && andRemember && *m_shown != view) m_seen.push_back(*m_shown);
        if (m_shown && !m_seen.empty() && m_seen.back() == view) m_seen.pop_back();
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
        if (!m_seen.empty()) show(View(m_seen.back()), false);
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
