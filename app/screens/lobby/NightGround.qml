import QtQuick
import Velkora.Ui

// Never shown. It holds the ground of the lobby's first page, decoded on a thread while the client logs in.
Ground {
    night: true
    asynchronous: true
}
