#pragma once

#include "table/panels/TablePanelPart.h"

/// A panel that slides in from an edge, and out again before it closes. The back key closes it at once.
class SideSheetPart : public TablePanelPart {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(bool closing READ isClosing NOTIFY closingChanged)

public:
    using TablePanelPart::TablePanelPart;

    bool isClosing() const { return m_slideOut.isRunning(); }
    void CloseClick() override;

signals:
    void closingChanged();

protected:
    /// Shows an answer in place of the one before.
    virtual void fill(const std::any &data) = 0;

private:
    void prepare(const std::any &data) final;
    void onDeactivate() final { m_slideOut.stop(); }

    Timer m_slideOut;
};
