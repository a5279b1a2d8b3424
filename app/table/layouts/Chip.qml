import QtQuick
import Velkora.Ui

// One chip, in the colour of its amount.
Picture {
    property double amount

    name: "table/chip_" + (amount < 100 ? 1 : amount < 1000 ? 2 : amount < 10000 ? 3 : amount < 100000 ? 4 : 5)
}
