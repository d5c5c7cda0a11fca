import QtQuick

// Something collected that flies to its counter. ui/CommodityParticleManager.h creates it.
Icon {
    id: flight

    property point from
    property point to
    property real delay  // in milliseconds; pictures that start together fly one after another
    signal landed  // it has reached the counter
    signal gone  // the animation has ended, at the counter or by falling

    size: 56
    x: from.x - size / 2
    y: from.y - size / 2

    function fly() {  // leaps up beside its start, waits, and flies to the counter
        const distance = (2 * Math.random() - 1) * 90  // to either side
        const leapHeight = 50 + Math.random() * 90
        sideways.to = from.x - size / 2 + distance
        rise.to = from.y - size / 2 - leapHeight
        descent.to = rise.to + leapHeight * 0.6
        leapAndFlight.start()
    }
    function fall() {  // called when the server has refused the collection
        leapAndFlight.stop()
        drop.start()
    }
    SequentialAnimation {
        id: leapAndFlight
        ParallelAnimation {
            NumberAnimation { id: sideways; target: flight; property: "x"; duration: 600 }
            SequentialAnimation {
                NumberAnimation {
                    id: rise
                    target: flight
                    property: "y"
                    duration: 300
                    easing.type: Easing.OutQuad
                }
                NumberAnimation {
                    id: descent
                    target: flight
                    property: "y"
                    duration: 300
                    easing.type: Easing.InQuad
                }
            }
        }
        PauseAnimation { duration: flight.delay }
        ParallelAnimation {
            NumberAnimation {
                target: flight
                property: "x"
                to: flight.to.x - flight.size / 2
                duration: 650
                easing.type: Easing.InCubic
            }
            NumberAnimation {
                target: flight
                property: "y"
                to: flight.to.y - flight.size / 2
                duration: 650
                easing.type: Easing.InQuad
            }
            NumberAnimation { target: flight; property: "scale"; to: 0.7; duration: 650 }
        }
        ScriptAction { script: flight.landed() }
        NumberAnimation { target: flight; property: "opacity"; to: 0; duration: 200 }
        ScriptAction { script: flight.gone() }
    }
    SequentialAnimation {
        id: drop
        ParallelAnimation {
            NumberAnimation {
                target: flight
                property: "rotation"
                to: 60 + 120 * Math.random()
                duration: 250
            }
            NumberAnimation {
                target: flight
                property: "y"
                to: flight.y + 100
                duration: 700
                easing.type: Easing.InQuad
            }
            NumberAnimation { target: flight; property: "opacity"; to: 0; duration: 900 }
        }
        ScriptAction { script: flight.gone() }
    }
}
