#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/rules/TutorialEnums.h"

#include <functional>
#include <string>

class ClientUserData;
class Shard;
struct TutorialAction_ReturnData;

/// How far the player has come with his advisors. The server leads; every reply tells the state.
class TutorialProgress : public ClientPart {
public:
    explicit TutorialProgress(ClientUserData& user) : m_user(user) {}

    TutorialStates CurrentTutorialState = TutorialStates::NotActive;
    int32_t tutorialSectionsActivated = 0;       // bits of TutorialSections
    bool hasFinishedTutorialOnAnyWorld = false;  // then he may skip it

    bool isRunning() const { return toInt(CurrentTutorialState) >= 0; }
    bool IsTutorialFinished() const;
    bool HasTutorialSectionBeenStarted(TutorialSections section) const
    {
        return tutorialSectionsActivated & toInt(section);
    }
    bool IsTutorialSectionAvailableToStart(TutorialSections section) const;

    /// False when one is running or this one was started before. `then` runs when the server has agreed.
    bool startTutorial(TutorialSections section, const Lifetime& owner, std::function<void()> then);
    /// Asks for the next state where only the player's word is missing; elsewhere his deeds move it.
    void advanceTutorial(const Lifetime& owner, std::function<void()> then);
    void quitTutorial();
    /// The server's answer is on its way.
    bool isAsking() const { return m_isAsking; }

    void enter(const LoginUserAccountToken_ReturnData& reply) override;
    void update() override;
    void forget() override;

    /// Every successful reply tells the state.
    void takeOver(TutorialStates state);
    /// That the forum is upgraded, nobody tells: the playing city shows it.
    void HandleFTUEForumCompleteState(const Shard& shard);

    // The game doesn't use this yet.
    std::string GetNameOfCurrentTutorialState() const { return std::string(nameOf(CurrentTutorialState)); }

private:
    void givePrize(const TutorialAction_ReturnData& reply);
    void send(TutorialActions action, const Lifetime& owner, std::function<void()> then);
    void tutorialActionCallback(const TutorialAction_ReturnData& reply);

    ClientUserData& m_user;
    bool m_isAsking = false;
    Lifetime m_lifetime;
};
