/*
 * Shows either the running research or one picked from the queue, and lets the player reorder or
 * cancel what waits. UpdateDisplay() builds a new plan from the user's data on each call, and
 * m_previewed, a queue ID, decides which entry fills the display. A tap in the queue changes that
 * ID. move() and cancel() turn it back into a position in the user's queue before they send an
 * order. What would interrupt the running research goes through askToInterrupt() first.
 */
#include "screens/profile/MainResearch.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/Deeds.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerResearch.h"
#include "client/profile/ResearchOffers.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/ResearchRules.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/RecordValues.h"

using namespace Loc::General;
using namespace Loc::Tooltips;

MainResearch::MainResearch(const ui::Item& page, ui::BehaviourPanel& panel, ui::Action openList)
    : m_panel(panel),
      m_client(panel.client),
      m_openList(std::move(openList)),
      m_page(page)
{
    m_page.set("backHint", key_ReturnToMainResearch());
    m_queueTitle.setText(key_ResearchPanelNextResearchTitle());
    m_total.setSentence(withColon(key_Total(), ui::TimeLeft::kTime));
    m_startsIn.setSentence(fill(key_StartsIn(), {ui::TimeLeft::kTime}));
    m_finishesIn.setSentence(fill(key_FinishesIn(), {ui::TimeLeft::kTime}));
    m_queue.onTap([this](const PlannedResearch& entry) { OpenResearchPreview(entry); });
    m_moveUp.onClick([this] { move(-1); });
    m_moveDown.onClick([this] { move(1); });
    m_bin.setHint(key_ResearchPanelCancelResearchTitle(), key_ResearchPanelCancelResearchBody());
    m_bin.onClick([this] { cancel(); });
}

void MainResearch::UpdateDisplay()
{
    ResearchPlan plan = planResearch(m_client.user, m_client.research);
    // An entry whose research is 0 is a free place in the queue and gets no picture here.
    for (PlannedResearch& entry : plan.queue)
        if (entry.research) entry.sprite = ui::GetResearchImage(Researches(entry.research), entry.level);
    plan.running.sprite = plan.running.research
                              ? ui::GetResearchImage(Researches(plan.running.research), plan.running.level)
                              : "ResearchesSheets/1NoResearch";
    // Nothing left to start doesn't mean that all is done, as a research may still be running. In
    // that case the running research keeps its own name, and only the empty queue says that all is
    // complete.
    const bool hasNothingToStart = isAllResearched(m_client.research);
    const bool isAllDone = !plan.running.research && hasNothingToStart;
    m_queue.setEmptyText(hasNothingToStart ? key_AllResearchesComplete() : key_ResearchNoQueue());
    if (isAllDone) plan.running.name = key_AllResearchesComplete();
    else if (!plan.running.research) plan.running.name = key_ResearchPanelSelectAResearchTitle();
    m_page.set("idleText", isAllDone ? "" : key_ScholarsAreIdle());
    // Until the answer to the last order, the server may know the queue under other IDs.
    m_bin.enable(!m_client.deeds.isOnItsWay(Topic::Research));

    // The total runs to the end of the last waiting research. If the running one ends at 10:00 and
    // the last in the queue at 12:00, it counts down to 12:00. With nothing waiting, last is null
    // and it counts down to 10:00.
    const auto* last = findWhere(plan.queue, &PlannedResearch::isLast);
    m_total.show(plan.running.research);
    m_total.setUntil(last ? last->end : plan.running.end);
    // The previewed entry may have left the queue since it was tapped. Its ID is then forgotten,
    // and the display falls back to the current research.
    const auto* preview = findIn(plan.queue, m_previewed, &PlannedResearch::id);
    if (!preview) m_previewed = -1;
    const bool isPreview = m_previewed >= 0;
    // preview points into plan.queue, so it has to be shown before the next line moves the queue
    // away.
    show(isPreview ? *preview : plan.running, isPreview);
    m_queue.show(std::move(plan.queue));
    if (isPreview) m_queue.choose(m_previewed);
    else m_queue.chooseNone();
}

void MainResearch::show(const PlannedResearch& research, bool isPreview) const
{
    m_page.set("shown", ui::valuesOf(research));
    m_page.set("isPreview", isPreview);
}

// ---- The queue

void MainResearch::OpenResearchPreview(const PlannedResearch& entry)
{
    const bool isFreePlace = !entry.research;
    if (isFreePlace) return m_openList();
    m_previewed = m_previewed == entry.id ? -1 : entry.id;  // a second tap returns to the current research
    UpdateDisplay();
}

int MainResearch::previewedIndex() const
{
    // The position is looked up at each use, because it shifts when entries ahead are finished,
    // cancelled or swapped, while the ID stays with its entry.
    return indexIn(m_client.user.researchQueue, m_previewed, &ResearchQueueItem::queueID);
}

void MainResearch::move(int offset) const
{
    const int index = previewedIndex();
    if (index < 0) return;
    // With offset -1, the entry at index 2 changes places with index 1. From index 0 the target
    // would be -1, which is outside the queue, so the code below handles that case.
    if (index + offset >= 0) {
        m_client.research.Research_SwapQueueLocations(index, index + offset);
        return;
    }
    // The first entry can only move up by taking the place of the running research.
    const std::string next = getResearchName(m_client.user.researchQueue[index].researchItem);
    // The action holds the client's research and not this object, so it doesn't depend on the page
    // when the answer comes.
    askToInterrupt(next, [&research = m_client.research] { research.Research_SwapFirstQueueWithMain(); });
}

void MainResearch::cancel() const
{
    const int index = previewedIndex();
    if (index < 0)  // the page shows the running research
        return askToInterrupt(key_ResearchPanelCancelResearchTitle(), [&panel = m_panel] {
            // The running research isn't an entry of the queue, so a constant takes the place of
            // the queue ID.
            panel.client.research.cancelResearch(PlayerResearch::kRunningResearch, panel.client.user.currentResearch,
                                                 panel.lifetime, /*cancelled=*/{});
        });
    // A waiting research has not used any time yet, so it is cancelled without a question.
    const ResearchQueueItem& waiting = m_client.user.researchQueue[index];
    m_client.research.cancelResearch(waiting.queueID, waiting.researchItem, m_panel.lifetime, /*cancelled=*/{});
}

/// Asks before the current research is cancelled or gives way to another, since the time spent on it is lost.
void MainResearch::askToInterrupt(const std::string& heading, const ui::Action& interrupt) const
{
    const ClientUserData& user = m_client.user;
    const Researches running = user.currentResearch;
    if (running == Researches::NONE) return;
    // The running research and its level are copied now, while user is a reference that is read
    // again at the answer. The level is needed because the same research can run again for its
    // next level: asked at level 3 and answered at level 4, the research matches but the level
    // doesn't, and nothing is interrupted.
    const auto onAgreed = [&client = m_client, &user, running, level = getResearchLevel(user.researches, running),
                           interrupt] {
        // If this level was completed before the player answered, the next research is left alone.
        if (user.currentResearch != running || getResearchLevel(user.researches, running) != level)
            return client.showError(ErrorCodes::ERROR_CODE_RESEARCH_QUEUE__MISMATCHED_QUEUES, {});
        interrupt();
    };
    ui::CreateQuestionPanel(m_panel,
                            {.heading = heading,
                             .message = fill(Loc::Extras::key_ConfirmCancelResearch(), {getResearchName(running)}),
                             .answers = ui::yesOrNo(onAgreed, /*isDangerous=*/true)});
}
