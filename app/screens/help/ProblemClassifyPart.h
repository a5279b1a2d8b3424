#pragma once

#include "screens/help/HelpPage.h"

/// Asks what a feedback is about. Activated with a Callback, which gets the words of the row that is tapped.
class ProblemClassifyPart : public HelpPage {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList lobbyProblems READ lobbyProblems CONSTANT)
    Q_PROPERTY(QStringList gameProblems READ gameProblems CONSTANT)

public:
    using Callback = std::function<void(const QString &category)>;

    explicit ProblemClassifyPart(PartBase *owner);

    QStringList lobbyProblems() const;
    QStringList gameProblems() const;

public slots:
    void onClickProblemClassify(const QString &problemStr);

private:
    void prepare(const std::any &data) override;

    Callback m_callback;
};
