import QtQuick

// What every list begins with.
ListView {
    clip: true
    cacheBuffer: 0      // Qt trips over rows that it is still building ahead when their model empties
}
