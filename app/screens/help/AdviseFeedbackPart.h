#pragma once

#include "screens/help/FeedbackCenter.h"
#include "screens/help/PageWithRecords.h"

/// The feedback form: a problem, its category, and if he likes a contact and a picture. It stays as he left it after
/// any failure, and is empty at each opening, unless a sending has failed since he closed it.
class AdviseFeedbackPart : public PageWithRecords {
    Q_OBJECT
    QML_MADE_IN_CPP
    Q_PROPERTY(int maxCharacterCount READ maxCharacterCount CONSTANT)
    Q_PROPERTY(QString problem READ problem CONSTANT) ///< as the form opens with it, and so the contact
    Q_PROPERTY(QString contact READ contact CONSTANT)
    Q_PROPERTY(QString category READ category NOTIFY changed)
    Q_PROPERTY(bool hasPicture READ hasPicture NOTIFY changed)
    Q_PROPERTY(QUrl thumbnail MEMBER m_thumbnail NOTIFY changed)
    Q_PROPERTY(bool sent MEMBER m_sent NOTIFY changed)

public:
    explicit AdviseFeedbackPart(PartBase *owner);

    static int maxCharacterCount() { return 600; }
    QString problem() const { return m_feedback.problem; }
    QString contact() const { return m_feedback.contact; }
    QString category() const { return m_feedback.category; }
    bool hasPicture() const { return !m_feedback.imagePath.isEmpty(); }

    /// The album's answer.
    void selectImageCallBack(const QString &path);

public slots:
    void onInputProblem(const QString &problem);
    void onProblemTooLong();
    void onInputContact(const QString &contact);
    void onClickSelectProblem();
    void onClickAddImage();
    void onClickRemoveImage();
    void onClickSendAdvise();
    void onClickFinish();

signals:
    void changed();

private:
    void prepare(const std::any &data) override;
    void onActivate() override;
    void onDeactivate() override;
    void setProblemClassify(const QString &category);
    void showPrepareUploadImage(const QString &path, const QUrl &thumbnail);
    void dropImage();
    void onSendingEnded(const FeedbackCenter::Outcome &outcome);
    void showFeedbackSuccessUI();

    Feedback m_feedback;
    QUrl m_thumbnail;
    bool m_sent = false;
    std::unique_ptr<QObject> m_loading; // goes with the picture that is being loaded, and a late one with it
};
