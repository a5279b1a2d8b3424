import QtQuick

// A club's sign by its number, from 1. What is no such number shows the first.
Picture {
    property string number
    readonly property var signs: ["crown", "lotus", "moon", "tower", "lamp"]

    width: 96
    height: width
    name: "clubs/" + (signs[Number(number) - 1] ?? signs[0])
}
