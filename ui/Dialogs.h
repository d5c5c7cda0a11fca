#pragma once

#include "client/ClientEnums.h"
#include "ui/Item.h"
#include "ui/Text.h"

#include <vector>

struct ProfileResponse;

namespace ui {

class BehaviourPanel;
class BehaviourQuestionPanel;
class UICanvasManager;

struct Answer {
    Text text{};
    Action action{};         // none: it only closes the question
    bool staysOpen = false;  // the action decides what comes of the question
    bool isDangerous = false;
    bool costsNothing = false;  // and can be taken back: Return may give it. So it is with an answer without an action
};

struct Question {
    Text heading{};
    Text message{};  // takes markup: what players wrote goes through escaped()
    std::vector<Answer> answers{};
    AdvType advisor = AdvType::none;  // who asks
    bool hasExit = true;
    bool closesBeside = true;  // by a tap beside it
    Action exitAction{};       // however it is closed
};

/// A panel asks something. The answers close the question, and so does the end of the panel:
///     CreateQuestionPanel(*this, {.heading = …, .message = …, .answers = {{key_Yes(), [this] { … }}, {key_No()}}});
/// It stays above whatever was open, blurs the map and keeps input from it until it is closed.
BehaviourQuestionPanel& CreateQuestionPanel(BehaviourPanel& asker, const Question& question);
/// The same for whoever is no panel: the answers must not use what may end before them.
BehaviourQuestionPanel& CreateQuestionPanel(UICanvasManager& canvas, const Question& question);

/// Whoever goes in the middle of a battle loses it, so he is asked first. At other times he goes at once.
void LeaveGame(UICanvasManager& canvas, const Action& leave);

/// The window is to close. True when he is asked first, since he would lose something.
bool AskBeforeEnd(UICanvasManager& canvas);

/// Tells something that the player has to put away. `closed` runs afterwards.
void CreateInformationPanel(UICanvasManager& canvas, const Text& heading, const Text& message, Action closed = {});

/// An account server's refusal.
void CreateProfileResponseErrorPanel(UICanvasManager& canvas, const ProfileResponse& answer, Action closed = {});

/// One of several messages, `counter` says which: "2/5". The open box takes the next one. Without `closes` the way out
/// only runs `next`.
void CreateMessageQueuePanel(UICanvasManager& canvas, const Text& heading, const Text& message, const Text& counter,
                             Action next, bool closes);

/// A short word in passing, at the pointer or in the middle of the screen, for some seconds. The newest takes the place
/// of the one before. A text with a link to a research stays, and offers to go there.
void ShowError(UICanvasManager& canvas, const Text& text, bool inMiddleOfScreen = false, double seconds = 5);
/// The same for good news.
void ShowNote(UICanvasManager& canvas, const Text& text, bool inMiddleOfScreen = false, double seconds = 5);

/// Asks whether the player likes the game and, if he doesn't, where he may say why.
void ShowGameFeedbackPanel(UICanvasManager& canvas);

/// In the system's browser; where there is none, the player reads the address. Only those of the safe kind: https with
/// a host. False when nothing opened.
bool OpenLink(UICanvasManager& canvas, const Text& address);

}
