#include "client/player/TutorialProgress.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerInCity.h"
#include "client/world/Game.h"
#include "loc/Refusals.h"
#include "model/city/CityValues.h"
#include "model/city/Threats.h"
#include "model/records/ProgressCalls.h"
#include "model/records/SessionCalls.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/rules/TutorialStages.h"
#include "model/shard/Shard.h"
#include "net/Networking.h"

#include <algorithm>

using enum TutorialStates;

namespace {

struct Start {
    TutorialSections section;
    TutorialActions action;
};
constexpr Start kStarts[] = {{TutorialSections::Fight, TutorialActions::Start_Fight},
                             {TutorialSections::Build, TutorialActions::Start_Build},
                             {TutorialSections::Explorer, TutorialActions::Start_Explorer},
                             {TutorialSections::Administrate, TutorialActions::Start_Administrate}};

}

TutorialProgress::TutorialProgress(ClientUserData& user)
    : CurrentTutorialState(user.tutorialState),
      tutorialSectionsActivated(user.Player::tutorialSectionsActivated),
      m_user(user)
{
    tutorialSectionsActivated = 0;  // until the login
}

bool TutorialProgress::blocks(TutorialCalls deed) const
{
    return isRunning() && !m_isAsking && filterTutorialEvents(deed, CurrentTutorialState) == TutorialResponses::Blocked;
}

std::string TutorialProgress::whyBlocked(TutorialCalls deed) const
{
    return blocks(deed) ? explainRefusal(ErrorCodes::ERROR_CODE_TUTORIAL_BLOCK__ACTION_NOT_ALLOWED_AT_THIS_TIME) : "";
}

bool TutorialProgress::IsTutorialFinished() const
{
    return hasFinishedGuide(CurrentTutorialState, tutorialSectionsActivated);
}

bool TutorialProgress::IsTutorialSectionAvailableToStart(TutorialSections section) const
{
    return !isRunning() && !HasTutorialSectionBeenStarted(section);
}

bool TutorialProgress::startTutorial(TutorialSections section, const Lifetime& owner, std::function<void()> then)
{
    const auto* start = findIn(kStarts, section, &Start::section);
    if (!start || !IsTutorialSectionAvailableToStart(section)) return false;
    send(start->action, owner, std::move(then));
    return true;
}

void TutorialProgress::advanceTutorial(const Lifetime& owner, std::function<void()> then)
{
    const TutorialStage* stage = findTutorialStage(CurrentTutorialState);
    const bool waitsForForum = CurrentTutorialState == Build_Card_Complete_1;  // see HandleFTUEForumCompleteState()
    if (stage && stage->endedBy == nameOf(TutorialActions::AdvanceStage) && !waitsForForum)
        send(TutorialActions::AdvanceStage, owner, std::move(then));
}

void TutorialProgress::quitTutorial() { send(TutorialActions::QuitTutorial, m_lifetime, {}); }

void TutorialProgress::send(TutorialActions action, const Lifetime& owner, std::function<void()> then)
{
    const TutorialActionParams request{.thisShardID = m_user.game.PlayingShardID, .tutorialAction = action};
    m_isAsking = true;
    m_user.context.calls.send(CallKind::deed(Topic::Tutorial), request, m_lifetime,
                              [this, then = owner.guard(std::move(then))](const TutorialAction_ReturnData& reply) {
                                  m_isAsking = false;
                                  if (!reply.Success) return;
                                  tutorialActionCallback(reply);
                                  then();
                              });
}

void TutorialProgress::tutorialActionCallback(const TutorialAction_ReturnData& reply)
{
    if (const auto* start = findIn(kStarts, reply.action, &Start::action))
        tutorialSectionsActivated |= toInt(start->section);
    switch (reply.action) {
    case TutorialActions::Start_Fight: m_user.takePossessions(reply); break;
    case TutorialActions::AdvanceStage: givePrize(reply); break;
    case TutorialActions::QuitTutorial:
        tutorialSectionsActivated |= kSectionsWithLessons;
        m_user.writeUntilPublished(
            m_user.game.FeedInHomeShardID, reply.updateID,
            [userID = m_user.userID](Shard& city) { removeGuidesBarbarians(city, city.findForumXYForUserID(userID)); });
        break;
    default: break;
    }
    m_user.tacticalPointCap = getTacticalPointCap(m_user);
    m_user.context.notices.changed(Topic::Tutorial);
}

void TutorialProgress::enter(const LoginUserAccountToken_ReturnData& reply)
{
    tutorialSectionsActivated = reply.tutorialSectionsActivated;
}

/// Completes the researches that the player has skipped although later lessons need them, as the server does.
void TutorialProgress::update() { grantSkippedResearches(m_user, CurrentTutorialState); }

void TutorialProgress::forget()
{
    CurrentTutorialState = NotActive;
    tutorialSectionsActivated = 0;
    m_isAsking = false;
}

void TutorialProgress::takeOver(TutorialStates state)
{
    if (!setIfDifferent(CurrentTutorialState, state)) return;
    if (isBattleLesson(state)) m_user.legions.forceLegionRefillRefresh();
    m_user.context.notices.changed(Topic::Tutorial);
}

void TutorialProgress::HandleFTUEForumCompleteState(const Shard& shard)
{
    // Both lessons end when the forum has been upgraded: the one in which the player orders the upgrade, and the one
    // about a card that speeds it up.
    if (CurrentTutorialState != Build_Upgrade_Forum && CurrentTutorialState != Build_Card_Complete_1) return;
    if (hasForumOfLesson(shard, m_user.userID)) takeOver(getNextStage(CurrentTutorialState));
}

void TutorialProgress::givePrize(const TutorialAction_ReturnData& reply)
{
    const TutorialPrize* prize = findTutorialPrize(reply.lastState);
    if (!prize || prize->prize != Quest_Prize_Type::Commodity) return;
    switch (const auto goods = goodsOf(*prize)) {
    case Commodities::fakeTacticalPoints: return m_user.setTacticalPoints(prize->amount);
    case Commodities::Prestige: return m_user.addPrestige(double(prize->amount * GameSettings::prestigeMultiplier));
    default: m_user.addCommoditiesToCurrentShard(reply.updateID, goods, prize->amount);
    }
}
