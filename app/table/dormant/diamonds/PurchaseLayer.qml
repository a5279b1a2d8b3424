pragma ComponentBehavior: Bound
import QtQuick
import QtQuick.Layouts
import Velkora.Table
import Velkora.Ui

View {
    id: view

    required property PurchasePart part

    DialogFrame {
        title: Lang.text("shop")
        onClosed: view.part.CloseClick()

        BodyText {
            objectName: "purchase_tips"
            Layout.fillWidth: true
            visible: view.part.lacksPartner
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: Lang.text("shop_bind_tips")
            color: Theme.grey
        }
        ScrollList {
            objectName: "purchase_list"
            Layout.fillWidth: true
            Layout.preferredHeight: Math.min(count * 128, 768)
            spacing: Theme.tight
            model: view.part.goods

            delegate: PanelButton {
                id: line

                required property int index
                required property var modelData

                objectName: "purchase_" + (index + 1)
                onClicked: view.part.selectPayMathon(index)

                Item {
                    Layout.preferredWidth: 104
                    Layout.preferredHeight: 104

                    Picture {
                        anchors.centerIn: parent
                        width: 44 + 10 * line.modelData.size
                        height: width
                        name: "table/diamond"
                    }
                }
                Caption { text: line.modelData.amount }
                SmallButton {
                    objectName: "purchase_btn"
                    text: line.modelData.price
                    onClicked: view.part.selectPayMathon(line.index)
                }
            }
        }
    }
}
