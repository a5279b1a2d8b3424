import QtQuick
import Velkora.Ui

// One of the twenty faces, by the number that it has on the wire.
Picture {
    required property int number
    readonly property var names: ["smile", "laugh", "tears", "wink", "love", "star", "cool", "tongue", "think", "wow",
        "calm", "poker", "doubt", "nervous", "sad", "cry", "angry", "sleep", "party", "greet"]

    width: 96
    height: 96
    name: "chat/" + names[number]
}
