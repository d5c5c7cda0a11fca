#pragma once

#include "client/profile/ResearchPlan.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/TimeLeft.h"

class Client;

/// The page of the research panel with the current research and the queue.
class MainResearch {
public:
    /// `openList` opens the list of all researches.
    MainResearch(const ui::Item& page, ui::BehaviourPanel& panel, ui::Action openList);

    void UpdateDisplay();

private:
    void OpenResearchPreview(const PlannedResearch& entry);
    void show(const PlannedResearch& research, bool isPreview) const;
    /// Moves the previewed research by `offset` places in the queue. From the first place, it moves up by changing
    /// places with the current research, if the player agrees.
    void move(int offset) const;
    /// Cancels the previewed research. If there is none, asks the player and cancels the current one.
    void cancel() const;
    void askToInterrupt(const std::string& heading, const ui::Action& interrupt) const;
    int previewedIndex() const;  // index in the queue, or -1

    ui::BehaviourPanel& m_panel;
    Client& m_client;
    const ui::Action m_openList;
    ui::Item m_page;
    ui::Item m_display{m_page, "MainResearchDisplay"};
    ui::Label m_queueTitle{m_page, "txtQueue"};
    ui::TimeLeft m_total{m_page, "txtTotalResearchTime"};
    ui::TimeLeft m_startsIn{m_display, "startsIn"};
    ui::TimeLeft m_finishesIn{m_display, "finishesIn"};
    ui::Rows<PlannedResearch> m_queue{m_page, "researchQueueList"};
    ui::Button m_moveUp{m_display, "btnPreviewMoveUp"};
    ui::Button m_moveDown{m_display, "btnPreviewMoveDown"};
    ui::Button m_bin{m_display, "btnBin"};
    int64_t m_previewed = -1;  // queueID of the research that is shown instead of the current one, or -1
};
