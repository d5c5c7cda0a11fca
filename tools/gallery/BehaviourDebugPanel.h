#pragma once

#include "ui/BehaviourPanel.h"

/// Shows the last three lines of the log at the lower edge.
class BehaviourDebugPanel : public ui::Panel<"gallery/BehaviourDebugPanel"> {
public:
    using Panel::Panel;
    void Init();
    ~BehaviourDebugPanel() override;

private:
    void add(const QString& line);
    void ClearLogMessages();

    std::array<Label, 3> m_lines{Label(root, "txtDebugMessageOne"), Label(root, "txtDebugMessageTwo"),
                                 Label(root, "txtDebugMessageThree")};
    QStringList m_texts;
};
