#pragma once

#include "shell/PartBase.h"

/// The adverts over the lobby. Activated with a QStringList of picture addresses, or without one to fetch them.
class AdPart : public PartBase {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(QStringList slides MEMBER m_slides NOTIFY slidesChanged)
    Q_PROPERTY(int page MEMBER m_page NOTIFY pageChanged)

public:
    explicit AdPart(PartBase *owner);

public slots:
    /// The player has swiped to this page.
    void pageViewEvent(int page);
    void onDotClick(int page);

signals:
    void slidesChanged();
    void pageChanged();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void onDeactivate() override;
    void getAdImgList();
    void initAdPageView(const QStringList &slides);

    QStringList m_slides; ///< an empty address stands for our own picture
    int m_page = 0;
};
