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
    Text text;
    Action action;           // if empty, the answer only closes the question
    bool staysOpen = false;  // the question stays open after the action
    bool isDangerous = false;
    // The action is free and can be undone. The Return key presses the first answer that costs nothing or has no
    // action.
    bool costsNothing = false;
};

struct Question {
    Text heading;
    Text message;  // may contain markup; texts by players go through escaped()
    std::vector<Answer> answers;
    AdvType advisor = AdvType::none;  // the advisor who asks
    bool hasExit = true;
    bool closesOnOutsideTap = true;  // a tap beside the question closes it
    Action exitAction;               // runs when the player closes the question, with an answer or without one
};

/// The answers "Yes", which runs the action, and "No", which only closes the question.
std::vector<Answer> yesOrNo(Action onYes, bool isDangerous = false);
/// The same with "Delete" and "Cancel". Some questions about a deletion have "Yes" and "No" as agreed answers.
std::vector<Answer> deleteOrCancel(Action onDelete);

/// Opens a question of a panel. It closes after an answer, and together with the panel:
///     CreateQuestionPanel(*this, {.heading = …, .message = …, .answers = yesOrNo([this] { … })});
/// It lies above all open panels, blurs the map and keeps input from it.
BehaviourQuestionPanel& CreateQuestionPanel(BehaviourPanel& asker, const Question& question);
/// Asks on behalf of a caller that isn't a panel. The answers must not use objects that may be deleted while the
/// question is open.
BehaviourQuestionPanel& CreateQuestionPanel(UICanvasManager& canvas, const Question& question);

/// Asks before something is lost.
void warnFirst(BehaviourPanel& asker, const Text& message, Action onYes);

/// Runs `leave`, which logs the player out. During a battle it asks first, since the battle would be lost.
void LeaveGame(UICanvasManager& canvas, const Action& leave);

/// Called before the window closes. Returns true if the player is asked first, because something would be lost.
bool AskBeforeEnd(UICanvasManager& canvas);

/// Shows a message that the player has to close. `closed` runs afterwards.
void CreateInformationPanel(UICanvasManager& canvas, const Text& heading, const Text& message, Action closed = {});

/// Shows the account server's refusal.
void CreateProfileResponseErrorPanel(UICanvasManager& canvas, const ProfileResponse& answer, Action closed = {});

/// Shows one of several messages; `counter` tells which: "2/5". When the player closes it, `next` runs, which shows the
/// next message in the same panel. After the last one the panel closes.
void CreateMessageQueuePanel(UICanvasManager& canvas, const Text& heading, const Text& message, const Text& counter,
                             Action next, bool isLast);

enum class NotePlace { Pointer, MiddleOfScreen, Bottom };

/// Shows a short message for some seconds. A new one replaces it. A text with a link to a research stays, with a
/// button that opens the link.
void ShowError(UICanvasManager& canvas, const Text& text, NotePlace place = NotePlace::Pointer, Seconds duration = {});
/// Shows a short message with good news in the same way.
void ShowNote(UICanvasManager& canvas, const Text& text, NotePlace place = NotePlace::Pointer, Seconds duration = {});

/// Copies a text to the clipboard, which `note` tells.
void copyText(UICanvasManager& canvas, const Text& text, const Text& note, NotePlace place = NotePlace::Pointer);

/// Asks whether the player likes the game, and if not, offers a page for feedback.
void ShowGameFeedbackPanel(UICanvasManager& canvas);

/// Opens a web page in the system's browser, or shows its address if there is no browser. Accepts https addresses, and
/// paths such as "/terms" for pages of the account server. Returns false if nothing was opened.
bool OpenLink(UICanvasManager& canvas, const Text& link);

}
