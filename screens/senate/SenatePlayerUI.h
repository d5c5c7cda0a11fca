#pragma once

#include "model/records/PoliticsCalls.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/Steppers.h"
#include "ui/UserSealAndSurround.h"

#include <QElapsedTimer>

#include <vector>

class SenateHall;
struct SenateNode;

/// The panel around a seat of the hall: its holder, what it costs and yields, and the player's possible actions.
class SenatePlayerUI : public ui::Panel<"senate/SenatePlayerUI"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Senate};
    void Init(int nodeID);
    void OnCustomClose() override;
    bool closesOnEscape() const override { return true; }

    /// Shows another seat in the same panel.
    void UpdatePlayerToShow(int nodeID);

private:
    void refresh();
    void UpdatePlayerInfoCont();
    void askForHolder(int64_t userID);
    QVariantList costAndYields(bool isOwn) const;
    std::vector<ui::Fact> powers() const;
    void addWaitOrObstacle(std::vector<ui::Fact>& lines) const;
    void AddButtons();
    /// `data`: the power that the player donates, or dataWithoutDonation().
    SenateActionParams makeRequest(SenateActions action, int data) const;
    /// The value of `data` in requests to attack or move. The protocol wants half of the largest donation there, but no
    /// rule reads it.
    int dataWithoutDonation() const { return m_maxDonationPossible / 2; }
    void addAction(SenateActions action, int data);
    void DoOnButtonClick(int index);
    void DoSenateAction(SenateActions action, int data);
    void followSeat();

    /// A button of the ring. If `reason` isn't empty, a tap only shows the reason.
    struct ActionButton {
        SenateActions action;
        Text reason;
    };
    SenateHall* m_hall = nullptr;
    const SenateNode* m_seat = nullptr;
    int64_t m_holderID = -1;         // -1 = the seat is free
    QElapsedTimer m_sinceNewHolder;  // a tap right after the change was meant for the former holder
    std::vector<ActionButton> m_actions;
    int m_maxDonationPossible = 0;  // the most power that the player can give to the holder
    ui::UserSealAndSurround m_userSeal{root, "playerInfoCont/left/UserSeal"};
    ui::Facts m_powers{root, "playerInfoCont/bottom/powers"};
    ui::LimitStepper m_donateStepper{root, "contDonate/Stepper"};
    Button m_donate{root, "contDonate/btnGive"};
};
