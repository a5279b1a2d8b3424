#pragma once

#include "screens/help/HelpPage.h"

/// A common question and its answer.
struct Problem {
    QString title;
    QString content;
};

/// Shows the Problem that it is activated with.
class ProblemDetailPart : public HelpPage {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString content READ content NOTIFY changed)

public:
    explicit ProblemDetailPart(PartBase *owner);

    QString title() const { return m_problem.title; }
    QString content() const { return m_problem.content; }

signals:
    void changed();

private:
    void prepare(const std::any &data) override;

    Problem m_problem;
};
