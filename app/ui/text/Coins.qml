pragma Singleton
import QtQuick

// How amounts are written.
QtObject {
    function text(amount) { return amount.toLocaleString(Qt.locale("en"), "f", 0) }
    function brief(amount) {            // six digits and more don't fit at a seat
        return amount < 100000 ? text(amount) : amount < 10000000 ? text(Math.floor(amount / 1000)) + "K" : text(Math.floor(amount / 1000000)) + "M"
    }
    function signed(amount) { return (amount > 0 ? "+" : amount < 0 ? "\u2212" : "") + text(Math.abs(amount)) }
    function total(amount) { return amount === 0 ? "+0" : signed(amount) }  // in the table's records
    function color(amount) { return amount > 0 ? Theme.gold : amount < 0 ? Theme.rose : Theme.ivory }
}
