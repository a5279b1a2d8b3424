import QtQuick

// The band across the screen that two players meet on, with a bar along each edge.
EffectPicture {
    effect: "band"
    width: 720
    height: 412

    EffectPicture {
        objectName: "cage_up"
        anchors.verticalCenterOffset: -175
        effect: "bar"
        width: 720
        height: 62
    }
    EffectPicture {
        objectName: "cage_down"
        anchors.verticalCenterOffset: 175
        effect: "bar"
        width: 720
        height: 62
    }
}
