import QtQuick

// A small figure behind the icon that says what it counts.
Row {
    id: fact

    property string iconName
    property string text

    spacing: Theme.tight
    rightPadding: Theme.space

    Icon {
        y: (fact.height - height) / 2
        name: fact.iconName
        size: 28
        color: Theme.grey
    }
    BodyText {
        height: 36
        text: fact.text
        font.pixelSize: Theme.textSmall
    }
}
