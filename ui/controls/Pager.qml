import QtQuick
import Rome

// Buttons that turn the pages of a list: to the top, a page back, to the player's own entry, a page on, to the end.
// Buttons without effect are grey.
Grid {
    id: pager

    readonly property bool worksAfterWorldEnd: true  // Fader.cpp: can be tapped after the world's end
    property int count  // number of entries
    property int pageSize: 10  // entries on a page
    property int first  // index of the first entry on the current page
    property int ownIndex: -1  // index of the player's entry; -1 hides its button
    property int numAboveOwn: pageSize / 2  // number of entries that are shown above the player's
    property bool fillsLastPage: true  // the last page is filled up with entries of the page before
    property bool upright  // buttons in a column beside the list
    property bool hasEndButtons: true
    property bool usesDots  // for few pages: a dot for each instead of the page number and the end buttons
    property var hints: []  // hints of the five buttons, in their order
    signal turned(int first)
    signal ownEntryTapped  // the button to the player's entry was tapped; the page is shown already

    readonly property int pages: Math.max(1, Math.ceil(count / pageSize))
    // Index of the current page; rounded up, since the last page may begin between two multiples of `pageSize`
    readonly property int page: Math.min(pages - 1, Math.ceil(first / pageSize))
    readonly property int entriesOnPage: Math.max(0, Math.min(pageSize, count - first))
    // Greatest value of `first`
    readonly property int firstOnLastPage: Math.max(0, fillsLastPage ? count - pageSize : (pages - 1) * pageSize)
    onFirstOnLastPageChanged: if (first > firstOnLastPage) turn(firstOnLastPage)

    function turn(index) {
        const newFirst = Math.max(0, Math.min(firstOnLastPage, index))
        if (newFirst === first) return
        first = newFirst
        turned(newFirst)
    }

    columns: upright ? 1 : 9  // more than there are buttons, so that all are in one row
    spacing: 10
    verticalItemAlignment: Grid.AlignVCenter
    horizontalItemAlignment: Grid.AlignHCenter

    component PageArrow: Arrow {
        property bool pointsBack
        size: 64
        iconAngle: (pointsBack ? 180 : 0) + (pager.upright ? 90 : 0)
    }

    PageArrow {
        objectName: "btnJumpToTop"
        pointsBack: true
        visible: pager.hasEndButtons && !pager.usesDots
        enabled: pager.first > 0
        sprite: "arrowOuterGlowDouble"
        hint: pager.hints[0] ?? ""
        onClicked: pager.turn(0)
    }
    PageArrow {
        objectName: "btnUpAPage"
        pointsBack: true
        enabled: pager.first > 0
        hint: pager.hints[1] ?? ""
        onClicked: pager.turn(pager.first - pager.pageSize)
    }
    Medal {
        objectName: "btnCenterToPlayer"
        visible: pager.ownIndex >= 0
        size: 64
        sprite: "IcnLocateLegion"
        hint: pager.hints[2] ?? ""
        onClicked: { pager.turn(pager.ownIndex - pager.numAboveOwn); pager.ownEntryTapped() }
    }
    Strong {
        objectName: "txtPage"
        visible: !pager.usesDots
        width: widest.width + 20  // a fixed width, so that the buttons stay in place
        horizontalAlignment: Text.AlignHCenter
        markup: Rich.outOf(pager.page + 1, pager.pages)
        font.pixelSize: Style.body
        TextMetrics {
            id: widest
            text: Rich.outOf(pager.pages, pager.pages)
            font { family: Style.written; pixelSize: Style.body; weight: Font.DemiBold }
        }
    }
    Grid {
        visible: pager.usesDots
        columns: pager.upright ? 1 : 99  // more than there are dots
        Repeater {
            model: pager.usesDots ? pager.pages : 0
            PageDot {
                required property int index
                width: pager.upright ? 64 : 44
                height: pager.upright ? 44 : 64
                isCurrent: index === pager.page
                TapHandler { onTapped: pager.turn(index * pager.pageSize) }
            }
        }
    }
    PageArrow {
        objectName: "btnDownAPage"
        enabled: pager.first < pager.firstOnLastPage
        hint: pager.hints[3] ?? ""
        onClicked: pager.turn(pager.first + pager.pageSize)
    }
    PageArrow {
        objectName: "btnJumpToBottom"
        visible: pager.hasEndButtons && !pager.usesDots
        enabled: pager.first < pager.firstOnLastPage
        sprite: "arrowOuterGlowDouble"
        hint: pager.hints[4] ?? ""
        onClicked: pager.turn(pager.firstOnLastPage)
    }
}
