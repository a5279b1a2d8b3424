pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

// The rules, one to a paragraph. They spring back at both ends, and have no scroll bar.
View {
    id: view

    required property HelpPart part

    DialogFrame {
        title: Lang.text("rules_title")
        onClosed: view.part.CloseClick()

        Rounded {
            Layout.fillWidth: true
            Layout.preferredHeight: Math.min(rules.height, view.height - 600) + 2 * Theme.gap
            radius: Theme.radius
            color: Theme.well

            Flickable {
                id: scroll

                objectName: "rule_scroll"
                anchors.fill: parent
                anchors.margins: Theme.gap
                contentHeight: rules.height
                clip: true
                flickableDirection: Flickable.VerticalFlick
                boundsBehavior: Flickable.DragAndOvershootBounds

                Column {
                    id: rules

                    topPadding: Theme.gap
                    bottomPadding: Theme.gap
                    spacing: Theme.space

                    Repeater {
                        model: view.part.rules

                        BodyText {
                            required property string modelData

                            width: scroll.width
                            leftPadding: Theme.wide
                            rightPadding: Theme.tight
                            wrapMode: Text.Wrap
                            lineHeight: 1.15
                            text: modelData

                            Rounded {
                                x: Theme.gap
                                y: 16
                                width: 12
                                height: 12
                                radius: 6
                                color: Theme.grey
                            }
                        }
                    }
                }
            }
        }
    }
    Connections {
        target: view.part

        function onOpened() {
            scroll.cancelFlick()
            scroll.contentY = 0
        }
    }
}
