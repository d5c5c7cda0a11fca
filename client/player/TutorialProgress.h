#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/rules/TutorialStages.h"

#include <functional>
#include <string>

class ClientUserData;
class Shard;
struct TutorialAction_ReturnData;

/// The player's progress in the tutorial. The server decides; every reply contains the state.
class TutorialProgress : public ClientPart {
public:
    explicit TutorialProgress(ClientUserData& user);

    // Members of Player, where the rules read them
    TutorialStates& CurrentTutorialState;
    int32_t& tutorialSectionsActivated;
    bool hasFinishedTutorialOnAnyWorld = false;  // the player may skip it then

    bool isRunning() const { return isGuideActive(CurrentTutorialState); }
    /// Returns whether the present lesson refuses a deed, as the server does. While the player waits for the next
    /// lesson, only the server knows.
    bool blocks(TutorialCalls deed) const;
    /// The text of this refusal. Empty if the lesson allows the deed.
    std::string whyBlocked(TutorialCalls deed) const;
    bool IsTutorialFinished() const;  // the sections Fight and Build; the other two are optional
    bool HasTutorialSectionBeenStarted(TutorialSections section) const
    {
        return hasBegun(tutorialSectionsActivated, section);
    }
    bool IsTutorialSectionAvailableToStart(TutorialSections section) const;

    /// Returns false if a section is running, or if `section` was started before. `then` runs when the server has
    /// agreed.
    bool startTutorial(TutorialSections section, const Lifetime& owner, std::function<void()> then);
    /// Requests the next state if the present one ends when the player confirms what it shows. The others end when the
    /// player has done what they ask for.
    void advanceTutorial(const Lifetime& owner, std::function<void()> then);
    void quitTutorial();
    /// Returns whether a request to begin, advance or quit is waiting for its answer.
    bool isAsking() const { return m_isAsking; }

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void update() override;
    void forget() override;

    /// Takes the state, which every successful reply contains.
    void takeOver(TutorialStates state);
    /// Finds out from the city's data that the forum has been upgraded, which no reply tells.
    void HandleFTUEForumCompleteState(const Shard& shard);

    // Unused part of the agreed interface:
    std::string GetNameOfCurrentTutorialState() const { return wordOf(CurrentTutorialState); }

private:
    void givePrize(const TutorialAction_ReturnData& reply);
    void send(TutorialActions action, const Lifetime& owner, std::function<void()> then);
    void tutorialActionCallback(const TutorialAction_ReturnData& reply);

    ClientUserData& m_user;
    bool m_isAsking = false;
    Lifetime m_lifetime;
};
