#pragma once

#include <QtGlobal>
#include <functional>

class TablePart;

struct InputBoxData {
    qint64 input_min_bet = 0;
    qint64 input_max_bet = 0;
    bool show_cards = false;
    std::function<void(qint64 inputBet)> onOk;
};

/// A bet whose amount the player types, and the question that he answers before it goes out.
class TypedBet {
public:
    /// Activated with InputBoxData. The registry has no such row.
    static constexpr char inputBoxId[] = "InputBoxPart";

    explicit TypedBet(TablePart &table) : m_table(table) {}

    void OnInputBetButtonClick(qint64 input_min_bet, qint64 input_max_bet, bool show_cards) const;
    /// Takes the place of a question that is still open. Its OK goes all in, or raises and names the amount.
    void showAllinComfirmDialog(bool isAllin, qint64 bet) const;
    /// For the moment when he may no longer bet.
    void deactivateInputBoxPart() const;

private:
    void onTyped(qint64 inputBet) const;

    TablePart &m_table;
};
