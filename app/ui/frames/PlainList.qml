import QtQuick

// What the lists begin with.
ListView {
    clip: true
    cacheBuffer: 0      // Qt trips over rows that it is still building ahead when their model empties
}
